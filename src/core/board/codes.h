// The small codes that games, board, search and window share. They are enumerations on int, since several
// overloads differ only by them.
#pragma once

// What a cell holds; the first two also name the sides. X plays first.
enum STONE : int {
    STONE_X = 0,
    STONE_O = 1,
    STONE_FREE = 2,
    STONE_BLOCKED = 3, // a wall, an arrow
    STONE_X_MARKED = 4,
    STONE_O_MARKED = 5,
    STONE_X_KILLED = 7, // captured, not yet removed
    STONE_O_KILLED = 8,
    STONE_OFF_BOARD = 11,
};

constexpr STONE otherSide(STONE side) { return side == STONE_X ? STONE_O : STONE_X; }
constexpr bool isSide(STONE stone) { return stone == STONE_X || stone == STONE_O; }

enum STONE_TYPE : int {
    type_STONE = 0, // man, disc
    type_KING = 1,  // of draughts
    type_MINE = 2,
    type_FLAG = 3,
    type_PAWN = 4,
    type_BISHOP = 5,
    type_KNIGHT = 6,
    type_ROOK = 7,
    type_QUEEN = 8,
    type_CHESS_KING = 9,
    type_SHOGI_KING = 12,
    type_SHOGI_PAWN = 13,
    type_SHOGI_KNIGHT = 14,
    type_SHOGI_BISHOP = 15,
    type_SHOGI_ROOK = 16,
    type_LANCE = 17,
    type_GOLD = 18,
    type_SILVER = 19,
    type_PROMOTED_BISHOP = 20,
    type_PROMOTED_ROOK = 21,
    type_PROMOTED_PAWN = 22,
    type_PROMOTED_SILVER = 23,
    type_PROMOTED_LANCE = 24,
    type_PROMOTED_KNIGHT = 25,
    type_XQ_PAWN = 26,
    type_XQ_ELEPHANT = 27,
    type_XQ_ADVISOR = 28,
    type_XQ_HORSE = 29,
    type_XQ_CANNON = 30,
    type_XQ_ROOK = 31,
    type_XQ_KING = 32,
    type_USER = 33, // a typed digit
    type_NEUTRON = 34,
    type_NO_DICE = 35,
    type_DICE = 36, // to 71: 36 + (a - 1) * 6 + b - 1 for the dice a, b
};

// What a game answers to a move.
enum MoveCode : int {
    move_ERR = -1,
    move_OK = 0, // the turn passes
    move_INVALID = 1,
    move_AGAIN = 2, // the same side moves again
    move_WIN = 3,
    move_NULL = 4, // a draw
    move_LOSE = 5,
};

constexpr bool isEnd(MoveCode code) { return code == move_WIN || code == move_NULL || code == move_LOSE; }

// What a game foresees of a move. The search keeps only the moves of the best class in its list.
enum MoveClass : int {
    class_NONE = 0,
    class_POOR = 1,
    class_WILL_WIN = 2,
    class_WILL_LOSE = 3,
    class_DRAWS = 4,
    class_PREVENTS_LOSS = 5,
    class_WON = 6, // this and the next are only told in explanations
    class_LOST = 7,
};

// What a move list for the search answers in place of its length.
constexpr int list_WON = -2; // with its first move
constexpr int list_LOST = -3;

// How a move is applied.
enum MOVE_TYPE : int {
    mtype_PRE_MOVE = 0,  // only tried
    mtype_TEMP_MOVE = 1, // in the search
    mtype_BACK = 2,      // replayed
    mtype_PERMANENT = 3,
};

enum MoveNotation : int {
    notation_AN = 0, // e2-e4
    notation_AA = 1,
    notation_U2R2 = 2, // relative to the centre
    notation_CHECKERS = 3,
    notation_CHECKERS1 = 4,
    notation_CHECKERS2 = 5,
    notation_SHOGI_MY = 6,
    notation_SHOGI = 7,
    notation_SHOGI_FULL = 8,
    notation_SHOGI1 = 9,
    notation_SHOGI_FULL1 = 10,
    notation_AN_TYPE = 11,
    notation_AN_TYPE_EQ = 12, // e7-e8=Q
    notation_AN_NO_I = 13,
    notation_AN_STONE = 14,
    notation_SGF = 15,
    notation_HEX = 16,
    notation_BACKGAMMON = 17,
    notation_CHESS = 18,
    notation_XIANGQI = 19,
    notation_AN0 = 20,
    notation_DEFAULT = 21, // the game's own
    notation_NONE = 22,    // ends a list
};

enum GAME_PLAYER : int {
    player_MAN = 0,
    player_COMPUTER = 1,
    player_COMPUTER1 = 2, // plays with the second set of weights
    player_COMPUTER2 = 3, // an engine chosen by the player's name
};

enum GAME_MODE : int {
    mode_PLAY = 0,
    mode_GAME_OVER = 1,
    mode_NEW_GAME = 2, // the next click starts one
    mode_MENU = 3,
    mode_WHY = 4, // an explanation is shown
    mode_PICK_PIECE = 5,
    mode_LOBBY = 6, // this and the next two: chess server
    mode_OBSERVE = 7,
    mode_ONLINE = 8,
};

enum TypeAvailable : int {
    available_YES = 0, // a legal target
    available_NO = 1,
    available_NEVER = 4, // kept unless forced
};

