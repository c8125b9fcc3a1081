// Carries every report of the core to the window.
#pragma once
#include "core/play/env.h"
#include "engines/host.h"

#include <QDialog>
#include <memory>

class MainWindow;

class QTXEnv : public MyEnv {
public:
    MainWindow* m_pWindow = nullptr; // null before it is built and after it is closed

    void onNewGame(BaseGame*) override;
    void onSetPrompt(int line, std::wstring const& text, std::wstring const& icon, bool speak) override;
    void onMove() override;
    void onSetupMode(bool) override;
    void onNewMode(GAME_MODE) override;
    void onComputer(bool busy) override;
    void onEndGame() override;
    void onSound(xSound) override;
    void say(std::wstring const&, bool force) override;
    void showLog() override;
    void note(std::wstring const&, int seconds) override;
    void message(std::wstring const&) override;
    bool selectCellSetupMode(CELL*) override;
    bool selectInHandSetupMode(STONE, int kind) override;
    void selectDropStone(STONE, STONE_TYPE) override;
    void repaintShogiDrops() override;
    void onCommand(int code) override;
    bool onCommand(std::wstring const& command, std::wstring const& argument) override;
    void repaint() override;
    void refreshControls() override;
    void setIndexForMoveTime() override { refreshControls(); }
    void setIndexForGameTime() override { refreshControls(); }
    void showCalendar() override;
    void execute(std::wstring const& name) override;
    void setIndexForEngine(int) override;
    bool search(ExternalEngine*) override;
    bool command(ExternalEngine*, std::wstring const& command, std::wstring const& argument, int) override;
    void about(ExternalEngine*) override;

private:
    EngineHost m_engines;
    BaseGame const* m_pGame = nullptr; // the last one that was chosen
    std::unique_ptr<QDialog> m_pCalendar;
};
