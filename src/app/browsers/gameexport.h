// Takes one game out of a file, as it stands there.
#pragma once
#include "core/files/gameinfo.h"

#include <QDateTime>
#include <QString>

// A file as it is at one moment.
struct FileVersion {
    FileVersion() = default;
    explicit FileVersion(QString const& path);
    bool operator==(FileVersion const&) const = default;

    QString path;
    qint64 size = 0;
    QDateTime changed;
};

namespace nuvik {

// The target is replaced only by the complete game. The reason of a failure, empty: there was none.
std::wstring exportGame(FileVersion const& source, GameInfo const&, QString const& target);

} // namespace nuvik
