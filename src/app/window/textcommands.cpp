// What the program says and explains: texts, sounds and the voice.
#include "app/reading/readingwindow.h"
#include "app/sound/speech.h"
#include "app/start/qnuvik.h"
#include "app/start/qtappl.h"
#include "app/widgets/zoomselector.h"
#include "app/window/mainwindow.h"
#include "base/aswritten.h"
#include "base/logger.h"
#include "base/random.h"
#include "core/play/moveworth.h"
#include "core/play/shownote.h"

#include <QComboBox>
#include <QRegularExpression>
#include <QToolBar>

namespace {

std::wstring oneOf(std::vector<std::wstring> const& texts) {
    return texts[mylb::getMyRandValue(texts.size())];
}

std::wstring number(double value) { return QString::number(value, 'g', 6).toStdWString(); }

} // namespace

void MainWindow::playSound(xSound sound) { m_sounds.play(sound); }

bool MainWindow::speak(std::wstring const& text, bool force) {
    return m_pSpeech->speak(QString::fromStdWString(text), force);
}

void MainWindow::greet() {
    if (!speak(oneOf(nuvik::getGreetings(false)), false)) m_base.sound(sound_HELLO);
    nuvik::showNote(oneOf(nuvik::getGreetings(true)));
}

// ----- pages on the board

void MainWindow::speakText() {
    static QRegularExpression const count(R"(\(show_stone_total\).*\(/show_stone_total\))");
    QString text = QString::fromStdWString(m_base.decode(m_painter.m_pageText));
    if (!m_base.m_pGame->isShowStoneCount()) text.replace(count, "(br)"); // the page leaves it out, too
    mylb::Logger::me().println(L"speakText>", text.toStdWString());
    m_pSpeech->speak(text, true);
}

void MainWindow::createTextZoom() {
    m_pTextZoom = createZoomSelector(100);
    connect(m_pTextZoom, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        m_painter.m_textPoints = HelperBoard::TEXT_POINTS + 3 * index;
        repaintBoard();
    });
    findChild<QToolBar*>("TextMode")->insertWidget(m_actions[control_SAY], m_pTextZoom);
}

// ----- windows

void MainWindow::showText(std::wstring const& text, std::wstring const& title) {
    m_windows.get<MyTextWindow>().start(text, title);
}

void MainWindow::why() {
    GAME_MODE const mode = m_base.m_mode;
    std::wstring const reason = m_base.m_engine.why();
    m_base.setMode(mode);
    showText(reason, L"Computer action explanation");
}

// What the move that the menu was opened on was worth.
void MainWindow::evaluateMove() {
    XEngine const& engine = m_base.m_engine;
    if (m_contextMove < 0 || m_contextMove >= engine.m_historyLength) return;
    XMoveH const& move = engine.m_history[m_contextMove];
    BaseGame const& game = *m_base.m_pGame;
    std::wstring const side = game.getStoneName(move.side);
    std::wstring text = L"#: " + std::to_wstring(m_contextMove + 1) + L"(br)" + side + L": ";
    m_base.m_pBoard->toString(text, game.m_notation, move, false, L'-');
    text += L"(br)Time: " + number(move.duration) + L" seconds.(br)";
    double const worth = nuvik::worthOfMove(engine, m_contextMove);
    text += worth == 0
                ? L"Equal position"
                : game.getStoneName(worth > 0 ? move.side : otherSide(move.side)) + L" has stonger position";
    text += L"(p)";
    if (!isDecided(worth)) text += L"Score for " + side + L": " + number(worth) + L"(br)";
    if (!move.comment.empty()) text += L"Comment\n(p)" + mylb::asWritten(move.comment);
    showText(text + L"(p){APPL}", L"Position");
}

void MainWindow::hideText() {
    if (auto* const window = m_windows.find<MyTextWindow>()) window->close();
}

void MainWindow::showLog() {
    std::wstring const path = program().getLogFile(L"log.txt");
    if (!m_windows.get<MyTextViewer>().showFile(path, L"Log viewer"))
        program().warning(L"The file can't be read: " + path);
}
