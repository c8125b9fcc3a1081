#pragma once
#include <functional>

namespace nuvik {

// Calls a work of seconds with what it should call often: the windows are painted meanwhile; clicks and keys
// wait.
void workAndRepaint(std::function<void(std::function<void()> const& meanwhile)> const& work);

} // namespace nuvik
