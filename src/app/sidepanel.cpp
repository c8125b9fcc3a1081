#include "app/sidepanel.h"

#include "app/clickablelabel.h"
#include "app/qnuvik.h"
#include "app/stonewidget.h"
#include "store/archive.h"

#include <QComboBox>
#include <QFormLayout>
#include <QHBoxLayout>
#include <QMessageBox>
#include <QSignalBlocker>
#include <QToolButton>

namespace {

constexpr int STONE_SIZE = 30;

QString text(std::wstring const& wide) { return QString::fromStdWString(wide); }

QString clockText(int seconds) {
    return QString::asprintf("%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void setState(QWidget* widget, ControlState const& state) {
    widget->setVisible(state.visible);
    widget->setEnabled(state.enabled);
}

// Brings a selector in line without telling anybody.
void select(QComboBox* selector, int index) {
    QSignalBlocker const silent(selector);
    selector->setCurrentIndex(index);
}

} // namespace

// ----- the players

PlayersBox::PlayersBox(MyQNuvik& base, QWidget* parent)
    : QWidget(parent)
    , m_base(base) {
    setStyleSheet(
        "QFrame#player { border-radius: 6px; border: 1px solid transparent; }"
        "QFrame#player[toMove=true] { background: palette(base); border-color: palette(highlight); }"
        "QFrame#player[toMove=true] ClickableLabel { font-weight: bold; }"
        "QLabel#clock { background: #17191c; color: white; border-radius: 4px; padding: 2px 8px; }");
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(2);
    for (STONE const side : {STONE_X, STONE_O}) {
        Player& player = m_players[side];
        player = {new QFrame, new ClickableLabel, new QLabel};
        player.frame->setObjectName("player");
        player.name->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
        player.clock->setObjectName("clock");
        player.clock->setAlignment(Qt::AlignCenter);
        auto* const stone = new StoneWidget(side, player.frame);
        stone->setFixedSize(STONE_SIZE, STONE_SIZE);

        auto* const row = new QHBoxLayout(player.frame);
        row->setContentsMargins(6, 2, 6, 2);
        row->addWidget(stone);
        row->addWidget(player.name, 1);
        row->addWidget(player.clock);
        layout->addWidget(player.frame);
        connect(player.name, &ClickableLabel::clicked, this, [this, side] { emit nameClicked(side); });
    }
}

void PlayersBox::refresh(ControlStates const& states) {
    XEngine const& engine = m_base.m_engine;
    STONE const toMove = engine.m_busy ? engine.m_computerSide : engine.m_sideToMove;
    STONE const stronger = strongerSide();
    for (STONE const side : {STONE_X, STONE_O}) {
        Player const& player = m_players[side];
        QString name = text(nameOf(side)).toHtmlEscaped();
        if (side == stronger) name += "&nbsp;&nbsp;<img src=\":/images/star.png\">";
        player.name->setText(name);
        player.name->setToolTip(side == stronger ? tr("Has stronger position") : QString());
        player.clock->setText(clockOf(side));
        player.clock->setToolTip(text(mylb::getMessage(msg_GAME_TIME)));
        player.clock->setVisible(states[control_CLOCKS].visible);

        bool const isToMove = side == toMove && !m_base.m_pGame->m_isEnded;
        if (player.frame->property("toMove") == isToMove) continue;
        player.frame->setProperty("toMove", isToMove);
        player.frame->style()->unpolish(player.frame);
        player.frame->style()->polish(player.frame);
        player.name->style()->unpolish(player.name);
        player.name->style()->polish(player.name);
    }
}

std::wstring PlayersBox::nameOf(STONE side) const {
    BaseBoard const& board = *m_base.m_pBoard;
    bool const oneMan = board.m_players[0].kind == player_MAN || board.m_players[1].kind == player_MAN;
    if (oneMan) return board.m_players[side].kind == player_MAN ? board.getPlayerName(side) : L"Computer";
    int const level = board.m_players[side].level;
    return board.getPlayerName(side) + (level < 0 ? L"" : L"(" + std::to_wstring(level + 1) + L")");
}

QString PlayersBox::clockOf(STONE side) const {
    BaseGame const& game = *m_base.m_pGame;
    int const used = int(game.m_usedTime[side]);
    if (game.m_gameTimeLimit < 1) return clockText(used);
    int const left = std::max(int(game.m_gameTimeLimit) - used, 0);
    char const* const colour = left < 61 ? "red" : left < 121 ? "yellow" : "green";
    return clockText(used) + QString("<br><span style=\"color:%1\">%2</span>").arg(colour, clockText(left));
}

// By the value of the last move; free: neither side.
STONE PlayersBox::strongerSide() const {
    XEngine const& engine = m_base.m_engine;
    if (!engine.m_moveNumber || !m_base.m_pGame->m_showStrongerSide) return STONE_FREE;
    XMoveH const& last = engine.m_history[engine.m_moveNumber - 1];
    if (last.gameValue == 0) return STONE_FREE;
    return last.gameValue > 0 ? last.side : otherSide(last.side);
}

// ----- the settings

SettingsBox::SettingsBox(MyQNuvik& base, QWidget* parent)
    : QWidget(parent)
    , m_base(base) {
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    addSelectors(*layout);
    addScore(*layout);
}

void SettingsBox::addSelectors(QVBoxLayout& layout) {
    auto const selector = [this](int characters) {
        auto* const box = new QComboBox(this);
        box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
        box->setMinimumContentsLength(characters);
        box->setMaxVisibleItems(25);
        return box;
    };
    m_pLevel = selector(12);
    m_pPlayers = selector(12);
    m_pPlayers->addItems({"Man-Man", "Man - Computer", "Computer - Man"});
    m_pMoveTime = selector(7);
    for (auto const& time : nuvik::timesPerMove()) m_pMoveTime->addItem(text(time.label));
    m_pGameTime = selector(7);
    for (auto const& time : nuvik::timesPerGame()) m_pGameTime->addItem(text(time.label));

    struct {
        QString title, subtitle;
        QComboBox* box;
    } const rows[] = {{tr("Level:"), {}, m_pLevel},
                      {tr("Players:"), {}, m_pPlayers},
                      {tr("Time per"), tr("Move:"), m_pMoveTime},
                      {{}, tr("Game:"), m_pGameTime}};
    auto* const grid = new QGridLayout;
    grid->setColumnStretch(2, 1);
    grid->setVerticalSpacing(4);
    for (auto const& [title, subtitle, box] : rows) {
        int const row = grid->rowCount();
        bool const isWide = subtitle.isEmpty();
        grid->addWidget(new QLabel(title), row, 0);
        if (!isWide) grid->addWidget(new QLabel(subtitle), row, 1);
        grid->addWidget(box, row, isWide ? 1 : 2, 1, isWide ? 2 : 1);
    }
    layout.addLayout(grid);

    auto const chosen = QOverload<int>::of(&QComboBox::activated);
    connect(m_pLevel, chosen, this, &SettingsBox::levelChosen);
    connect(m_pPlayers, chosen, this, &SettingsBox::playersChosen);
    connect(m_pMoveTime, chosen, this, [this](int i) { timeChosen(true, nuvik::timesPerMove()[i].seconds); });
    connect(m_pGameTime, chosen, this,
            [this](int i) { timeChosen(false, nuvik::timesPerGame()[i].seconds); });
}

void SettingsBox::addScore(QVBoxLayout& layout) {
    m_pScore = new QWidget(this);
    auto* const form = new QFormLayout(m_pScore);
    form->setContentsMargins(0, 4, 0, 0);
    form->setVerticalSpacing(0);
    m_pClear = new QToolButton;
    m_pClear->setText(text(mylb::getMessage(msg_CLEAR)));
    m_pClear->setAutoRaise(true);
    m_pClear->setToolTip(tr("Clear summary"));
    form->addRow("<b>" + text(mylb::getMessage(msg_SUMMARY)) + ":</b>", m_pClear);
    form->setAlignment(m_pClear, Qt::AlignRight);
    constexpr MSGCode TITLES[] = {msg_TOTAL_GAMES, msg_VICTORY_FOR_1, msg_VICTORY_FOR_2,
                                  msg_VICTORY_FOR_HUMAN, msg_VICTORY_FOR_COMPUTER};
    for (size_t i = 0; i < m_scores.size(); ++i) {
        m_scores[i] = new QLabel;
        m_scores[i]->setAlignment(Qt::AlignRight);
        form->addRow(text(mylb::getMessage(TITLES[i])) + ":", m_scores[i]);
    }
    layout.addWidget(m_pScore);
    connect(m_pClear, &QToolButton::clicked, this, &SettingsBox::clearScore);
}

void SettingsBox::refresh(ControlStates const& states) {
    setState(m_pLevel, states[control_LEVEL]);
    setState(m_pPlayers, states[control_PLAYERS]);
    setState(m_pMoveTime, states[control_MOVE_TIME]);
    setState(m_pGameTime, states[control_GAME_TIME]);
    setState(m_pScore, states[control_SUMMARY]);
    setState(m_pClear, states[control_CLEAR_SUMMARY]);

    refreshLevels();
    refreshTimes();

    refreshPlayers();
}

void SettingsBox::refreshPlayers() {
    auto const& players = m_base.m_pBoard->m_players;
    GAME_PLAYER const x = players[0].kind, o = players[1].kind;
    select(m_pPlayers, x != player_MAN && o != player_MAN        ? -1
                       : x == player_MAN && o == player_COMPUTER ? 1
                       : x == player_COMPUTER && o == player_MAN ? 2
                                                                 : 0);
}

void SettingsBox::refreshTimes() {
    select(m_pMoveTime, nuvik::getIndexForMoveTime());
    select(m_pGameTime, nuvik::getIndexForGameTime());
}

void SettingsBox::refreshLevels() {
    BaseGame const& game = *m_base.m_pGame;
    int const count =
        game.m_pExternalEngine && game.m_engineLevelCount ? game.m_engineLevelCount : game.m_levelCount;
    QStringList levels;
    for (int i = 0; i < count; ++i) {
        QString const number = QString::number(i + 1);
        levels << (nuvik::useLevelName(count) ? number + "-" + text(nuvik::getLevelName(game, i)) : number);
    }
    QStringList shown;
    for (int i = 0; i < m_pLevel->count(); ++i) shown << m_pLevel->itemText(i);
    QSignalBlocker const silent(m_pLevel);
    if (levels != shown) {
        m_pLevel->clear();
        m_pLevel->addItems(levels);
    }
    m_pLevel->setCurrentIndex(std::min(game.m_computerLevel, count - 1));
}

void SettingsBox::refreshScore() {
    nuvik::GameSummary const score = nuvik::getGameSummary(*m_base.m_pGame);
    int const numbers[] = {score.nGames, score.xWin, score.oWin, score.mWin, score.cWin};
    for (size_t i = 0; i < m_scores.size(); ++i) m_scores[i]->setText(QString("<b>%1</b>").arg(numbers[i]));
}

void SettingsBox::levelChosen(int index) {
    if (!m_base.m_engine.m_busy) m_base.m_pGame->setLevel(index);
    refreshLevels(); // the game may have refused it
}

void SettingsBox::timeChosen(bool perMove, int seconds) {
    if (!m_base.m_engine.m_busy) m_base.setTime(perMove, seconds);
    refreshTimes(); // it may have been refused
}

void SettingsBox::playersChosen(int index) {
    if (m_base.m_engine.m_busy) return refreshPlayers();
    if (m_base.m_mode == mode_NEW_GAME) m_base.m_engine.startNewGame();
    constexpr MSGCode COMMANDS[] = {msg_YOU_PARTNER, msg_YOU_COMPUTER, msg_COMPUTER_YOU};
    m_base.onCommand(COMMANDS[index]);
}

void SettingsBox::clearScore() {
    if (QMessageBox::question(this, "Nuvik", tr("Clear ?")) != QMessageBox::Yes) return;
    nuvik::clearGameSummary(*m_base.m_pGame);
    refreshScore();
}
