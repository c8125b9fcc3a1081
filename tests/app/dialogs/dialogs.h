// The program's window with a voice that only records, and the ways through its two dialogs.
#pragma once
#include "app/testwindow.h"

#include "app/dialogs/players.h"
#include "app/dialogs/preferences.h"
#include "app/sound/speech.h"

#include <QAbstractItemView>
#include <QAction>
#include <QComboBox>
#include <QDeadlineTimer>
#include <QTabBar>
#include <QTabWidget>
#include <atomic>
#include <mutex>

#include <doctest/doctest.h>

// What the speech service is like, and what it has said.
struct SpeechRecord {
    std::atomic<bool> isThere = true, hangs = false, staysInSentence = false;
    std::mutex mutex; // over the rest
    QStringList said;
    VoiceSettings spokenWith;
};

class RecordingVoice : public Voice {
public:
    explicit RecordingVoice(std::shared_ptr<SpeechRecord> record)
        : m_record(std::move(record)) {}

protected:
    bool connectService() override {
        while (m_record->hangs) QThread::msleep(1);
        return m_record->isThere;
    }
    void use(VoiceSettings const& settings) override { m_settings = settings; }
    VoiceList voices() const override {
        QStringList const names{"Ann", "Ben", "Cleo"};
        return {names, names.contains(m_settings.name) ? m_settings.name : "Default"};
    }
    bool isSpeaking() const override { return m_record->staysInSentence; }
    void utter(QString const& text) override {
        std::lock_guard const lock(m_record->mutex);
        m_record->said += text;
        m_record->spokenWith = m_settings;
    }

private:
    std::shared_ptr<SpeechRecord> m_record;
    VoiceSettings m_settings;
};

struct Dialogs : TestWindow {
    Dialogs() {
        Speech::makeVoice = [record = speech] { return new RecordingVoice(record); };
        base.setGameForCode(game_CHESS);
        settle();
    }
    ~Dialogs() {
        speech->hangs = false;
        selectStyle(0);
    }

    static void waitFor(std::function<bool()> const& condition) {
        QDeadlineTimer const patience(std::chrono::minutes(2));
        while (!condition() && !patience.hasExpired())
            QApplication::processEvents(QEventLoop::WaitForMoreEvents); // the board's timer wakes it
        REQUIRE(condition());
        settle();
    }

    QAction& command(QString const& text) {
        auto const actions = window->actions();
        auto const found = std::ranges::find(actions, text, &QAction::text);
        REQUIRE(found != actions.end());
        return **found;
    }
    void choose(QString const& text) {
        REQUIRE(command(text).isEnabled());
        command(text).trigger();
        settle();
    }

    static void clickAt(QWidget& widget, QPoint place) {
        for (QEvent::Type const type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            QMouseEvent event(type, place, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
            QApplication::sendEvent(&widget, &event);
        }
        settle();
    }
    static void type(QWidget& widget, Qt::Key key) {
        QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier);
        QApplication::sendEvent(&widget, &event);
        settle();
    }

    Preferences& preferences() { return window->windows().get<Preferences>(); }
    // A control of the preferences, after a click on its tab.
    template<class Control>
    Control& control(char const* name) {
        auto* const found = preferences().findChild<Control*>(name);
        REQUIRE(found);
        auto& tabs = *preferences().findChild<QTabWidget*>();
        for (int i = 0; i < tabs.count(); ++i)
            if (tabs.widget(i)->isAncestorOf(found))
                clickAt(*tabs.tabBar(), tabs.tabBar()->tabRect(i).center());
        return *found;
    }
    void press(char const* name) {
        auto& button = control<QAbstractButton>(name);
        clickAt(button, {8, button.height() / 2});
    }
    void pick(char const* name, int row) {
        auto& list = control<QAbstractItemView>(name);
        clickAt(*list.viewport(), list.visualRect(list.model()->index(row, 0)).center());
    }

    players& playersDialog() { return window->windows().get<players>(); }
    QComboBox& selector(char const* name) { return *playersDialog().findChild<QComboBox*>(name); }
    void beginMatch(int levelX, int levelO) {
        choose("Computer vs Computer");
        selector("cboLevel1").setCurrentIndex(levelX);
        selector("cboLevel2").setCurrentIndex(levelO);
        type(playersDialog(), Qt::Key_Return);
    }

    std::shared_ptr<SpeechRecord> const speech = std::make_shared<SpeechRecord>();
    XEngine& engine = base.m_engine;
};
