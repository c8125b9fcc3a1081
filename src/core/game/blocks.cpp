// Models of blocked cells that a new game may begin with. BaseBoard::setBlockConfiguration reads their codes.
#include "base/random.h"
#include "core/game/basegame.h"

#include <sstream>

namespace {

using Models = std::vector<std::vector<std::string>>;

// One line a variant, its configurations separated by blanks; the first variant has no blocks.
// clang-format off
constexpr char const* SQUARE[] = {
    "",
    "x",
    "1 2 3 8 p ~ A K Y <",
    "1x 2x 3x",
    "12 13 14 15 6 23 25 26 a b c g h",
    "12x 13x 14x 15x 16x 23x 25x 26x 36x ax bx cx gx hx",
    "123 124 125 126 134 135 136 234 235 236 1a 1b 1c 1d 1e 1f 1g 1h 2a 2b 2c 2d 2e 2f 2g 2h 3a 3b "
    "3c 3d 3e 3f 3g 3h",
    "123x 124x 125x 126x 134x 135x 136x 234x 235x 236x 1ax 1bx 1cx 1dx 1ex 1fx 1gx 1hx 2ax 2bx 2cx "
    "2dx 2ex 2fx 2gx 2hx 3ax 3bx 3cx 3dx 3ex 3fx 3gx 3hx",
    "12a 12b 12c 12d 12e 12f 12g 12h 13a 13b 13c 13d 13e 13f 13g 12h 14a 14b 14c 14g 14h 15a 15b 15c "
    "15g 15h 16a 16b 16c 16g 16h 23a 23b 23c 23d 23e 23f 23g 23h 24a 24b 24c 25a 25b 25c 25g 26g 26a "
    "26b 26c 26g 26h 34a 34b 34c 35a 35b 35c 36a 36b 36c 36g 36h ab ac ad ae af ag ah bc be bf bg bh "
    "cf cg ch gh 1234 1245 1246 1256 2345 2346 2356 1345 1346 1356 2345 2346 2356",
    "12ax 12bx 12cx 12dx 12ex 12fx 12gx 13ax 13bx 13cx 13dx 13ex 13fx 13gx 14ax 14bx 14cx 14g 14hx "
    "15ax 15bx 15cx 15g 15hx 16ax 16bx 16cx 16g 16hx 23ax 23bx 23cx 23dx 23ex 23fx 23gx 23hx 24ax "
    "24bx 24cx 25ax 25bx 25cx 25g 26gx 26ax 26bx 26cx 26g 26hx 34ax 34bx 34cx 35ax 35bx 35cx 36ax "
    "36bx 36cx 36gx 36hx abx acx adx aex afx agx ahx bcx bex bfx bgx bhx cfx cgx chx ghx 1234x 1245x "
    "1246x 1256x 2345x 2346x 2356x 1345x 1346x 1356x 2345x 2346x 2356x",
    "123a 123b 123c 123d 123e 123f 123g 123h 124a 124b 124c 124g 124h 125a 125b 125c 125d 125e 125f "
    "125g 125h 126a 126b 126c 126d 126e 126f 126g 126h 134a 134b 134c 134g 134h 135a 135b 135c 135d "
    "135e 135f 135g 135h 136a 136b 136c 136d 136e 136f 136g 136h 145a 145b 145c 145g 145h 146a 146b "
    "146c 146g 146h 156a 156b 156c 156h 234a 234b 234c 234g 234h 235a 235b 235c 235d 235e 235f 235g "
    "235h 236a 236b 236c 236d 236e 236f 236g 236h 1ab 1ac 1ad 1ae 1af 1ag 1ah 1bc 1be 1bf 1bg 1bh "
    "1cf 1cg 1ch 1gh 1dg 1dh 1gh 2ab 2ac 2ad 2ae 2af 2ag 2ah 2bc 2be 2bf 2bg 2bh 2cf 2cg 2ch 2gh 2dg "
    "2dh 2gh 3ab 3ac 3ad 3ae 3af 3ag 3ah 3bc 3be 3bf 3bg 3bh 3cf 3cg 3ch 3gh 3dg 3dh 3gh 4ab 5ab 6ab "
    "4ac 5ac 6ac 4bc 5bc 6bc 12345x 12346x 12356x",
};

constexpr char const* HEXAGON[] = {
    "",
    "0",
    "a1 b1 a2 b2 a3 b3",
    "a01 b01 a02 b02 a03 b03",
    "a1b1 a12 b12",
    "a1b10 a120 b120 a130 b130",
    "a2b2c2 a3b3c3",
    "a2b2c20 a3b3c30",
};
// clang-format on

template<size_t N>
Models parse(char const* const (&variants)[N]) {
    Models models;
    for (char const* variant : variants) {
        std::istringstream codes(variant);
        models.emplace_back(std::istream_iterator<std::string>(codes), std::istream_iterator<std::string>());
    }
    return models;
}

} // namespace

Models const* BaseGame::getBlockCodes() const {
    static Models const square = parse(SQUARE), hexagon = parse(HEXAGON);
    if (m_dimension != 6) return &square;
    return m_boardShape == 5 && m_boardShapeParam == 9 ? &hexagon : nullptr;
}

int BaseGame::getMaxBlocks() const {
    Models const* const models = getBlockCodes();
    return models ? int(models->size()) : 0;
}

void BaseGame::findBlockModel() {
    Models const* const models = getBlockCodes();
    if (!models) return;
    int const variants = getMaxBlocks();
    bool const wanted = m_preferredVariant >= 0 && m_preferredVariant < variants;
    if (!wanted) m_preferredVariant = -1;
    m_blockVariant = wanted ? m_preferredVariant : mylb::getMyRandValue(variants);
    m_blockConfiguration = 0;
    if (m_blockVariant == 0) return;
    int const configurations = int((*models)[m_blockVariant].size());
    bool const chosen = wanted && m_preferredConfiguration >= 0 && m_preferredConfiguration < configurations;
    m_blockConfiguration = chosen ? m_preferredConfiguration : mylb::getMyRandValue(configurations);
}
