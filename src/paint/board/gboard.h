#pragma once

#include "base/graphics.h"
#include "base/style.h"
#include "core/board/codes.h"
#include "paint/board/dropstonepanel.h"
#include "paint/board/pieceimages.h"
#include "paint/pages/xtext.h"

#include <array>
#include <string>
#include <vector>

class BaseBoard;
class BaseGame;
class CELL;
class Diagram;
class XBase;

enum BoardMode { board_NOTHING = 0, board_BOARD = 1, board_MENU = 2, board_TEXT = 3 };

// Paints what the board area shows: the board of the current game, a menu on the board or a page of text. It
// reads the game afresh for every picture and changes nothing of it, but for the places of menus, links and
// the row of digits.
class GBoard {
public:
    static inline GBoard* me = nullptr;

    GBoard();
    virtual ~GBoard();
    GBoard(GBoard const&) = delete;
    GBoard& operator=(GBoard const&) = delete;

    virtual void onNewMode() {}
    // Draughts men of their own making; false: a plain disc is drawn.
    virtual bool drawCheckers(STONE, STONE_TYPE, int /*x*/, int /*y*/, int /*w*/, int /*h*/) { return false; }
    virtual void drawTower(CELL const*, int /*x*/, int /*y*/, int /*w*/, int /*h*/) {}

    mylb::MyGraphics* set(mylb::MyGraphics*); // the surface drawn on before
    bool findGame();                          // the current one; false: there is none

    void draw(mylb::IRect const&);
    void drawBoard();
    // As behind the board, for what stands beside it. Reads nothing of the game.
    void drawGround(mylb::MyGraphics*, int width, int height);
    void drawDiagram(Diagram const&, mylb::IRect const& view); // that part of its board, and the coordinates
    // The game's piece, standing for a side beside the board: to move, counted, or at a player's name.
    void drawSample(mylb::MyGraphics*, STONE, int x, int y, int size);
    // One piece, centred on (x, y). The cell is null for a piece beside the board; squeeze narrows a disc
    // that flips.
    void drawStone(mylb::MyGraphics*, CELL const*, STONE_TYPE, STONE, int x, int y, int w, int h,
                   int squeeze = 0);

    BoardMode m_boardMode = board_NOTHING;
    bool m_isTextPage = false;
    std::wstring m_pageText;
    mylb::MyXText m_text;
    std::array<DropStonePanel, 2> m_dropPanels{DropStonePanel(STONE_X), DropStonePanel(STONE_O)};
    int m_pixelScale = 1; // of thin lines

protected:
    PieceImages m_images;
    mylb::MyGraphics* m_pGraphics = nullptr;
    BaseGame* m_pGame = nullptr; // this and the next two: as of the last drawing
    BaseBoard* m_pBoard = nullptr;
    XBase* m_pBase = nullptr;
    bool m_singlePiece = false; // a sample is being drawn: its picture isn't worth keeping

private:
    void drawBackground(mylb::IRect const&);
    void drawPage(mylb::IRect const&, std::wstring const& text);
    void drawResult(mylb::IRect const&);
    void drawGlazed(int x, int y, int w, int h, mylb::MyBaseImage const* picture, mylb::BaseColorItem,
                    double glaze);
    void findMarkedCells();
    void findLastTurn();
    void drawPosition();

    // The field under everything, and what lies over its grid.
    void drawWarehouse(); // sokoban has a picture of its own
    void drawField();
    bool hasMines() const;
    bool hasTiles() const;
    bool drawPuzzleBoard(); // all that lies on the field; false: it is a board like any other
    void drawFrame();
    void drawBoardImage();
    bool hasCutCorners() const;
    void drawCutBoard();
    void drawCheckered();
    void drawBackgammonPoints();
    void drawHexagons();
    void drawOverlay();
    void drawCellNames();
    void drawStarPoints();
    void drawPoint(CELL const&, int radius, mylb::BaseColorItem const&);
    void drawLine(int fromCell, int toCell);
    void drawMills();
    void drawBlueAndGray();

    void drawGrid();
    void drawMark();
    void drawTints();
    void drawMarkNumbers();
    void drawCentred(int x, int y, std::wstring const& text);
    void drawDice(int x, int y);

    // Round the board.
    void drawSideToMove();
    void drawBoardCoord();
    bool startLabel(int CELL::*place, int value);
    void drawRowNames(int left);
    void drawColumnNames(int top);
    void drawStoneInfo();

    // Moves: made, picked, advised, or shown by a diagram.
    void drawLastTurn();
    void drawCheck();
    bool isInCheck(CELL const&) const;             // it holds a king that is
    std::vector<mylb::IRect> cellsInSight() const; // by whoever looks at the end of the game
    void drawSelection();
    void drawComingMove();
    void drawAvailableMark();
    void drawRemarks(Diagram const&);
    void drawCellShape(CELL const*, mylb::BaseColorItem const&);
    void drawArrow(CELL const& from, CELL const& to, double width, mylb::BaseRGB);
    void drawWay(std::vector<int> const& cells, double width, mylb::BaseRGB);
    void drawWaysToTargets();
    void drawCross(CELL const&);

    void drawStones();
    void drawPiece(CELL const&, STONE, int x, int y, int size, int squeeze = 0);
    void drawCarriedPiece(); // over everything, under the pointer
    CELL const* carriedPiece() const;
    void drawNumberOnStone(CELL const&, STONE, int x, int y);
    mylb::MyBaseImage const* findPicture(STONE_TYPE, STONE, int w, int h) const;
    void drawDisc(CELL const*, STONE_TYPE, STONE, int x, int y, int w, int h);
    void drawStoneMark(int x, int y, int w, int h);
    void drawBackgammonStack(CELL const&, STONE, int x, int y, int w, int h);

    mylb::IRect field() const; // the cells that are played on
    int markSize() const;
    int pieceSize() const;
    int frameWidth() const;
    int strokeWidth() const;
    int labelHeight() const;
    int ofCell(double share) const;
    bool isPlayingRow(int row) const;
    bool isDark(CELL const&) const;
    bool isCheckered() const;
    bool isHexagonal() const;
    bool standsOnPoints() const; // the pieces, rather than in cells
    mylb::MyBaseImage const* plainTile() const;
    mylb::BaseRGB gridColor() const;
    mylb::BaseRGB cellColor(CELL const&) const;

    CELL const* m_pMarkedFrom = nullptr; // picked by the person, or advised
    CELL const* m_pMarkedTo = nullptr;
    struct Step {
        CELL const* from; // null: a stone was placed or taken
        CELL const* to;
    };
    std::vector<Step> m_lastTurn; // all that the last mover did, the newest step first
    bool m_isAdvice = false;      // the marked cells are
    bool m_isDiagram = false;
};
