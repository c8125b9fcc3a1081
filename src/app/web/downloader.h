// Fetching from the web: a small file into memory, a large one to the disk. Nothing here waits.
#pragma once

#include <QDir>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>
#include <QSaveFile>
#include <QThread>

#include <chrono>
#include <memory>

namespace nuvik {

inline std::chrono::milliseconds g_webPatience = std::chrono::seconds(15); // with a server that says nothing

// It follows redirects, but never from https to http.
QNetworkRequest webRequest(QUrl const&);

} // namespace nuvik

// Asks at once. Whoever no longer wants the answer deletes it.
class FileDownloader : public QObject {
    Q_OBJECT

public:
    explicit FileDownloader(QUrl const&, QObject* parent = nullptr);

    QByteArray const& downloadedData() const { return m_data; }
    QString const& failure() const { return m_failure; }          // empty: all has come
    static bool saveToDisk(QString const& path, QIODevice* data); // all of it, or nothing

signals:
    void downloaded();

private:
    QByteArray m_data;
    QString m_failure;
    QNetworkAccessManager m_network;
};

// The file is named like the end of its address. It replaces one of that name only when it is complete.
class DownloadFileHandler : public QObject {
    Q_OBJECT

public:
    DownloadFileHandler(QUrl const&, QDir const& folder, QObject* parent = nullptr);
    ~DownloadFileHandler() override; // leaves no half file

    void beginDownload(); // once; one of the signals follows
    void cancelDownload() { fail(tr("Cancelled")); }
    QString path() const { return m_file.fileName(); }

signals:
    void fileDownloadFinished();
    void fileDownloadError(QString const& reason);

private:
    void downloadReadyRead();
    void downloadFinished();
    void fail(QString const& reason);

    QUrl const m_address;
    QSaveFile m_file;
    std::unique_ptr<QThread> m_pCommit; // waiting for the disk would hold the window up
    bool m_isCommitted = false;
    QNetworkAccessManager m_network;
    QPointer<QNetworkReply> m_pReply; // while it runs
};
