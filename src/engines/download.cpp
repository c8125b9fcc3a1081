#include "engines/download.h"

#include "base/files.h"
#include "base/logger.h"
#include "core/game/externalengine.h"

#include <QDir>
#include <QFileInfo>
#include <QProcess>
#include <QStandardPaths>
#include <chrono>
#include <unistd.h>

namespace {

QString const SCRIPT = "downloadEngines.sh";
QString const DONE = "done.txt"; // the script's last work: it names the packages that have arrived

bool writeScript(QString const& path) {
    QFile script(":/resources/" + SCRIPT);
    script.open(QIODevice::ReadOnly);
    std::wstring const error = mylb::saveText(path.toStdWString(), QString(script.readAll()).toStdWString());
    if (!error.empty()) mylb::Logger::me().println(L"The engines can't be downloaded: ", error);
    return error.empty();
}

} // namespace

bool EngineDownload::isPossible() {
    return geteuid() != 0 && !QStandardPaths::findExecutable("apt-get").isEmpty();
}

bool EngineDownload::start(std::vector<std::wstring> const& packages, std::function<void(bool)> done) {
    QDir const folder(QString::fromStdWString(ExternalEngine::home_folder));
    QString const marker = folder.filePath(DONE), script = folder.filePath(SCRIPT);
    if ((QFile::exists(marker) && !QFile::remove(marker)) || !writeScript(script)) return false;

    QStringList arguments{script};
    for (std::wstring const& package : packages) arguments << QString::fromStdWString(package);
    if (!QProcess::startDetached("/bin/sh", arguments, folder.path())) return false;

    m_watch.callOnTimeout([this, marker, done = std::move(done)] {
        if (!QFile::exists(marker)) return;
        m_watch.stop();
        done(QFileInfo(marker).size() > 0);
    });
    m_watch.start(std::chrono::seconds(1));
    return true;
}
