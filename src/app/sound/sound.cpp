#include "app/sound/sound.h"

#include "core/play/xbase.h"

#include <QMediaPlayer>

namespace {

// In the order of their codes.
constexpr char const* FILES[] = {"beep5", "error", "kills", "tada",  "oops", "beep5",
                                 "beep5", "hello", "move",  "error", "error"};
static_assert(std::size(FILES) == sound_NONE);

} // namespace

SoundPlayer::SoundPlayer(QObject* parent)
    : QObject(parent) {}

void SoundPlayer::play(xSound sound) {
    if (sound < 0 || sound >= sound_NONE) return;
    XEngine const& engine = XBase::me()->m_engine;
    bool const slides =
        sound == sound_MOVE && engine.m_history[std::max(engine.m_historyLength - 1, 0)].from >= 0;
    if (!m_pPlayer) m_pPlayer = new QMediaPlayer(this);
    m_pPlayer->setMedia(QUrl(QString("qrc:/sounds/%1.mp3").arg(slides ? "move_slide" : FILES[sound])));
    m_pPlayer->play();
}
