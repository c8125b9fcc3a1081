#include "app/web/downloader.h"

namespace {

constexpr int HTTP_OK = 200;
constexpr qint64 LARGEST_IN_MEMORY = 1 << 20;

int statusOf(QNetworkReply const& reply) {
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

// Empty: the whole file has come.
QString failureOf(QNetworkReply const& reply) {
    if (reply.error() == QNetworkReply::OperationCanceledError)
        return QObject::tr("The server doesn't answer");
    if (reply.error() != QNetworkReply::NoError) return reply.errorString();
    if (statusOf(reply) != HTTP_OK) return QObject::tr("The server answers with %1").arg(statusOf(reply));
    return {};
}

} // namespace

QNetworkRequest nuvik::webRequest(QUrl const& address) {
    QNetworkRequest request(address);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    request.setTransferTimeout(int(g_webPatience.count()));
    return request;
}

// ----- into memory

FileDownloader::FileDownloader(QUrl const& address, QObject* parent)
    : QObject(parent) {
    QNetworkReply* const reply = m_network.get(nuvik::webRequest(address));
    connect(reply, &QNetworkReply::readyRead, this, [this, reply] {
        m_data += reply->readAll();
        if (m_data.size() <= LARGEST_IN_MEMORY) return;
        m_failure = tr("The answer is too long");
        reply->abort();
    });
    auto const finish = [this, reply] {
        if (m_failure.isEmpty()) m_failure = failureOf(*reply);
        emit downloaded();
    };
    connect(reply, &QNetworkReply::finished, this, finish, Qt::QueuedConnection); // so that we may be deleted
}

bool FileDownloader::saveToDisk(QString const& path, QIODevice* data) {
    QSaveFile file(path);
    if (file.open(QIODevice::WriteOnly) && file.write(data->readAll()) >= 0 && file.commit()) return true;
    qWarning("Could not open %s for writing: %s", qPrintable(path), qPrintable(file.errorString()));
    return false;
}

// ----- to the disk

DownloadFileHandler::DownloadFileHandler(QUrl const& address, QDir const& folder, QObject* parent)
    : QObject(parent)
    , m_address(address)
    , m_file(folder.filePath(address.fileName())) {}

DownloadFileHandler::~DownloadFileHandler() {
    if (m_pReply) m_pReply->disconnect(this);
    if (m_pCommit) m_pCommit->wait();
}

void DownloadFileHandler::beginDownload() {
    QDir().mkpath(QFileInfo(path()).path());
    // Unbuffered, a full disk shows at the write that meets it.
    if (!m_file.open(QIODevice::WriteOnly | QIODevice::Unbuffered))
        return emit fileDownloadError(path() + ": " + m_file.errorString());
    QNetworkRequest request = nuvik::webRequest(m_address);
    request.setRawHeader("Accept-Encoding", "identity"); // an archive is not to be unpacked on its way
    m_pReply = m_network.get(request);
    m_pReply->setReadBufferSize(LARGEST_IN_MEMORY);
    connect(m_pReply, &QNetworkReply::readyRead, this, &DownloadFileHandler::downloadReadyRead);
    connect(m_pReply, &QNetworkReply::finished, this, &DownloadFileHandler::downloadFinished);
}

void DownloadFileHandler::downloadReadyRead() {
    QByteArray const bytes = m_pReply->readAll();
    if (statusOf(*m_pReply) == HTTP_OK && m_file.write(bytes) != bytes.size())
        fail(path() + ": " + m_file.errorString());
}

void DownloadFileHandler::downloadFinished() {
    if (QString const failure = failureOf(*m_pReply); !failure.isEmpty()) return fail(failure);
    downloadReadyRead();
    if (!std::exchange(m_pReply, nullptr)) return; // the last bytes found no room
    m_pCommit.reset(QThread::create([this] { m_isCommitted = m_file.commit(); }));
    connect(m_pCommit.get(), &QThread::finished, this, [this] {
        m_pCommit->wait();
        if (m_isCommitted)
            emit fileDownloadFinished();
        else
            emit fileDownloadError(path() + ": " + m_file.errorString());
    });
    m_pCommit->start();
}

void DownloadFileHandler::fail(QString const& reason) {
    QNetworkReply* const reply = std::exchange(m_pReply, nullptr);
    if (!reply) return;
    reply->disconnect(this);
    reply->abort();
    m_file.cancelWriting();
    m_file.commit(); // which now removes what was written
    emit fileDownloadError(reason);
}
