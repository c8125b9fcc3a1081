// The other end of the chat. A typed line is tried as a command, as the name of a game, as a move, and last
// as a question to the bot. What that doesn't understand is looked for in the rules of the game, and then put
// to the sets of other people. All of it runs on the window's thread; only the files are read on others.
#pragma once
#include "talk/conversation.h"

#include <future>
#include <memory>
#include <optional>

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
    void tellNextMove() { m_tellsMove = true; } // of the computer
    void onSearchEnd();

private:
    struct Reading {
        bool isDone();

        std::future<std::unique_ptr<chat::AIMLParser>> loader;
        std::unique_ptr<chat::AIMLParser> parser; // null until it is whole
    };

    Reading startReading(std::wstring const& folder, std::wstring const& list);
    std::wstring route(std::wstring const& line);
    std::wstring converse(std::wstring const& line);
    std::wstring ruleOn(std::wstring const& words, std::wstring const& sentence, double share) const;
    std::wstring passage(std::wstring const& words, std::wstring const& sentence) const;
    chat::WordCounts countsOf(std::wstring const& sentence) const;

    chat::MyWord m_words;
    chat::Conversation m_conversation;
    std::atomic<bool> m_stopLoading = false;
    Reading m_own, m_others; // their ends wait for the loaders

    std::optional<std::wstring> m_remarks; // while a line is answered
    std::function<std::wstring()> m_searchResult;
    bool m_tellsMove = false;
};

namespace nuvik {

// Both are empty without a talk engine.
std::wstring talk(std::wstring const& line);
std::wstring getTalkMessage(std::wstring const& key); // "newgame", "win", "lost": as the computer sees it

} // namespace nuvik
