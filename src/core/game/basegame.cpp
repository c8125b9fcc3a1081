#include "core/game/basegame.h"

#include "base/messages.h"
#include "base/random.h"
#include "base/style.h"
#include "base/text.h"
#include "core/board/hashkeys.h"
#include "core/game/externalengine.h"
#include "core/game/gameengine.h"
#include "core/play/engine.h"
#include "core/play/store.h"
#include "core/play/xbase.h"
#include "core/search/beam.h"

#include <algorithm>
#include <cassert>

BaseGame::BaseGame(GameSettings const& settings)
    : m_settings(settings) {
    m_gameCode = settings.code;
    m_nameCode = settings.name;
    m_menuCode = settings.menuLabel;
    m_gameGroup = settings.group;
    m_keyName = settings.key;
    m_helpName = settings.helpName;
    m_searchText = settings.searchText;
    m_articleName = settings.articleName;
    namePages(m_keyName);

    m_rows = settings.rows;
    m_cols = settings.cols;
    m_dimension = settings.dimension;
    m_boardShape = settings.hexFirstRow;
    m_boardShapeParam = settings.hexLongestRow;
    if (settings.sizes[0].rows) m_sizeTable = settings.sizes.data();

    m_moveKind = settings.moveKind;
    m_boardKind = settings.boardKind;
    m_sideNaming = settings.sideNaming;
    m_markStyle = settings.markStyle;
    m_notation = settings.notation;
    std::copy(settings.otherNotations.begin(), settings.otherNotations.end(), m_otherNotations);
    m_pdnGameType = settings.pdnType;
    m_inPdnList = settings.pdnType != pdn_NONE;
    m_whiteStone = settings.firstIsBlack ? STONE_O : STONE_X;
    bool const exchanged =
        m_sideNaming == pieces_STONES || m_sideNaming == pieces_DRAUGHTS || m_sideNaming == pieces_TOWERS;
    m_ownColours = settings.firstIsBlack || !exchanged;
    m_mirrorRows = settings.mirrorRows;
    m_mirrorCols = settings.mirrorCols;
    m_transpose = settings.transpose;
    m_minStoneType = m_pieceType = settings.minType;
    m_maxStoneType = settings.maxType;

    m_levelCount = settings.levels;
    m_computerLevel = settings.level;
    m_levelDepthFactor = settings.depthFactor;
    m_levelDepthOffset = settings.depthOffset;
    m_searchMode = settings.searchMode;
    m_useTranspositionTable = settings.transpositionTable;
    m_useMoveStatistics = settings.moveStatistics;
    m_allowPass = settings.allowPass;
    m_ownAdvice = settings.ownAdvice;
    m_computerMayMove = !settings.onePlayer;
    m_isPuzzle = settings.puzzle;
    m_offersSetup = settings.offersSetup;
    m_offersEngines = settings.offersEngines;
    m_useExternalEngine = settings.needsEngine;
    m_engineLevelCount = settings.engineLevels;
    m_subCode = settings.subCode;

    assert(m_totalGames + 1 < int(std::size(m_pGames)));
    m_pGames[m_totalGames++] = this;
    m_pGames[m_totalGames] = nullptr;
}

BaseGame::~BaseGame() {
    BaseGame** const end = std::remove(m_pGames, m_pGames + m_totalGames, this);
    m_totalGames = int(end - m_pGames);
    *end = nullptr;
}

MoveCode BaseGame::onMove(MOVE_TYPE, CELL*, CELL*) { return move_OK; }
int BaseGame::legalMoves(XMove*, STONE) { return -1; }
int BaseGame::getListMoves(GAMEMOVE*, STONE) { return 0; }
bool BaseGame::isValidMove(CELL*, CELL*) { return true; }
void BaseGame::savePosition(int) {}
void BaseGame::restPosition(int) {}
MoveCode BaseGame::doMove(CELL* to, CELL* from) { return XEngine::pMe->doMove(mtype_PERMANENT, to, from); }

int BaseGame::getMaxMovesForSearch(int level) const { return nuvik::beamWidth(m_beam, level); }

std::vector<XMove> BaseGame::legalMoveList(STONE side) {
    std::vector<XMove> moves(MAX_MOVES);
    moves.resize(std::max(legalMoves(moves.data(), side), 0));
    return moves;
}

bool BaseGame::hasMove(STONE side, CELL const* from, CELL const* to) {
    return std::ranges::any_of(legalMoveList(side), [&](XMove const& move) {
        return move.from == (from ? from->m_index : -1) && (!to || move.to == to->m_index);
    });
}

// A piece that moves may go to the targets of its legal moves; a placed stone to every free cell that takes
// one.
bool BaseGame::onSelectCell(CELL* cell, STONE side) { return selectMovesFromCell(cell, nullptr, side); }

