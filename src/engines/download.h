// Fetches the packages of missing engines into the engines folder, with the system's own tool, which checks
// them. The script runs by itself, and may outlive the program.
#pragma once

#include <QTimer>
#include <functional>
#include <string>
#include <vector>

class EngineDownload {
public:
    static bool isPossible(); // the tool is there, and the person isn't root

    // False: it couldn't be started. Else `done` hears at its end whether any engine has arrived.
    bool start(std::vector<std::wstring> const& packages, std::function<void(bool hasArrived)> done);

private:
    QTimer m_watch;
};
