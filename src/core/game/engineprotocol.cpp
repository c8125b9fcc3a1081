#include "core/game/engineprotocol.h"

#include "core/game/basegame.h"

#include <algorithm>
#include <map>

static constexpr std::wstring_view PROTOCOLS[] = {L"nuvikgi",  L"uci",     L"usi",       L"ucci", L"go",
                                                  L"winBoard", L"bonanza", L"gomokucap", L"yixin"};

std::vector<std::wstring> nuvik::protocolsFor(BaseGameCore const& game) {
    static std::map<std::wstring, std::vector<std::wstring>> const byKey{
        {L"chess", {L"uci", L"winBoard"}},
        {L"shogi", {L"usi", L"bonanza"}},
        {L"xiangqi", {L"ucci", L"winBoard", L"uci"}},
        {L"go", {L"go"}},
        {L"gomoku", {L"gomokucap", L"yixin"}},
        {L"renju", {L"gomokucap", L"yixin"}}};
    auto const found = byKey.find(static_cast<BaseGame const&>(game).m_keyName);
    return found == byKey.end() ? std::vector<std::wstring>{L"nuvikgi"} : found->second;
}

bool nuvik::isProtocol(std::wstring_view name) { return std::ranges::count(PROTOCOLS, name); }

void nuvik::setProtocol(ExternalEngine& engine, std::wstring const& name) {
    engine.m_protocol = name;
    engine.m_takesMoveTime = engine.m_needsNoGameTime = true;
}
