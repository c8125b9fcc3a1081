// Everything that may end the program from outside: SIGTERM, SIGHUP, SIGINT, the desktop's session, and the
// loss of the screen.
#pragma once
#include <functional>

namespace nuvik {

// From now on those signals wait for onEndRequest, and a pipe that nobody reads ends nothing.
void holdEndSignals();
// Both functions are called from the event loop, never inside a signal's handler. A session may be saved and
// go on.
void onEndRequest(std::function<void()> const& save, std::function<void()> const& end);

// Where the screen is lost, Qt calls exit() from inside the event loop. While this lives, the program is then
// gone at once, as after a kill, and the next start offers its game.
class SuddenEnd {
public:
    SuddenEnd();
    ~SuddenEnd();
};

} // namespace nuvik
