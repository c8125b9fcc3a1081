// The project's own files, for tests that read them. CMakeLists.txt tells those where they are.
#pragma once

#include <QFile>
#include <doctest/doctest.h>

inline QString inProject(QString const& path) { return NUVIK_SOURCES "/" + path; }

inline QString contentOf(QString const& path) {
    QFile file(path);
    REQUIRE(file.open(QIODevice::ReadOnly));
    return file.readAll();
}
