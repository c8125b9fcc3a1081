#include "app/browsers/gameexport.h"

#include "base/lines.h"

#include <QFileInfo>
#include <QSaveFile>

FileVersion::FileVersion(QString const& file)
    : path(file)
    , size(QFileInfo(file).size())
    , changed(QFileInfo(file).lastModified()) {}

// In bytes.
static qint64 offsetOf(QIODevice& file, nuvik::FilePlace place) {
    file.seek(place.line);
    for (char c; file.getChar(&c);)
        if (c == '[' && place.bracketsBefore-- == 0) return file.pos() - 1;
    return file.pos();
}

std::wstring nuvik::exportGame(FileVersion const& source, GameInfo const& game, QString const& target) {
    std::wstring const name = source.path.toStdWString();
    std::unique_ptr<QIODevice> const in = mylb::openText(name);
    if (!in->isOpen()) return L"Can not open file " + name + L": " + in->errorString().toStdWString();
    if (FileVersion(source.path) != source) return L"The file has changed, open it again: " + name;

    qint64 const begin = offsetOf(*in, game.m_begin);
    qint64 const length = (game.m_end ? offsetOf(*in, *game.m_end) : in->size()) - begin;
    QByteArray const bytes = in->seek(begin) ? in->read(length) : QByteArray();
    if (bytes.isEmpty() || bytes.size() != length)
        return L"Can not read file " + name + L": " + in->errorString().toStdWString();

    QSaveFile out(target);
    if (out.open(QFile::WriteOnly) && out.write(bytes) == length && out.flush() && out.commit()) return {};
    return L"Can not write file " + target.toStdWString() + L": " + out.errorString().toStdWString();
}
