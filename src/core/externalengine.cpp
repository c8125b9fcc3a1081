#include "core/externalengine.h"

#include <algorithm>

ExternalEngine* ExternalEngine::findByName(BaseGameCore const* game, std::wstring const& name) {
    auto const found = std::find_if(all.begin(), all.end(), [&](auto const& engine) {
        return engine->m_pGame == game && engine->m_name == name;
    });
    return found == all.end() ? nullptr : found->get();
}
