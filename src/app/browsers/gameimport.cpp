#include "app/browsers/gameimport.h"

#include "app/browsers/telling.h"

#include <QDeadlineTimer>
#include <QTimerEvent>
#include <chrono>
#include <cmath>

using namespace std::chrono_literals;

namespace {

constexpr auto STRETCH = 40ms; // each ends with a wait for the disk; clicks and slides shall not feel it
constexpr auto BREATH = 1ms;
constexpr auto RETRY = 1s; // another copy of the program may hold the database
constexpr int FAILURES_TO_TELL = 4;

} // namespace

GameImport::GameImport(nuvik::GameFile const& file)
    : m_file(file) {
    startTimer(BREATH);
}

void GameImport::timerEvent(QTimerEvent* event) {
    QDeadlineTimer const end(STRETCH);
    m_counts = nuvik::saveGameInDataBase(
        std::span(m_file.games).subspan(m_counts.total()), m_file.type, [&] { return !end.hasExpired(); },
        m_counts);
    killTimer(event->timerId());
    m_failures = m_counts.error.empty() ? 0 : m_failures + 1;
    if (m_failures == FAILURES_TO_TELL || m_counts.total() == total()) return emit finished();
    m_counts.error.clear();
    startTimer(m_failures ? RETRY : BREATH); // counted from now, so that the other events have their turn
    emit advanced();
}

QString GameImport::progress() const {
    constexpr int BAR = 100;
    int const done = m_counts.total();
    double const percent = 100. * done / total();
    QString const bar = QString(int(std::ceil(percent)), 'x').leftJustified(BAR, '.');
    return tr("Saving in database:%1/%2  %3 %4%")
        .arg(done)
        .arg(total())
        .arg(bar, nuvik::percentText(percent));
}

bool GameImport::isFlawless() const { return m_counts.added + m_counts.known == total(); }

std::wstring GameImport::summary() const {
    if (m_counts.added == total()) return L"Saved";
    std::wstring text = L"New games: " + std::to_wstring(m_counts.added);
    for (auto const& [name, count] : {std::pair{L"there already", m_counts.known},
                                      {L"cut short at an invalid move", m_counts.cutShort},
                                      {L"failed", m_counts.failed},
                                      {L"not saved", total() - m_counts.total()}})
        if (count) text += std::wstring(L", ") + name + L": " + std::to_wstring(count);
    return m_counts.error.empty() ? text : m_counts.error + L'\n' + text;
}
