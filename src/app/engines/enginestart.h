// What the start of the program does about outside engines.
#pragma once
#include <string>

class EngineDownload;
class MainWindow;

namespace nuvik {

// Sets the engines folder and reads the catalogue. Configured: the folder, empty if it is the usual one.
void startEngines(std::wstring const& configured);
// Fetches those that are missing, where that can be done, and says so in notes.
void downloadEngines(EngineDownload&, MainWindow&);

} // namespace nuvik
