#include "games/chess/chessboard.h"

#include "core/board/hashkeys.h"
#include "core/sets/board64.h"

#include <algorithm>
#include <charconv>
#include <utility>
#include <vector>

using namespace nuvik;

namespace {

constexpr std::string_view LETTERS = ".PKN.BRQ.pkn.brq"; // by piece
constexpr std::string_view CASTLE_LETTERS = "KQkq";      // by bit of the rights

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

uint64_t attacksFrom(int kind, int square, uint64_t occupied) {
    switch (kind) {
    case chess_KNIGHT: return LINES[square].knight;
    case chess_BISHOP: return bishopAttacks(square, occupied);
    case chess_ROOK: return rookAttacks(square, occupied);
    case chess_QUEEN: return bishopAttacks(square, occupied) | rookAttacks(square, occupied);
    default: return LINES[square].king;
    }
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

std::vector<std::string_view> fields(std::string_view text, char separator) {
    std::vector<std::string_view> found;
    for (size_t end; !text.empty(); text.remove_prefix(std::min(end + 1, text.size()))) {
        end = std::min(text.find(separator), text.size());
        if (end > 0 || separator != ' ') found.push_back(text.substr(0, end));
    }
    return found;
}

bool readPieces(ChessBoard& board, std::string_view text) {
    auto const rows = fields(text, '/');
    if (rows.size() != 8) return false;
    for (int row = 7; row >= 0; row--) {
        int col = 0;
        for (char letter : rows[7 - row]) {
            if (letter >= '1' && letter <= '8') {
                col += letter - '0';
                continue;
            }
            size_t const piece = LETTERS.find(letter);
            if (letter == '.' || piece == LETTERS.npos || col > 7) return false;
            board.put(row * 8 + col++, int(piece));
        }
        if (col != 8) return false;
    }
    return true;
}

bool readState(ChessBoard& board, std::vector<std::string_view> const& field) {
    int castle = 0, enPassant = 0, fiftyMoves = 0;
    if (field[1] != "w" && field[1] != "b") return false;
    if (field.size() > 2 && field[2] != "-")
        for (char letter : field[2]) {
            size_t const right = CASTLE_LETTERS.find(letter);
            if (right == CASTLE_LETTERS.npos) return false;
            castle |= 1 << right;
        }
    if (field.size() > 3 && field[3] != "-") {
        auto const name = field[3];
        if (name.size() != 2 || name[0] < 'a' || name[0] > 'h' || name[1] < '1' || name[1] > '8')
            return false;
        enPassant = (name[1] - '1') * 8 + name[0] - 'a';
    }
    if (field.size() > 4) {
        char const* const end = field[4].data() + field[4].size();
        auto const [stop, error] = std::from_chars(field[4].data(), end, fiftyMoves);
        if (error != std::errc() || stop != end || fiftyMoves < 0) return false;
        constexpr int LONGEST_GAME = 20'000; // half-moves; a larger count is as good as none
        if (fiftyMoves > LONGEST_GAME) fiftyMoves = 0;
    }
    board.setState(field[1] == "b", castle, enPassant, fiftyMoves);
    return true;
}

} // namespace

ChessBoard ChessBoard::start() {
    ChessBoard board;
    board.fromFEN("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq");
    return board;
}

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
    int const forward = side ? -8 : 8, pawn = chess_PAWN | side << 3;
    bool const stepped = enPassant / 8 == (side ? 2 : 5) && !squares[enPassant] &&
                         !squares[enPassant + forward] &&
                         squares[enPassant - forward] == (pawn ^ chess_BLACK) &&
                         diagonallyAhead(bit(enPassant), !side) & pieces[pawn];
    enPassantSquare = uint8_t(stepped ? enPassant : 0);
    hashKey ^= stateKey(*this);
}

bool ChessBoard::fromFEN(std::string_view text) {
    *this = {};
    auto const field = fields(text, ' ');
    if (field.size() >= 2 && readPieces(*this, field[0]) && readState(*this, field) && isPlayable())
        return true;
    *this = {};
    return false;
}

