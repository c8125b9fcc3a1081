// Saved passwords, one for each host. They are in the system's secret store or nowhere.
#pragma once
#include <QString>
#include <functional>
#include <map>

class QObject;
class QSettings;

namespace online {

class Passwords {
public:
    struct Answer {
        QString password; // empty: none is saved
        QString error;    // empty: the store works
    };
    // Called later, unless the asker is gone by then.
    using Reply = std::function<void(Answer const&)>;

    virtual ~Passwords() = default;

    static Passwords& me();      // the system's until another is set
    static void use(Passwords*); // null: the system's again

    void load(QString const& host, QObject* asker, Reply const&);
    void save(QString const& host, QString const& password, QObject* asker,
              Reply const&); // empty: deletes it

    // Earlier versions wrote passwords into the settings. One that the store can't take serves for this run.
    void takeOver(QSettings&);

protected:
    virtual void read(QString const& host, QObject* asker, Reply const&);
    virtual void write(QString const& host, QString const& password, QObject* asker, Reply const&);

private:
    std::map<QString, QString> m_takenOver;
};

} // namespace online
