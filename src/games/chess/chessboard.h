// The rules of chess on sets of 64 bits, without the program around them. Mate wins; stalemate, too little
// material and fifty moves without a capture or a pawn move draw. Repetition ends no game.
#pragma once

#include <bit>
#include <cstdint>
#include <string>
#include <string_view>

// Pieces by kind, and by 8 more for black. 0 is an empty square.
enum ChessPiece : uint8_t {
    chess_NONE = 0,
    chess_PAWN = 1,
    chess_KING = 2,
    chess_KNIGHT = 3,
    chess_BISHOP = 5,
    chess_ROOK = 6,
    chess_QUEEN = 7,
    chess_BLACK = 8
};

constexpr int chessPiece(int kind, int side) { return kind | side * chess_BLACK; }
constexpr int kindOf(int piece) { return piece & ~chess_BLACK; }

inline constexpr int PIECEVALUES[8] = {0, 100, 9999, 300, 0, 300, 500, 900}; // by kind
inline constexpr int FIFTY_MOVES = 100;                                      // in half-moves

enum ChessCastle : uint8_t {
    castle_WHITE_SHORT = 1,
    castle_WHITE_LONG = 2,
    castle_BLACK_SHORT = 4,
    castle_BLACK_LONG = 8
};

// A move in one word. The mark holds the piece a pawn becomes; a pawn there means en passant, a king
// castling.
struct ChessMove {
    uint32_t word;

    static constexpr ChessMove of(int from, int to, int piece, int captured = 0, int mark = 0) {
        return {uint32_t(from | to << 6 | piece << 12 | captured << 16 | mark << 20)};
    }
    int from() const { return word & 63; }
    int to() const { return word >> 6 & 63; }
    int piece() const { return word >> 12 & 15; }
    int captured() const { return word >> 16 & 15; }
    int mark() const { return word >> 20 & 15; }
    bool isEnPassant() const { return kindOf(mark()) == chess_PAWN; }
    bool isCastling() const { return kindOf(mark()) == chess_KING; }
    int promotion() const { return kindOf(mark()) > chess_KING ? mark() : 0; }
    bool operator==(ChessMove const&) const = default;
};
inline constexpr ChessMove NOMOVE{0};
inline constexpr int MAX_CHESS_MOVES = 1024; // no position has more, however many queens were set up

enum class ChessEnd { none, checkmate, stalemate, material, fiftyMoves };

// Berolina pawns step diagonally and take straight ahead.
enum class Pawns { usual, berolina };

// A chess position: squares a1 = 0, b1 = 1 ... h8 = 63, side 0 is white. A plain value: to take a move back,
// keep a copy.
struct ChessBoard {
    uint64_t pieces[16]{}; // squares by piece; [0] and [8] hold all of white and of black
    uint8_t squares[64]{};
    uint8_t sideToMove = 0;
    uint8_t castle = 0;          // ChessCastle, added up
    uint8_t enPassantSquare = 0; // passed over by a pawn that can be taken there, else 0
    int fiftyMoveCount = 0;      // half-moves since the last capture or pawn move
    uint64_t hashKey = 0;

    static ChessBoard start();
    static std::string squareName(int square); // "e4"
    void put(int square, int piece);
    void remove(int square);

    // Keeps the side, the castling rights that kings and rooks still allow, and an en passant square that is
    // one.
    void setState(int side, int castleRights, int enPassant, int fiftyMoves);

    // False, and the position is empty, when the text is no position that can be played on.
    bool fromFEN(std::string_view text);
    std::string toFEN(int moveNumber = 1) const;
    std::string stateText() const; // what the squares don't show, as in the FEN: "KQkq e3 0"
    bool hasKings() const;         // one a side
    bool isPlayable() const { return hasKings() && !isOtherKingAttacked(); }

    // Moves of the side to move that may leave its king attacked; the end of the list comes back.
    template<Pawns = Pawns::usual>
    ChessMove* movegen(ChessMove* list) const;
    // Of these, the captures and promotions that win material by SEE, the best first.
    ChessMove* captgen(ChessMove* list) const;
    template<Pawns = Pawns::usual>
    ChessMove* legalMoves(ChessMove* list) const;
    // The legal move between two squares; a pawn becomes the given piece kind, a queen unless told. Else
    // NOMOVE.
    template<Pawns = Pawns::usual>
    ChessMove findMove(int from, int to, int promotion = chess_QUEEN) const;
    void makeMove(ChessMove move);
    void passMove();

    uint64_t piecesOf(int side, int kind = chess_NONE) const { return pieces[chessPiece(kind, side)]; }
    uint64_t occupied() const { return piecesOf(0) | piecesOf(1); }
    template<Pawns = Pawns::usual>
    bool isAttacked(int square, int bySide) const;
    bool isOwnKingAttacked() const { return isAttacked(kingSquare(sideToMove), !sideToMove); }
    bool isOtherKingAttacked() const { return isAttacked(kingSquare(!sideToMove), sideToMove); }
    int kingSquare(int side) const { return std::countr_zero(piecesOf(side, chess_KING)) & 63; }

    // What the exchanges on the target of a capture or promotion win, in hundredths of a pawn.
    int SEE(ChessMove move) const;
    // The same unit, for the side to move, from the pieces and where they stand.
    int eval() const;
    int material() const; // white's less black's
    bool isMaterialDraw() const;
    ChessEnd isEndOfgame() const;

private:
    uint64_t both(int kind) const { return piecesOf(0, kind) | piecesOf(1, kind); }
    uint64_t attacksTo(int square, uint64_t occupied) const;
    uint64_t sliderAttacksTo(int square, uint64_t occupied) const;
    template<Pawns>
    bool isAttacked(int square, int bySide, uint64_t occupied, uint64_t taken) const;
    template<Pawns>
    bool exposesKing(ChessMove) const;
    uint64_t pinned() const; // pieces of the side to move that shield their king
    template<Pawns = Pawns::usual>
    ChessMove* pawnMoves(ChessMove* list, bool quiet) const;
    ChessMove* pieceMoves(ChessMove* list, uint64_t targets) const;
    template<Pawns>
    ChessMove* castlings(ChessMove* list) const;
};
