#pragma once

#include <map>
#include <string>

namespace mylb {

struct BaseRGB;

// A picture that texts, menus and games find by its name. The registry owns none of them.
class MyBaseImage {
public:
    MyBaseImage() = default;
    MyBaseImage(MyBaseImage const&) = delete;
    MyBaseImage& operator=(MyBaseImage const&) = delete;
    virtual ~MyBaseImage();

    virtual void freeMe() {}
    virtual int width() const = 0; // in pixels of the picture, 0 without one
    virtual int height() const = 0;
    virtual BaseRGB meanColor() const;

    // The size at which the picture is laid out and drawn.
    int shownWidth() const { return m_scaled ? int(width() * m_scale) : width(); }
    int shownHeight() const { return m_scaled ? int(height() * m_scale) : height(); }

    static MyBaseImage* findMyImage(std::wstring const& name);
    static void freeAll();
    static std::map<std::wstring, MyBaseImage*> m_mapImages;

    std::wstring m_path;
    float m_scale = 1;
    bool m_scaled = false;
    bool m_rotated = false; // drawn upside down
};

} // namespace mylb
