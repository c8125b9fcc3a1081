#include "games/gomoku/gomoku.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/play/env.h"
#include "core/play/shownote.h"
#include "games/settings.h"

using namespace gomoku;

Gomoku::Gomoku()
    : GomokuBase(settings::Gomoku, {}, GOMOKU_WEIGHTS) {
    m_showMoveNumbers = true;
    offerSizesAndOpeningRules();
    offerRule(L"Overline - is victory", OVERLINE_BIT, {{msg_YES, OVERLINE_BIT}, {msg_NO, 0}});
    offerMaxMoves();
}

void Gomoku::setExternalEngine(ExternalEngine* engine) {
    GomokuBase::setExternalEngine(engine);
    // While the settings are being loaded it is not.
    bool const isOnBoard = XEngine::pMe && XEngine::pMe->m_pGame == this;
    if (!engine || !isOnBoard || (getSubCode() & OPENING_BITS) < gomoku::opening_TOURNAMENT) return;
    chooseSubCode(getSubCode() & ~OPENING_BITS);
    nuvik::showNote(L"External Engine does not support selected opening rule");
}

PenteBase::PenteBase(GameSettings const& settings, int mostCaptured, int captureGoal, Weights const& weights)
    : GomokuBase(settings, {.mostCaptured = mostCaptured, .captureGoal = captureGoal}, weights) {
    m_showsCaptures = true;
    offerSizesAndOpeningRules();
    offerMaxMoves();
}

std::wstring PenteBase::getStoneInfoText() const { return mylb::getText(L"pente_captured_by"); }

Pente::Pente()
    : PenteBase(settings::Pente, 2, 10, PENTE_WEIGHTS) {
    offer(
        msg_NOTATION, {{L"as Ax", notation_AN}, {L"as LxRy", notation_U2R2}}, [this] { return m_notation; },
        [this](int notation) {
            setMoveNotation(MoveNotation(notation));
            if (MyEnv::pMe) MyEnv::pMe->onMove();
        });
}

std::wstring Pente::saveGameAttr() const { return L"notation=" + std::to_wstring(m_notation); }

void Pente::loadGameAttr(std::wstring const& name, std::wstring const& value) {
    if (name == L"notation") m_notation = mylb::toInt(value) == notation_U2R2 ? notation_U2R2 : notation_AN;
}

KPente::KPente()
    : PenteBase(settings::KPente, 3, 15, KERYO_WEIGHTS) {
    namePages(L"keryopente");
}
