// Xiangqi, the chess of China. Its menu offers three sets of pieces.
#pragma once

#include "games/eastern/easterngame.h"
#include "games/eastern/xiangqipos.h"

class Xiangqi : public EasternGame<XiangqiPos> {
public:
    Xiangqi();

    void onBegin(bool) override { startFrom({XiangqiPos::start()}); }
    void beforeComputer() override;
    bool isSetupModeDone() override;

    std::wstring getStoneName(STONE side) const override { return side == STONE_X ? L"Red" : L"Blue"; }
    void setMoveHCode(XMoveH&) override;
    void moveToSetPos(std::string& out, XMoveH const&) const override;
    // After a repetition the text has the last three moves as a tail, so that an engine sees it coming.
    std::wstring toFEN(FenProperties const* = nullptr) const override;
    bool fromFEN(std::wstring const&, FenProperties const* = nullptr) override;
};
