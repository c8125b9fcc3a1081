#include "online/passwords.h"

#include "online/host.h"

#include <QCoreApplication>
#include <QSettings>
#include <qt5keychain/keychain.h>

namespace online {

namespace {

QString const SERVICE = "Nuvik";
Passwords* chosen = nullptr;

// The job deletes itself when it is done.
void run(QKeychain::Job* job, QString const& host, QObject* asker, Passwords::Reply const& reply) {
    job->setKey(host);
    QObject::connect(job, &QKeychain::Job::finished, asker, [job, reply] {
        auto const* const reading = qobject_cast<QKeychain::ReadPasswordJob*>(job);
        if (job->error() == QKeychain::NoError) return reply({reading ? reading->textData() : QString(), {}});
        if (job->error() == QKeychain::EntryNotFound) return reply({});
        reply({{}, job->errorString().isEmpty() ? QObject::tr("Unknown error") : job->errorString()});
    });
    job->start();
}

} // namespace

Passwords& Passwords::me() {
    static Passwords system;
    return chosen ? *chosen : system;
}

void Passwords::use(Passwords* passwords) { chosen = passwords; }

void Passwords::load(QString const& host, QObject* asker, Reply const& reply) {
    read(host, asker, [this, host, reply](Answer answer) {
        if (answer.password.isEmpty()) answer.password = m_takenOver[host];
        reply(answer);
    });
}

void Passwords::save(QString const& host, QString const& password, QObject* asker, Reply const& reply) {
    m_takenOver.erase(host);
    write(host, password, asker, reply);
}

void Passwords::takeOver(QSettings& settings) {
    for (MyFICSHost const& host : ficsHosts()) {
        QString const key = host.name + "/FICSLoginPswd";
        if (!settings.contains(key)) continue;
        QString const password = settings.value(key).toString();
        settings.remove(key);
        if (password.isEmpty()) continue;
        m_takenOver[host.name] = password;
        QObject* const program = QCoreApplication::instance();
        read(host.name, program, [this, program, name = host.name, password](Answer const& newer) {
            if (newer.password.isEmpty()) write(name, password, program, [](Answer const&) {});
        });
    }
}

void Passwords::read(QString const& host, QObject* asker, Reply const& reply) {
    run(new QKeychain::ReadPasswordJob(SERVICE), host, asker, reply);
}

void Passwords::write(QString const& host, QString const& password, QObject* asker, Reply const& reply) {
    if (password.isEmpty()) return run(new QKeychain::DeletePasswordJob(SERVICE), host, asker, reply);
    auto* const job = new QKeychain::WritePasswordJob(SERVICE);
    job->setTextData(password);
    run(job, host, asker, reply);
}

} // namespace online