std::string ChessBoard::toFEN(int moveNumber) const {
    std::string text;
    for (int row = 7; row >= 0; row--) {
        int empty = 0;
        for (int col = 0; col < 8; col++) {
            int const piece = squares[row * 8 + col];
            if (piece && empty) text += char('0' + std::exchange(empty, 0));
            if (piece)
                text += LETTERS[piece];
            else
                empty++;
        }
        if (empty) text += char('0' + empty);
        text += row ? '/' : ' ';
    }
    text += sideToMove ? "b " : "w ";
    return text + stateText() + ' ' + std::to_string(moveNumber);
}

std::string ChessBoard::stateText() const {
    std::string text;
    for (int right = 0; right < 4; right++)
        if (castle >> right & 1) text += CASTLE_LETTERS[right];
    text += castle ? " " : "- ";
    if (enPassantSquare)
        text += {char('a' + enPassantSquare % 8), char('1' + enPassantSquare / 8)};
    else
        text += '-';
    return text + ' ' + std::to_string(fiftyMoveCount);
}

bool ChessBoard::hasKings() const {
    return std::popcount(pieces[chess_KING]) == 1 && std::popcount(pieces[chess_KING | chess_BLACK]) == 1;
}

template<Pawns PAWNS>
ChessMove* ChessBoard::pawnMoves(ChessMove* list, bool quiet) const {
    int const side = sideToMove, pawn = chess_PAWN | side << 3;
    uint64_t const empty = ~occupied(), lastRank = side ? FIRST_ROW : LAST_ROW;
    for (uint64_t pawns = pieces[pawn]; pawns;) {
        int const from = pop(pawns);
        uint64_t const attacks = pawnAttacks<PAWNS>(from, side), steps = pawnSteps<PAWNS>(from, side, empty);
        uint64_t targets = (attacks & pieces[!side << 3]) | (quiet ? steps : steps & lastRank);
        while (targets) {
            int const to = pop(targets), captured = squares[to];
            if (bit(to) & lastRank)
                for (int kind : {chess_QUEEN, chess_ROOK, chess_BISHOP, chess_KNIGHT})
                    *list++ = ChessMove::of(from, to, pawn, captured, kind | side << 3);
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
    for (int kind : {chess_KNIGHT, chess_BISHOP, chess_ROOK, chess_QUEEN, chess_KING}) {
        int const piece = kind | sideToMove << 3;
        for (uint64_t from = pieces[piece]; from;) {
            int const square = pop(from);
            for (uint64_t to = attacksFrom(kind, square, all) & targets; to;) {
                int const target = pop(to);
                *list++ = ChessMove::of(square, target, piece, squares[target]);
            }
        }
    }
    return list;
}

template<Pawns PAWNS>
ChessMove* ChessBoard::castlings(ChessMove* list) const {
    int const king = chess_KING | sideToMove << 3;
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
    list = pieceMoves(list, ~pieces[sideToMove << 3]);
    return castle ? castlings<PAWNS>(list) : list;
}

ChessMove* ChessBoard::captgen(ChessMove* list) const {
    ChessMove* const end = pieceMoves(pawnMoves(list, false), pieces[!sideToMove << 3]);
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
    uint64_t const all = occupied(), enemy = pieces[!sideToMove << 3];
    uint64_t found = 0;
    for (uint64_t sliders = sliderAttacksTo(king, enemy) & enemy; sliders;) {
        int const slider = pop(sliders),
                  kind = rookAttacks(king, 0) & bit(slider) ? chess_ROOK : chess_BISHOP;
        found |= attacksFrom(kind, king, all) & attacksFrom(kind, slider, all);
    }
    return found;
}

// Only a move that may expose the king is tried.
template<Pawns PAWNS>
ChessMove* ChessBoard::legalMoves(ChessMove* list) const {
    int const side = sideToMove, king = kingSquare(side);
    uint64_t const doubtful = isAttacked<PAWNS>(king, !side) ? ~uint64_t(0) : pinned() | bit(king);
    return std::remove_if(list, movegen<PAWNS>(list), [&](ChessMove move) {
        if (!(doubtful & bit(move.from())) && !move.isEnPassant()) return false;
        ChessBoard after = *this;
        after.makeMove(move);
        return after.isAttacked<PAWNS>(after.kingSquare(side), !side);
    });
}

template<Pawns PAWNS>
ChessMove ChessBoard::findMove(int from, int to, int promotion) const {
    ChessMove list[MAX_CHESS_MOVES];
    ChessMove* const end = legalMoves<PAWNS>(list);
    ChessMove* const found = std::find_if(list, end, [=](ChessMove move) {
        return move.from() == from && move.to() == to &&
               (!move.promotion() || (move.promotion() & 7) == promotion);
    });
    return found == end ? NOMOVE : *found;
}

void ChessBoard::makeMove(ChessMove move) {
    int const from = move.from(), to = move.to(), piece = move.piece();
    bool const pawn = (piece & 7) == chess_PAWN;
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
        put(corner->rookTo, chess_ROOK | sideToMove << 3);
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
    uint64_t const* const by = pieces + (bySide << 3);
    return LINES[square].knight & by[chess_KNIGHT] || pawnAttacks<PAWNS>(square, !bySide) & by[chess_PAWN] ||
           LINES[square].king & by[chess_KING] ||
           bishopAttacks(square, occupied()) & (by[chess_BISHOP] | by[chess_QUEEN]) ||
           rookAttacks(square, occupied()) & (by[chess_ROOK] | by[chess_QUEEN]);
}

int ChessBoard::SEE(ChessMove move) const {
    int const to = move.to();
    bool const lastRank = to < 8 || to > 55;
    uint64_t all = occupied() & ~bit(move.from());
    uint64_t attackers = attacksTo(to, all) & all;
    int gain[32] = {PIECEVALUES[squares[to] & 7]};
    int value = PIECEVALUES[move.piece() & 7]; // of the piece that now stands on the square
    if (move.promotion()) {
        value = PIECEVALUES[move.promotion() & 7];
        gain[0] += value - PIECEVALUES[chess_PAWN];
    }
    int n = 1;
    for (int side = !sideToMove; attackers & pieces[side << 3] && n < 32; side = !side, n++) {
        int kind = chess_KING;
        for (int cheaper : {chess_QUEEN, chess_ROOK, chess_BISHOP, chess_KNIGHT, chess_PAWN})
            if (attackers & pieces[cheaper | side << 3]) kind = cheaper;
        if (kind == chess_KING && attackers & pieces[!side << 3]) break; // it would be taken
        gain[n] = value - gain[n - 1];
        value = PIECEVALUES[kind];
        if (kind == chess_PAWN && lastRank) {
            value = PIECEVALUES[chess_QUEEN];
            gain[n] += value - PIECEVALUES[chess_PAWN];
        }
        uint64_t const from = attackers & pieces[kind | side << 3];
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
    return fiftyMoveCount >= 100 ? ChessEnd::fiftyMoves : ChessEnd::none;
}

template ChessMove* ChessBoard::movegen<Pawns::usual>(ChessMove*) const;
template ChessMove* ChessBoard::legalMoves<Pawns::usual>(ChessMove*) const;
template ChessMove* ChessBoard::legalMoves<Pawns::berolina>(ChessMove*) const;
template ChessMove ChessBoard::findMove<Pawns::usual>(int, int, int) const;
template ChessMove ChessBoard::findMove<Pawns::berolina>(int, int, int) const;
template bool ChessBoard::isAttacked<Pawns::usual>(int, int) const;
template bool ChessBoard::isAttacked<Pawns::berolina>(int, int) const;
