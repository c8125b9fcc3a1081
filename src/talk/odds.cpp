#include "talk/odds.h"

#include "base/text.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/commands.h"
#include "talk/namedpieces.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"

#include <QRegularExpression>

#include <algorithm>
#include <cwctype>

using std::wstring;

namespace chat {

namespace {

constexpr wchar_t const* START = L"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";
constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;

wchar_t letterOf(STONE side, STONE_TYPE kind) {
    wchar_t const letter = kind == type_PAWN     ? L'p'
                           : kind == type_KNIGHT ? L'n'
                           : kind == type_BISHOP ? L'b'
                           : kind == type_ROOK   ? L'r'
                           : kind == type_QUEEN  ? L'q'
                                                 : L'k';
    return side == STONE_X ? std::towupper(letter) : letter;
}

// Who says "I play without a rook" gives it; else the computer does.
STONE giverIn(wstring const& wish, NamedPieces const& pieces) {
    static QRegularExpression const own(R"(\b(i|i'll|ill|me) (play|start|begin|go) without (?!your\b))",
                                        ANY_CASE),
        taken(R"(\bgive (me|us|him|her)\b)", ANY_CASE); // "rook odds"
    QString const text = QString::fromStdWString(wish);
    STONE const person = isPerson(STONE_X) ? STONE_X : STONE_O;
    if (text.contains(taken)) return otherSide(person);
    if (pieces.side != STONE_FREE) return pieces.side;
    return text.contains(own) ? person : otherSide(person);
}

} // namespace

wstring giveOdds(wstring const& wish) {
    static QRegularExpression const extra(R"(\b(extra|more(?! time)|additional|(two|2|three|3) queens)\b)",
                                          ANY_CASE),
        anew(R"(\b(new|again|start|begin|run it back|next)\b)", ANY_CASE);
    QString const text = QString::fromStdWString(wish);
    if (game().m_gameCode != game_CHESS || !isAgainstComputer() || text.contains(extra)) return {};
    if (text.count("without") > 1) return {}; // "me without a queen, and you without both rooks"
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    wstring fen = game().m_isEnded || text.contains(anew) ? START : game().toFEN(), gone, missing;
    size_t const end = fen.find(L' ');
    for (NamedPieces const& pieces : piecesNamedIn(wish)) {
        if (!pieces.kind || *pieces.kind == type_CHESS_KING) continue;
        STONE const side = giverIn(wish, pieces);
        wchar_t const letter = letterOf(side, *pieces.kind);
        wstring const name = game().getStoneName(side) + L' ' + wstring(nameOf(game(), *pieces.kind));
        if (fen.find(letter) >= end) missing = name;
        int const count = pieces.count > 0 ? pieces.count : pieces.isOne ? 1 : game().m_cols;
        for (int i = 0; i < count; ++i) {
            size_t const place = fen.find(letter);
            if (place >= end) break;
            fen[place] = L'1';
            append(gone, L", ", name);
        }
    }
    if (gone.empty()) return missing.empty() ? L"" : L"There is no " + missing + L" on the board.";
    wstring const done = runCommand(L"fen " + fen);
    return done.starts_with(L"The position")
               ? L"Done. Off the board: " + gone + L". " + boardFact(L"turn", {})
               : done;
}

} // namespace chat
