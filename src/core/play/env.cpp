#include "core/play/env.h"

void MyEnv::event(XEvent event) const {
    for (XEventListiner* listener = m_pListeners; listener;) {
        XEventListiner* const next = listener->m_pNext; // it may take itself out
        listener->onXevent(event);
        listener = next;
    }
}

void MyEnv::addListener(XEventListiner* listener) {
    listener->m_pNext = m_pListeners;
    m_pListeners = listener;
}

void MyEnv::removeListener(XEventListiner* listener) {
    XEventListiner** link = &m_pListeners;
    while (*link && *link != listener) link = &(*link)->m_pNext;
    if (*link) *link = listener->m_pNext;
}
