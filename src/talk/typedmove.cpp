#include "talk/typedmove.h"

#include "base/text.h"
#include "core/notation/movetext.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/facts.h"
#include "talk/namedcells.h"
#include "talk/oldnotation.h"
#include "talk/sudokugrid.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr int LONGEST_MOVE = 80;
constexpr size_t MOVES_LISTED = 12;

// Chess pieces by their names: "bishop takes f7" is "Bxf7".
void shortenNames(QString& text) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    text.replace(
        QRegularExpression(R"(\s+(takes|captures)\s+((the|my|your)\s+)?((pawn|knight|bishop|rook|queen|)"
                           R"(piece|one)\s+)?(on\s+)?)",
                           ANY_CASE),
        "x");
    for (auto const& [name, letter] : {std::pair{"pawn", ""},
                                       {"knight", "N"},
                                       {"horse", "N"},
                                       {"bishop", "B"},
                                       {"rook", "R"},
                                       {"queen", "Q"},
                                       {"king", "K"}})
        text.replace(QRegularExpression(QString(R"(\b%1\s*(to\s+)?)").arg(name), ANY_CASE), letter);
}

// "a4 is a 2" and "2 in a4" are "a4=2", and a bare digit is for the cell that was clicked.
void shortenEntry(QString& text) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const cellFirst(
        R"(^([a-i]\d)\s+((is|gets|to|must be|should be)\s+)?(an?\s+)?(\d)$)", ANY_CASE),
        digitFirst(R"(^(put\s+)?(an?\s+)?(\d)\s+(in|into|on|at|to)\s+([a-i]\d)$)", ANY_CASE);
    text = withLetteredCells(text).replace(cellFirst, "\\1=\\5").replace(digitFirst, "\\5=\\3");
    CELL const* const clicked = XBase::me()->m_pBoard->m_pSelectedTo;
    if (clicked && text.size() == 1 && text[0].isDigit())
        text = QString::fromStdWString(clicked->toString(XBase::me()->m_pGame->m_notation)) + '=' + text;
}

// "13x13"
bool isBoardSize(QString const& text) {
    return std::ranges::any_of(XBase::me()->m_pGame->sizes(), [&](BoardSize size) {
        return text.toLower() == QString("%1x%2").arg(size.rows).arg(size.cols);
    });
}

