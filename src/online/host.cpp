#include "online/host.h"

#include <QSettings>

#include <limits>

MyFICSHost MyFICSHost::configured(QSettings const& settings) const {
    MyFICSHost host = *this;
    QString const otherAddress = settings.value(name + "/Address").toString().trimmed();
    int const otherPort = settings.value(name + "/Port").toInt();
    if (!otherAddress.isEmpty()) host.address = otherAddress;
    if (otherPort > 0 && otherPort <= std::numeric_limits<quint16>::max()) host.port = quint16(otherPort);
    return host;
}

std::vector<MyFICSHost> const& ficsHosts() {
    static std::vector<MyFICSHost> const hosts{{1, "FICS", "freechess.org", 5000}};
    return hosts;
}
