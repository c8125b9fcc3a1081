#include "core/gamefile.h"

#include "base/files.h"
#include "base/lines.h"
#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/nativefile.h"
#include "core/store.h"
#include "core/tagfile.h"
#include "core/xbase.h"

#include <algorithm>
#include <array>

namespace nuvik {

namespace {

std::vector<std::wstring> recentFiles;

void addRecentFile(std::wstring const& path) {
    constexpr size_t KEPT = 4;
    if (std::find(recentFiles.begin(), recentFiles.end(), path) != recentFiles.end()) return;
    if (recentFiles.size() == KEPT) recentFiles.erase(recentFiles.begin());
    recentFiles.push_back(path);
}

// Lines that break after every tenth move.
std::wstring moveLines(XEngine const& engine) {
    std::wstring out;
    for (int i = 0; i < engine.m_historyLength; ++i) {
        if (i) out += i % 10 ? L"," : L",\n";
        engine.m_pBoard->toString(out, engine.m_pGame->getMoveNotation(), engine.m_history[i], true, L'-');
        out += commentText(engine.m_history[i].comment);
    }
    return out;
}

GameInfo currentGame() {
    XEngine const& engine = *XEngine::pMe;
    BaseGame const& game = *engine.m_pGame;
    BaseBoard const& board = *engine.m_pBoard;
    GameInfo info;
    info.m_gameCode = game.m_gameCode;
    bool const hexagon = game.m_rows == 0;
    info.m_shape = game.m_dimension == 8 ? 0 : hexagon ? 2 : 1;
    info.m_rows = hexagon ? game.m_boardShape : game.m_rows;
    info.m_cols = hexagon ? game.m_boardShapeParam : game.m_cols;
    info.m_year = game.m_gameYear;
    info.m_month = game.m_gameMonth;
    info.m_day = game.m_gameDay;
    bool const drawn = game.m_isEnded && engine.m_historyLength && game.m_result == result_NONE;
    info.m_result = drawn ? result_DRAW : game.m_result;
    info.m_nameX = board.getPlayerName(STONE_X, {}, L"Nuvik");
    info.m_nameO = board.getPlayerName(STONE_O, {}, L"Nuvik");
    if (board.m_players[0].kind != player_MAN) info.m_levelX = game.m_computerLevel;
    if (board.m_players[1].kind != player_MAN) info.m_levelO = game.m_computerLevel;
    game.toFileInfo(info);
    info.m_subType = game.getSubCode();
    info.m_board = game.m_boardSetup;
    info.m_gameSetup = game.m_gameSetup;
    if (!info.m_board.empty()) info.m_side = info.m_board.front() == L'x' ? STONE_X : STONE_O;
    info.m_notation = game.getMoveNotation();
    info.m_moves = moveLines(engine);
    return info;
}

MoveNotation notationOf(GameInfo const& info, FILE_GAME_TYPE type, BaseGame const& game) {
    if (type == file_PGN && game.m_gameCode == game_CHESS) return notation_CHESS;
    if (type == file_PSN && game.m_gameCode == game_SHOGI) return notation_SHOGI;
    MoveNotation const notation =
        info.m_notation == notation_DEFAULT ? game.getMoveNotation() : info.m_notation;
    return notation == notation_SHOGI ? notation_SHOGI_FULL : notation;
}

// Draughts files number the playing squares, also of games whose own moves are written with letters. The
// count runs along the rows, from the corner that the starting side sees at its bottom right, or from the top
// left.
class SquareNumbers {
public:
    explicit SquareNumbers(BaseGame const& game) {
        constexpr std::array FROM_TOP_LEFT{20, 22, 27, 31};
        BaseBoard const& board = *game.m_pBoard;
        bool const top =
            std::find(FROM_TOP_LEFT.begin(), FROM_TOP_LEFT.end(), game.m_pdnGameType) != FROM_TOP_LEFT.end();
        auto const man = std::find_if(board.cells().begin(), board.cells().end(),
                                      [](CELL const& cell) { return isSide(cell.m_stone); });
        if (man == board.cells().end()) return;
        for (CELL const& cell : board.cells())
            if ((cell.m_row + cell.m_col) % 2 == (man->m_row + man->m_col) % 2) m_cells.push_back(&cell);
        std::sort(m_cells.begin(), m_cells.end(), [&](CELL const* a, CELL const* b) {
            if (a->m_row != b->m_row) return top ? a->m_row > b->m_row : a->m_row < b->m_row;
            return top ? a->m_col < b->m_col : a->m_col > b->m_col;
        });
    }