// Without blanks; empty: it has not the shape of a move.
QString asMove(QString text) {
    static QRegularExpression const between(R"((?<=\d)\s+(to\s+)?(?=[a-zA-Z]?\d))"),
        number(R"(^\d+\s*(\.+|\x{2026})\s*(?=\S))"), dash(R"(->|[\x{2012}-\x{2014}\x{2192}\x{2212}])"),
        aroundSign(R"(\s*([-=:])\s*)"),
        order(R"(^move (?=[a-z]?\d+ to [a-z]?\d+$))", QRegularExpression::CaseInsensitiveOption),
        time(R"(^\d+:\d\d\W*$)"), // "5:48!", and nothing is taken in a puzzle
        shape(R"(^([0oO]-[0oO](-[0oO])?|(?=.*\d)(?!.*[a-zA-Z]{4})[-+=*:.>\[\]a-zA-Z\d]+)[+#]?$)");
    if (text.size() == 1 && XBase::me()->m_pGame->m_gameGroup == group_FOUR_IN_ROW) return {}; // a column
    if (text.size() > LONGEST_MOVE || (XBase::me()->m_pGame->m_isPuzzle && text.contains(time))) return {};
    if (XBase::me()->m_pBoard->m_setupState != setup_EDITING) text.remove(order);
    text.remove(number).replace(dash, "-");
    if (XBase::me()->m_pGame->m_gameCode == game_CHESS) shortenNames(text);
    if (XBase::me()->m_pGame->m_boardKind == field_SUDOKU) shortenEntry(text);
    text.replace(aroundSign, "\\1").replace(between, "-");
    return shape.match(text).hasMatch() && !isBoardSize(text) ? text : QString();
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

struct Reading {
    QString spelling;
    MoveNotation notation;
    XMove move; // its first step
};

// The first reading holds: a move that is illegal in one notation must not become another in the next.
std::optional<Reading> readMove(QString const& move) {
    static QRegularExpression const furtherLandings("^([^x:]+[x:][^x:]+)[x:].*");
    BaseBoard& board = *XBase::me()->m_pBoard;
    for (QString const& spelling : spellingsOf(move)) {
        wstring const firstStep = QString(spelling).replace(furtherLandings, "\\1").toStdWString();
        for (MoveNotation const notation : notationsOf(*board.m_pGame)) {
            XMove read;
            if (board.fromString(firstStep, nuvik::checkNotation(firstStep, notation), read))
                return Reading{spelling, notation, read};
        }
    }
    return std::nullopt;
}

void play(QString const& move) {
    XBase& base = *XBase::me();
    std::optional<Reading> const read = readMove(move);
    if (!read) return;
    STONE const side = base.m_engine.m_sideToMove;
    double const used = base.m_pGame->m_usedTime[side];
    int const number = base.m_engine.m_moveNumber;
    if (base.doMoveFromString(read->spelling.toStdWString(), read->notation) != move_INVALID)
        base.m_engine.m_history[number].duration = base.m_pGame->m_usedTime[side] - used; // it notes no time
}

CELL* cellCalled(QString const& name) {
    BaseBoard& board = *XBase::me()->m_pBoard;
    return board.cell(board.fromString(name.toStdWString(), XBase::me()->m_pGame->m_notation, nullptr));
}

// One of yours that the cell holds goes first; 0 only does that.
void enterDigit(CELL* cell, int digit) {
    if (cell && digit && !whyDigitIsBarred(*cell, digit).empty()) return;
    auto const choose = [cell](int value) {
        XBase::me()->m_pBoard->m_pSelectedTo = cell;
        XBase::me()->m_pGame->onFooterRowClick(value - 1);
    };
    if (cell && cell->m_mark2) choose(0);
    if (digit) choose(digit);
}

void setFlag(CELL* cell) {
    BaseBoard& board = *XBase::me()->m_pBoard;
    board.m_rightClick = true;
    if (cell) board.selectCell(cell, cell);
    board.m_rightClick = false;
}

// As a click does, for the computer, too.
wstring throwDice(BaseGame& game) {
    if (game.m_diceMode == dice_THROWN) return L"The dice are thrown already. " + fact(L"moves");
    game.rollDice();
    int const a = game.m_dice[0].value, b = game.m_dice[1].value;
    game.m_diceMode = dice_THROWN;
    game.onNewDiceMode();
    wstring const thrown = L"The dice show " + std::to_wstring(a) + L" and " + std::to_wstring(b) + L". ";
    if (game.m_diceMode != dice_THROWN) return thrown + L"They allow no move. " + fact(L"turn");
    return thrown + (XEngine::pMe->isOponentHuman() ? fact(L"moves") : L"It is my move.");
}

// In sudoku, with what stands there or bars the digit.
wstring whyIllegal(QString const& move, QRegularExpressionMatch const& digit) {
    static QRegularExpression const castling("^[Oo0]-");
    if (XBase::me()->m_pGame->m_boardKind == field_SUDOKU && digit.hasMatch())
        return fact(L"sudoku fitting", nullptr,
                    (digit.captured(1) + " can be " + digit.captured(2)).toStdWString());
    if (XBase::me()->m_pGame->m_boardKind == field_SUDOKU)
        return L"Name the cell, too, as in \"e5=7\", or click it first.";
    if (XBase::me()->m_pGame->m_pieceType == type_MINE && cellCalled(move))
        return move.toStdWString() + L" is open already.";
    wstring answer = inQuotes(move.toStdWString()) + L" is not a legal move here.";
    bool const isCastling = XBase::me()->m_pGame->m_gameCode == game_CHESS && move.contains(castling);
    append(answer, L" ", fact(isCastling ? L"castling" : L"obstacle"));
    return answer + L" " + (XBase::me()->m_pGame->m_isPuzzle ? fact(L"moves") : L"Ask \"What can I play?\"");
}

bool speaksOfRemoval(QString const& text) {
    static QRegularExpression const removal(
        R"(\b(off|away|remove|delete|erase|wipe|clear|undo|without|take|unflag|unmark)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return text.contains(removal);
}

// Where the pieces are numbered, "11" is the one that can go. Empty: it can't.
QString moveOfTile(int number) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    for (XMove const& move : movetext::legalMoves(board))
        if (move.from >= 0 && board.m_cells[move.from].m_tag == number)
            return QString::fromStdWString(nameOf(board, move));
    return {};
}

wstring playOnBoard(QString const& move, bool isFlag) {
    static QRegularExpression const withDigit(R"(^(\w+)[-=](\d)$)");
    XBase& base = *XBase::me();
    BaseGame& game = *base.m_pGame;
    if (game.takesClick()) return L"The puzzle begins now. Look at the board, then type your move.";
    if (awaitsDice(game)) return fact(L"turn");
    STONE const side = base.m_engine.m_sideToMove;
    int const before = base.m_engine.m_moveNumber;
    QRegularExpressionMatch const digit = withDigit.match(move);
    if (isFlag)
        setFlag(cellCalled(move));
    else if (game.m_boardKind == field_SUDOKU && digit.hasMatch())
        enterDigit(cellCalled(digit.captured(1)), digit.captured(2).toInt());
    else if (int const tile = game.m_isPuzzle && game.m_showTags ? move.toInt() : 0)
        play(moveOfTile(tile));
    else
        play(game.m_diceGame ? move.section('[', 0, 0) : move); // the dice are those on the board

    if (base.m_engine.m_moveNumber == before) return whyIllegal(move, digit);
    if (awaitsDice(game)) return L"Played: " + lastTurnOf(side) + L". " + fact(L"turn");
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
    return base.m_engine.isOponentHuman() || awaitsDice(*base.m_pGame) ? L"" : L"Not now. " + fact(L"turn");
}

void uncoverBoard() {
    XBase& base = *XBase::me();
    MyMenuP::closeTextPage();
    if (base.m_mode == mode_MENU || base.m_mode == mode_WHY || base.m_mode == mode_PICK_PIECE)
        base.setMode(mode_PLAY);
}

wstring flagOrderIn(wstring const& sentence) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const flag(R"(\b(un)?(flag|mark)(s|ged|ed)?\b)", ANY_CASE);
    QString const text = QString::fromStdWString(sentence);
    if (XBase::me()->m_pGame->m_pieceType != type_MINE || !text.contains(flag)) return {};
    return speaksOfRemoval(text) ? L"unflag " : L"flag ";
}

