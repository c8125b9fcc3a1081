// Several copies of the program share the files of settings, so each writes only what it has changed, and the
// keys that are missing.
#pragma once
#include <QSettings>
#include <QVariantMap>

// A copy of such a file in memory.
class ChangedSettings : public QSettings {
public:
    ChangedSettings(QString path, Format);

    void markAsKnown() { m_known = values(); } // what was set so far is no change
    bool writeChanges();                       // false: a change isn't in the file

protected:
    bool event(QEvent*) override;

private:
    QVariantMap values() const;

    QString const m_path;
    Format const m_format;
    QVariantMap m_known;
    bool m_isComplete = false; // the file has every key
};
