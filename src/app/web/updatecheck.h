// "Check for Updates": asks for the version file, and fetches the archive of a later version. What it has
// fetched is never opened.
#pragma once

#include <QObject>

class FileDownloader;

class UpdateCheck : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void start(); // one at a time

private:
    void compare(FileDownloader const&);
    void download();
    void end(QString const& message);

    QString m_doing; // empty: nothing
};
