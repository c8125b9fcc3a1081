#include "core/game/opening.h"

#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"
#include "base/xml.h"
#include "core/diagram/sandbox.h"
#include "core/notation/movetext.h"
#include "core/play/store.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <span>

Opening& Opening::add(BaseGameCore& game, std::wstring name, std::wstring moves, int id, int nGames, int xWin,
                      int oWin, MoveNotation notation) {
    Opening& opening = game.m_vecOpenings.emplace_back();
    opening.name = std::move(name);
    opening.moves = std::move(moves);
    opening.id = id;
    opening.nGames = nGames;
    opening.xWin = xWin;
    opening.oWin = oWin;
    opening.notation = nuvik::storedNotation(notation);
    return opening;
}

// The first move that can't be read ends the line.
void Opening::load(BaseBoard const& board, BaseGame const& game) {
    if (!parsedMoves.empty()) return;
    MoveNotation const used = notation >= notation_DEFAULT ? game.getMoveNotation() : notation;
    if (movetext::namesPieces(used)) {
        Sandbox sandbox(game);
        sandbox.base().movesFromString(moves, {}, {}, used, true);
        XEngine const& engine = sandbox.base().m_engine;
        for (XMoveH const& move : std::span(engine.m_history).first(engine.m_moveNumber))
            parsedMoves.push_back({move.to, move.from, 0, move.typeTo, 0});
        return;
    }
    for (std::wstring const& text : mylb::splitByWords(moves, L",")) {
        std::wstring const name = mylb::trim(text);
        XMove move;
        if (name != L"-" && (name.empty() || !board.fromString(name, used, move) || move.to < 0)) break;
        parsedMoves.push_back({move.to, move.from, 0, move.type, 0});
    }
}

// Rows mirrored, columns mirrored, rows and columns exchanged: those of the three that the number names and
// that the game allows. 7 is the board as it is.
void Opening::transformMove(BaseBoard const& board, BaseGameCore const& game, GAMEMOVE& move, int symmetry) {
    constexpr int ROWS = 0b0011011, COLUMNS = 0b1010110, EXCHANGED = 0b1111000; // by symmetry
    auto const names = [&](int set) { return set >> symmetry & 1; };
    auto const transform = [&](int& cell) {
        if (cell < 0) return;
        int row = board.m_cells[cell].m_row, col = board.m_cells[cell].m_col;
        if (game.m_mirrorRows && names(ROWS)) row = board.m_rows - 1 - row;
        if (game.m_mirrorCols && names(COLUMNS)) col = board.m_cols - 1 - col;
        if (game.m_transpose && names(EXCHANGED)) std::swap(row, col);
        cell = row * board.m_cols + col;
    };
    transform(move.first);
    transform(move.second);
}

bool Opening::isMatch() {
    XEngine const& engine = *XEngine::pMe;
    BaseBoard const& board = *engine.m_pBoard;
    BaseGame const& game = *engine.m_pGame;
    load(board, game);
    int const played = engine.m_moveNumber;
    if (played >= int(parsedMoves.size())) return false;

    for (int symmetry = 7; symmetry >= 0; --symmetry) {
        auto const inBoard = [&](int i) {
            GAMEMOVE move = parsedMoves[i];
            transformMove(board, game, move, symmetry);
            return move;
        };
        bool fits = true;
        for (int i = 0; i < played && fits; ++i) {
            GAMEMOVE const move = inBoard(i);
            fits = move.first == engine.m_history[i].to && move.second == engine.m_history[i].from;
        }
        if (!fits) continue;
        nextMove = inBoard(played);
        return true;
    }
    return false;
}

void Opening::fromGame(BaseGame const& game) {
    notation = game.getMoveNotation();
    moves = XBase::me()->movesToString(false);
    parsedMoves.clear();
}

void Opening::play() {
    XBase& base = *XBase::me();
    load(*base.m_pBoard, *base.m_pGame);
    MoveNotation const used = notation >= notation_DEFAULT ? base.m_pGame->getMoveNotation() : notation;
    base.rememberGame();
    base.movesFromString(moves, {}, {}, used, true);
    if (!MyEnv::pMe) return;
    MyEnv::pMe->onMove();
    MyEnv::pMe->repaint();
}

bool Opening::toString(std::wstring& out, wchar_t const* indent) const {
    if (name.empty() || moves.empty()) return false;
    auto const escaped = [](std::wstring text) {
        for (auto const& [letter, entity] :
             {std::pair{L"&", L"&amp;"}, {L"<", L"&lt;"}, {L">", L"&gt;"}, {L"\"", L"&quot;"}})
            text = mylb::searchAndReplace(text, letter, entity);
        return text;
    };
    std::wstring const start = indent ? indent : L"";
    wchar_t const* const bad = !goodForX ? L" not_good_for=\"x\"" : !goodForO ? L" not_good_for=\"o\"" : L"";
    out += start + L"<opening name=\"" + escaped(name) + L"\"" + bad + L">\n" + start + escaped(moves) +
           L"\n" + start + L"</opening>\n";
    return true;
}

// <game><notation name="an"/><opening name="Line" not_good_for="o">e2-e4, e7-e5</opening>...</game>
bool nuvik::loadOpeningFromFile(BaseGame& game, std::wstring const& path) {
    auto const [root, error] = mylb::readXml(path);
    if (!error.empty()) mylb::Logger::me().println(error);
    MoveNotation notation = notation_DEFAULT;
    std::wstring name;
    std::vector<Opening*> added;
    for (mylb::XmlElement const& element : root.children) {
        if (element.name == L"notation") {
            std::wstring const& value = element.attribute(L"value");
            MoveNotation const found =
                value.empty() ? notationByName(element.attribute(L"name")) : MoveNotation(mylb::toInt(value));
            if (found >= 0 && found < notation_NONE)
                notation = found;
            else
                mylb::Logger::me().println(L"Invalid notaion name:", element.attribute(L"name"));
        } else if (element.name == L"opening") {
            if (!element.attribute(L"name").empty()) name = element.attribute(L"name");
            Opening& opening = Opening::add(game, name, mylb::trim(element.text), 0, 0, 0, 0, notation);
            opening.goodForX = element.attribute(L"not_good_for") != L"x";
            opening.goodForO = element.attribute(L"not_good_for") != L"o";
            added.push_back(&opening);
        }
    }
    if (!added.empty()) GameStore::me().saveOpenings(game, added);
    return error.empty() && !added.empty();
}

bool nuvik::loadOpeningFromResource(BaseGame& game) {
    std::wstring const file = game.m_settings.openingBook;
    return !file.empty() && loadOpeningFromFile(game, L":/resources/" + file);
}
