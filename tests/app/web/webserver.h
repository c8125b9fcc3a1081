// A web server on the loopback address that answers when and what a test tells it to.
#pragma once
#include "waiting.h"

#include <QTcpServer>
#include <QTcpSocket>

#include <algorithm>

class WebServer {
public:
    struct Request {
        QByteArray path; // as it was sent, with its query
        QTcpSocket* line;

        // A length that is given is what the head claims.
        void answer(QByteArray const& body, QByteArray const& status = "200 OK", qint64 length = -1) const {
            begin(body, status, length < 0 ? body.size() : length);
            line->disconnectFromHost();
        }
        void begin(QByteArray const& part, QByteArray const& status, qint64 length) const {
            line->write("HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " +
                        QByteArray::number(length) + "\r\n\r\n" + part);
        }
    };

    WebServer() { REQUIRE(m_server.listen(QHostAddress::LocalHost)); }

    QString address(QString const& path = {}) const {
        return QString("http://127.0.0.1:%1").arg(m_server.serverPort()) + path;
    }
    bool isCalled() const { return m_server.hasPendingConnections(); }

    // A client may also open a line on which it never asks anything.
    Request next() {
        auto const hasAsked = [](QTcpSocket* line) {
            return line->peek(line->bytesAvailable()).endsWith("\r\n\r\n");
        };
        REQUIRE(comesTrue([&] {
            while (isCalled()) m_waiting << m_server.nextPendingConnection();
            return std::ranges::any_of(m_waiting, hasAsked);
        }));
        QTcpSocket* const line = *std::ranges::find_if(m_waiting, hasAsked);
        m_waiting.removeOne(line);
        return {line->readAll().split(' ').value(1), line};
    }

private:
    QTcpServer m_server;
    QList<QTcpSocket*> m_waiting;
};
