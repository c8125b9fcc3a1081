// The program without a window: every game, one board, a controller, and an environment that remembers what
// it heard.
#pragma once

#include "core/play/xbase.h"
#include "games/registry.h"
#include "games/settings.h"

#include <algorithm>
#include <vector>

class RecordingEnv : public MyEnv {
public:
    RecordingEnv() { m_windowReady = true; }

    void onMove() override { ++moves; }
    void onEndGame() override { ++endedGames; }
    void onSound(xSound sound) override { sounds.push_back(sound); }
    void onComputer(bool on) override { busy = on; }
    void message(std::wstring const& text) override { messages.push_back(text); }
    void note(std::wstring const& text, int) override { notes.push_back(text); }
    void onSetPrompt(int, std::wstring const& text, std::wstring const&, bool) override { prompt = text; }

    int moves = 0, endedGames = 0;
    bool busy = false;
    std::vector<xSound> sounds;
    std::vector<std::wstring> messages, notes;
    std::wstring prompt;
};

class Program {
public:
    enum Games { LISTED, ALL };

    explicit Program(Games which = LISTED) {
        base.m_pEnv = &env;
        base.setBoard(&board);
        board.setSizes(800, 800);
        engine.m_animate = false;
        games = makeGames();
        if (which == ALL) std::ranges::move(makeUnlistedGames(), std::back_inserter(games));
        base.start();
        setPlayers(player_MAN, player_MAN);
    }

    void setPlayers(GAME_PLAYER x, GAME_PLAYER o) {
        board.m_players[0].kind = x;
        board.m_players[1].kind = o;
    }

    // The cell of a name such as "e4".
    CELL* cell(std::wstring const& name) { return board.cell(board.fromString(name, notation_AN, nullptr)); }

    // Press and release in the middle of a cell.
    bool click(CELL const* cell) {
        board.onCellDown(cell->m_x, cell->m_y, false);
        return board.onCellUp(cell->m_x, cell->m_y);
    }

    bool drag(CELL const* from, CELL const* to) {
        board.onCellDown(from->m_x, from->m_y, false);
        return board.onCellUp(to->m_x, to->m_y);
    }

    // Makes it the current game, newly begun.
    template<class Game = BaseGame>
    Game& begin(GameSettings const& settings) {
        base.setGameForCode(settings.code);
        engine.startNewGame();
        return static_cast<Game&>(*base.m_pGame);
    }

    // A move in the game's notation, as if it were typed.
    MoveCode type(std::wstring const& text) {
        return base.doMoveFromString(text, base.m_pGame->getMoveNotation());
    }

    std::vector<XMove> legalMoves() {
        std::vector<XMove> moves(MAX_MOVES);
        moves.resize(std::max(0, base.m_pGame->legalMoves(moves.data(), engine.m_sideToMove)));
        return moves;
    }

    MoveCode play(XMove const& move) { return engine.doMove(mtype_PERMANENT, move); }

    RecordingEnv env;
    BaseBoard board;
    XBase base;
    XEngine& engine = base.m_engine;
    std::vector<std::unique_ptr<BaseGame>> games;
};
