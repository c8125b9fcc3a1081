#include "talk/typedmove.h"

#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/facts.h"

#include <QRegularExpression>

using std::wstring;

namespace chat {

namespace {

constexpr int LONGEST_MOVE = 80;

// Chess pieces by their names: "bishop takes f7" is "Bxf7".
void shortenNames(QString& text) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    text.replace(QRegularExpression(R"(\s+(takes|captures)\s+(on\s+)?)", ANY_CASE), "x");
    for (auto const& [name, letter] : {std::pair{"pawn", ""},
                                       {"knight", "N"},
                                       {"bishop", "B"},
                                       {"rook", "R"},
                                       {"queen", "Q"},
                                       {"king", "K"}})
        text.replace(QRegularExpression(QString(R"(\b%1\s*(to\s+)?)").arg(name), ANY_CASE), letter);
}

// Without blanks; empty: it has not the shape of a move.
QString asMove(QString text) {
    static QRegularExpression const between(R"((?<=\d)\s+(to\s+)?(?=[a-zA-Z]?\d))"),
        number(R"(^\d+\s*(\.+|\x{2026})\s*(?=\S))"), dash(R"(->|[\x{2012}-\x{2014}\x{2192}\x{2212}])"),
        aroundSign(R"(\s*([-=:])\s*)"),
        shape(R"(^([0oO]-[0oO](-[0oO])?|(?=.*\d)(?!.*[a-zA-Z]{4})[-+=*:.>\[\]a-zA-Z\d]+)[+#]?$)");
    if (text.size() > LONGEST_MOVE) return {};
    text.remove(number).replace(dash, "-");
    if (XBase::me()->m_pGame->m_gameCode == game_CHESS) shortenNames(text);
    text.replace(aroundSign, "\\1").replace(between, "-");
    return shape.match(text).hasMatch() ? text : QString();
}

// As it was typed, and as it may be meant.
QStringList spellingsOf(QString const& move) {
    static QRegularExpression const twoCells(R"(^([a-z]\d+|\d[a-i])([a-z]\d+|\d[a-i]))");
    QString const small = move.toLower();
    return {move, QString(small).replace(twoCells, "\\1-\\2"), small.left(1).toUpper() + small.mid(1)};
}

std::vector<MoveNotation> notationsOf(BaseGame const& game) {
    std::vector<MoveNotation> all{game.m_notation, game.getMoveNotation()};
    if (game.m_notation == notation_AN_NO_I) return all; // the same letter would be another column
    for (MoveNotation const other : game.m_otherNotations) {
        if (other == notation_NONE) break;
        all.push_back(other);
    }
    if (game.m_gameCode == game_CHESS) all.insert(all.begin(), notation_CHESS);
    if (game.m_sideNaming == pieces_XIANGQI) all.insert(all.begin(), notation_XIANGQI);
    return all;
}

// The first reading holds: a move that is illegal in one notation must not become another in the next.
void play(QString const& move) {
    static QRegularExpression const furtherLandings("^([^x:]+[x:][^x:]+)[x:].*");
    XBase& base = *XBase::me();
    for (QString const& spelling : spellingsOf(move)) {
        wstring const firstStep = QString(spelling).replace(furtherLandings, "\\1").toStdWString();
        for (MoveNotation const notation : notationsOf(*base.m_pGame)) {
            XMove read;
            if (!base.m_pBoard->fromString(firstStep, nuvik::checkNotation(firstStep, notation), read))
                continue;
            base.doMoveFromString(spelling.toStdWString(), notation);
            return;
        }
    }
}

CELL* cellCalled(QString const& name) {
    BaseBoard& board = *XBase::me()->m_pBoard;
    return board.cell(board.fromString(name.toStdWString(), XBase::me()->m_pGame->m_notation, nullptr));
}

void enterDigit(CELL* cell, int digit) {
    XBase::me()->m_pBoard->m_pSelectedTo = cell;
    XBase::me()->m_pGame->onFooterRowClick(digit - 1);
}

void setFlag(CELL* cell) {
    BaseBoard& board = *XBase::me()->m_pBoard;
    board.m_rightClick = true;
    if (cell) board.selectCell(cell, cell);
    board.m_rightClick = false;
}

wstring playOnBoard(QString const& move, bool isFlag) {
    static QRegularExpression const withDigit(R"(^(\w+)[-=]([1-9])$)");
    XBase& base = *XBase::me();
    BaseGame& game = *base.m_pGame;
    if (game.takesClick()) return L"The puzzle begins now. Look at the board, then type your move.";
    STONE const side = base.m_engine.m_sideToMove;
    int const before = base.m_engine.m_moveNumber;
    QRegularExpressionMatch const digit = withDigit.match(move);
    if (isFlag)
        setFlag(cellCalled(move));
    else if (game.m_boardKind == field_SUDOKU && digit.hasMatch())
        enterDigit(cellCalled(digit.captured(1)), digit.captured(2).toInt());
    else
        play(move);

    if (base.m_engine.m_moveNumber == before)
        return inQuotes(move.toStdWString()) + L" is not a legal move here. Ask \"What can I play?\"";
    bool const goesOn = !game.m_isPuzzle && !game.m_isEnded && base.m_engine.m_sideToMove == side;
    return L"Played: " + lastTurnOf(side) + (goesOn ? L". Your turn goes on." : L".");
}

} // namespace

wstring whyNoMove() {
    XBase& base = *XBase::me();
    base.m_engine.finishAnimation();
    if (nuvik::isOnServer())
        return MyNetClient::m_pNetClient->isOwnTurn() ? L"" : L"It isn't your turn on the chess server.";
    if (base.m_engine.m_busy) return L"Not while I'm thinking.";
    if (base.m_pBoard->m_setupState == setup_EDITING) return fact(L"turn");
    if (base.m_pGame->m_isEnded) return fact(L"turn") + L" Type \"restart\" for a new one.";
    return base.m_engine.isOponentHuman() ? L"" : L"Not now. " + fact(L"turn");
}

void uncoverBoard() {
    XBase& base = *XBase::me();
    MyMenuP::closeTextPage();
    if (base.m_mode == mode_MENU || base.m_mode == mode_WHY || base.m_mode == mode_PICK_PIECE)
        base.setMode(mode_PLAY);
}

wstring playTyped(wstring const& text) {
    auto const [word, rest] = mylb::splitByCommandArgument(text);
    bool const isFlag = word == L"flag" && XBase::me()->m_pGame->m_pieceType == type_MINE;
    QString const move = asMove(QString::fromStdWString(isFlag ? mylb::trim(rest) : text));
    if (move.isEmpty()) return {};
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;

    uncoverBoard();
    wstring const answer = playOnBoard(move, isFlag);
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    return answer;
}

} // namespace chat
