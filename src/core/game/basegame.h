// The base of every game and puzzle. A game fills in its settings, answers for its rules, and overrides the
// hooks it needs; board, controller, search, files and window know it only by this.
#pragma once

#include "core/board/board.h"
#include "core/board/move.h"
#include "core/game/externalengine.h"
#include "core/game/gameoption.h"
#include "core/game/gamesettings.h"
#include "core/game/opening.h"
#include "core/menus/menu.h"
#include "core/notation/fen.h"
#include "core/notation/notation.h"

#include <cstdint>
#include <ctime>
#include <list>
#include <span>
#include <string>
#include <vector>

class GameEngine;

namespace mylb {
class MyGraphics;
struct BaseColorItem;
} // namespace mylb

namespace nuvik {
struct GameInfo;
}

constexpr int TOTAL_EV_SETS = 9;
constexpr int UNLIMITED_MOVES = 4000;

// An evaluation weight with its value in each set.
struct EAttribute {
    std::wstring name;
    double values[TOTAL_EV_SETS] = {};
    double defaults[TOTAL_EV_SETS] = {};
    double* used = nullptr; // where the game's evaluation reads it
};

// What the engine catalogue, the books and the database need of a game.
class BaseGameCore {
public:
    GAME_CODE m_gameCode = game_NONE;
    MSGCode m_nameCode = msg_NONE;
    MSGCode m_menuCode = msg_NONE; // none: the name
    std::wstring m_displayName;
    std::vector<std::wstring> m_aliases;

    int m_dimension = 8; // directions: 4, 6 (hexagons), 8
    int m_rows = 0, m_cols = 0;
    int m_iTotalCells = 0;
    int m_firstRow = -1, m_lastRow = -1; // rows with playing cells, -1: all

    int m_computerLevel = 2;
    MoveNotation m_notation = notation_DEFAULT;
    int m_startMoveNumber = 0; // taking back stops here

    bool m_allowEnemyTarget = false;    // a move may end on an enemy piece
    bool m_allowOwnTarget = false;      // on an own piece
    bool m_allowOccupiedTarget = false; // a drag may end on an occupied cell at all

    bool m_computerMayMove = true;
    bool m_isPuzzle = false; // no players, clocks, score; ends as "Solved"
    bool m_ownAdvice = false;
    bool m_canGiveUp = false;
    bool m_hasGameMenu = false;
    bool m_hasMoveList = true;
    bool m_startOnlyNavigation = false;
    bool m_showStrongerSide = false;

    STONE m_whiteStone = STONE_O;                                         // the side called White
    bool m_mirrorRows = false, m_mirrorCols = false, m_transpose = false; // how book lines also match
    int m_sideNaming = pieces_STONES;                                     // PieceLook
    int m_pieceSet = 0;
    STONE_TYPE m_pieceType = type_STONE; // shown for the sides
    int m_markStyle = mark_NONE;
    int m_availableMarkFlags = 0; // boxes on: 4 free targets, 16 occupied ones, 64 cells that are no target
    int m_availableMarkSize = 6;
    bool m_ownColours = true; // false: the sides swap pictures and colours
    bool m_showHexNames = true;
    bool m_showTags = false;
    bool m_showMoveNumbers = false;
    ANIMATION m_moveAnimation = anim_NONE; // of a placed stone

    std::list<Opening> m_vecOpenings;
    std::vector<std::wstring> m_engineNames;
    ExternalEngine* m_pExternalEngine = nullptr;
    bool m_useExternalEngine = false; // an outside engine always plays
    bool m_offersEngines = false;
    GameEngine* m_pGameEngine = nullptr;
    GameEngine* m_pGameEngines = nullptr;

    std::vector<EAttribute> m_vecEAttributes; // weights in a fixed order
    int m_scoreSummary[30][9] = {};
};

struct Dice {
    int value = 0;
    bool played = false;
};

class BaseGame : public BaseGameCore {
public:
    static inline BaseGame* m_pGames[255] = {}; // in order of construction, null-ended
    static inline int m_totalGames = 0;

    explicit BaseGame(GameSettings const&);
    virtual ~BaseGame();
    BaseGame(BaseGame const&) = delete;
    BaseGame& operator=(BaseGame const&) = delete;

    GameSettings const& m_settings;
    BaseBoard* m_pBoard = nullptr; // set when the game becomes current

