#include "app/server/networkbox.h"

#include "app/server/serverwidgets.h"
#include "app/start/qtappl.h"
#include "core/play/env.h"
#include "core/play/netclient.h"
#include "online/lobby.h"
#include "online/table.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>

using namespace online;

namespace {

constexpr int WIDTH_IN_LETTERS = 41; // a name with its rating and clock fits above

} // namespace

NetworkBox::NetworkBox(QWidget* parent)
    : QGroupBox(tr("Chess server:"), parent)
    , m_pState(plainLabel())
    , m_pWords(plainLabel())
    , m_pOffer(new QuestionBar([this] { answer(true); }, [this] { answer(false); }))
    , m_pPlaying(new QWidget)
    , m_pSolution(button(tr("Solution"), [this] { m_pTable->askForSolution(); }))
    , m_pLeave(button(tr("Back to my game"), [] { MyNetClient::m_pNetClient->leave(); })) {
    setMinimumWidth(WIDTH_IN_LETTERS * fontMetrics().averageCharWidth());
    m_pState->setStyleSheet("font-weight: bold");
    auto* const playing = new QHBoxLayout(m_pPlaying);
    playing->setContentsMargins(0, 0, 0, 0);
    playing->addWidget(button(tr("Resign"), [this] { resign(); }));
    playing->addWidget(button(tr("Draw"), [this] { m_pTable->offerDraw(); }));
    playing->addWidget(button(tr("Abort"), [this] { m_pTable->offerAbort(); }));

    // What comes and goes stands last, so that no button moves under the pointer.
    auto* const contents = new QWidget;
    auto* const layout = new QVBoxLayout(contents);
    layout->addWidget(m_pState);
    layout->addWidget(m_pPlaying);
    layout->addWidget(m_pSolution);
    layout->addWidget(m_pLeave);
    layout->addWidget(button(tr("Server window"), [this] { emit serverWindowWanted(); }));
    layout->addWidget(m_pOffer);
    layout->addWidget(m_pWords);
    layout->addStretch();

    // In a low window it scrolls, and doesn't make the window grow.
    auto* const area = new QScrollArea;
    area->setFrameShape(QFrame::NoFrame);
    area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area->setWidgetResizable(true);
    area->setWidget(contents);
    auto* const all = new QVBoxLayout(this);
    all->setContentsMargins(0, 0, 0, 0);
    all->addWidget(area);
    hide();
}

void NetworkBox::follow(Table& table, Lobby& lobby) {
    m_pTable = &table;
    m_pLobby = &lobby;
    for (auto const change : {&Table::boardCame, &Table::changed, &Table::ended, &Table::left})
        connect(&table, change, this, &NetworkBox::refresh);
    connect(&lobby, &Lobby::changed, this, [this] {
        refresh();
        if (isWanted() == isHidden() && MyEnv::pMe) MyEnv::pMe->refreshControls();
    });
}

bool NetworkBox::isWanted() const {
    return nuvik::isOnServer() || (m_pLobby && !m_pLobby->challenges().empty());
}

// A challenge comes when the person isn't playing, so it never competes with an offer.
void NetworkBox::answer(bool accepts) {
    if (!m_pLobby->challenges().empty())
        accepts ? m_pLobby->accept() : m_pLobby->decline();
    else
        accepts ? m_pTable->accept() : m_pTable->decline();
}

void NetworkBox::refresh() {
    ServerGame const* const game = m_pTable->game();
    std::vector<Challenge> const& challenges = m_pLobby->challenges();
    m_pState->setVisible(game);
    m_pOffer->ask(!challenges.empty()             ? challengeText(challenges.front())
                  : game && !game->offers.empty() ? game->offers.front().text
                                                  : QString());
    if (!game)
        for (QWidget* const part :
             std::initializer_list<QWidget*>{m_pWords, m_pPlaying, m_pSolution, m_pLeave})
            part->hide();
    if (!game) return;
    QStringList words;
    for (QString const& said : m_pTable->words()) words += shortened(said);
    m_pState->setText(state());
    m_pWords->setText(words.join('\n'));
    m_pWords->setVisible(!words.isEmpty());
    m_pPlaying->setVisible(m_pTable->isPlaying());
    m_pSolution->setVisible(game->role == Role::solver);
    m_pSolution->setEnabled(!game->isSolved);
    m_pLeave->setVisible(!m_pTable->isPlaying());
}

QString NetworkBox::state() const {
    ServerGame const& game = *m_pTable->game();
    if (game.end)
        return game.end->result == result_NONE ? game.end->reason : game.end->reason + '\n' + game.end->score;
    if (game.role == Role::solver)
        return game.isSolved ? tr("Solved") : tr("A puzzle. You play %1.").arg(colourText(game.side));
    if (m_pTable->isLineDead()) return tr("The server doesn't answer.");
    QString const time = timeText({game.board->minutes, game.board->increment, false, STONE_FREE});
    if (game.role == Role::observer) return tr("Observing game %1, %2").arg(game.number).arg(time);
    QString const state = tr("You play %1, %2").arg(colourText(game.side), time);
    return m_pTable->isPaused() ? state + ", " + tr("paused") : state;
}

void NetworkBox::resign() {
    int const number = m_pTable->game()->number;
    bool const isSure = mylb::askBeforeLoss(L"Resign this game ?");
    if (isSure && m_pTable->game() && m_pTable->game()->number == number) m_pTable->resign();
}
