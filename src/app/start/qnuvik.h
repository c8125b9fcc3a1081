// Every game, the one board and the controller.
#pragma once
#include "app/start/searchthread.h"
#include "core/play/xbase.h"

#include <functional>
#include <memory>
#include <vector>

class MyQNuvik : public XBase {
public:
    MyQNuvik();
    ~MyQNuvik() override;

    void runSelectStoneDialog() override { m_askForPiece(); }
    void help() override { m_showHelp(); }
    void showEV() override { m_showWeights(); }
    std::function<void()> m_askForPiece = [] {}, m_showHelp = [] {}, m_showWeights = [] {}; // the window's

private:
    BaseBoard m_board;
    SearchThread m_solverThread; // outlives sokoban, which stops it
    std::vector<std::unique_ptr<BaseGame>> m_allGames;
    SearchThread m_thread;
};