    // --- how it is played and shown
    int m_moveKind = kind_PLACE;
    bool m_oneCellMovesAccepted = false;
    int m_boardKind = field_CELLS;
    int m_boardShape = 0, m_boardShapeParam = 0; // hexagon: cells of the first and of the longest row
    DimensionType m_dimensionType = dimension_ALL;
    BoardSize const* m_sizeTable = nullptr; // offered sizes, ended by 0 x 0
    CELL* m_corners[6] = {};
    bool m_useBlocks = false; // a new game places blocked cells
    int m_blockVariant = 0, m_blockConfiguration = 0;
    int m_preferredVariant = 0, m_preferredConfiguration = 0;
    STONE_TYPE m_minStoneType = type_STONE, m_maxStoneType = type_STONE;
    bool m_offersSetup = true;
    bool m_fenSideLetters = true;

    // --- what onMove tells of the move it applied or tried
    int m_myStone = 0, m_enStone = 1;
    double m_moveValue = 0; // for the mover
    int m_moveActive = 0;   // forcing
    int m_moveClass = 0;    // 1 poor, 2 will win, 3 will lose, 4 draws, 5 prevents a loss

    // --- computer
    bool m_allowPass = false;
    MoveCode m_noMoveCode = move_LOSE; // for a side that can't move and may not pass
    int m_levelCount = 2, m_engineLevelCount = 0;
    int m_levelDepthFactor = 1, m_levelDepthOffset = 0;
    int m_searchMode = search_BUILT_IN;
    int m_searchType = 0;
    bool m_useTranspositionTable = false;
    bool m_useMoveStatistics = false, m_statisticsNow = false;
    bool m_usePositionBook = false;
    int m_explainFromMove = 0;
    int m_openingIndex = -1; // to follow, -1 at random
    bool m_openingsLoaded = false;
    Opening* m_pOpening = nullptr; // the line that the computer follows or has followed

    // --- the game being played
    bool m_isEnded = true;
    int m_result = 3; // 0 X won, 1 O won, 3 draw or none
    int m_maxMoves = UNLIMITED_MOVES;
    int64_t m_gameTimeLimit = 0; // seconds per side, below 1 none
    double m_usedTime[2] = {};
    double m_timeAllowance[2] = {};
    std::time_t m_gameStart = 0, m_lastMoveTime = 0;
    int m_gameYear = 0, m_gameMonth = 0, m_gameDay = 0; // months from 0
    std::wstring m_movesText;
    std::wstring m_boardSetup; // set-up start position as board text
    std::wstring m_gameSetup;  // what board text can't hold

    // --- menus, files, pages
    MyMenuP m_gameMenu;
    GAME_GROUP m_gameGroup = group_MISC;
    PDN_GAME_TYPE m_pdnGameType = pdn_NONE;
    bool m_inPdnList = false;
    MoveNotation m_otherNotations[10] = {notation_AN, notation_NONE};
    std::wstring m_keyName, m_helpName, m_searchText, m_articleName;
    std::wstring m_rulesKey, m_historyKey, m_goalKey;
    int m_quoteGameCode = -1;

    // --- dice
    bool m_diceGame = false;
    int m_diceMode = 0; // 0 waiting for the throw, 1 rolling, 2 turn lost, 3 thrown
    Dice m_dice[4];
    int m_diceCount = 2;
    int m_diceRoll = 0;

    // ===== Rules. Cells come destination first, but in isValidMove and selectMovesFromCell.

