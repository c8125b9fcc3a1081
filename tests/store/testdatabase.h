// A folder for one test's database files, and the log that the store writes to.
#pragma once
#include <QTemporaryDir>
#include <string>

#include "base/logger.h"

struct TestFolder {
    TestFolder() {
        if (!mylb::Logger::pMe) (new mylb::Logger)->m_debugCopy = false;
    }
    std::wstring path(char const* name) const { return folder.filePath(name).toStdWString(); }

    QTemporaryDir folder;
};
