// The download, with a stand-in for the system's tool.
#include "engines/hosted.h"

#include "base/files.h"
#include "engines/download.h"

#include <QDir>

// Knows the one package "rare".
static constexpr wchar_t const* APT_GET = LR"(#!/bin/sh
[ "$1 $2" = 'download rare' ] || exit 100
mkdir -p made/DEBIAN made/usr/games && chmod 755 made/DEBIAN
printf 'Package: rare\nVersion: 1\nArchitecture: all\nMaintainer: x\nDescription: x\n' >made/DEBIAN/control
echo '#!/bin/sh' >made/usr/games/rare-engine && chmod +x made/usr/games/rare-engine
dpkg-deb -b made rare_1_all.deb
)";

TEST_CASE("a missing package is unpacked into the engines folder, and found there") {
    Hosted p;
    QDir const folder(p.script.folder.path());
    auto const write = [&](char const* name, std::wstring const& text) {
        REQUIRE(mylb::saveText(folder.filePath(name).toStdWString(), text) == L"");
        return folder.filePath(name);
    };
    QFile::setPermissions(write("apt-get", APT_GET), QFile::ReadOwner | QFile::ExeOwner);
    QByteArray const path = qgetenv("PATH");
    qputenv("PATH", folder.path().toUtf8() + ':' + path);
    std::wstring const catalogue =
        write("engine.ini", L"[Rare]\ngame=chess\npackage=rare\nprogram=rare-engine\n").toStdWString();
    ExternalEngine::home_folder = folder.filePath("a 'folder' $(true)").toStdWString();
    REQUIRE(mylb::wmkdir(ExternalEngine::home_folder));

    auto const download = [&](std::vector<std::wstring> const& packages) {
        std::optional<bool> hasArrived;
        EngineDownload running;
        REQUIRE(running.start(packages, [&](bool result) { hasArrived = result; }));
        waitFor([&] { return hasArrived.has_value(); });
        return *hasArrived;
    };
    nuvik::loadEngineCatalogue(catalogue);
    CHECK(ExternalEngine::uninstalled == std::vector<std::wstring>{L"rare"});
    CHECK(download({L"unknown", L"rare"}));
    CHECK_FALSE(download({L"unknown"})); // the old marker doesn't count
    nuvik::loadEngineCatalogue(catalogue);
    CHECK(ExternalEngine::findByName(p.base.getGame(game_CHESS), L"Rare"));
    qputenv("PATH", path);
}