    // New game: puts the start position on the emptied board. restart: the recorded game is kept and will be
    // replayed.
    virtual void onBegin(bool restart) = 0;
    // Every move goes through here. mtype_PRE_MOVE only tries; move_INVALID leaves everything as it was.
    virtual MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from);
    // Every legal step of a side and no other, at most MAX_MOVES - 1; -1: the game can't tell (puzzles). A
    // pass isn't listed.
    virtual int legalMoves(XMove* list, STONE side);
    // The search's choice of moves, each admitted by XEngine::addMoveToList. -2: the side wins, -3: it has
    // lost.
    virtual int getListMoves(GAMEMOVE* list, STONE side);
    virtual bool isValidMove(CELL* from, CELL* to);
    // The search saves and restores the position by its level.
    virtual void savePosition(int level);
    virtual void restPosition(int level);
    virtual bool isFullSearch() { return true; } // above the horizon: search all moves, not only active ones
    virtual int getMaxMovesForSearch(int level) const;
    virtual uint64_t
    getHashKey() const; // tells positions apart in the transposition table, also by what cells can't show
    virtual void search() {} // the game's own search leaves its move in XEngine::m_bestLine[30]
    virtual int getSubCode() const { return m_subCode; } // the variant
    virtual void setSubCode(int) {}                      // a game with variants takes it over

    // ===== Hooks round a move
    virtual void onInit() {}       // once, when the program starts
    virtual void onBoardSetup() {} // the board was built anew for this game
    virtual void beforeMove(MOVE_TYPE) {}
    virtual void setMoveHCode(XMoveH&) {} // a new history entry may be marked
    virtual int getMoveValue(XMoveH const*) { return 0; }
    virtual void afterPermanentMove(XMoveH const&) {} // "Check"
    virtual void beforeHumanMove() {}                 // play goes on: before the selection is cleared
    virtual void onMoveEnd() {}                       // and after it
    virtual void onGameEnd() {}
    virtual void beforeComputer() {}
    virtual void afterComputer(XMoveH&) {}
    virtual bool isAnimatePlacement() { return true; }
    virtual bool textForMove(std::wstring&, MoveCode, XMoveH const&) { return false; } // to be spoken
    virtual MoveCode doMove(CELL* to, CELL* from); // plays for real, through the controller

    // ===== Clicks
    // A piece was picked: mark its targets. Null: clear what was marked. True keeps the selection.
    virtual bool onSelectCell(CELL*, STONE side);
    virtual bool selectMovesFromCell(CELL* from, CELL* only, STONE side);
    virtual wchar_t const* stuckText() const { return L"piece_stuck"; } // why the piece picked has no target
    virtual bool onDoubleSelectCell(CELL*, STONE) { return false; }
    virtual bool selectNotMyCell(CELL*, STONE) { return false; }
    virtual bool onSelectMove(CELL*, CELL*) { return true; } // false: the game asks something first
    virtual void onLongClick(CELL*, CELL*) {}
    virtual void onFooterRowClick(int) {}
    virtual void onHeaderRowClick(int) {}
    virtual bool isValidFooterValue(CELL const*, int) const { return true; }
    virtual void onNewDiceMode() {}
    virtual void giveUp() {} // a puzzle
    virtual void advise() {} // with m_ownAdvice

    // ===== Pieces in hand (shogi)
    // Piece n of the side's hand; the king: there is none.
    virtual STONE_TYPE getParatroup(STONE, int /*n*/) const { return type_SHOGI_KING; }
    virtual void selectDrops(STONE_TYPE) {} // marks where that piece may be dropped; the king: none is chosen
    virtual bool isAskForPromotion(CELL const& /*from*/, CELL const& /*to*/) const { return false; }

    // ===== Position set-up
    virtual bool isSetupModeDone() { return true; } // is the position playable; the game takes it over
    virtual void afterSetupModeOn() {}
    virtual void afterSetupModeOff() {}
    virtual STONE_TYPE getSwitchTypeSetupMode(STONE) const { return m_maxStoneType; }
    virtual STONE nextStoneInSetupMode(STONE) const;
    virtual STONE_TYPE nextTypeInSetupMode(STONE, STONE_TYPE type) const { return STONE_TYPE(type + 1); }

    // ===== Texts and files
    virtual std::wstring getStoneName(STONE) const;
    // In which moves are stored.
    virtual MoveNotation getMoveNotation() const { return nuvik::storedNotation(m_notation); }
    virtual void setMoveNotation(MoveNotation notation) { m_notation = notation; }
    virtual void moveToSetPos(std::string& out, XMoveH const&) const; // for outside engines
    virtual std::wstring toFEN(FenProperties const* = nullptr) const;
    virtual bool fromFEN(std::wstring const& text,
                         FenProperties const* = nullptr); // false: refused, nothing changed
    virtual void toFileInfo(nuvik::GameInfo&) const {}
    virtual bool fromFileInfo(nuvik::GameInfo const&) { return true; } // false: there is no such level
    virtual std::wstring saveGameAttr() const { return {}; }           // "key=value" lines
    virtual void loadGameAttr(std::wstring const&, std::wstring const&) {}
    virtual std::wstring getStoneInfoText() const { return {}; } // status instead of the stone counts
    virtual bool isStoneInfo() const { return true; }
    virtual bool isShowStoneCount() const { return true; }
    virtual int getStoneInfo(STONE) const;
    virtual std::wstring getSubTitle() const { return {}; }

    // ===== Drawing and menus
    virtual bool drawLine(mylb::MyGraphics*) const { return true; } // false stops the standard grid
    virtual mylb::BaseColorItem const& getStoneColor(STONE) const;
    // The game's own menu, made of what it offers; null: it has none.
    virtual MyMenuP* getGameMenu();
    virtual void setGameMenu();            // brings its marks in line before it is shown
    virtual int onCommand(int, MenuItem*); // 1 handled, the menu stays; 2 handled, it closes
    virtual void onNewRectSize(int, int) {}

    // ===== Weights and engines
    virtual void setEV(int set);                      // the game judges with this set from now on
    virtual void setDefaultEvaluationValues(int set); // -1: all sets
    virtual void setExternalEngine(ExternalEngine*);

    // A weight that the game's evaluation reads: its value is the default, and setEV changes it.
    void addWeight(std::wstring const& name, double& used);
    int addEA(std::wstring const& name, double value); // the index of the (first) new weight
    int addEA(std::wstring const& name, double const* sets);
    int addEA(std::wstring const& name, double const* phases, int count);
    void setEAValue(int index, std::vector<double> const& sets);
    void setEAValue(int index, double const* sets);
    void setEATo(int set, double value);
    void copyEA(int from, int to);
    void swapEA();
    bool equalEA(int a, int b) const;
    void mutateEA(int set, int index); // index -1: every weight
    void updateEA(int set);
    std::wstring EAtoString() const;

    // ===== Score of finished games
    void clearScore();
    int getTotalGames(int row) const;
    int getTotalWinGamesForHuman() const;
    int getTotalWinGamesForComputer() const;
    int getTotalWinGamesForHuman(STONE) const;
    int getTotalWinGamesForComputer(STONE) const;
    int getTotalGamesForX() const;
    int getTotalGamesForO() const;
    int getScoreForHuman() const;
    int getScoreForComputer() const;
    int getScoreForX() const;
    int getScoreForO() const;
    int getTotalNullGames() const;
    void addNullGameToSummary();
    void addWinGameToSummary(int winner, STONE);
    std::wstring gameSumToString(int row) const;
    void gameSumFromString(std::wstring const&);

    // ===== Sizes, levels, names
    std::span<BoardSize const> sizes() const; // offered; none: the game has one fixed size
    int getTotalSizes() const { return int(sizes().size()); }
    bool setSizes(int rows, int cols);
    bool setSizes(int index);
    void createSizeMenu(MyMenuP&, bool addItems, bool addBack);
    void createMaxMoves(MyMenuP&, int const* values, bool addItems, bool addBack);
    bool setLevel(int);
    bool isHasName(std::wstring const&) const;
    bool isGoodNotation(MoveNotation) const;
    MoveNotation squareNumbers() const; // how draughts files number the squares

    // ===== Opening book
    bool searchesItself() const { return m_searchMode >= search_OWN; }
    bool hasBook() const { return m_searchMode == search_BOOK || m_searchMode == search_BOOK_OWN; }
    int getOpeningIndex(std::wstring const& name) const;
    Opening* getOpening(std::wstring const& name);
    void delOpening(std::wstring const& name);
    bool isOpenings();
    Opening* getNextMoveFromOpening();

    // ===== The game as it is kept
    bool isPlayedGame() const;
    void saveGame(bool withTimes);
    void saveGameSetup();
    void loadGame();
    double getGameTime() const;
    void setGameDate(int year, int month, int day);

    // ===== Outside engines
    ExternalEngine* externalEngine() const; // the one that plays for the computer; null: none
    bool isMoveTime() const;                // it may be given a time for a move
    int levelCount() const;                 // of the engine or of the game's own search

    // ===== Blocks, corners, plug-ins
    std::vector<std::vector<std::string>> const* getBlockCodes() const; // by variant; null: none
    int getMaxBlocks() const;
    void findBlockModel();
    void calculateCorners();
    GameEngine* findGameEngineByName(std::wstring const& name);
    GameEngine* findGameEngineByIndex(int);
    int countGameEngines() const;

protected:
    // Called by the game's constructor: each adds something to choose to the game's menu.
    void offer(GameOption::Label title, std::vector<GameOption::Choice>, std::function<int()> current,
               std::function<void(int)> choose);
    void offerSizes(GameOption::Label title = msg_NONE);
    void offerMaxMoves(GameOption::Label title = msg_NONE);

    FenProperties defaultFen() const;
    // Tells the person who set the position up why it can't be played; always false.
    bool refuseSetup(wchar_t const* textKey) const;

    int m_subCode = 0;

private:
    std::list<GameOption> m_options; // menus keep their addresses
};
