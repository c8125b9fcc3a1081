#include "games/chess/chess.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/notation/barefen.h"
#include "core/play/env.h"
#include "core/play/netclient.h"
#include "core/play/shownote.h"
#include "core/play/xbase.h"
#include "core/search/searchtrace.h"
#include "games/settings.h"

#include <cmath>
#include <cstdlib>

namespace {

constexpr STONE_TYPE TYPES[] = {type_STONE, type_PAWN,   type_CHESS_KING, type_KNIGHT,
                                type_STONE, type_BISHOP, type_ROOK,       type_QUEEN}; // by ChessPiece

constexpr wchar_t const* END_REASONS[] = {L"", L"Checkmate", L"Stalemate", L"Neither side can mate",
                                          L"Fifty-move rule"}; // by ChessEnd

constexpr size_t FEN_NUMBER = 5, SETUP_NUMBER = 3; // where a FEN and m_gameSetup hold that of the move

// 0: there is none.
int numberAt(std::wstring const& text, size_t field) {
    std::vector<std::wstring> fields = mylb::splitByWords(text, L" ");
    std::erase(fields, L"");
    return field < fields.size() ? mylb::toInt(fields[field]) : 0;
}

void traceEvaluation(SearchTrace& trace, ChessBoard const& board) {
    auto const element = [&](char const* name, std::string const& value) {
        trace.line(std::string("<") + name + " value=\"" + value + "\"/>");
    };
    trace.line("<eval>");
    element("material", std::to_string(board.material()));
    element("WhiteKingPos", ChessBoard::squareName(board.kingSquare(0)));
    element("BlackKingPos", ChessBoard::squareName(board.kingSquare(1)));
    trace.line("</eval>");
}

} // namespace

int nuvik::chessTypeToInt(STONE stone, STONE_TYPE type) {
    if (!isSide(stone) || type < type_PAWN || type > type_CHESS_KING) return chess_NONE;
    int const kind = int(std::find(std::begin(TYPES), std::end(TYPES), type) - TYPES);
    return chessPiece(kind, stone);
}

STONE_TYPE nuvik::intToStoneType(int piece) {
    return piece > 0 && piece < 16 ? TYPES[kindOf(piece)] : type_STONE;
}

void nuvik::showAsChess(BaseGame& game) {
    game.m_allowEnemyTarget = true;
    game.m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
    game.m_pieceType = type_CHESS_KING;
}

// ----- the position

template<Pawns PAWNS>
int ChessPosition::listMoves(STONE side, XMove* list) const {
    ChessBoard board = *this;
    if (side != sideToMove) board.passMove();
    ChessMove found[MAX_CHESS_MOVES];
    ChessMove const* const end = board.legalMoves<PAWNS>(found);
    for (ChessMove const* move = found; move < end; move++)
        *list++ = {move->from(), move->to(), nuvik::intToStoneType(move->promotion())};
    return int(end - found);
}

template int ChessPosition::listMoves<Pawns::usual>(STONE, XMove*) const;
template int ChessPosition::listMoves<Pawns::berolina>(STONE, XMove*) const;

MoveCode ChessPosition::play(STONE, XMove move) {
    bool const chosen = move.type >= type_BISHOP && move.type <= type_QUEEN;
    int const promotion = chosen ? nuvik::chessTypeToInt(STONE_X, move.type) : chess_QUEEN;
    makeMove(findMove(move.from, move.to, promotion));
    switch (isEndOfgame()) {
    case ChessEnd::checkmate: return move_WIN;
    case ChessEnd::stalemate:
    case ChessEnd::material: return move_NULL;
    default: return move_OK; // the fifty-move rule may be off
    }
}

bool ChessPosition::read(BaseBoard const& board) {
    *this = {};
    for (CELL const& cell : board.cells())
        if (int const piece = nuvik::chessTypeToInt(cell.m_stone, cell.m_type)) put(cell.m_index, piece);
    setState(board.sideToMove(), 0, 0, 0);
    return isPlayable();
}

STONE ChessPosition::stone(int cell) const {
    return !squares[cell] ? STONE_FREE : squares[cell] & chess_BLACK ? STONE_O : STONE_X;
}

// ----- the game

Chess::Chess()
    : PositionGame(settings::Chess) {
    nuvik::showAsChess(*this);
    offer(
        L"Use fifty-move rule", {{msg_YES, 0}, {msg_NO, 1}}, [this] { return chosenSubCode(); },
        [this](int code) { chooseSubCode(code); });
    offer(
        msg_NOTATION, {{msg_ALGEBRAIC, notation_CHESS}, {msg_COORDINATE, notation_AN_TYPE_EQ}},
        [this] { return m_notation; }, [this](int notation) { setMoveNotation(MoveNotation(notation)); });
}

// The one that isn't shown is still read.
void Chess::setMoveNotation(MoveNotation notation) {
    bool const isAlgebraic = notation == notation_CHESS;
    m_notation = isAlgebraic ? notation_CHESS : notation_AN_TYPE_EQ;
    m_otherNotations[0] = isAlgebraic ? notation_AN_TYPE_EQ : notation_CHESS;
}

std::wstring Chess::saveGameAttr() const { return L"notation=" + std::to_wstring(m_notation); }

void Chess::loadGameAttr(std::wstring const& name, std::wstring const& value) {
    if (name == L"notation") setMoveNotation(MoveNotation(mylb::toInt(value)));
}

MoveCode Chess::onMove(MOVE_TYPE type, CELL* to, CELL* from) {
    MoveCode const code = PositionGame::onMove(type, to, from);
    if (code == move_WIN) m_moveValue = ChessSearch::MATE;
    if (code != move_OK || !isFiftyMoveDraw()) return code;
    XEngine::pMe->m_endReason = END_REASONS[int(ChessEnd::fiftyMoves)];
    return move_NULL;
}

