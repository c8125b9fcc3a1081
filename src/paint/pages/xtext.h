#pragma once

#include "paint/pages/gtext.h"

namespace mylb {

// Texts about the game being played: its names, numbers, pieces and players stand in them, links open the
// browser, and buttons command the window.
class MyXText : public MyGText {
public:
    std::vector<std::wstring> m_faults; // of the diagrams laid out so far, each once

protected:
    void onCmdLink(std::wstring const&) override;
    void onWebLink(std::wstring const&) override;
    std::wstring decodeText(std::wstring text) override;
    std::wstring decodeImage(std::wstring name) override;
    TextPicture drawItem(std::wstring const& name) override;
    TextPicture drawFun(std::wstring const& mode, int sizeX, int sizeY) override;
    TextPicture drawBoard(std::wstring const& tag, int widest) override;
    bool isTag(std::wstring const&) override;
    bool isShowText(std::wstring const&) override;
};

} // namespace mylb
