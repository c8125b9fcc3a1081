// The chess servers that the program knows.
#pragma once
#include <QString>
#include <vector>

class QSettings;

struct MyFICSHost {
    int id = 0;
    QString name; // in the menu, and before its keys in the settings
    QString address;
    quint16 port = 0;

    MyFICSHost configured(QSettings const&) const; // the settings may name another address and port
};

std::vector<MyFICSHost> const& ficsHosts(); // the first is the default
