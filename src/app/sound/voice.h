// What speaks. It lives in a thread of its own: a speech service that hangs must not hang the program.
#pragma once
#include <QObject>
#include <QStringList>

struct VoiceSettings {
    QString name; // empty: the system's own voice
    double rate = 0, volume = 1, pitch = 0;

    bool operator==(VoiceSettings const&) const = default;
};

// What a speech service has.
struct VoiceList {
    QStringList names;
    QString current;
};
Q_DECLARE_METATYPE(VoiceList)

// Keeps the texts that wait for their turn. A subclass talks to the service.
class Voice : public QObject {
    Q_OBJECT

public:
    void say(QString const& text, VoiceSettings const&);
    void dropWaiting() { m_waiting.clear(); }
    void list(VoiceSettings const&);

signals:
    void listed(VoiceList const&);
    void missing(); // no service takes the text or the question

protected:
    virtual bool connectService() = 0; // again, if it has gone; false: there is none
    virtual void use(VoiceSettings const&) = 0;
    virtual VoiceList voices() const = 0;
    virtual bool isSpeaking() const = 0;
    virtual void utter(QString const&) = 0;

    void sayNext(); // to be called when a text has ended

private:
    QStringList m_waiting;
};

Voice* makeSystemVoice();
