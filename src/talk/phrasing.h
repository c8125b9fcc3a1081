// What the elements of a template do to their text: other capitals, other persons.
#pragma once
#include <string>

namespace chat {

using Rephrasing = std::wstring (*)(std::wstring const&);
Rephrasing findRephrasing(std::wstring const& element); // null: it is none of them

std::wstring withSingleBlanks(std::wstring const&); // and none at the ends of its lines

} // namespace chat
