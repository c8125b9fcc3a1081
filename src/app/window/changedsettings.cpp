#include "app/window/changedsettings.h"

#include <QEvent>
#include <chrono>

// Under a name among the resources, where nothing can be written.
ChangedSettings::ChangedSettings(QString path, Format format)
    : QSettings(":/settings/" + path, IniFormat)
    , m_path(std::move(path))
    , m_format(format) {
    clear();
    QSettings const file(m_path, m_format);
    for (QString const& key : file.allKeys()) setValue(key, file.value(key));
    markAsKnown();
}

bool ChangedSettings::event(QEvent* event) {
    return event->type() == QEvent::UpdateRequest || QSettings::event(event);
}

QVariantMap ChangedSettings::values() const {
    QVariantMap all;
    for (QString const& key : allKeys()) all[key] = value(key);
    return all;
}

static bool writeFile(QString const& path, QSettings::Format format, QVariantMap const& known,
                      QVariantMap const& now) {
    QSettings file(path, format);
    for (QString const& key : known.keys())
        if (!now.contains(key)) file.remove(key);
    for (auto entry = now.begin(); entry != now.end(); ++entry)
        if (entry.value() != known.value(entry.key()) || !file.contains(entry.key()))
            file.setValue(entry.key(), entry.value());
    file.sync();
    return file.status() == QSettings::NoError;
}

bool ChangedSettings::writeChanges() {
    m_isDue = m_writing.valid() && m_writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (m_isDue) return m_isKept;
    finishWriting();
    QVariantMap const now = values();
    if (m_isComplete && now == m_known) return true;
    m_beingWritten = now;
    m_writing = std::async(std::launch::async, writeFile, m_path, m_format, m_known, now);
    return m_isKept;
}

void ChangedSettings::finishWriting() {
    if (!m_writing.valid()) return;
    m_isComplete = m_writing.get();
    m_isKept = m_isComplete || m_beingWritten == m_known;
    if (m_isComplete) m_known = m_beingWritten;
}

void ChangedSettings::finish() {
    finishWriting();
    if (m_isDue) writeChanges();
    finishWriting();
}
