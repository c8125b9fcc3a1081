// A chess position as text: "rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq - 0 1".
#include "games/chess/chessboard.h"

#include <algorithm>
#include <charconv>
#include <utility>
#include <vector>

namespace {

constexpr std::string_view LETTERS = ".PKN.BRQ.pkn.brq"; // by piece
constexpr std::string_view CASTLE_LETTERS = "KQkq";      // by bit of the rights
constexpr std::string_view ROOK_FILES = "HAha";          // the same by the rooks' files, as some write them

// Several blanks count as one.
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
    std::string_view const mover = field.size() > 1 ? field[1] : "w";
    if (mover != "w" && mover != "b") return false;
    if (field.size() > 2 && field[2] != "-")
        for (char letter : field[2]) {
            size_t const right = std::min(CASTLE_LETTERS.find(letter), ROOK_FILES.find(letter));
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
    board.setState(mover == "b", castle, enPassant, fiftyMoves);
    return true;
}

} // namespace

ChessBoard ChessBoard::start() {
    ChessBoard board;
    board.fromFEN("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq");
    return board;
}

std::string ChessBoard::squareName(int square) { return {char('a' + square % 8), char('1' + square / 8)}; }

bool ChessBoard::fromFEN(std::string_view text) {
    *this = {};
    auto const field = fields(text, ' ');
    if (!field.empty() && readPieces(*this, field[0]) && readState(*this, field) && isPlayable()) return true;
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
    text += enPassantSquare ? squareName(enPassantSquare) : "-";
    return text + ' ' + std::to_string(fiftyMoveCount);
}
