// A folder for one test's database files.
#pragma once
#include <QTemporaryDir>
#include <string>

struct TestFolder {
    std::wstring path(char const* name) const { return folder.filePath(name).toStdWString(); }

    QTemporaryDir folder;
};
