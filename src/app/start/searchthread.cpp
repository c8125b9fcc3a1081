#include "app/start/searchthread.h"

SearchThread::~SearchThread() { cancel(); }

void SearchThread::start(std::function<void()> think, std::function<void()> done) {
    cancel();
    m_thread.reset(QThread::create(std::move(think)));
    auto const answer = [this, turn = m_turn, done = std::move(done)] {
        if (turn != m_turn) return;
        cancel();
        done();
    };
    connect(m_thread.get(), &QThread::finished, this, answer);
    m_thread->start();
}

void SearchThread::cancel() {
    ++m_turn;
    if (m_thread) m_thread->wait();
    m_thread.reset();
}