    // "11x18x25" becomes "c3xd4xe5"; a text with letters stays.
    std::wstring inLetters(std::wstring const& move) const {
        std::wstring out;
        for (size_t i = 0; i < move.size();) {
            size_t const end = std::min(move.find_first_not_of(L"0123456789", i), move.size());
            if (end == i) {
                if (mylb::lowerCase(move[i]) != L'x' && move[i] != L'-' && move[i] != L':') return move;
                out += move[i++];
                continue;
            }
            size_t const number = size_t(mylb::toInt(move.substr(i, end - i)));
            if (number < 1 || number > m_cells.size()) return move;
            out += m_cells[number - 1]->toString(notation_AN);
            i = end;
        }
        return out;
    }

private:
    std::vector<CELL const*> m_cells;
};

bool isNumbered(MoveNotation notation) {
    return notation == notation_CHECKERS || notation == notation_CHECKERS1 || notation == notation_CHECKERS2;
}

// "11x18x25" is "11x18,18x25".
std::wstring stepByStep(std::wstring move) {
    std::replace_if(
        move.begin(), move.end(), [](wchar_t c) { return c == L':' || c == L'X'; }, L'x');
    std::vector<std::wstring> const cells = mylb::splitByWords(move, L"x");
    if (cells.size() < 3) return move;
    std::wstring out;
    for (size_t i = 1; i < cells.size(); ++i) out += (i > 1 ? L"," : L"") + cells[i - 1] + L'x' + cells[i];
    return out;
}

std::wstring draughtsMoves(GameInfo& info, BaseGame const& game) {
    SquareNumbers const numbers(game);
    bool const letters = !isNumbered(game.getMoveNotation());
    std::map<int, std::wstring> comments;
    std::wstring out;
    int halfMove = 0, step = 0;
    for (std::wstring const& move : mylb::splitByWords(info.m_moves, L",")) {
        std::wstring const steps = stepByStep(letters ? numbers.inLetters(move) : move);
        out += (out.empty() ? L"" : L",") + steps;
        step += 1 + int(std::count(steps.begin(), steps.end(), L','));
        if (auto const comment = info.m_moveComments.find(halfMove++); comment != info.m_moveComments.end())
            comments[step - 1] = comment->second;
    }
    info.m_moveComments = std::move(comments);
    return out;
}

BaseGame* findGame(GameInfo const& info) {
    BaseGame* const game = XBase::me()->getGame(GAME_CODE(info.m_gameCode));
    return game ? game : XBase::me()->getGame(PDN_GAME_TYPE(info.m_gameCode));
}

// Why the record can't be played on this game's boards; empty: it can.
std::wstring wrongSize(GameInfo const& info, BaseGame const& game) {
    if (info.m_shape == 2 || !info.m_rows || !info.m_cols || !game.m_sizeTable) return {};
    std::wstring sizes;
    for (int i = 0; i < game.getTotalSizes(); ++i) {
        BoardSize const size = game.m_sizeTable[i];
        if (size == BoardSize{info.m_rows, info.m_cols}) return {};
        sizes += (i ? L"," : L"") + std::to_wstring(size.rows) + L'x' + std::to_wstring(size.cols);
    }
    return L"Invalid file - it has wrong size:" + std::to_wstring(info.m_rows) + L'x' +
           std::to_wstring(info.m_cols) + L" , valid sizes are " + sizes;
}

// Sets the record up on the current game and plays its moves, as far as they can be played.
void replay(GameInfo info, FILE_GAME_TYPE type) {
    XBase& base = *XBase::me();
    BaseGame& game = *base.m_pGame;
    if (info.m_shape != 2 && info.m_rows && info.m_cols) game.setSizes(info.m_rows, info.m_cols);
    game.fromFileInfo(info);
    game.setSubCode(info.m_subType);
    base.m_engine.startNewGame(info.m_board, info.m_gameSetup);
    if (type == file_PDN) info.m_moves = draughtsMoves(info, game);
    bool const fromFen = !info.m_fen.empty();
    if (fromFen && !game.fromFEN(info.m_fen)) {
        base.m_errorText = mylb::getMessage(msg_INVALID_SETUP);
        return;
    }
    base.movesFromString(info.m_moves, info.m_board, info.m_gameSetup, notationOf(info, type, game), !fromFen,
                         &info.m_moveComments);
}

} // namespace

std::wstring commentText(std::wstring comment) {
    if (comment.empty()) return {};
    std::replace(comment.begin(), comment.end(), L')', L']');
    std::replace_if(
        comment.begin(), comment.end(), [](wchar_t c) { return c < L' '; }, L' ');
    return L'(' + comment + L')';
}

std::vector<std::wstring> const& getRecentFiles() { return recentFiles; }

FILE_GAME_TYPE gameFileType(std::wstring const& path) {
    std::wstring const extension = mylb::lowerCase(mylb::getExtForFilePath(path));
    static std::map<std::wstring, FILE_GAME_TYPE> const types{
        {L"pos", file_POS}, {L"pgn", file_PGN}, {L"pdn", file_PDN}, {L"psn", file_PSN}};
    auto const found = types.find(extension);
    return found == types.end() ? file_NATIVE : found->second;
}

GameFile readGameFile(std::wstring const& path) {
    GameFile file;
    file.type = gameFileType(path);
    mylb::TextLines lines;
    if (!lines.open(path)) {
        file.error = L"Can not open file " + path;
        return file;
    }
    NativeReader native(file);
    TagReader tags(file);
    std::wstring line;
    for (int number = 1; lines.next(line); ++number) {
        if (file.type != file_NATIVE)
            tags.line(line, number);
        else if (!native.line(line, number))
            break;
    }
    tags.end();
    if (file.error.empty()) addRecentFile(path);
    return file;
}

int getGameType(std::wstring const& path) {
    mylb::TextLines lines;
    if (!lines.open(path)) return -1;
    for (std::wstring line; lines.next(line);) {
        std::wstring const tag = mylb::trim(line);
        if (mylb::cmpi(tag.substr(0, 9), L"[GameType") != 0) continue;
        size_t const digit = tag.find_first_of(L"123456789");
        if (digit != tag.npos) return mylb::toInt(tag.substr(digit));
    }
    return 0;
}

std::wstring gameText() { return nativeText(currentGame()); }

std::wstring saveFile(std::wstring const& path) {
    mylb::Logger& log = mylb::Logger::me();
    if (log.m_level > 2) log.println(L"Saving file:", path);
    return mylb::saveText(path, gameText());
}

std::wstring loadGame(GameInfo const& info, FILE_GAME_TYPE type) {
    XBase& base = *XBase::me();
    BaseGame* const game = findGame(info);
    if (!game) return L"Invalid game";
    if (std::wstring const error = wrongSize(info, *game); !error.empty()) return error;

    base.setGame(game);
    base.m_engine.interrupt();
    bool const notify = std::exchange(base.m_engine.m_notify, false);
    for (BoardPlayer& player : base.m_pBoard->m_players) player.kind = player_MAN;
    replay(info, type);
    base.m_engine.m_notify = notify;
    game->setGameDate(info.m_year, info.m_month, info.m_day);
    if (!info.m_nameX.empty() || !info.m_nameO.empty()) {
        base.m_pBoard->m_players[0].humanName = info.m_nameX;
        base.m_pBoard->m_players[1].humanName = info.m_nameO;
    }
    base.m_pBoard->refresh();
    base.m_pBoard->resetAnimation();
    if (MyEnv::pMe) {
        MyEnv::pMe->onMove();
        MyEnv::pMe->repaint();
        if (!base.m_errorText.empty()) MyEnv::pMe->note(base.m_errorText, 5);
    }
    return {};
}

std::wstring loadFile(std::wstring const& path) {
    GameFile const file = readGameFile(path);
    // Of a collection with a bad line the other games can be played.
    if (file.type == file_NATIVE && !file.error.empty()) return file.error;
    if (file.games.empty()) return file.error.empty() ? L"Invalid file" : file.error;
    return loadGame(file.games.front(), file.type);
}

// ----- import

namespace {

// Plays other games on the board and brings the person's own game back.
class GuestGames {
public:
    GuestGames()
        : m_own(currentGame())
        , m_pGame(m_base.m_pGame)
        , m_moveNumber(m_base.m_engine.m_moveNumber)
        , m_usedTime{m_pGame->m_usedTime[0], m_pGame->m_usedTime[1]}
        , m_notify(std::exchange(m_base.m_engine.m_notify, false))
        , m_handleEnd(std::exchange(m_base.m_engine.m_handleEnd, false)) {}
    ~GuestGames() {
        show(*m_pGame);
        replay(m_own, file_NATIVE);
        m_base.m_engine.back(false, m_base.m_engine.m_moveNumber - m_moveNumber);
        std::copy(m_usedTime.begin(), m_usedTime.end(), m_pGame->m_usedTime);
        m_base.m_engine.m_notify = m_notify;
        m_base.m_engine.m_handleEnd = m_handleEnd;
    }
    void show(BaseGame& game) {
        m_base.m_pGame = &game;
        m_base.m_engine.setGame(&game);
    }

private:
    XBase& m_base = *XBase::me();
    GameInfo m_own;
    BaseGame* m_pGame;
    int m_moveNumber;
    std::array<double, 2> m_usedTime;
    bool m_notify, m_handleEnd;
};

} // namespace

void saveGameInDataBase(std::vector<GameInfo> const& games, FILE_GAME_TYPE type,
                        std::function<void()> const& step) {
    XBase& base = *XBase::me();
    base.m_engine.interrupt();
    GameStore& store = GameStore::me();
    if (!store.connect()) return;
    GuestGames guests;
    store.beginTransaction();
    for (GameInfo const& info : games) {
        BaseGame* const game = findGame(info);
        if (!game || !wrongSize(info, *game).empty()) continue;
        guests.show(*game);
        replay(info, type);
        if (!base.m_errorText.empty())
            mylb::Logger::me().println(L"Game of line ", info.m_startLine, L": ", base.m_errorText);
        if (base.m_engine.m_moveNumber > 0) {
            game->saveGame(false);
            store.saveEndedGame(*game, GAME_RESULT(info.m_result), player_MAN, player_MAN, win_MAN, &info);
        }
        if (step) step();
    }
    store.commitTransaction();
    store.disconnect();
}

} // namespace nuvik
