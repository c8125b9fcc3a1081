#pragma once
#include <cstdio>
#include <string>
#include <string_view>

// Files and folders. A path that begins with ":" names an embedded resource.
namespace mylb {

bool isFolder(std::wstring const& path);
// A folder counts as well.
bool isFileExist(std::wstring const& path);
// Makes the folder and its parents; true: it is there.
bool wmkdir(std::wstring const& path);
bool makeOwnFolder(std::wstring const& path); // a new one is open to its owner only
FILE* wfopen(std::wstring const& path, char const* mode);

// Writes the file as UTF-8, completely or not at all: on a failure the old file is still whole.
// Returns the error text, empty when the file is written.
[[nodiscard]] std::wstring saveText(std::wstring const& path, std::wstring_view text);

std::wstring getPathForFolderName(std::wstring_view folder, std::wstring_view name);
// "C:/games": before and behind the last ":". Without one there is no drive.
void getDriveFolderForFilePath(std::wstring_view path, std::wstring& drive, std::wstring& folder);
// Without a "/" the whole path.
std::wstring getFolderForFilePath(std::wstring_view path, bool withSlash);
std::wstring getNameForFilePath(std::wstring_view path);
std::wstring removeExtForFilePath(std::wstring_view path);
// Without a "." the whole name.
std::wstring getExtForFilePath(std::wstring_view path);

} // namespace mylb
