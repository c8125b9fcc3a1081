#include "games/gomoku/gomoku.h"
#include "games/settings.h"

using namespace gomoku;

namespace {

struct NamedOpening {
    wchar_t const* name;
    std::wstring_view moves;
};

constexpr NamedOpening OPENINGS[] = {
    {L"Chosei", L"0,U1R1,U2R2,U2"}, {L"Kyogetsu", L"0,U1R1,U1R2"}, {L"Kosei", L"0,U1R1,R2"},
    {L"Suigetsu", L"0,U1R1,D1R2"},  {L"Ryusei", L"0,U1R1,D2R2"},   {L"Ungetsu", L"0,U1R1,R1"},
    {L"Hogetsu", L"0,U1R1,D1R1"},   {L"Rangetsu", L"0,U1R1,D2R1"}, {L"Gingetsu", L"0,U1R1,D1"},
    {L"Myojo", L"0,U1R1,D2"},       {L"Shagetsu", L"0,U1R1,D1L1"}, {L"Meigetsu", L"0,U1R1,D2L1"},
    {L"Kansei", L"0,U1,U2"},        {L"Keigetsu", L"0,U1,U2R1"},   {L"Sosei", L"0,U1,U2R2"},
    {L"Kagetsu", L"0,U1,U1R1"},     {L"Zangetsu", L"0,U1,U1R2"},   {L"Ugetsu", L"0,U1,R1"},
    {L"kinsei", L"0,U1,R2"},        {L"Shogetsu", L"0,U1,D1"},     {L"Kyugetsu", L"0,U1,D1R1"},
    {L"Shingetsu", L"0,U1,D1R2"},   {L"Zuisei", L"0,U1,D2"},       {L"Sangetsu", L"0,U1,D2R1"},
};

} // namespace

Renju::Renju()
    : GomokuBase(settings::Renju, {.opening = opening_CENTRE, .hasFouls = true}, GOMOKU_WEIGHTS) {
    m_showMoveNumbers = true;
    offerSizes();
    createOpenings();
}

void Renju::createOpenings() {
    for (auto const& [name, moves] : OPENINGS)
        Opening::add(*this, name, std::wstring(moves), 0, 0, 0, 0, notation_U2R2).goodForO = false;
}

// The first three stones tell it, however they are turned or mirrored.
std::wstring Renju::getStoneInfoText() const {
    constexpr int SYMMETRIES = 8;
    XEngine const& engine = *XEngine::pMe;
    if (engine.m_moveNumber < Position::OPENING_STONES || m_pBoard->m_setupState != setup_OFF) return {};
    for (int symmetry = 0; symmetry < SYMMETRIES; ++symmetry) {
        std::wstring played;
        for (XMoveH const& stone : std::span(engine.m_history).first(Position::OPENING_STONES)) {
            GAMEMOVE move{stone.to};
            Opening::transformMove(*m_pBoard, *this, move, symmetry);
            played += m_pBoard->m_cells[move.first].toString(notation_U2R2) + L',';
        }
        for (auto const& [name, moves] : OPENINGS)
            if ((std::wstring(moves) + L',').starts_with(played)) return name;
    }
    return {};
}
