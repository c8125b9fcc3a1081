#include "games/chess/chessboard.h"

#include "core/board/hashkeys.h"
#include "core/sets/board64.h"

#include <algorithm>
#include <array>

using namespace nuvik;

namespace {

// The key of a position is the xor over its pieces and its state.
struct HashKeys {
    uint64_t pieces[64][16], enPassant[64], castle[16], side;

    constexpr HashKeys()
        : pieces()
        , enPassant()
        , castle()
        , side() {
        uint64_t count = 0;
        auto next = [&count] { return mixBits(count++); };
        for (auto& square : pieces)
            for (auto& key : square) key = next();
        for (int s = 1; s < 64; s++) enPassant[s] = next();
        for (auto& key : castle) key = next();
        side = next();
    }
};
constexpr HashKeys KEY;

struct Corner {
    ChessCastle right;
    int king, rook, kingTo, rookTo;
    uint64_t between; // squares that must be empty
};
constexpr Corner CORNERS[4] = {{castle_WHITE_SHORT, 4, 7, 6, 5, bit(5) | bit(6)},
                               {castle_WHITE_LONG, 4, 0, 2, 3, bit(1) | bit(2) | bit(3)},
                               {castle_BLACK_SHORT, 60, 63, 62, 61, bit(61) | bit(62)},
                               {castle_BLACK_LONG, 60, 56, 58, 59, bit(57) | bit(58) | bit(59)}};

// Rights that a move from or to the square ends: the king's or rook's own, or those of a captured rook.
constexpr auto LOST_RIGHTS = [] {
    std::array<uint8_t, 64> lost{};
    for (auto const& corner : CORNERS)
        for (int square : {corner.king, corner.rook}) lost[square] |= corner.right;
    return lost;
}();

uint64_t stateKey(ChessBoard const& b) {
    return KEY.castle[b.castle] ^ KEY.enPassant[b.enPassantSquare] ^ (b.sideToMove ? KEY.side : 0);
}

template<Pawns PAWNS>
uint64_t pawnAttacks(int square, int side) {
    return PAWNS == Pawns::usual ? diagonallyAhead(bit(square), side) : ahead(bit(square), side);
}

// One step, or two the same way from the pawn's first square.
template<Pawns PAWNS>
uint64_t pawnSteps(int square, int side, uint64_t empty) {
    uint64_t const doubleRank = FIRST_ROW << (side ? 32 : 24);
    if constexpr (PAWNS == Pawns::usual) {
        uint64_t const step = ahead(bit(square), side) & empty;
        return step | (ahead(step, side) & empty & doubleRank);
    }
    uint64_t const ranks =
        diagonallyAhead(bit(square), side) | (square / 8 == (side ? 6 : 1) ? doubleRank : 0);
    return bishopAttacks(square, ~empty) & empty & ranks;
}

} // namespace

void ChessBoard::put(int square, int piece) {
    squares[square] = uint8_t(piece);
    pieces[piece] |= bit(square);
    pieces[piece & chess_BLACK] |= bit(square);
    hashKey ^= KEY.pieces[square][piece];
}

void ChessBoard::remove(int square) {
    int const piece = squares[square];
    squares[square] = chess_NONE;
    pieces[piece] &= ~bit(square);
    pieces[piece & chess_BLACK] &= ~bit(square);
    hashKey ^= KEY.pieces[square][piece];
}

void ChessBoard::setState(int side, int castleRights, int enPassant, int fiftyMoves) {
    hashKey ^= stateKey(*this);
    sideToMove = uint8_t(side);
    fiftyMoveCount = fiftyMoves;
    castle = 0;
    for (auto const& corner : CORNERS) {
        int const black = corner.right >= castle_BLACK_SHORT ? chess_BLACK : 0;
        if (castleRights & corner.right && squares[corner.king] == (chess_KING | black) &&
            squares[corner.rook] == (chess_ROOK | black))
            castle |= corner.right;
    }
    int const forward = side ? -8 : 8, pawn = chessPiece(chess_PAWN, side);
    bool const stepped = enPassant / 8 == (side ? 2 : 5) && !squares[enPassant] &&
                         !squares[enPassant + forward] &&
                         squares[enPassant - forward] == (pawn ^ chess_BLACK) &&
                         diagonallyAhead(bit(enPassant), !side) & pieces[pawn];
    enPassantSquare = uint8_t(stepped ? enPassant : 0);
    hashKey ^= stateKey(*this);
}

