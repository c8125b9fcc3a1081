#include "paint/board/helperboard.h"

#include "core/game/basegame.h"
#include "core/menus/menu.h"
#include "paint/board/checkersimage.h"

#include <QDir>
#include <QPainter>

#include <string>

using std::wstring;

namespace {

wstring const g_folder = L":/images/";

// Names of pictures that lie in other files.
constexpr std::pair<wchar_t const*, wchar_t const*> g_otherFiles[] = {
    {L"folder_open.png", L"open_box.png"},        {L"checkers_rs_rower.png", L"checkers_rs_tower.png"},
    {L"face_win.png", L"face_smile.png"},         {L"face_lose.png", L"face_sad.png"},
    {L"treausure.png", L"sokoban/treausure.png"},
};

} // namespace

HelperBoard::HelperBoard() {
    loadNamedImages();
    loadSchemeTiles();
    loadPieces();
    loadShogi();
}

HelperBoard::~HelperBoard() {
    for (XStyle* style : g_styles)
        style->groundTile = style->darkTile = style->lightTile = style->boardImage = style->shogiBoardImage =
            nullptr;
}

// All pictures are stored at twice the size at which they are shown, for dense screens.
MyImage* HelperBoard::load(wstring const& name, wstring const& path) {
    MyImage* const image = m_store.emplace_back().load(name, path);
    image->m_scaled = true;
    image->m_scale = 0.5;
    return image;
}

void HelperBoard::loadNamedImages() {
    for (wstring const& folder : {g_folder, g_folder + L"n/"})
        for (QString const& file : QDir(QString::fromStdWString(folder)).entryList({"*.png"}))
            load(file.toStdWString(), folder + file.toStdWString());
    for (auto [name, file] : g_otherFiles) load(name, g_folder + file);
}

void HelperBoard::loadSchemeTiles() {
    for (XStyle* style : g_styles) {
        wstring const folder = g_folder + L"schemes/" + style->name + L"/";
        wstring const prefix = (style == &g_forest ? L"green" : style->name) + L"_";
        auto const tile = [&](wchar_t const* name) -> MyImage* {
            wstring const path = folder + name + L".png";
            return QFile::exists(QString::fromStdWString(path)) ? load(prefix + name, path) : nullptr;
        };
        load(style->name + L".png", folder + L"select.png");
        style->groundTile = tile(L"ground");
        style->darkTile = tile(L"dark");
        style->lightTile = tile(L"light");
        style->boardImage = tile(L"background");
        style->shogiBoardImage = tile(L"background_shogi");
    }
}

void HelperBoard::loadPieces() {
    static constexpr wchar_t const* chessSizes[] = {L"", L"45/", L"72/", L"96/"};
    static constexpr wchar_t const* chessKinds[] = {L"pawn", L"bishop", L"knight",
                                                    L"rook", L"queen",  L"king"};
    static constexpr wchar_t const* xiangqiKinds[] = {L"pawn",     L"advisor", L"minister", L"cannon",
                                                      L"chariots", L"horse",   L"general"};
    static constexpr wchar_t const* xiangqiSets[] = {
        L"_china_small", L"_china", L"_china_large", L"_small", L"", L"_large", L"_alfaerie"};
    static constexpr wchar_t const* mineSizes[] = {L"_tiny", L"_small", L""};
    static constexpr wchar_t const* sides[] = {L"w", L"b"};
    auto const picture = [&](wstring const& file) { return load(g_folder + file + L".png"); };

    for (int size = 0; size < 4; ++size)
        for (int kind = 0; kind < 6; ++kind)
            for (int side : {0, 1})
                m_images.chess[size][kind][side] =
                    picture(wstring(L"chess/") + chessSizes[size] + sides[side] + L"_" + chessKinds[kind]);
    for (int kind = 0; kind < 7; ++kind)
        for (int set = 0; set < 7; ++set)
            for (int side : {0, 1})
                m_images.xiangqi[kind][set][side] =
                    picture(wstring(L"xiangqi/xiangqi_") + xiangqiKinds[kind] + L"_" + sides[side] +
                            xiangqiSets[set]);
    for (int size = 0; size < 3; ++size) {
        m_images.mines[size] = picture(wstring(L"mine/mine") + mineSizes[size]);
        m_images.flags[size] = picture(wstring(L"mine/flag") + mineSizes[size]);
    }
    m_images.dice = picture(L"dice/dice");
    auto const pair = [](auto& pictures, wchar_t const* first, wchar_t const* second) {
        pictures[0] = mylb::MyBaseImage::findMyImage(first);
        pictures[1] = mylb::MyBaseImage::findMyImage(second);
    };
    pair(m_images.catsDogs, L"dog.png", L"cat.png");
    pair(m_images.musketeers, L"musketeers.png", L"soldier.png");
    m_images.sokoban[STONE_X] = picture(L"sokoban/sokoban");
    m_images.sokoban[STONE_O] = picture(L"sokoban/treausure");
    m_images.boxOnGoal = picture(L"sokoban/box_on_goal");
}

