#include "app/window/keeper.h"

#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "core/files/gamefile.h"
#include "core/play/netclient.h"
#include "core/play/store.h"
#include "core/play/xbase.h"
#include "store/xdatabase.h"

#include <QFile>

#include <cstdio>

namespace {

constexpr int RETRY_SECONDS = 4;
// Another copy that ends may compact the database, which locks it for some seconds.
constexpr int FAILURES_TO_TELL = 3;

// Written aside like other files, but without waiting for the disk.
bool replaceFile(QString const& path, QByteArray const& bytes) {
    QFile file(path + ".new");
    bool const written = file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size() && file.flush();
    file.close();
    return written && std::rename(file.fileName().toUtf8(), path.toUtf8()) == 0;
}

} // namespace

bool Keeper::isOnHold() { return program().m_crashed; }

// On a server, and while nobody is told of the moves, those on the board aren't the person's.
bool Keeper::mayWrite() const { return !isOnHold() && !nuvik::isOnServer() && m_base.m_engine.m_notify; }

void Keeper::keepGame() {
    if (!mayWrite() || m_base.m_pBoard->m_setupState == setup_EDITING) return;
    std::wstring game = nuvik::gameText();
    if (game == m_keptText) return;
    std::wstring const path = program().m_copy.gamePath();
    bool const isKept = replaceFile(text(path), text(game).toUtf8());
    if (isKept) m_keptText = std::move(game);
    if (!isKept && m_keepsGame) m_tell(L"The game can't be kept: " + path);
    m_keepsGame = isKept;
}

void Keeper::onSecond() {
    if (!m_base.m_engine.m_busy) keepGame();
    if (!mayWrite() || (m_failures && --m_secondsToRetry > 0)) return;
    std::wstring const error = GameStore::me().saveChanges();
    m_failures = error.empty() ? 0 : m_failures + 1;
    if (m_failures == FAILURES_TO_TELL) m_tell(XDatabase::cannotWrite(error) + L": it will be tried again");
    m_secondsToRetry = RETRY_SECONDS;
}

std::wstring Keeper::finish() {
    m_base.m_engine.interrupt();
    keepGame();
    std::wstring const error = isOnHold() ? L"" : m_base.onStop();
    program().m_copy.offerGameNextTime(isOnHold() || !error.empty());
    if (error.empty()) return {};
    mylb::Logger::me().println(XDatabase::cannotWrite(error));
    return XDatabase::cannotWrite(error) + L". The latest settings and games are not saved." +
           (m_keepsGame ? L" The game on the board will be offered at the next start." : L"");
}