// Which cells get a box for their TypeAvailable; added up.
enum AvailableMarks : int { show_FREE_TARGETS = 4, show_OCCUPIED_TARGETS = 16, show_CLOSED_CELLS = 64 };

// Which free cells a piece reaches: along every line, by a knight's jump, or with single steps in the even or
// the odd directions and along the other lines.
enum Reach : int { reach_LINES = 0, reach_KNIGHT = 6, reach_EVEN_STEPS = 20, reach_ODD_STEPS = 21 };

enum DiceMode : int { dice_WAITING = 0, dice_ROLLING = 1, dice_TURN_LOST = 2, dice_THROWN = 3 };

// What a game answers to an item of its own menu.
enum CommandAnswer : int { command_UNKNOWN = 0, command_STAY = 1, command_CLOSE = 2 };

enum ANIMATION : int {
    anim_NONE = 0,
    anim_BLINK = 1,
    anim_SLIDE = 2,
    anim_SIZE = 3,
    anim_FLIP = 4,
    anim_HOLD = 5, // drawn unchanged for half of a flip's steps
};

// Directions of a square board, in slot order.
enum DimensionType : int {
    dimension_ALL = 0,      // N S W E NW SE NE SW
    dimension_STRAIGHT = 1, // N W S E
    dimension_DIAGONAL = 2, // NW SW SE NE
};

// How a move is entered: a click places a stone; a piece is picked and moves; both.
enum MoveKind : int { kind_PLACE = 0, kind_MOVE = 1, kind_BOTH = 2 };

// How the board is drawn.
enum BoardKind : int {
    field_CHECKERED = 0,
    field_NUMBERED = 1, // checkered, its squares have numbers
    field_NUMBERED_ODD = 2,
    field_SHOGI = 3, // its files are numbered from the right
    field_LINES = 4, // through the middle of the cells
    field_POINTS = 5,
    field_CELLS = 6, // lines between the cells
    field_BACKGAMMON = 7,
    field_HEXAGONS = 8,
    field_BARE = 9,
    field_SUDOKU = 10, // with a row of digits below
    field_XIANGQI = 11,
    field_BLUE_AND_GRAY = 12,
    field_NINE_MEN = 13,
    field_TWELVE_MEN = 14,
};

// The pictures of the pieces.
enum PieceLook : int {
    pieces_STONES = 0, // also mines and flags
    pieces_DRAUGHTS = 1,
    pieces_CHESS = 2, // X is called White
    pieces_SHOGI = 3,
    pieces_CATS_AND_DOGS = 4,
    pieces_MUSKETEERS = 5,
    pieces_SOKOBAN = 6,
    pieces_XIANGQI = 7,
    pieces_ACTION = 8,
    pieces_TOWERS = 9,
};

// How CELL::m_mark is drawn.
enum MarkStyle : int {
    mark_NONE = 0,
    mark_HALF = 1, // rectangles of half a cell,
    mark_TINY = 2, // smaller
    mark_CELL = 3, // and as large as the cell
    mark_ROUND = 5,
    mark_NUMBER = 6,
};

// How the computer finds its move; after the book it searches, too.
enum SearchMode : int { search_BUILT_IN = 0, search_BOOK = 1, search_OWN = 2, search_BOOK_OWN = 3 };

enum GAME_GROUP : int {
    group_ARRANGE = 0,
    group_FOUR_IN_ROW = 1,
    group_FIVE_IN_ROW = 2,
    group_CHESS = 3,
    group_CHECKERS = 4,
    group_RACE = 5,
    group_OTHELLO = 6,
    group_PUZZLES = 7,
    group_STALEMATE = 8,
    group_TERRITORY = 9,
    group_CHECKERS_2STEP = 10,
    group_CHECKERS_TOWER = 11,
    group_CHECKERS_HEX = 12,
    group_CHECKERS_GIVEAWAY = 13,
    group_CHECKERS_NON_DIAG = 14,
    group_CHECKERS_LARGE = 15,
    group_CAMELOT = 16,
    group_UNEQUAL_FORCE = 17,
    group_TAFL = 18,
    group_MISC = 19,
};
constexpr int GAME_GROUPS = 20;

enum GAME_RESULT : int { result_X_WON = 0, result_O_WON = 1, result_DRAW = 2, result_NONE = 3 };

// Who won, as the archive counts it. Nobody: a second computer or an outside engine, which it doesn't count.
enum WIN_PLAYER : int { win_COMPUTER = 0, win_MAN = 1, win_DRAW = 2, win_NOBODY = 4 };

enum MENU_TYPE : int { menu_MAIN = 0, menu_GAME = 1 };

enum xSound : int {
    sound_MOVE = 0,
    sound_REFUSED = 1,
    sound_AGAIN = 2,
    sound_WON = 3,
    sound_LOST = 4,
    sound_DRAW = 5,
    sound_BEEP = 6,
    sound_HELLO = 7,
    sound_LONG_CLICK = 8,
    sound_ERROR = 9,
    sound_ERROR1 = 10,
    sound_NONE = 11,
};

enum XEvent : int { event_MOVE = 0 };

// A game's number: its key in the database, in files and for look-ups. games/settings.h lists them all.
enum GAME_CODE : int {
    game_NONE = -1,
    game_CHESS = 1,
    game_SHOGI = 2,
    game_GO = 80,
    game_XIANGQI = 245,
};

// A game's number in the PDN tag "GameType".
enum PDN_GAME_TYPE : int { pdn_NONE = -1 };
