// Shogi, the chess of Japan. Its menu offers four sets of pieces, and lays out the castles.
// m_gameSetup holds the hands with which the game began, a letter a piece.
#pragma once

#include "games/eastern/easterngame.h"
#include "games/eastern/shogipos.h"

class Shogi : public EasternGame<ShogiPos> {
public:
    Shogi();

    void onBegin(bool) override;
    void beforeComputer() override;

    // --- clicks
    bool onSelectCell(CELL*, STONE side) override;
    bool onSelectMove(CELL* to, CELL* from) override; // asks whether the piece shall promote
    bool isAskForPromotion(CELL const& from, CELL const& to) const;
    STONE_TYPE getParatroup(STONE, int n) const override;
    void selectDrops(STONE_TYPE) override;

    // --- set-up; the first two change the hands that are being set up, within what a set holds
    void addParatroup(STONE, STONE_TYPE);
    void useParatroup(STONE, STONE_TYPE);
    int countParatroup(STONE side, STONE_TYPE type) const { return hands().inHand(side, type); }
    void afterSetupModeOn() override;
    bool isSetupModeDone() override;

    // --- texts and menus
    std::wstring getStoneName(STONE side) const override { return ShogiPos::sideName(side); }
    bool isStoneInfo() const override { return false; }
    void moveToSetPos(std::string& out, XMoveH const&) const override; // "7g7f", "8h2b+", "P*5e"
    std::wstring toFEN(FenProperties const* = nullptr) const override;
    bool fromFEN(std::wstring const&, FenProperties const* = nullptr) override;
    MyMenuP* getGameMenu() override;
    CommandAnswer onCommand(int code, MenuItem*) override;

protected:
    std::optional<XMove> legalMove(STONE side, XMove wanted) const override;
    void onNewPosition() override { forgetDrop(); }
    void tellFault(std::wstring const&) const override;

private:
    static constexpr STONE_TYPE NO_DROP = type_SHOGI_KING;

    ShogiPos const& hands() const { return m_pBoard->m_setupState == setup_EDITING ? m_edited : position(); }
    std::span<XMove const> listed() const { return {s_moves, size_t(position().legalMoves(s_moves))}; }
    void forgetDrop();
    void addCastleMenus();

    STONE_TYPE m_drop = NO_DROP; // what the next click on the board drops
    ShogiPos m_edited;           // only its hands count, and only in set-up
    MyMenuP m_castlesMenu, m_openingMenus[4];
};