wstring moveNamedIn(wstring const& sentence) {
    if (XBase::me()->m_pGame->m_boardKind == field_SUDOKU) { // "put a 7 in the top left corner"
        CELL const* cell = cellNamedIn(sentence);
        if (!cell && cellsNamedIn(sentence).empty()) cell = XBase::me()->m_pBoard->m_pSelectedTo;
        int const digit = digitNamedIn(sentence);
        if (!cell || digit == 0) return {};
        bool const isRemoval = speaksOfRemoval(QString::fromStdWString(sentence)); // "take the 8 out of e5"
        return cell->toString(XBase::me()->m_pGame->m_notation) + L'=' +
               std::to_wstring(isRemoval ? 0 : digit);
    }
    if (XBase::me()->m_pGame->m_pieceType == type_MINE) {
        static QRegularExpression const around(R"(\ba?round\b)", QRegularExpression::CaseInsensitiveOption);
        auto const cells = cellsNamedIn(sentence);
        return cells.size() == 1 && !QString::fromStdWString(sentence).contains(around)
                   ? flagOrderIn(sentence) + cells.front()->toString(XBase::me()->m_pGame->m_notation)
                   : L"";
    }
    static QRegularExpression const courtesy(R"([.!,\s]*(\s(please|now|then|for me))?[.!\s]*$)",
                                             QRegularExpression::CaseInsensitiveOption);
    QString rest = QString::fromStdWString(sentence).remove(courtesy);
    static QRegularExpression const needed(
        "^(pawn|knight|horse|bishop|rook|castle|tower|queen|king|takes|captures)\\b",
        QRegularExpression::CaseInsensitiveOption);
    QString shaped; // "it: a4" only looks like a move
    while (!rest.isEmpty() && (asMove(rest).isEmpty() || !readMove(asMove(rest)))) {
        if (shaped.isEmpty() && !asMove(rest).isEmpty()) shaped = rest;
        rest = rest.contains(needed) ? QString() : rest.section(' ', 1);
    }
    if (rest.isEmpty()) rest = shaped;
    static QRegularExpression const pairOfCells(R"(\b([a-z]?\d{1,2}) ?(-|x|to) ?([a-z]?\d{1,2})\b)",
                                                QRegularExpression::CaseInsensitiveOption);
    if (rest.isEmpty()) rest = pairOfCells.match(QString::fromStdWString(sentence)).captured();
    // "Column 3", "slide the 8": a bare number is a move only where the cells have no other names.
    static QRegularExpression const number(R"(^\d+$)");
    if (rest.contains(number) && (XBase::me()->m_pGame->m_showTags || !cellCalled(rest))) return {};
    return rest.toStdWString();
}

