#include "core/game/externalengine.h"

#include "base/files.h"
#include "base/logger.h"
#include "core/game/basegame.h"
#include "core/game/engineprotocol.h"
#include "core/play/env.h"

#include <algorithm>

ExternalEngine* ExternalEngine::findByName(BaseGameCore const* game, std::wstring const& name) {
    auto const found = std::find_if(all.begin(), all.end(), [&](auto const& engine) {
        return engine->m_pGame == game && engine->m_name == name;
    });
    return found == all.end() ? nullptr : found->get();
}

ExternalEngine* ExternalEngine::create(BaseGame& game, std::wstring const& name, std::wstring const& path,
                                       std::wstring const& url, std::wstring const& protocol,
                                       int levelScale) {
    if (name.empty() || path.empty()) return nullptr;
    if (!mylb::isFileExist(path)) {
        mylb::Logger::me().println("Invalid Path: ", path);
        return nullptr;
    }
    if (!protocol.empty() && !nuvik::isProtocol(protocol)) {
        mylb::Logger::me().println("Invalid engine type: ", protocol);
        return nullptr;
    }
    auto engine = std::make_unique<ExternalEngine>();
    engine->m_pGame = &game;
    engine->m_name = name;
    engine->m_path = path;
    engine->m_url = url;
    nuvik::setProtocol(*engine, protocol.empty() ? nuvik::protocolsFor(game).front() : protocol);
    engine->m_levelScale = levelScale;
    if (std::ranges::find(game.m_engineNames, name) == game.m_engineNames.end())
        game.m_engineNames.push_back(name);
    return all.emplace_back(std::move(engine)).get();
}

std::wstring ExternalEngine::getSupportedSizes() const {
    std::wstring text;
    for (nuvik::RowCol const& size : m_supportedSizes)
        text += (text.empty() ? L"(" : L";(") + std::to_wstring(size.row) + L"," + std::to_wstring(size.col) +
                L")";
    return text;
}

bool ExternalEngine::setBoardSizeAsNeeded() const {
    if (!nuvik::isRowCol({m_pGame->m_rows, m_pGame->m_cols}, m_excludedSizes)) return true;
    if (MyEnv::pMe)
        MyEnv::pMe->message(L"The engine does not support this board. Change size to : \n" +
                            getSupportedSizes());
    return false;
}

void ExternalEngine::setSupportedSizes(std::wstring const& text) {
    m_supportedSizes.clear();
    nuvik::strToRowCol(text, m_supportedSizes);
    m_excludedSizes.clear();
    for (auto const [rows, cols] : static_cast<BaseGame*>(m_pGame)->sizes())
        if (!nuvik::isRowCol({rows, cols}, m_supportedSizes)) m_excludedSizes.push_back({rows, cols});
}
