#include "app/sound/ownthread.h"

OwnThread::~OwnThread() {
    constexpr unsigned long PATIENCE = 300; // milliseconds
    if (!m_pThread) return;
    m_pThread->quit();
    if (m_pThread->wait(PATIENCE))
        delete m_pThread;
    else
        s_isAnyLeft = true;
}

void OwnThread::start(QObject* worker) {
    m_pThread = new QThread;
    worker->moveToThread(m_pThread);
    QObject::connect(m_pThread, &QThread::finished, worker, &QObject::deleteLater);
    m_pThread->start();
}
