#include "core/play/missingengine.h"

#include "base/text.h"
#include "core/game/basegame.h"
#include "core/play/env.h"

bool nuvik::refusedWithoutEngine(BaseGame const& game) {
    if (!game.m_useExternalEngine || game.externalEngine()) return false;
    if (MyEnv::pMe)
        MyEnv::pMe->message(mylb::fillParts(mylb::getText(L"engine_needed"), {game.m_displayName}));
    return true;
}
