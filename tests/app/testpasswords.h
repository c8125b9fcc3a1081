// In place of the system's secret store.
#pragma once
#include "online/passwords.h"

struct TestPasswords : online::Passwords {
    TestPasswords() { use(this); }
    ~TestPasswords() override { use(nullptr); }
    void read(QString const&, QObject*, Reply const& reply) override { reply({saved, error}); }
    void write(QString const&, QString const& password, QObject*, Reply const& reply) override {
        if (error.isEmpty()) saved = password;
        reply({{}, error});
    }

    QString saved, error;
};
