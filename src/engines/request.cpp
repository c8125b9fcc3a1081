#include "engines/request.h"

#include "base/text.h"
#include "core/diagram/sandbox.h"
#include "core/play/xbase.h"
#include "engines/driver.h"
#include "games/eastern/xiangqi.h"
#include "games/go/go.h"
#include "games/gomoku/gomokubase.h"

#include <QStringList>
#include <climits>
#include <tuple>
#include <utility>

namespace engines {

namespace {

BaseGame& gameOf(ExternalEngine const& engine) { return static_cast<BaseGame&>(*engine.m_pGame); }

std::string spell(ExternalEngine const& engine, BaseGame const& game, XMoveH const& move) {
    return protocolOf(engine).spell(game, move);
}

// An engine with letters of its own takes the plain form. Xiangqi's own text tells of repetitions, too.
std::wstring fenFor(ExternalEngine const& engine, BaseGame const& game) {
    if (!engine.m_fen.fenx.empty()) return game.BaseGame::toFEN(&engine.m_fen) + L" 0 1";
    auto const* const xiangqi = dynamic_cast<Xiangqi const*>(&game);
    return xiangqi ? xiangqi->position().toFEN(1) : game.toFEN();
}

std::string presentFen(ExternalEngine const& engine) {
    constexpr int QUIET_MOVES = 4; // the field that counts them
    QStringList fields =
        QString::fromStdWString(fenFor(engine, gameOf(engine))).split(' ', Qt::SkipEmptyParts);
    if (fields.size() > QUIET_MOVES) fields[QUIET_MOVES] = "0";
    return fields.join(' ').toStdString();
}

struct FirstPosition {
    std::string fen;
    std::vector<SpeltMove> stones;
};

// The board shows a later position, so the game is begun once more beside it.
FirstPosition findFirstPosition(ExternalEngine const& engine) {
    BaseGame const& played = gameOf(engine);
    Sandbox sandbox(played);
    BaseGame& game = *sandbox.base().m_pGame;
    game.m_notation = notation_AN; // a FEN that names cells names them as the moves do
    sandbox.base().m_engine.startNewGame(played.m_boardSetup, played.m_gameSetup);

    FirstPosition first{mylb::unicodeStringToStdString(fenFor(engine, game)), {}};
    if (game.m_settings.moveKind != kind_PLACE) return first; // its pieces can't be told as moves
    for (CELL const& cell : game.m_pBoard->cells()) {
        if (!isSide(cell.m_stone)) continue;
        XMoveH placed;
        placed.to = cell.m_index;
        placed.typeTo = cell.m_type;
        first.stones.push_back({cell.m_stone, spell(engine, game, placed)});
    }
    return first;
}

// Kept from move to move: beginning a game costs more than all else in a request.
FirstPosition const& firstPosition(ExternalEngine const& engine) {
    BaseGame const& game = gameOf(engine);
    std::tuple const start{game.m_gameCode,   game.m_rows,      game.m_cols,       game.getSubCode(),
                           game.m_boardSetup, game.m_gameSetup, engine.m_protocol, engine.m_fen.fenx};
    static std::remove_const_t<decltype(start)> knownStart;
    static FirstPosition known;
    if (std::exchange(knownStart, start) != start) known = findFirstPosition(engine);
    return known;
}

} // namespace

int Request::wholeSeconds(int withoutLimit) const {
    return milliseconds > 0 ? std::max(milliseconds / 1000, 1) : withoutLimit;
}

int Request::millisecondsOfLevel() const {
    constexpr int A_LEVEL = 500;
    return std::min(depth * A_LEVEL, milliseconds > 0 ? milliseconds : INT_MAX);
}

void Request::forgetPast() {
    firstFen = std::exchange(presentFen, {});
    moves.clear();
    isSetUp = true;
}

Request makeRequest(Task task, ExternalEngine const& engine) {
    BaseGame const& game = gameOf(engine);
    Request request;
    request.task = task;
    request.game = mylb::unicodeStringToStdString(game.m_keyName);
    request.gameStart = game.m_gameStart;
    request.size = game.m_rows;
    if (task == Task::greet && !engine.m_supportedSizes.empty())
        request.size = engine.m_supportedSizes[0].row;
    request.hashSize = engine.m_hashSize;
    if (task == Task::greet) return request;

    XEngine const& controller = *XEngine::pMe;
    FirstPosition const& first = firstPosition(engine);
    request.isSetUp = !game.m_boardSetup.empty();
    request.firstFen = first.fen;
    request.firstStones = first.stones;
    for (XMoveH const& move : std::span(controller.m_history).first(controller.m_moveNumber))
        request.moves.push_back({move.side, spell(engine, game, move)});
    request.presentFen = presentFen(engine);
    request.side = controller.m_sideToMove;
    if (auto const* const go = dynamic_cast<GoBase const*>(&game)) request.komi = go->getKomi();
    if (auto const* const five = dynamic_cast<GomokuBase const*>(&game)) {
        gomoku::Rules const& rules = five->position().rules;
        request.fiveRule = rules.hasFouls ? five_RENJU : rules.overlineWins ? five_OR_MORE : five_EXACTLY;
    }
    request.depth = (controller.levelOf(request.side) + 1) * std::max(engine.m_levelScale, 1);
    request.milliseconds = int(controller.thinkingTime() * 1000);
    return request;
}

std::vector<XMove> legalMoves(ExternalEngine const& engine) {
    std::vector<XMove> moves = gameOf(engine).legalMoveList(XEngine::pMe->m_sideToMove);
    if (gameOf(engine).m_allowPass) moves.emplace_back();
    return moves;
}

std::optional<XMove> readMove(ExternalEngine const& engine, std::string const& text) {
    BaseGame const& game = gameOf(engine);
    for (XMove const& move : legalMoves(engine)) {
        CELL const* const from = game.m_pBoard->cell(move.from);
        XMoveH played;
        played.from = move.from;
        played.to = move.to;
        played.side = XEngine::pMe->m_sideToMove;
        played.typeFrom = from ? from->m_type : type_STONE;
        played.typeTo = move.type == type_STONE ? played.typeFrom : move.type;
        if (isSameWord(spell(engine, game, played), text)) return move;
    }
    // Some chess engines write "Nf3" and "O-O".
    XMove move;
    bool const isShort =
        game.isGoodNotation(notation_CHESS) &&
        game.m_pBoard->fromString(mylb::stdStringToUnicodeString(text), notation_CHESS, move);
    return isShort && move.to >= 0 ? std::optional(move) : std::nullopt;
}

} // namespace engines
