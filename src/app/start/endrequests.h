// The system's ways to ask the program to end: SIGTERM, SIGHUP, SIGINT and logging out.
#pragma once
#include <functional>

namespace nuvik {

// From now on those signals wait for onEndRequest.
void holdEndSignals();
// The function is called from the event loop, never inside a signal's handler.
void onEndRequest(std::function<void()> const&);

} // namespace nuvik
