#include "paint/pages/xtext.h"

#include "base/text.h"
#include "core/play/xbase.h"
#include "paint/board/diagrampicture.h"
#include "paint/board/gboard.h"
#include "paint/surface/qtgraphics.h"

#include <QPainter>

#include <algorithm>

namespace mylb {

namespace {

// The winner's or the loser's piece, standing on the line.
TextPicture piece(bool ofWinner, int width, int height, int below) {
    return {width + 2, height - below, below, [=](MyGraphics& g, int x, int y) {
                XBase const& base = *XBase::me();
                int const winner = base.m_engine.m_winnerSide;
                STONE const side = ofWinner ? STONE(winner) : winner == STONE_X ? STONE_O : STONE_X;
                if (GBoard::me && base.m_pGame)
                    GBoard::me->drawSample(&g, side, x + width / 2, y + below - height / 2,
                                           std::min(width, height));
            }};
}

} // namespace

void MyXText::onCmdLink(std::wstring const& text) {
    if (MyEnv::pMe) MyEnv::pMe->onCommand(text, {});
}

void MyXText::onWebLink(std::wstring const& text) {
    if (MyEnv::pMe) MyEnv::pMe->onCommand(L"web", text);
}

std::wstring MyXText::decodeText(std::wstring text) { return XBase::me()->decode(std::move(text)); }

std::wstring MyXText::decodeImage(std::wstring name) {
    std::wstring const icon = XBase::me()->iconByName(name);
    return icon.empty() ? name : icon;
}

TextPicture MyXText::drawItem(std::wstring const& name) {
    constexpr int SIZE = 24, BELOW = 7; // in the middle of the letters
    if (name != L"winner" && name != L"loser") return {};
    return piece(name == L"winner", SIZE, SIZE, BELOW);
}

TextPicture MyXText::drawFun(std::wstring const& mode, int sizeX, int sizeY) {
    constexpr int STANDARD = 32;
    bool const ofWinner = cmpi(mode, L"win") == 0;
    if (!ofWinner && cmpi(mode, L"lose") != 0) return {};
    if (!isSide(STONE(XBase::me()->m_engine.m_winnerSide))) return {};
    return piece(ofWinner, sizeX > 0 ? sizeX : STANDARD, sizeY > 0 ? sizeY : STANDARD, 0);
}

TextPicture MyXText::drawBoard(std::wstring const& tag, int widest) {
    BaseGame const* const game = XBase::me()->m_pGame;
    auto const* const surface = dynamic_cast<MyQTGraphics const*>(m_pGraphics);
    double const ratio =
        surface && surface->m_painter ? surface->m_painter->device()->devicePixelRatioF() : 1;
    DiagramPicture picture = paintDiagram(tag, game, m_defaultTextHeight, ratio);
    if (int const width = picture.size().width(); width > widest)
        picture = paintDiagram(tag, game, std::max(m_defaultTextHeight * widest / width, 1), ratio);
    if (std::wstring const fault = tag + L": " + picture.fault; !picture.fault.empty()) {
        if (!std::ranges::count(m_faults, fault)) m_faults.push_back(fault);
        return {};
    }
    QSize const size = picture.size();
    return {size.width(), size.height(), 0, [picture, size](MyGraphics& g, int x, int y) {
                if (auto* const qt = dynamic_cast<MyQTGraphics*>(&g))
                    qt->m_painter->drawImage(x, y - size.height(), picture.image);
            }};
}

bool MyXText::isTag(std::wstring const& tag) {
    return tag == L"(not_null_game)" || tag == L"(/not_null_game)" || tag == L"(show_stone_total)" ||
           tag == L"(/show_stone_total)";
}

bool MyXText::isShowText(std::wstring const& tag) {
    BaseGame const* const game = XBase::me()->m_pGame;
    return tag != L"(show_stone_total)" || (game && game->isShowStoneCount());
}

} // namespace mylb
