#include "app/window/changedsettings.h"

#include <QEvent>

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

bool ChangedSettings::writeChanges() {
    QVariantMap const now = values();
    if (m_isComplete && now == m_known) return true;
    QSettings file(m_path, m_format);
    for (QString const& key : m_known.keys())
        if (!now.contains(key)) file.remove(key);
    for (auto entry = now.begin(); entry != now.end(); ++entry)
        if (entry.value() != m_known.value(entry.key()) || !file.contains(entry.key()))
            file.setValue(entry.key(), entry.value());
    file.sync();
    m_isComplete = file.status() == NoError;
    if (m_isComplete) m_known = now;
    return now == m_known;
}
