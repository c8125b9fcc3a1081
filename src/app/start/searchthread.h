// Lets the computer think on a thread of its own. The answer comes back through the event loop.
#pragma once
#include "core/play/engine.h"

#include <QObject>
#include <QThread>
#include <memory>

class SearchThread : public QObject, public SearchRunner {
    Q_OBJECT

public:
    ~SearchThread() override;

    void start(std::function<void()> think, std::function<void()> done) override;
    void cancel() override;

private:
    std::unique_ptr<QThread> m_thread;
    int m_turn = 0; // an answer on its way when its search was cancelled belongs to an earlier one
};