bool ChessBoard::hasKings() const {
    return std::popcount(pieces[chess_KING]) == 1 && std::popcount(pieces[chess_KING | chess_BLACK]) == 1;
}

template<Pawns PAWNS>
ChessMove* ChessBoard::pawnMoves(ChessMove* list, bool quiet) const {
    int const side = sideToMove, pawn = chessPiece(chess_PAWN, side);
    uint64_t const empty = ~occupied(), lastRank = side ? FIRST_ROW : LAST_ROW;
    for (int const from : cellsOf(pieces[pawn])) {
        uint64_t const attacks = pawnAttacks<PAWNS>(from, side), steps = pawnSteps<PAWNS>(from, side, empty);
        uint64_t const targets = (attacks & piecesOf(!side)) | (quiet ? steps : steps & lastRank);
        for (int const to : cellsOf(targets)) {
            int const captured = squares[to];
            if (bit(to) & lastRank)
                for (int kind : {chess_QUEEN, chess_ROOK, chess_BISHOP, chess_KNIGHT})
                    *list++ = ChessMove::of(from, to, pawn, captured, chessPiece(kind, side));
            else
                *list++ = ChessMove::of(from, to, pawn, captured);
        }
        if (quiet && enPassantSquare && attacks & bit(enPassantSquare))
            *list++ = ChessMove::of(from, enPassantSquare, pawn, pawn ^ chess_BLACK, pawn);
    }
    return list;
}

ChessMove* ChessBoard::pieceMoves(ChessMove* list, uint64_t targets) const {
    uint64_t const all = occupied();
    auto const add = [&](int kind, auto attacks) {
        int const piece = chessPiece(kind, sideToMove);
        for (int const from : cellsOf(pieces[piece]))
            for (int const to : cellsOf(attacks(from) & targets))
                *list++ = ChessMove::of(from, to, piece, squares[to]);
    };
    add(chess_KNIGHT, [](int from) { return LINES[from].knight; });
    add(chess_BISHOP, [=](int from) { return bishopAttacks(from, all); });
    add(chess_ROOK, [=](int from) { return rookAttacks(from, all); });
    add(chess_QUEEN, [=](int from) { return bishopAttacks(from, all) | rookAttacks(from, all); });
    add(chess_KING, [](int from) { return LINES[from].king; });
    return list;
}

template<Pawns PAWNS>
ChessMove* ChessBoard::castlings(ChessMove* list) const {
    int const king = chessPiece(chess_KING, sideToMove);
    for (auto const& corner : CORNERS) {
        if (!(castle & corner.right) || corner.king / 8 != sideToMove * 7 || occupied() & corner.between)
            continue;
        bool const safe =
            !isAttacked<PAWNS>(corner.king, !sideToMove) && !isAttacked<PAWNS>(corner.rookTo, !sideToMove);
        if (safe) *list++ = ChessMove::of(corner.king, corner.kingTo, king, 0, king);
    }
    return list;
}

template<Pawns PAWNS>
ChessMove* ChessBoard::movegen(ChessMove* list) const {
    list = pawnMoves<PAWNS>(list, true);
    list = pieceMoves(list, ~piecesOf(sideToMove));
    return castle ? castlings<PAWNS>(list) : list;
}

ChessMove* ChessBoard::captgen(ChessMove* list) const {
    ChessMove* const end = pieceMoves(pawnMoves(list, false), piecesOf(!sideToMove));
    int scores[MAX_CHESS_MOVES];
    ChessMove* kept = list;
    for (ChessMove* move = list; move < end; move++) {
        int const score = SEE(*move);
        if (score <= 0) continue;
        ChessMove const candidate = *move;
        int place = int(kept++ - list);
        for (; place > 0 && scores[place - 1] < score; place--) {
            scores[place] = scores[place - 1];
            list[place] = list[place - 1];
        }
        scores[place] = score;
        list[place] = candidate;
    }
    return kept;
}