std::wstring Chess::whyEnded(MoveCode, STONE) const { return END_REASONS[int(position().isEndOfgame())]; }

double Chess::judge(STONE, ChessPosition const&, ChessPosition const& after, XMove) { return -after.eval(); }

void Chess::search() {
    XEngine& engine = *XEngine::pMe;
    ChessBoard board = position();
    if (!hasFiftyMoveRule()) board.fiftyMoveCount = 0;
    if (engine.trace()) traceEvaluation(*engine.trace(), board);
    nuvik::SearchTask task = nuvik::taskOf(engine);
    task.past = task.past.last(std::min(task.past.size(), size_t(position().fiftyMoveCount)));
    ChessResult const result = m_search.think(board, task);
    for (size_t i = 0; i < result.line.size() && i < ROOT_LEVEL; i++) {
        ChessMove const move = result.line[i];
        engine.m_bestLine[ROOT_LEVEL - i] = {move.to(), move.from(), 0,
                                             nuvik::intToStoneType(move.promotion()), 0};
    }
    engine.m_nodeCount = int(result.nodes);
    bool const decided = std::abs(result.score) > ChessSearch::MATE - ChessSearch::MAX_PLY;
    engine.m_searchValue = decided ? std::copysign(WIN_VALUE, result.score) : result.score;
}

// ----- what is told about a move

// "Check", or the name of the opening that the game has just reached.
void Chess::afterPermanentMove(XMoveH const&) {
    if (!MyEnv::pMe || !m_pBoard->isManPlaying()) return;
    if (position().isOwnKingAttacked()) return nuvik::showNote(L"Check");
    if (m_pBoard->m_setupState != setup_OFF || nuvik::isOnServer()) return;
    std::wstring const& comment = mylb::getText(L"chess " + XBase::me()->movesToString(false));
    if (comment.empty()) return;
    if (XBase::me()->m_speechOn) MyEnv::pMe->say(comment, false);
    nuvik::showNote(comment + L" <img src=\":/images/chess/w_king.png\"/>");
}

bool Chess::textForMove(std::wstring& out, MoveCode code, XMoveH const& move) {
    if (code == move_LOSE || (code == move_NULL && !isFiftyMoveDraw())) return false;
    if (isEnd(code)) {
        out += code == move_WIN ? L"Checkmate" : L"50 moves rules";
        return true;
    }
    constexpr wchar_t const* NAMES[] = {L"Pawn", L"Bishop", L"Knight", L"Rook", L"Queen", L"King"};
    CELL const& to = m_pBoard->m_cells[move.to];
    bool const castled = move.typeFrom == type_CHESS_KING && std::abs(move.from % 8 - to.m_col) > 1;
    out += !castled ? NAMES[move.typeFrom - type_PAWN] : to.m_col == 6 ? L"Short castle" : L"Long castle";
    out += L' ';
    to.toString(out, notation_AN);
    return true;
}

bool Chess::onSelectMove(CELL* to, CELL* from) {
    if (!from || from->m_type != type_PAWN || to->m_row != (from->m_stone == STONE_X ? 7 : 0)) return true;
    XBase::me()->setMode(mode_PICK_PIECE);
    XBase::me()->runSelectStoneDialog();
    return false;
}

// ----- positions as text

// m_gameSetup holds what a FEN tells behind the side to move; a set-up by hand has none.
bool Chess::isSetupModeDone() {
    ChessPosition position;
    if (!position.read(*m_pBoard))
        return refuseSetup(position.hasKings() ? L"setup_in_check" : L"setup_kings");
    std::string const fen = position.toFEN();
    std::string const untilSide = fen.substr(0, fen.find(' ') + 3);
    if (!m_gameSetup.empty() && !position.fromFEN(untilSide + mylb::unicodeStringToStdString(m_gameSetup)))
        return false;
    ChessEnd const end = position.isEndOfgame();
    bool const isOver = end != ChessEnd::none && (end != ChessEnd::fiftyMoves || hasFiftyMoveRule());
    if (isOver && !nuvik::isOnServer()) return refuseSetup(L"setup_over");
    startFrom(position);
    return true;
}

std::wstring Chess::toFEN(FenProperties const*) const {
    ChessPosition const& shown = position();
    int const played = XEngine::pMe->m_moveNumber;
    bool const blackBegan = played % 2 != shown.sideToMove;
    constexpr int HIGHEST = 100'000; // that anybody would write
    int const first = std::clamp(numberAt(m_gameSetup, SETUP_NUMBER), 1, HIGHEST);
    return mylb::stdStringToUnicodeString(shown.toFEN(first + (played + blackBegan) / 2));
}

bool Chess::fromFEN(std::wstring const& source, FenProperties const*) {
    XEngine::pMe->interrupt();
    std::wstring const text = nuvik::bareFen(source);
    ChessBoard board;
    if (!board.fromFEN(mylb::unicodeStringToStdString(text))) return false;
    std::wstring state = mylb::stdStringToUnicodeString(board.stateText());
    if (int const number = numberAt(text, FEN_NUMBER); number > 1) state += L' ' + std::to_wstring(number);
    std::wstring const before = std::exchange(m_gameSetup, state);
    if (BaseGame::fromFEN(text)) return true;
    m_gameSetup = before;
    return false;
}

void Chess::moveToSetPos(std::string& out, XMoveH const& move) const {
    BaseGame::moveToSetPos(out, move);
    if (move.typeTo != move.typeFrom) out += nuvik::toAsciiChar(STONE_X, move.typeTo);
}
