#include "games/eastern/shogi.h"

#include "core/notation/barefen.h"
#include "core/play/xbase.h"
#include "games/eastern/shogicastle.h"
#include "games/settings.h"

namespace {

// "ppPr": Sente's in small letters, as in board texts.
std::wstring handsText(ShogiPos const& position) {
    std::wstring text;
    for (STONE_TYPE const type : xshogi::HAND_KINDS)
        for (STONE const side : {STONE_X, STONE_O})
            text.append(size_t(position.inHand(side, type)), nuvik::toChar(side, type));
    return text;
}

// Empty: a letter names no piece for a hand, or one more than a set has.
std::optional<ShogiPos> withHands(ShogiPos position, std::wstring const& text) {
    for (wchar_t const letter : text) {
        STONE side;
        STONE_TYPE const named = nuvik::fromChar(type_SHOGI_PAWN, letter, side);
        if (!xshogi::isPiece(named)) return {};
        STONE_TYPE const type = xshogi::piece(named).plain;
        if (position.inHand(side, type) >= xshogi::piece(type).limit) return {};
        position.addToHand(side, type, 1);
    }
    return position;
}

void repaintHands() {
    if (MyEnv::pMe) MyEnv::pMe->repaintShogiDrops();
}

} // namespace

Shogi::Shogi()
    : EasternGame(settings::Shogi, L"Perpetual check.") {
    m_oneCellMovesAccepted = m_dropsFromHand = true;
    offerPieceSets(L"Pieces", {msg_ORIGINAL, msg_ORIGINAL_HINT, msg_WESTERN, msg_ALFAERIE});
    addWeight(L"Material", m_weights.material);
    addWeight(L"Bishop freedom", m_weights.bishopFreedom);
    addWeight(L"Rook freedom", m_weights.rookFreedom);
    addWeight(L"Knight freedom", m_weights.knightFreedom);
    addWeight(L"Silver freedom", m_weights.silverFreedom);
    addWeight(L"Gold freedom", m_weights.goldFreedom);
    addWeight(L"Strong pawn", m_weights.strongPawn);
    addWeight(L"Distance to enemy's King", m_weights.distance);
    addWeight(L"King freedom", m_weights.kingFreedom);
    addWeight(L"King's protection be Pawn", m_weights.kingPawn);
    addWeight(L"King's protection by Gold", m_weights.kingGold);
    addWeight(L"King's protection by Silver", m_weights.kingSilver);
    addWeight(L"Knight protection by pawn", m_weights.knightPawn);
    addWeight(L"Castle", m_weights.castle);
}

void Shogi::onBegin(bool) {
    ShogiPos const start = ShogiPos::start();
    startFrom({withHands(start, m_gameSetup).value_or(start)});
}

// The computer's drops slide in from its own strip.
void Shogi::beforeComputer() {
    forgetDrop();
    XEngine::pMe->m_dropX = position().side == STONE_X ? 0 : m_pBoard->m_layout.m_width;
    XEngine::pMe->m_dropY = m_pBoard->m_layout.m_top;
}

// A promotion that isn't due is refused; one that is forced needn't be named.
std::optional<XMove> Shogi::legalMove(STONE side, XMove wanted) const {
    if (wanted.from < 0 && wanted.type == type_STONE) wanted.type = m_drop;
    std::optional<XMove> const move = EasternGame::legalMove(side, wanted);
    if (!move || wanted.type == type_STONE) return move;
    return wanted.type == move->type || wanted.type == xshogi::piece(move->type).plain ? move : std::nullopt;
}

// ----- clicks

bool Shogi::onSelectCell(CELL* cell, STONE side) {
    forgetDrop();
    if (cell) return selectMovesFromCell(cell, nullptr, side);
    m_pBoard->setAvailable(available_NO);
    return false;
}

bool Shogi::isAskForPromotion(CELL const& from, CELL const& to) const {
    auto const isIt = [&](XMove const& move) { return move.from == from.m_index && move.to == to.m_index; };
    return std::ranges::count_if(listed(), isIt) > 1;
}

bool Shogi::onSelectMove(CELL* to, CELL* from) {
    bool const hasChoice = from && isAskForPromotion(*from, *to);
    if (hasChoice && !m_pBoard->m_rightClick) {
        XBase::me()->setMode(mode_PICK_PIECE);
        XBase::me()->runSelectStoneDialog();
        return false;
    }
    XEngine::pMe->m_chosenType = hasChoice ? xshogi::piece(from->m_type).promoted : type_STONE;
    return true;
}

STONE_TYPE Shogi::getParatroup(STONE side, int n) const {
    for (STONE_TYPE const type : xshogi::HAND_KINDS)
        if ((n -= countParatroup(side, type)) < 0) return type;
    return NO_DROP;
}

