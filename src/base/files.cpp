#include "base/files.h"

#include "base/text.h"

#include <QDir>
#include <QFileInfo>
#include <QSaveFile>

namespace mylb {

bool isFolder(std::wstring const& path) { return QFileInfo(QString::fromStdWString(path)).isDir(); }

bool isFileExist(std::wstring const& path) { return QFileInfo::exists(QString::fromStdWString(path)); }

bool wmkdir(std::wstring const& path) { return QDir().mkpath(QString::fromStdWString(path)); }

bool makeOwnFolder(std::wstring const& path) {
    if (isFolder(path)) return true;
    constexpr QFile::Permissions OWNER = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;
    return wmkdir(path) && QFile::setPermissions(QString::fromStdWString(path), OWNER);
}

FILE* wfopen(std::wstring const& path, char const* mode) {
    return std::fopen(unicodeStringToStdString(path).c_str(), mode);
}

std::wstring saveText(std::wstring const& path, std::wstring_view text) {
    QSaveFile file(QString::fromStdWString(path));
    std::string const bytes = unicodeStringToStdString(text);
    if (file.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) {
        bool const isWhole = file.write(bytes.data(), qint64(bytes.size())) == qint64(bytes.size());
        if (isWhole && file.commit()) return {};
        if (!isWhole) file.write("?"); // on a full disk only what finds no room at all is told why
    }
    return L"Cannot write file: " + path + L" (" + file.errorString().toStdWString() + L")";
}

std::wstring getPathForFolderName(std::wstring_view folder, std::wstring_view name) {
    std::wstring path(folder);
    if (!folder.empty() && folder.back() != L'/') path += L'/';
    return path.append(name);
}

void getDriveFolderForFilePath(std::wstring_view path, std::wstring& drive, std::wstring& folder) {
    size_t const colon = path.rfind(L':');
    drive = path.substr(0, colon == path.npos ? 0 : colon);
    folder = path.substr(colon + 1);
}

std::wstring getFolderForFilePath(std::wstring_view path, bool withSlash) {
    size_t const slash = path.rfind(L'/');
    return std::wstring(slash == path.npos ? path : path.substr(0, slash + withSlash));
}

std::wstring getNameForFilePath(std::wstring_view path) {
    return std::wstring(path.substr(path.find_last_of(L"/\\") + 1));
}

// The last dot of the name: one in a folder's name is no extension.
static size_t findExtension(std::wstring_view path) {
    size_t const dot = path.rfind(L'.');
    size_t const slash = path.rfind(L'/');
    return slash != path.npos && dot != path.npos && dot < slash ? path.npos : dot;
}

std::wstring removeExtForFilePath(std::wstring_view path) {
    return std::wstring(path.substr(0, findExtension(path)));
}

std::wstring getExtForFilePath(std::wstring_view path) {
    size_t const dot = findExtension(path);
    return dot == path.npos ? getNameForFilePath(path) : std::wstring(path.substr(dot + 1));
}

} // namespace mylb
