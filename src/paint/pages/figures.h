// Pictures with captions on a page.
#pragma once

#include "paint/pages/textpage.h"

namespace mylb {

struct Figure {
    TextPicture picture; // all of it above the line
    std::wstring caption;
};

// In rows as wide as the page. As many as fit stand side by side, over their captions; a single one has its
// caption beside it, if there is room.
std::vector<TextPicture> layOutFigures(std::vector<Figure> const&, MyGraphics&, int width, int textHeight,
                                       BaseRGB textColor);

} // namespace mylb
