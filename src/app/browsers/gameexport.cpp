#include "app/browsers/gameexport.h"

#include "base/lines.h"

#include <QFileInfo>
#include <QSaveFile>
#include <algorithm>

FileVersion::FileVersion(QString const& file)
    : path(file)
    , size(QFileInfo(file).size())
    , changed(QFileInfo(file).lastModified()) {}

std::wstring nuvik::exportGame(FileVersion const& source, GameFile const& file, int index,
                               QString const& target) {
    std::wstring const name = source.path.toStdWString();
    QFile in(source.path);
    mylb::TextLines lines;
    if (!in.open(QFile::ReadOnly) || !lines.open(name))
        return L"Can not open file " + name + L": " + in.errorString().toStdWString();
    if (FileVersion(source.path) != source) return L"The file has changed, open it again: " + name;

    int64_t const firstLine = file.games[index].m_startLine;
    auto const next = std::ranges::upper_bound(file.games, firstLine, {}, &GameInfo::m_startLine);
    int64_t number = 1;
    auto const placeOf = [&](int64_t wanted) {
        for (std::wstring line; number < wanted && lines.next(line);) ++number;
        return lines.position();
    };
    int64_t const begin = placeOf(firstLine);
    int64_t const length = (next == file.games.end() ? source.size : placeOf(next->m_startLine)) - begin;
    QByteArray const bytes = in.seek(begin) ? in.read(length) : QByteArray();
    if (bytes.size() != length) return L"Can not read file " + name + L": " + in.errorString().toStdWString();

    QSaveFile out(target);
    if (out.open(QFile::WriteOnly) && out.write(bytes) == length && out.flush() && out.commit()) return {};
    return L"Can not write file " + target.toStdWString() + L": " + out.errorString().toStdWString();
}
