#include "app/widgets/windows.h"

#include <QSettings>
#include <utility>

Windows::Windows(QWidget* mainWindow, QString mainSettingsPath)
    : m_pMainWindow(mainWindow)
    , m_mainSettingsPath(std::move(mainSettingsPath)) {}

// The youngest first: it may have asked for an older one while it was made.
Windows::~Windows() {
    while (!m_windows.empty()) {
        std::unique_ptr<QWidget> const youngest = std::move(m_windows.back());
        m_windows.pop_back();
    }
}

void Windows::adopt(std::unique_ptr<QWidget> window) {
    auto* const held = dynamic_cast<HeldWindow*>(window.get());
    m_windows.push_back(std::move(window));
    if (!held) return;
    QSettings mainSettings(m_mainSettingsPath, QSettings::IniFormat), usual;
    held->readSettings(held->sharesMainSettings() ? mainSettings : usual);
    if (m_computerThinks) held->onComputer(true);
}

std::vector<HeldWindow*> Windows::listeners() const {
    std::vector<HeldWindow*> all;
    for (std::unique_ptr<QWidget> const& window : m_windows)
        if (auto* const held = dynamic_cast<HeldWindow*>(window.get())) all.push_back(held);
    return all;
}

void Windows::onNewGame() {
    for (HeldWindow* const window : listeners()) window->onNewGame();
}

void Windows::onMove() {
    if (m_computerThinks) return;
    for (HeldWindow* const window : listeners()) window->onMove();
}

void Windows::onComputer(bool busy) {
    if (std::exchange(m_computerThinks, busy) == busy) return;
    for (HeldWindow* const window : listeners()) window->onComputer(busy);
}

void Windows::writeSettings(QSettings& mainSettings, QSettings& usual) const {
    for (HeldWindow const* const window : listeners())
        window->writeSettings(window->sharesMainSettings() ? mainSettings : usual);
}
