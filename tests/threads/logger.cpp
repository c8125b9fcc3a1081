#include "base/logger.h"

#include "base/files.h"

#include <cstdio>
#include <cstdlib>
#include <doctest/doctest.h>
#include <filesystem>
#include <fstream>
#include <thread>

TEST_CASE("two threads write whole lines") {
    std::filesystem::path const path = std::filesystem::temp_directory_path() / "nuvik-log-threads.txt";
    mylb::Logger& log = mylb::Logger::me();
    log.m_debugCopy = false;
    log.start(path.wstring());
    log.m_on = true;

    auto write = [&](char const* line) {
        for (int i = 0; i < 200; ++i) log.println(line, L"-", line);
    };
    std::thread other(write, "worker");
    write("window");
    other.join();
    log.m_on = false;

    std::ifstream file(path);
    int lines = 0;
    for (std::string line; std::getline(file, line); ++lines)
        CHECK((line == "worker-worker" || line == "window-window"));
    CHECK(lines == 400);
    std::filesystem::remove(path);
}
