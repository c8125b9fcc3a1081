// How the core reaches the window. Everything has a silent default, so that games and searches run without
// one.
#pragma once

#include "core/board/codes.h"

#include <string>

class BaseGame;
class CELL;
class ExternalEngine;

class XEventListiner {
public:
    virtual ~XEventListiner() = default;
    virtual void onXevent(XEvent) = 0;

    XEventListiner* m_pNext = nullptr;
};

class MyEnv {
public:
    static inline MyEnv* pMe = nullptr; // may be null

    MyEnv() { pMe = this; }
    virtual ~MyEnv() {
        if (pMe == this) pMe = nullptr;
    }
    MyEnv(MyEnv const&) = delete;
    MyEnv& operator=(MyEnv const&) = delete;

    virtual void onNewGame(BaseGame*) {}
    virtual void onSetPrompt(int /*line*/, std::wstring const& /*text*/, std::wstring const& /*icon*/,
                             bool /*speak*/) {}
    virtual void onMove() {} // a move was played or replayed
    virtual void onSetupMode(bool) {}
    virtual void onNewMode(GAME_MODE) {}
    virtual void onComputer(bool /*busy*/) {}
    virtual void onEndGame() {}
    virtual void onSound(xSound) {}
    virtual void say(std::wstring const&, bool /*force*/) {}
    virtual void message(std::wstring const&) {}
    virtual void note(std::wstring const&, int /*seconds*/) {}
    virtual bool onCommand(std::wstring const& /*command*/, std::wstring const& /*argument*/) {
        return false;
    }
    virtual void onCommand(int /*code*/) {}
    virtual void repaint() {}
    virtual void refreshControls() {}
    virtual bool selectCellSetupMode(CELL*) { return false; } // true: a piece picker opened for the cell
    virtual bool selectInHandSetupMode(STONE, int /*kind*/) { return false; }
    virtual void selectDropStone(STONE, STONE_TYPE) {}
    virtual void repaintShogiDrops() {}
    virtual void execute(std::wstring const& /*name*/) {}
    virtual void showCalendar() {}
    virtual void showLog() {}
    virtual void setIndexForMoveTime() {}
    virtual void setIndexForGameTime() {}
    virtual void setIndexForEngine(int) {}
    virtual bool search(ExternalEngine*) { return false; } // false: nothing plays this engine
    virtual bool command(ExternalEngine*, std::wstring const&, std::wstring const&, int) { return false; }
    virtual void about(ExternalEngine*) {}

    void event(XEvent) const;
    void addListener(XEventListiner*);
    void removeListener(XEventListiner*);

    bool m_windowReady = false; // moves are heard and spoken only then
    std::wstring m_noteText;    // to be shown by the window's timer
    int m_noteSeconds = 5;
    bool m_notesOn = true;

private:
    XEventListiner* m_pListeners = nullptr;
};
