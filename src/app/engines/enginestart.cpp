#include "app/engines/enginestart.h"

#include "app/start/qtappl.h"
#include "app/window/mainwindow.h"
#include "base/files.h"
#include "base/messages.h"
#include "core/game/externalengine.h"
#include "engines/catalogue.h"
#include "engines/download.h"

void nuvik::startEngines(std::wstring const& configured) {
    ExternalEngine::home_folder = configured;
    if (configured.empty()) {
        ExternalEngine::home_folder = mylb::getPathForFolderName(program().m_home, L"engines");
        mylb::wmkdir(ExternalEngine::home_folder);
    }
    loadEngineCatalogue();
}

void nuvik::downloadEngines(EngineDownload& download, MainWindow& window) {
    constexpr int SECONDS = 10;
    auto const done = [&window](bool hasArrived) {
        window.showNote(mylb::getText(hasArrived ? L"engines_downloaded" : L"engines_not_downloaded"),
                        SECONDS);
    };
    if (ExternalEngine::uninstalled.empty() || !EngineDownload::isPossible()) return;
    if (!download.start(ExternalEngine::uninstalled, done)) return;
    window.showNote(L"I am downloaing engines to play chess, go, xiangqi and other games\n"
                    L"I will let you know with further updates",
                    SECONDS);
}
