// The program's sounds. Without a sound card it is silent.
#pragma once
#include "core/board/codes.h"

#include <QObject>

class QMediaPlayer;

class SoundPlayer : public QObject {
public:
    explicit SoundPlayer(QObject* parent);

    void play(xSound); // cuts off the sound before

private:
    QMediaPlayer* m_pPlayer = nullptr; // made for the first sound
};
