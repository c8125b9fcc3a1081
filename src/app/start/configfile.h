#pragma once
#include <string>

namespace nuvik {

// What the configuration file says to the parts that start after the folders.
struct StartConfig {
    std::wstring talk = L":/resources/talk.txt"; // rules of the chat
    std::wstring words = L":/resources/words.txt";
    std::wstring aimlFolder;
    std::wstring enginesFolder;
    std::wstring missing; // what to tell of a path that leads nowhere, the last one
    int hashBits = 0;     // 2^n entries in the transposition table, 0: as many as it has
};

// The file of the program. Switches the log and developer mode, too.
StartConfig readStartConfig(std::wstring const& path);

} // namespace nuvik