// Named like "50/0/gp" or "72/w/spn": size, set, side and piece.
void HelperBoard::loadShogi() {
    static constexpr wchar_t const* kinds[] = {L"p", L"k",  L"g",  L"s",  L"l",  L"n",  L"b",
                                               L"r", L"pp", L"ps", L"pb", L"pr", L"pl", L"pn"};
    static constexpr wchar_t const* sizes[] = {L"28", L"50", L"72"};
    static constexpr wchar_t const* sides[] = {L"g", L"s"};
    for (int kind = 0; kind < 14; ++kind)
        for (int side : {0, 1}) {
            wstring const piece = wstring(sides[side]) + kinds[kind];
            for (int size = 0; size < 3; ++size) {
                wstring const name = wstring(sizes[size]) + L"/", folder = g_folder + L"shogi/" + name;
                m_images.shogi[size][kind][side][0] =
                    load(name + L"0/" + piece, folder + L"original/" + piece + L".png");
                m_images.shogi[size][kind][side][1] =
                    load(name + L"1/" + piece, folder + L"original1/" + piece + L".png");
                m_images.shogiWestern[size][kind][side] =
                    load(name + L"w/" + piece, folder + L"western/" + piece + L"_e.png");
            }
            // This set has its sides the other way round.
            wstring const turned = wstring(sides[1 - side]) + kinds[kind];
            m_images.shogiAlfaerie[kind][side] =
                load(L"a/" + piece, g_folder + L"shogi/alfaerie/" + turned + L"_a.png");
        }
}

void HelperBoard::paint(QPainter* painter, int width, int height) {
    constexpr int POINTS_PER_INCH = 72;
    int const dotsPerInch = painter->device()->logicalDpiY();
    m_text.m_defaultTextHeight = m_textPoints * dotsPerInch / POINTS_PER_INCH;
    m_text.m_fits = m_textPoints == TEXT_POINTS;
    MyMenuP::s_fontHeight = dotsPerInch / 5;
    m_pixelScale = dotsPerInch >= 192 ? 2 : 1;
    m_surface.bind(painter);
    set(&m_surface);
    draw({0, width - 1, 0, height - 1});
    m_surface.bind(nullptr);
}

bool HelperBoard::drawCheckers(STONE stone, STONE_TYPE type, int x, int y, int w, int h) {
    bool const isKing = type == type_KING, isTower = m_pGame->m_sideNaming == pieces_TOWERS;
    MyCheckersImage* image = nullptr;
    switch (stone) {
    case STONE_X:
        image = isTower  ? &MyCheckersImage::xManTower
                : isKing ? &MyCheckersImage::xKing
                         : &MyCheckersImage::xMan;
        break;
    case STONE_O:
        image = isTower  ? &MyCheckersImage::oManTower
                : isKing ? &MyCheckersImage::oKing
                         : &MyCheckersImage::oMan;
        break;
    case STONE_X_KILLED: image = isKing ? &MyCheckersImage::xKingKilled : &MyCheckersImage::xManKilled; break;
    case STONE_O_KILLED: image = isKing ? &MyCheckersImage::oKingKilled : &MyCheckersImage::oManKilled; break;
    default: return false;
    }
    QPainter& painter = *static_cast<MyQTGraphics&>(*m_pGraphics).m_painter;
    if (!m_singlePiece) return image->draw(painter, x, y, w, h);
    image->drawCheckers(painter, x - w / 2, y - h / 2, w, h);
    return true;
}

void HelperBoard::drawTower(CELL const* cell, int x, int y, int w, int h) {
    MyCheckersImage::drawTower(*static_cast<MyQTGraphics&>(*m_pGraphics).m_painter, x, y, w, h, *cell,
                               m_pGame->m_whiteStone == STONE_X);
}
