#include "app/sound/sound.h"

#include "core/play/xbase.h"

#include <QMediaPlayer>

namespace {

// In the order of their codes.
constexpr char const* FILES[] = {"beep5", "error", "kills", "tada",  "oops", "beep5",
                                 "beep5", "hello", "move",  "error", "error"};
static_assert(std::size(FILES) == sound_NONE);

} // namespace

void SoundPlayer::play(xSound sound) {
    if (sound < 0 || sound >= sound_NONE) return;
    XEngine const& engine = XBase::me()->m_engine;
    bool const slides =
        sound == sound_MOVE && engine.m_history[std::max(engine.m_historyLength - 1, 0)].from >= 0;
    if (!m_pPlayer) m_thread.start(m_pPlayer = new QObject);
    QUrl const file(QString("qrc:/sounds/%1.mp3").arg(slides ? "move_slide" : FILES[sound]));
    QMetaObject::invokeMethod(m_pPlayer, [home = m_pPlayer, file] {
        auto* player = home->findChild<QMediaPlayer*>();
        if (!player) player = new QMediaPlayer(home); // looks for all players of the system, the first time
        player->setMedia(file);
        player->play();
    });
}
