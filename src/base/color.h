// Colours as the eye sees them.
#pragma once

#include "base/graphics.h"

namespace mylb {

constexpr double READABLE = 4.5; // the contrast that small letters need

BaseRGB toRGB(ColorValue const&);
BaseRGB meanColor(BaseColorItem const&);
BaseRGB mix(BaseRGB a, BaseRGB b, double shareOfB);

double contrast(BaseRGB, BaseRGB); // from 1 for two that are equally bright to 21 for black and white
// The colour itself, or as much lighter or darker as it takes to be read on the ground.
BaseRGB readableOn(BaseRGB ground, BaseRGB color);

BaseColorItem filled(BaseRGB, double alpha = 1);
BaseColorItem outlined(BaseRGB, int width);

} // namespace mylb
