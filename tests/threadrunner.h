// Searches on a std::thread; the answer waits until the test asks for it, as the window's event loop would.
#pragma once

#include "core/play/engine.h"

#include <thread>

class ThreadRunner : public SearchRunner {
public:
    ~ThreadRunner() override { cancel(); }

    void start(std::function<void()> think, std::function<void()> done) override {
        m_finished = false;
        m_done = std::move(done);
        m_thread = std::thread([this, think = std::move(think)] {
            think();
            m_finished = true;
        });
    }
    void cancel() override {
        if (m_thread.joinable()) m_thread.join();
        m_done = nullptr;
    }

    // Hands the answer over when there is one.
    bool poll() {
        if (!m_done || !m_finished) return false;
        m_thread.join();
        std::exchange(m_done, nullptr)();
        return true;
    }

private:
    std::thread m_thread;
    std::function<void()> m_done;
    std::atomic<bool> m_finished = false;
};