uint64_t ChessBoard::pinned() const {
    int const king = kingSquare(sideToMove);
    uint64_t const all = occupied(), enemy = piecesOf(!sideToMove);
    uint64_t found = 0;
    for (int const slider : cellsOf(sliderAttacksTo(king, enemy) & enemy)) {
        auto* const attacks = rookAttacks(king, 0) & bit(slider) ? rookAttacks : bishopAttacks;
        found |= attacks(king, all) & attacks(slider, all);
    }
    return found;
}

template<Pawns PAWNS>
bool ChessBoard::exposesKing(ChessMove move) const {
    int const to = move.to(), king = kindOf(move.piece()) == chess_KING ? to : kingSquare(sideToMove);
    uint64_t const taken = bit(move.isEnPassant() ? to ^ 8 : to);
    return isAttacked<PAWNS>(king, !sideToMove, (occupied() & ~taken & ~bit(move.from())) | bit(to), taken);
}

// Only a move that may expose the king is looked at.
template<Pawns PAWNS>
ChessMove* ChessBoard::legalMoves(ChessMove* list) const {
    int const side = sideToMove, king = kingSquare(side);
    uint64_t const doubtful = isAttacked<PAWNS>(king, !side) ? ~uint64_t(0) : pinned() | bit(king);
    return std::remove_if(list, movegen<PAWNS>(list), [&](ChessMove move) {
        return (doubtful & bit(move.from()) || move.isEnPassant()) && exposesKing<PAWNS>(move);
    });
}

template<Pawns PAWNS>
ChessMove ChessBoard::findMove(int from, int to, int promotion) const {
    ChessMove list[MAX_CHESS_MOVES];
    ChessMove* const end = legalMoves<PAWNS>(list);
    ChessMove* const found = std::find_if(list, end, [=](ChessMove move) {
        return move.from() == from && move.to() == to &&
               (!move.promotion() || kindOf(move.promotion()) == promotion);
    });
    return found == end ? NOMOVE : *found;
}

void ChessBoard::makeMove(ChessMove move) {
    int const from = move.from(), to = move.to(), piece = move.piece();
    bool const pawn = kindOf(piece) == chess_PAWN;
    hashKey ^= stateKey(*this);
    enPassantSquare = 0;
    fiftyMoveCount = pawn || move.captured() ? 0 : fiftyMoveCount + 1;
    castle &= uint8_t(~(LOST_RIGHTS[from] | LOST_RIGHTS[to]));

    if (move.captured()) remove(move.isEnPassant() ? to ^ 8 : to);
    remove(from);
    put(to, move.promotion() ? move.promotion() : piece);
    if (move.isCastling()) {
        auto const corner =
            std::find_if(std::begin(CORNERS), std::end(CORNERS), [=](auto& c) { return c.kingTo == to; });
        remove(corner->rook);
        put(corner->rookTo, chessPiece(chess_ROOK, sideToMove));
    }
    if (pawn && (from ^ to) == 16 && sideways(bit(to)) & pieces[piece ^ chess_BLACK])
        enPassantSquare = uint8_t((from + to) / 2);
    sideToMove ^= 1;
    hashKey ^= stateKey(*this);
}

void ChessBoard::passMove() {
    hashKey ^= stateKey(*this);
    enPassantSquare = 0;
    sideToMove ^= 1;
    hashKey ^= stateKey(*this);
}

uint64_t ChessBoard::sliderAttacksTo(int square, uint64_t occupied) const {
    uint64_t const queens = both(chess_QUEEN);
    return (bishopAttacks(square, occupied) & (both(chess_BISHOP) | queens)) |
           (rookAttacks(square, occupied) & (both(chess_ROOK) | queens));
}

uint64_t ChessBoard::attacksTo(int square, uint64_t occupied) const {
    return (LINES[square].king & both(chess_KING)) | (LINES[square].knight & both(chess_KNIGHT)) |
           (diagonallyAhead(bit(square), 1) & pieces[chess_PAWN]) |
           (diagonallyAhead(bit(square), 0) & pieces[chess_PAWN | chess_BLACK]) |
           sliderAttacksTo(square, occupied);
}

