// Several copies of the program share the files of settings, so each writes only what it has changed, and the
// keys that are missing.
#pragma once
#include <QSettings>
#include <QVariantMap>
#include <future>

// A copy of such a file in memory.
class ChangedSettings : public QSettings {
public:
    ChangedSettings(QString path, Format);
    ~ChangedSettings() override { finish(); }

    void markAsKnown() { m_known = values(); } // what was set so far is no change
    // A thread writes them, since the disk may be slow: to be called again and again. false: the last ones
    // couldn't be written.
    bool writeChanges();
    void finish(); // returns when everything is written

protected:
    bool event(QEvent*) override;

private:
    QVariantMap values() const;
    void finishWriting();

    QString const m_path;
    Format const m_format;
    QVariantMap m_known, m_beingWritten;
    std::future<bool> m_writing; // true: the file has every key
    bool m_isComplete = false, m_isKept = true, m_isDue = false;
};
