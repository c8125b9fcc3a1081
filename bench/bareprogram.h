// The program without a window, for measuring.
#pragma once

#include "base/applbase.h"
#include "base/logger.h"
#include "base/messages.h"
#include "core/play/xbase.h"
#include "games/registry.h"

struct Program {
    Program() {
        mylb::loadMessages();
        base.setBoard(&board);
        games = makeGames();
        base.start();
        engine.m_animate = false;
    }

    mylb::Logger log;
    mylb::MyApplBase appl;
    BaseBoard board;
    XBase base;
    XEngine& engine = base.m_engine;
    std::vector<std::unique_ptr<BaseGame>> games;
};
