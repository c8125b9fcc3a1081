#include "base/files.h"
#include "base/logger.h"
#include "talk/conversation.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>

#include <doctest/doctest.h>

using std::wstring;

namespace {

wstring category(wstring const& pattern, wstring const& answer, wstring const& that = {}) {
    return L"<category><pattern>" + pattern + L"</pattern>" +
           (that.empty() ? L"" : L"<that>" + that + L"</that>") + L"<template>" + answer +
           L"</template></category>\n";
}

wstring repeated(wstring const& text, int times) {
    return times ? text + repeated(text, times - 1) : wstring();
}

struct Bot {
    Bot() {
        words.load(L":/resources/words.txt");
        conversation.m_fact = [](wstring const& name, wstring const&) { return L"fact " + name; };
        conversation.m_command = [](wstring const& line) { return L"ran " + line; };
        conversation.m_counts = [this](wstring const& sentence) {
            return words.countsOf(chat::keysOf(words.wordsOf(sentence)));
        };
    }

    wstring path(char const* name) const { return folder.filePath(name).toStdWString(); }
    void write(char const* name, wstring const& categories) const {
        REQUIRE(mylb::saveText(path(name), L"<aiml>\n" + categories + L"</aiml>").empty());
    }
    void load(wstring const& list = {}) { parser.init(folder.path().toStdWString(), list); }
    wstring ask(wstring const& text) {
        wstring const answer = conversation.answer(parser, text);
        return answer.empty() ? L"?" : answer;
    }

    QTemporaryDir folder;
    chat::MyWord words;
    std::atomic<bool> stop = false;
    chat::AIMLParser parser{words, stop};
    chat::Conversation conversation;
};

} // namespace

TEST_CASE_FIXTURE(Bot, "one conversation through the matcher and the elements") {
    write("set.aiml",
          category(L"RED FOX", L"word") + category(L"_ FOX RUNS", L"underscore") +
              category(L"RED FOX RUNS", L"never") + category(L"RED *", L"star <star/>") +
              category(L"RED FOX JUMPS HIGH", L"high") + category(L"TWICE", L"earlier") +
              category(L"TWICE", L"later") + category(L"* AND *", L"<star index='2'/>/<star/>") +
              category(L"ASK", L"Fine. Do you like tea?") + category(L"YES", L"plain") +
              category(L"YES", L"so <thatstar/>", L"DO YOU LIKE *") +
              category(L"ON *", L"<think><set name='topic'><star/></set></think>ok") +
              L"<topic name='OLD *'>" + category(L"YES", L"about <topicstar/>") + L"</topic>" +
              category(L"WHAT IS <bot name='name'/>", L"<bot name='game'/>") +
              category(L"SAY *", L"<person/>, <formal><star/></formal>, <gender>he saw her</gender>") +
              category(L"AGAIN *", L"<sr/> <input index='2'/>") +
              category(L"TEST", L"<condition name='topic' value='OLD *'>a</condition><condition name='topic'>"
                                L"<li value='new'>b</li><li>c</li></condition><condition><li name='topic' "
                                L"value='* ships'>d</li></condition>") +
              category(L"ECHO", L"<that index='1,1'/>") +
              category(L"RISKY",
                       L"a<system>ls</system><javascript>1</javascript><learn>x</learn><gossip>y</gossip>"
                       L"<command>restart</command> <em>b</em>") +
              category(L"LOOP", L"<srai>LOOP</srai>") +
              category(L"PING *", L"<srai>PONG <star/> <star/></srai>") +
              category(L"PONG *", L"<srai>PING <star/> <star/></srai>") +
              category(L"FAN", L"<srai>FAN</srai><srai>FAN</srai>") +
              category(repeated(L"* A ", 10) + L"END", L"end") +
              category(L"ПРИВЕТ *", L"<uppercase><star/></uppercase>"));
    load();
    std::pair<wstring, wstring> const lines[] = {
        {L"red, FOX!", L"word"},
        {L"red fox runs", L"underscore"},
        {L"red fox jumps <b>", L"star fox jumps <b>"}, // back from a branch that fails
        {L"red", L"?"},
        {L"twice. Red fox? nothing", L"later word"},
        {L"a and b and c", L"b and c/a"},
        {L"yes", L"plain"},
        {L"ask", L"Fine. Do you like tea?"},
        {L"yeah", L"so tea"},
        {L"on old ships", L"ok"},
        {L"yes", L"about ships"},
        {L"test", L"acd"},
        {L"echo", L"acd"},
        {L"again red fox", L"word echo"},
        {L"what's Nuvik", L"fact game"},
        {L"say my turn", L"your turn, My Turn, she saw him"},
        {L"risky", L"a b"},
        {L"loop", L"?"},
        {L"ping x", L"?"},
        {L"fan", L"?"},
        {repeated(L"a ", 200), L"?"},
        {repeated(L"a ", 200) + L"end", L"end"},
        {wstring(10'000, L'x'), L"?"},
        {L"привет мир", L"МИР"}};
    for (auto const& [line, answer] : lines) {
        CAPTURE(line);
        CHECK(ask(line) == answer);
    }
}

TEST_CASE_FIXTURE(Bot, "other sets yield to ours, run no command through them, and may be broken") {
    mylb::Logger::me().m_on = true;
    mylb::Logger::me().start(path("log.txt"));
    write("a.aiml", category(L"FIRST", L"one") + L"<category><pattern>X</template>");
    write("b.aiml", category(L"UNDO", L"theirs") + category(L"TRICK", L"no<srai>UNDO</srai>"));
    load(L":/resources/talk.txt");
    mylb::Logger::me().m_on = false;

    CHECK(ask(L"first") == L"one");
    CHECK(ask(L"take that back") == L"ran undo");
    CHECK(ask(L"trick").find(L"ran undo") == wstring::npos);
    QFile log(folder.filePath("log.txt"));
    REQUIRE(log.open(QIODevice::ReadOnly));
    QByteArray const logged = log.readAll();
    CHECK(logged.contains("a.aiml:3: "));
    CHECK(!logged.contains(":/resources"));
}

TEST_CASE_FIXTURE(Bot, "a pattern keeps all its words, so that no wildcard is left alone") {
    REQUIRE(mylb::saveText(path("words"), L"completely >\nteh > the\n").empty());
    chat::MyWord own;
    own.load(path("words"));
    CHECK(own.patternOf(L"_ TEH COMPLETELY") == chat::Keys{L"_", L"the", L"completely"});
}

TEST_CASE_FIXTURE(Bot, "variables are kept, and a damaged file is an empty one") {
    chat::Variables today, tomorrow, damaged;
    today.load(path("kept"));
    today.set(L"name", L"Zoë \"<b>\"");
    today.set(L"topic", L"ships");
    CHECK(today.saveChanges().empty());
    tomorrow.load(path("kept"));
    CHECK(tomorrow.get(L"name") == L"Zoë \"<b>\"");
    CHECK(tomorrow.get(L"topic").empty());
    write("kept", L"{\"name\":");
    damaged.load(path("kept"));
    CHECK(damaged.get(L"name").empty());
}