bool BaseGame::selectMovesFromCell(CELL* from, CELL* only, STONE side) {
    auto const moves = std::make_unique<XMove[]>(MAX_MOVES);
    int const count = legalMoves(moves.get(), side);
    if (count < 0) return false;
    m_pBoard->setAvailable(available_NO);
    bool any = false;
    for (int i = 0; i < count; ++i) {
        if (from ? moves[i].from != from->m_index : moves[i].from >= 0) continue;
        CELL& target = m_pBoard->m_cells[moves[i].to];
        if (only && only != &target) continue;
        if (target.m_available != available_NEVER) target.m_available = available_YES;
        any = true;
    }
    return any;
}

STONE BaseGame::nextStoneInSetupMode(STONE stone) const {
    return stone == STONE_X ? STONE_O : stone == STONE_O ? STONE_FREE : STONE_X;
}

std::wstring BaseGame::getStoneName(STONE stone) const {
    if (!isSide(stone)) return {};
    if (!hasOtherColours()) return isWhite(stone) ? L"White" : L"Black";
    return isWhite(stone) ? L"Blue" : m_sideNaming == pieces_TOWERS ? L"Orange" : L"Red";
}

bool BaseGame::isWhite(STONE stone) const {
    return stone == (m_sideNaming == pieces_CHESS ? STONE_X : m_whiteStone);
}

bool BaseGame::hasOtherColours() const {
    bool const isPlain = m_sideNaming == pieces_STONES || m_sideNaming == pieces_DRAUGHTS;
    return m_sideNaming == pieces_TOWERS || (isPlain && !m_isPuzzle && g_curStyle->isDark());
}

void BaseGame::namePages(std::wstring const& stem) {
    m_rulesKey = stem + L"_move";
    m_historyKey = stem + L"_history";
    m_goalKey = stem + L"_goal";
}

std::wstring BaseGame::moveAsShown(XMoveH const& move) const {
    if (m_isPuzzle) return move.text; // with its digit or flag
    std::wstring text;
    m_pBoard->toString(text, m_notation, move, false, L'-');
    return text;
}

void BaseGame::rollDice() {
    constexpr int PIPS = 6;
    for (Dice& dice : m_dice) dice.value = mylb::getMyRandValue(PIPS) + 1;
}

bool BaseGame::refuseSetup(wchar_t const* textKey) const {
    if (m_pBoard->m_setupState == setup_EDITING) m_pBoard->setPrompt(mylb::getText(textKey), true);
    return false;
}

int BaseGame::getStoneInfo(STONE stone) const {
    return m_pBoard->m_totals[stone] + m_pBoard->m_totals[stone + STONE_X_MARKED];
}

mylb::BaseColorItem const& BaseGame::getStoneColor(STONE stone) const {
    return stone == STONE_X ? g_curStyle->x : g_curStyle->o;
}

void BaseGame::setExternalEngine(ExternalEngine* engine) {
    m_pGameEngine = nullptr;
    m_pExternalEngine = engine;
    m_computerLevel = std::min(m_computerLevel, levelCount() - 1);
}

void BaseGame::moveToSetPos(std::string& out, XMoveH const& move) const {
    std::wstring text;
    m_pBoard->toString(text, notation_AN, move, false, 0);
    out += mylb::unicodeStringToStdString(text);
}

std::span<BoardSize const> BaseGame::sizes() const {
    size_t count = 0;
    while (m_sizeTable && m_sizeTable[count].rows) ++count;
    return {m_sizeTable, count};
}

bool BaseGame::setSizes(int rows, int cols) {
    auto const size = std::ranges::find(sizes(), BoardSize{rows, cols});
    if (size == sizes().end()) return sizes().empty();
    setSizes(int(size - sizes().begin()));
    return true;
}

bool BaseGame::setSizes(int index) {
    if (index < 0 || index >= getTotalSizes()) return false;
    BoardSize const size = m_sizeTable[index];
    if (size == BoardSize{m_rows, m_cols}) return false;
    onNewRectSize(size.rows, size.cols);
    m_rows = size.rows;
    m_cols = size.cols;
    return true;
}

bool BaseGame::setLevel(int level) {
    if (level < 0) return false;
    m_computerLevel = level;
    return true;
}

bool BaseGame::isHasName(std::wstring const& name) const {
    return std::find(m_aliases.begin(), m_aliases.end(), name) != m_aliases.end();
}

bool BaseGame::isGoodNotation(MoveNotation notation) const {
    return notation == notation_DEFAULT || notation == m_notation ||
           (notation == m_otherNotations[0] && notation != notation_NONE);
}

