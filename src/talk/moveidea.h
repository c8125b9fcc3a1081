// Why a move was played: what it was good for, as anybody can see it, and how the computer chose it.
#pragma once
#include <string>

class BaseGame;

namespace chat {

bool hasAdvisedLast();    // and made no move since
std::wstring howChosen(); // by the book or by a search; empty: nobody knows any more

// Both are empty outside chess, or if there is nothing to be said.
std::wstring ideaOfLastMove(BaseGame const&); // "e7-e5 takes a share of the centre."
std::wstring reasonOfLastMove(BaseGame const&, std::wstring const& question);

} // namespace chat
