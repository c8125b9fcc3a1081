// For an object that talks to a service of the system: its first call may take long, and any may hang.
#pragma once
#include <QThread>

class OwnThread {
public:
    OwnThread() = default;
    ~OwnThread();
    OwnThread(OwnThread const&) = delete;
    OwnThread& operator=(OwnThread const&) = delete;

    void start(QObject* worker); // whose slots and events are there from now on, and which ends with it

    // One hasn't ended in time, and goes on: what Qt and its plug-ins have built must not be taken away then.
    static bool isAnyLeft() { return s_isAnyLeft; }

private:
    static inline bool s_isAnyLeft = false;

    QThread* m_pThread = nullptr;
};
