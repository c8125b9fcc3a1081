#include "base/image.h"

#include "base/graphics.h"

namespace mylb {

std::map<std::wstring, MyBaseImage*> MyBaseImage::m_mapImages;

MyBaseImage::~MyBaseImage() {
    std::erase_if(m_mapImages, [this](auto const& entry) { return entry.second == this; });
}

BaseRGB MyBaseImage::meanColor() const { return {}; }

MyBaseImage* MyBaseImage::findMyImage(std::wstring const& name) {
    auto const found = m_mapImages.find(name);
    return found == m_mapImages.end() ? nullptr : found->second;
}

void MyBaseImage::freeAll() {
    for (auto const& [name, image] : m_mapImages) image->freeMe();
}

} // namespace mylb
