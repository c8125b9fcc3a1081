// The other end of the chat. A typed line is tried as a command, as the name of a game, as a move, and last
// as a question to the bot. Sets of other people are only asked where the bot would say that it didn't
// understand. All of it runs on the window's thread; only the files are read on others.
#pragma once
#include "talk/conversation.h"
#include "talk/understanding.h"

#include <future>
#include <memory>

class MyTalkEngine {
public:
    static inline MyTalkEngine* me = nullptr; // may be null

    struct Files {
        std::wstring list, words, aimlFolder, variables;
    };

    explicit MyTalkEngine(Files const&); // adds the commands, and takes all away at its end
    ~MyTalkEngine();
    MyTalkEngine(MyTalkEngine const&) = delete;
    MyTalkEngine& operator=(MyTalkEngine const&) = delete;

    bool isLoaded();                        // the bot's own files
    bool hasReadAll();                      // the sets of other people, too
    std::wstring answer(std::wstring line); // in the form of talk/answer.h; empty for an empty line
    std::wstring greeting() const;
    std::wstring lineFor(std::wstring const& event);       // empty: the bot has none
    std::wstring playGameOrMove(std::wstring const& text); // empty: it is neither

    // --- what is said unasked
    std::function<void(std::wstring const&)> m_show = [](std::wstring const&) {};
    void tell(std::wstring const&); // while a line is answered: behind that answer
    // For a search just begun: its result if that is there, else a word to wait, and the result follows.
    std::wstring afterSearch(std::function<std::wstring()> result);
    void tellNextMove(bool isTold = true) { m_tellsMove = isTold; } // of the computer
    void onSearchEnd();

private:
    struct Reading {
        bool isDone();

        std::future<std::unique_ptr<chat::AIMLParser>> loader;
        std::unique_ptr<chat::AIMLParser> parser; // null until it is whole
    };

    void startReading(Reading&, std::function<void(chat::AIMLParser&)> read);
    std::wstring route(std::wstring const& line);
    chat::Meaning meaningOf(std::wstring const& text) const;
    bool isKnownAsTalk(std::wstring const& text);
    std::wstring converse(std::wstring const& line);
    std::wstring answerTo(chat::Understood::Part const&, bool isGuess, bool mayAct);
    std::wstring notUnderstood(std::wstring const& line);

    chat::MyWord m_words;
    chat::Meanings m_meanings; // the loader's, until the bot's own files are read
    chat::Conversation m_conversation;
    std::atomic<bool> m_stopLoading = false;
    Reading m_own, m_others; // their ends wait for the loaders

    std::wstring m_lastOrder;              // as it was typed; empty: nothing to be done again
    std::optional<std::wstring> m_remarks; // while a line is answered
    std::function<std::wstring()> m_searchResult;
    bool m_tellsMove = false;
};

namespace nuvik {

// Both are empty without a talk engine.
std::wstring talk(std::wstring const& line);
// "newgame"; "win" or "lost", as the computer sees it; "solved" or "failed", of a puzzle.
std::wstring getTalkMessage(std::wstring const& key);

} // namespace nuvik
