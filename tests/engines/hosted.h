// The program without a window, but with its outside engines.
#pragma once
#include "program.h"
#include "scriptedengine.h"
#include "wide.h"

#include "engines/catalogue.h"
#include "engines/choice.h"
#include "engines/host.h"
#include "engines/session.h"
#include "waiting.h"

#include <QCoreApplication>
#include <QTimer>

#include <doctest/doctest.h>

class HostingEnv : public RecordingEnv {
public:
    bool search(ExternalEngine* engine) override {
        host.search(*engine);
        return true;
    }
    bool command(ExternalEngine* engine, std::wstring const& command, std::wstring const&, int) override {
        return host.command(engine, command);
    }

    void note(std::wstring const& text, int) override { notes.push_back(text); }

    EngineHost host;
    std::vector<std::wstring> notes;
};

struct Hosted : Program {
    Hosted() {
        base.m_pEnv = &window;
        ExternalEngine::home_folder = script.folder.path().toStdWString();
        nuvik::loadEngineCatalogue();
    }
    ~Hosted() {
        base.onStop();
        base.m_pEnv = nullptr;
        ExternalEngine::all.clear();
        EngineSession::s_patience = patience;
    }

    // A missing package fails the test.
    void choose(std::wstring const& name, int level = 0) {
        ExternalEngine* const found = ExternalEngine::findByName(base.m_pGame, name);
        REQUIRE(found);
        REQUIRE(nuvik::chooseEngine(found));
        base.m_pGame->setLevel(level);
    }
    void chooseScript(std::wstring const& protocol, std::wstring const& arguments) {
        script.addTo(*base.m_pGame, protocol, arguments);
        choose(L"Script");
    }

    void think(MOVE_TYPE type = mtype_PERMANENT) {
        engine.runComputer(type);
        waitFor([&] { return !engine.m_busy; });
    }
    // The computer's move, as the game writes it for engines.
    std::string answer() {
        int const before = engine.m_moveNumber;
        think();
        REQUIRE(said() == L"");
        REQUIRE(engine.m_moveNumber > before);
        std::string text;
        base.m_pGame->moveToSetPos(text, engine.m_history[before]);
        return text;
    }
    // Moves in the same words, for either side.
    void playAll(std::string const& moves) {
        ExternalEngine plain;
        plain.m_pGame = base.m_pGame;
        plain.m_protocol = L"nuvikgi";
        for (std::string_view rest = moves; !rest.empty();) {
            std::string const text(engines::takeWord(rest));
            std::optional<XMove> const move = engines::readMove(plain, text);
            REQUIRE_MESSAGE(move, text);
            REQUIRE(play(*move) != move_INVALID);
        }
    }
    // The messages since the last call.
    std::wstring said() {
        std::wstring all;
        for (std::wstring const& message : std::exchange(window.messages, {})) all += message + L'|';
        return all;
    }

    ScriptedEngine script;
    HostingEnv window;
    EngineSession::Patience const patience = EngineSession::s_patience;
};