template<Pawns PAWNS>
bool ChessBoard::isAttacked(int square, int bySide) const {
    return isAttacked<PAWNS>(square, bySide, occupied(), 0);
}

template<Pawns PAWNS>
bool ChessBoard::isAttacked(int square, int bySide, uint64_t occupied, uint64_t taken) const {
    auto const by = [&](int kind) { return piecesOf(bySide, kind) & ~taken; };
    return LINES[square].knight & by(chess_KNIGHT) || pawnAttacks<PAWNS>(square, !bySide) & by(chess_PAWN) ||
           LINES[square].king & by(chess_KING) ||
           bishopAttacks(square, occupied) & (by(chess_BISHOP) | by(chess_QUEEN)) ||
           rookAttacks(square, occupied) & (by(chess_ROOK) | by(chess_QUEEN));
}

// Each side takes with its cheapest piece, and may stop when it likes.
int ChessBoard::SEE(ChessMove move) const {
    int const to = move.to();
    bool const lastRank = bit(to) & (FIRST_ROW | LAST_ROW);
    uint64_t all = occupied() & ~bit(move.from());
    uint64_t attackers = attacksTo(to, all) & all;
    constexpr int MOST_CAPTURES = 32;
    int gain[MOST_CAPTURES] = {PIECEVALUES[kindOf(squares[to])]};
    int value = PIECEVALUES[kindOf(move.piece())]; // of the piece that now stands on the square
    if (move.promotion()) {
        value = PIECEVALUES[kindOf(move.promotion())];
        gain[0] += value - PIECEVALUES[chess_PAWN];
    }
    int n = 1;
    for (int side = !sideToMove; attackers & piecesOf(side) && n < MOST_CAPTURES; side = !side, n++) {
        int kind = chess_KING;
        for (int cheaper : {chess_QUEEN, chess_ROOK, chess_BISHOP, chess_KNIGHT, chess_PAWN})
            if (attackers & piecesOf(side, cheaper)) kind = cheaper;
        if (kind == chess_KING && attackers & piecesOf(!side)) break; // it would be taken
        gain[n] = value - gain[n - 1];
        value = PIECEVALUES[kind];
        if (kind == chess_PAWN && lastRank) {
            value = PIECEVALUES[chess_QUEEN];
            gain[n] += value - PIECEVALUES[chess_PAWN];
        }
        uint64_t const from = attackers & piecesOf(side, kind);
        all &= ~(from & -from);
        attackers |= sliderAttacksTo(to, all);
        attackers &= all;
    }
    while (--n > 0) gain[n - 1] = -std::max(-gain[n - 1], gain[n]);
    return gain[0];
}

bool ChessBoard::isMaterialDraw() const {
    if (both(chess_PAWN) | both(chess_ROOK) | both(chess_QUEEN)) return false;
    uint64_t const knights = both(chess_KNIGHT), bishops = both(chess_BISHOP);
    if (knights) return !bishops && std::popcount(knights) == 1;
    return !(bishops & DARK_CELLS) || !(bishops & ~DARK_CELLS);
}

ChessEnd ChessBoard::isEndOfgame() const {
    ChessMove list[MAX_CHESS_MOVES];
    if (legalMoves(list) == list) return isOwnKingAttacked() ? ChessEnd::checkmate : ChessEnd::stalemate;
    if (isMaterialDraw()) return ChessEnd::material;
    return fiftyMoveCount >= FIFTY_MOVES ? ChessEnd::fiftyMoves : ChessEnd::none;
}

template ChessMove* ChessBoard::movegen<Pawns::usual>(ChessMove*) const;
template ChessMove* ChessBoard::legalMoves<Pawns::usual>(ChessMove*) const;
template ChessMove* ChessBoard::legalMoves<Pawns::berolina>(ChessMove*) const;
template ChessMove ChessBoard::findMove<Pawns::usual>(int, int, int) const;
template ChessMove ChessBoard::findMove<Pawns::berolina>(int, int, int) const;
template bool ChessBoard::isAttacked<Pawns::usual>(int, int) const;
template bool ChessBoard::isAttacked<Pawns::berolina>(int, int) const;
