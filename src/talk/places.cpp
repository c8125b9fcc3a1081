#include "talk/places.h"

#include "core/play/xbase.h"

namespace chat {

std::vector<std::wstring> placesOf(BaseGame const& game) {
    std::vector<std::wstring> places{game.m_displayName};
    for (GameCategory const* group = &XBase::me()->m_groups[game.m_gameGroup]; group;
         group = group->m_pParent)
        places.push_back(mylb::getMessage(group->m_titleCode));
    return places;
}

std::vector<std::wstring> placesNow() {
    XBase const& base = *XBase::me();
    if (base.m_pBoard->m_setupState == setup_EDITING) return {SETUP};
    return placesOf(*base.m_pGame);
}

} // namespace chat