// Along the rows, from the corner that the starting side sees at the bottom right or at the top left.
MoveNotation BaseGame::squareNumbers() const {
    if (m_notation >= notation_CHECKERS && m_notation <= notation_CHECKERS2) return m_notation;
    constexpr int CANADIAN = 27,
                  FROM_TOP_LEFT[] = {20, 22, 25, 26, 31}; // a game's code, types of draughts files
    bool const top = m_gameCode == CANADIAN || std::ranges::count(FROM_TOP_LEFT, m_pdnGameType);
    return top ? notation_CHECKERS1 : notation_CHECKERS2;
}

int BaseGame::getOpeningIndex(std::wstring const& name) const {
    int index = 0;
    for (Opening const& opening : m_vecOpenings) {
        if (mylb::cmpi(opening.name, name) == 0) return index;
        ++index;
    }
    return -1;
}

Opening* BaseGame::getOpening(std::wstring const& name) {
    int const index = getOpeningIndex(name);
    return index < 0 ? nullptr : &*std::next(m_vecOpenings.begin(), index);
}

void BaseGame::delOpening(int index) {
    auto const opening = std::next(m_vecOpenings.begin(), index);
    if (m_pOpening == &*opening) m_pOpening = nullptr;
    if (m_openingIndex == index) m_openingIndex = -1;
    if (m_openingIndex > index) --m_openingIndex;
    m_vecOpenings.erase(opening);
}

bool BaseGame::isOpenings() {
    if (!m_openingsLoaded && hasBook() && m_vecOpenings.empty()) {
        GameStore::me().loadOpenings(*this);
        if (m_vecOpenings.empty()) nuvik::loadOpeningFromResource(*this);
    }
    m_openingsLoaded = true;
    return !m_vecOpenings.empty();
}

// Where the line ends the game goes on without the book, but still counts for the line.
Opening* BaseGame::getNextMoveFromOpening() {
    if (!isOpenings()) return nullptr;
    int const count = int(m_vecOpenings.size());
    int const first =
        m_openingIndex >= 0 && m_openingIndex < count ? m_openingIndex : mylb::getMyRandValue(count);
    auto opening = std::next(m_vecOpenings.begin(), first);
    STONE const side = XEngine::pMe->m_sideToMove;
    for (int i = 0; i < count; ++i, ++opening) {
        if (opening == m_vecOpenings.end()) opening = m_vecOpenings.begin();
        bool const good = side == STONE_X ? opening->goodForX : opening->goodForO;
        if (good && opening->isMatch()) return m_pOpening = &*opening;
    }
    return nullptr;
}

double BaseGame::getGameTime() const { return std::difftime(m_lastMoveTime, m_gameStart); }

void BaseGame::setGameDate(int year, int month, int day) {
    m_gameYear = year;
    m_gameMonth = month;
    m_gameDay = day;
}

ExternalEngine* BaseGame::externalEngine() const {
    if (m_pExternalEngine || !m_useExternalEngine || m_engineNames.empty()) return m_pExternalEngine;
    return ExternalEngine::findByName(this, m_engineNames.front());
}

bool BaseGame::isMoveTime() const {
    ExternalEngine const* const engine = externalEngine();
    return !engine || engine->m_takesMoveTime;
}

int BaseGame::levelCount() const {
    return m_pExternalEngine && m_engineLevelCount ? m_engineLevelCount : m_levelCount;
}

void BaseGame::calculateCorners() {
    std::fill(std::begin(m_corners), std::end(m_corners), nullptr);
    std::vector<int> corners;
    int const count = m_pBoard->m_cellCount;
    if (m_rows && m_cols)
        corners = m_dimension == 6 ? std::vector{0, m_cols - 1, count - m_cols, count - 1}
                                   : std::vector{0, m_cols - 1, count - 1, count - m_cols};
    else if (m_boardShapeParam == 11 && (m_boardShape == 5 || m_boardShape == 6))
        corners = {0, 5, m_boardShape == 6 ? 50 : 30, 90, 85, 40};
    for (size_t i = 0; i < corners.size(); ++i) m_corners[i] = m_pBoard->cell(corners[i]);
}

uint64_t BaseGame::getHashKey() const {
    uint64_t key = 0;
    for (int i = 0; i < m_pBoard->m_cellCount; ++i) {
        CELL const& cell = m_pBoard->m_cells[i];
        if (isSide(cell.m_stone)) key ^= hashKey(i, cell.m_stone, cell.m_type);
    }
    return key;
}

GameEngine* BaseGame::findGameEngineByName(std::wstring const& name) {
    GameEngine* engine = m_pGameEngines;
    while (engine && engine->m_name != name) engine = engine->m_pNext;
    return engine;
}

GameEngine* BaseGame::findGameEngineByIndex(int index) {
    GameEngine* engine = m_pGameEngines;
    while (engine && index-- > 0) engine = engine->m_pNext;
    return engine;
}

int BaseGame::countGameEngines() const {
    int count = 0;
    for (GameEngine const* engine = m_pGameEngines; engine; engine = engine->m_pNext) ++count;
    return count;
}