std::optional<std::vector<XMove>> movesWrittenIn(wstring const& sentence, bool isCellEnough) {
    static QRegularExpression const separator(R"([\s,;?!]+)"), cell(R"(^[a-z]\d+$)");
    std::vector<XMove> const legal = movetext::legalMoves(*XBase::me()->m_pBoard);
    std::optional<std::vector<XMove>> written;
    for (QString const& word : QString::fromStdWString(sentence).split(separator, Qt::SkipEmptyParts)) {
        QString const move = isCellEnough || !word.contains(cell) ? asMove(word) : QString();
        auto const read = move.isEmpty() ? std::nullopt : readMove(move);
        if (!read) continue;
        bool const isLegal = std::ranges::any_of(legal, [&](XMove const& other) {
            return other.from == read->move.from && other.to == read->move.to;
        });
        if (!isLegal && word.contains(cell)) continue; // "15" is "d4", too, and a man may go there
        if (!written) written.emplace();
        if (isLegal && std::ranges::count(*written, read->move) == 0) written->push_back(read->move);
    }
    return written;
}

wstring nameOf(BaseBoard const& board, XMove const& move) {
    wstring name;
    board.toString(name, board.m_pGame->m_notation, GAMEMOVE{move.to, move.from, 0, move.type}, L'-');
    return name;
}

wstring whichOf(std::vector<wstring> const& moves) {
    return L"Which of these do you mean: " + listOf(moves, MOVES_LISTED) + L"?";
}

wstring playTyped(wstring const& text) {
    BaseGame& game = *XBase::me()->m_pGame;
    if (auto const old = movesInOldNotation(text)) {
        if (old->size() == 1) return playTyped(old->front());
        return old->empty() ? whyIllegal(QString::fromStdWString(text), {}) : whichOf(*old);
    }
    auto const [word, rest] = mylb::splitByCommandArgument(text);
    bool const isThrow = word == L"roll" && rest.empty() && game.m_diceGame;
    bool const isRemoval = word == L"unflag" && game.m_pieceType == type_MINE;
    bool const isFlag = isRemoval || (word == L"flag" && game.m_pieceType == type_MINE);
    QString const move = asMove(QString::fromStdWString(isFlag ? mylb::trim(rest) : text));
    if (move.isEmpty() && !isThrow) return {};
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    if (CELL const* const cell = isFlag ? cellCalled(move) : nullptr; cell && cell->isFree() == isRemoval)
        return (isRemoval ? L"There is no flag on " : L"There is a flag already on ") + move.toStdWString() +
               L".";

    uncoverBoard();
    wstring const answer = isThrow ? throwDice(game) : playOnBoard(move, isFlag);
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    return answer;
}

} // namespace chat
