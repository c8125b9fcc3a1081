#include "app/web/updatecheck.h"

#include "app/start/qtappl.h"
#include "app/web/downloader.h"
#include "core/play/shownote.h"

#include <QRegularExpression>
#include <QStandardPaths>
#include <QXmlStreamReader>

namespace {

// The last "Program_Version" of a Portable Application Description. Empty: it has none that is a version.
QString versionIn(QByteArray const& description) {
    QString version;
    // Only its digits matter, so the bytes may be read as Latin-1, whatever they are.
    QXmlStreamReader xml(QString::fromLatin1(description.mid(description.indexOf('<'))));
    while (!xml.atEnd())
        if (xml.readNext() == QXmlStreamReader::StartElement && xml.name() == "Program_Version")
            version = xml.readElementText().trimmed();
    return version.contains(QRegularExpression("^\\d")) ? version : QString();
}

} // namespace

void UpdateCheck::start() {
    bool const isBusy = !m_doing.isEmpty();
    if (!isBusy) m_doing = tr("Looking for an update");
    nuvik::showNote(m_doing.toStdWString());
    if (isBusy) return;
    auto* const file = new FileDownloader(program().m_addresses.versionFile, this);
    connect(file, &FileDownloader::downloaded, this, [this, file] {
        compare(*file);
        file->deleteLater();
    });
}

void UpdateCheck::compare(FileDownloader const& file) {
    QString const failed = "Check your internet conection\n\n", version = versionIn(file.downloadedData());
    if (!file.failure().isEmpty()) return end(failed + file.failure());
    if (version.isEmpty()) return end(failed + tr("The answer names no version"));
    if (!program().isExistUpdate(version.toStdWString())) return end("No update needed");
    if (program().m_addresses.download.isEmpty()) return end("Update needed");
    program().message(L"Update needed");
    download();
}

void UpdateCheck::download() {
    m_doing = tr("The update is being downloaded");
    nuvik::showNote(m_doing.toStdWString());
    QDir const folder(QStandardPaths::writableLocation(QStandardPaths::DownloadLocation));
    auto* const archive = new DownloadFileHandler(program().m_addresses.download, folder, this);
    auto const tell = [this, archive](QString const& message) {
        archive->deleteLater();
        QMetaObject::invokeMethod(
            this, [this, message] { end(message); }, Qt::QueuedConnection);
    };
    connect(archive, &DownloadFileHandler::fileDownloadFinished, this,
            [=] { tell("File donwloaded\n\n" + archive->path()); });
    connect(archive, &DownloadFileHandler::fileDownloadError, this,
            [=](QString const& reason) { tell(tr("The download has failed") + "\n\n" + reason); });
    archive->beginDownload();
}

void UpdateCheck::end(QString const& message) {
    m_doing.clear();
    program().message(message.toStdWString());
}
