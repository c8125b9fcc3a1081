// The program's sounds. Without a sound card it is silent.
#pragma once
#include "app/sound/ownthread.h"
#include "core/board/codes.h"

class SoundPlayer {
public:
    void play(xSound); // cuts off the sound before

private:
    OwnThread m_thread;
    QObject* m_pPlayer = nullptr; // in that thread, made for the first sound
};
