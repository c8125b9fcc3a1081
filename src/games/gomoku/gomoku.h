// The four games of five in a row; position.h has their rules.
#pragma once

#include "games/gomoku/gomokubase.h"

// Nothing but five in a row; the person chooses whether more than five win, too.
class Gomoku : public GomokuBase {
public:
    Gomoku();

    void setExternalEngine(ExternalEngine*) override;
};

// The first side begins in the centre and has fouls. The openings have names.
class Renju : public GomokuBase {
public:
    Renju();

    void setSubCode(int code) override { m_subCode = code & OPENING_BITS; }
    std::wstring getStoneInfoText() const override; // the opening's name

private:
    void createOpenings();
};

// The games in which enclosed stones are captured, and counted under the board.
class PenteBase : public GomokuBase {
public:
    int getStoneInfo(STONE side) const override { return position().captured[side]; }
    std::wstring getStoneInfoText() const override;

protected:
    PenteBase(GameSettings const&, int mostCaptured, int captureGoal, gomoku::Weights const&);
};

// Pairs are captured; ten stones win.
class Pente : public PenteBase {
public:
    Pente();

    std::wstring saveGameAttr() const override;
    void loadGameAttr(std::wstring const& name, std::wstring const& value) override;
};

// Two or three stones are captured; fifteen win.
class KPente : public PenteBase {
public:
    KPente();
};