void Shogi::selectDrops(STONE_TYPE type) {
    if (type == m_drop) return;
    BaseBoard& board = *m_pBoard;
    // Only the target of an advised drop stays selected.
    if (m_drop != NO_DROP || board.m_pSelectedFrom || board.m_highlightFrom >= 0) {
        board.m_pSelectedFrom = board.m_pSelectedTo = nullptr;
        board.m_highlightFrom = board.m_highlightTo = -1;
    }
    m_drop = type;
    m_moveKind = type == NO_DROP ? kind_MOVE : kind_PLACE;
    XEngine::pMe->m_chosenType = type_STONE;
    board.setAvailable(available_NO);
    for (XMove const& move : listed())
        if (move.from < 0 && move.type == type) board.m_cells[move.to].m_available = available_YES;
}

void Shogi::forgetDrop() {
    m_moveKind = kind_MOVE;
    if (std::exchange(m_drop, NO_DROP) == NO_DROP) return;
    m_pBoard->setAvailable(available_NO);
    if (!MyEnv::pMe) return;
    for (STONE const side : {STONE_X, STONE_O}) MyEnv::pMe->selectDropStone(side, NO_DROP);
}

// ----- set-up

void Shogi::afterSetupModeOn() {
    forgetDrop();
    m_edited = position();
}

void Shogi::addParatroup(STONE side, STONE_TYPE named) {
    STONE_TYPE const type = xshogi::piece(named).plain;
    xshogi::Piece const& piece = xshogi::piece(type);
    if (m_edited.inHand(side, type) >= piece.limit) return tellFault(ShogiPos::tooMany(piece.plural, side));
    m_edited.addToHand(side, type, 1);
    repaintHands();
}

void Shogi::useParatroup(STONE side, STONE_TYPE type) {
    if (m_edited.inHand(side, type) > 0) m_edited.addToHand(side, type, -1);
    repaintHands();
}

bool Shogi::isSetupModeDone() {
    bool const isEdited = m_pBoard->m_setupState == setup_EDITING;
    Position position;
    if (!position.read(*m_pBoard) || (!isEdited && !withHands({}, m_gameSetup))) return false;
    for (STONE const side : {STONE_X, STONE_O})
        for (STONE_TYPE const type : xshogi::HAND_KINDS)
            position.addToHand(side, type, countParatroup(side, type));
    if (!isPlayable(position)) return false;
    if (isEdited) m_gameSetup = handsText(position);
    startFrom(position);
    return true;
}

void Shogi::tellFault(std::wstring const& text) const {
    EasternGame::tellFault(text);
    nuvik::showNote(text);
}

// ----- texts

void Shogi::moveToSetPos(std::string& out, XMoveH const& move) const {
    auto const name = [this](int cell) { return m_pBoard->m_cells[cell].toString(notation_SHOGI); };
    std::wstring text =
        move.from < 0 ? std::wstring(xshogi::piece(move.typeTo).letters) + L'*' : name(move.from);
    text += name(move.to);
    if (move.from >= 0 && move.typeTo != move.typeFrom) text += L'+';
    out += mylb::unicodeStringToStdString(text);
}

std::wstring Shogi::toFEN(FenProperties const*) const {
    return position().toFEN(XEngine::pMe->m_moveNumber / 2 + 1);
}

bool Shogi::fromFEN(std::wstring const& text, FenProperties const*) {
    std::optional<ShogiPos> const start = ShogiPos::fromFEN(nuvik::bareFen(text));
    if (!start || !isPlayable(*start)) return false;
    beginAt(*start, handsText(*start));
    return true;
}

// ----- the menu

MyMenuP* Shogi::getGameMenu() {
    if (m_gameMenu.itemCount()) return &m_gameMenu;
    MyMenuP& sets = *EasternGame::getGameMenu()->m_items.front()->m_pSubmenu;
    sets.m_columns = 2;
    int set = 0;
    for (wchar_t const* const king : {L"28/0/gk", L"28/1/gk", L"28/w/gk", L"a/gk"})
        sets.m_items[set++]->m_icon = king;
    addCastleMenus();
    return &m_gameMenu;
}

void Shogi::addCastleMenus() {
    constexpr wchar_t const* OPENINGS[] = {L"Double Static Rook", L"Ranging vs Static Rook",
                                           L"Static  vs Ranging Rook", L"Double Ranging Rook"};
    m_gameMenu.m_items.pop_back(); // "Cancel" comes last
    m_gameMenu.addItem(L"Supported Castles", &m_castlesMenu);
    m_gameMenu.addItem(msg_CANCEL);
    for (int opening = 0; opening < int(std::size(OPENINGS)); ++opening) {
        MyMenuP& menu = m_openingMenus[opening];
        m_castlesMenu.addItem(OPENINGS[opening], &menu);
        menu.m_columns = 2;
        for (ShogiCastle const& castle : ShogiCastle::all())
            if (castle.opening == opening) menu.addItem(castle.name);
        menu.addBackAndCancel();
    }
    m_castlesMenu.addBackAndCancel();
}

CommandAnswer Shogi::onCommand(int code, MenuItem* item) {
    ShogiCastle const* const castle = ShogiCastle::findByName(item->m_label);
    if (!castle) return EasternGame::onCommand(code, item);
    beginAt(castle->position(), {});
    return command_CLOSE;
}
