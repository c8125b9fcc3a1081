// The windows beside the main one: each is made when it is first asked for, and then kept.
#pragma once
#include <QWidget>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <vector>

class QSettings;

// What a window in the holder can hear of. It is told while it is hidden, too.
class HeldWindow {
public:
    virtual ~HeldWindow() = default;

    // Another game was chosen.
    virtual void onNewGame() {}
    // The position may be another: by a move, a take-back, a new start, a set-up or a file. Once for many
    // changes, when the main window refreshes itself, and never while the search has the position.
    virtual void onMove() {}
    // From true until false the game and the board are the search's, and may not even be read.
    virtual void onComputer(bool /*busy*/) {}

    // Once when the window has been made, and every second: only what has changed reaches the file.
    virtual void readSettings(QSettings&) {}
    virtual void writeSettings(QSettings&) const {}
    // Which settings those are: "qnuvik.ini", or the user's usual store.
    virtual bool sharesMainSettings() const { return false; }
};

class Windows {
public:
    Windows(QWidget* mainWindow, QString mainSettingsPath);
    ~Windows();

    // T is any widget that is made from its parent, or from the holder if it opens other windows itself.
    template<class T>
    T& get() {
        if (T* const window = find<T>()) return *window;
        std::unique_ptr<T> made;
        if constexpr (std::is_constructible_v<T, Windows&>)
            made = std::make_unique<T>(*this);
        else
            made = std::make_unique<T>(m_pMainWindow);
        T& window = *made;
        adopt(std::move(made));
        return window;
    }

    // Null: nobody has asked for it yet.
    template<class T>
    T* find() const {
        for (std::unique_ptr<QWidget> const& window : m_windows)
            if (QWidget* const held = window.get(); typeid(*held) == typeid(T)) return static_cast<T*>(held);
        return nullptr;
    }

    QWidget* mainWindow() const { return m_pMainWindow; }
    QString const& mainSettingsPath() const { return m_mainSettingsPath; }

    // --- passed on to every HeldWindow
    void onNewGame();
    void onMove();
    void onComputer(bool busy);
    void writeSettings(QSettings& mainSettings, QSettings& usual) const;

private:
    void adopt(std::unique_ptr<QWidget>);
    std::vector<HeldWindow*> listeners() const; // a copy, since one that is told may ask for another

    QWidget* const m_pMainWindow;
    QString const m_mainSettingsPath;
    std::vector<std::unique_ptr<QWidget>> m_windows;
    bool m_computerThinks = false;
};
