#include "app/window/settingsbox.h"

#include "app/start/look.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "base/messages.h"
#include "core/play/xbase.h"
#include "engines/choice.h"
#include "store/archive.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QFormLayout>
#include <QLabel>
#include <QSignalBlocker>
#include <QStandardItemModel>
#include <QToolButton>
#include <QWheelEvent>

namespace {

constexpr int TWO_COMPUTERS = 3; // in the players selector

// The wheel is for what can be scrolled: on its way over a selector it chooses nothing.
class Selector : public QComboBox {
public:
    using QComboBox::QComboBox;

protected:
    void wheelEvent(QWheelEvent* event) override { event->ignore(); }
};

void setState(QWidget* widget, ControlState const& state) {
    widget->setVisible(state.visible);
    widget->setEnabled(state.enabled);
}

// Brings a selector in line without telling anybody.
void select(QComboBox* selector, int index) {
    QSignalBlocker const silent(selector);
    selector->setCurrentIndex(index);
}

void fill(QComboBox* selector, QStringList const& items) {
    QStringList shown;
    for (int i = 0; i < selector->count(); ++i) shown << selector->itemText(i);
    if (items == shown) return;
    selector->clear();
    selector->addItems(items);
}

} // namespace

SettingsBox::SettingsBox(XBase& base, QWidget* parent)
    : QWidget(parent)
    , m_base(base) {
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    addSelectors(*layout);
    addScore(*layout);
}

void SettingsBox::addSelectors(QVBoxLayout& layout) {
    auto const selector = [this](int characters) {
        auto* const box = new Selector(this);
        box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
        box->setMinimumContentsLength(characters);
        box->setMaxVisibleItems(25);
        return box;
    };
    m_pLevel = selector(12);
    m_pPlayers = selector(12);
    m_pPlayers->addItems({"Man-Man", "Man - Computer", "Computer - Man", "Computer vs Computer"});
    m_pPlayers->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    m_pMoveTime = selector(7);
    for (auto const& time : nuvik::timesPerMove()) m_pMoveTime->addItem(text(time.label));
    m_pGameTime = selector(7);
    for (auto const& time : nuvik::timesPerGame()) m_pGameTime->addItem(text(time.label));

    m_pRows = new QFormLayout;
    m_pRows->setLabelAlignment(Qt::AlignLeft);
    m_pRows->setFieldGrowthPolicy(QFormLayout::AllNonFixedFieldsGrow);
    m_pRows->setVerticalSpacing(4);
    m_pRows->addRow(tr("Level:"), m_pLevel);
    m_pRows->addRow(tr("Players:"), m_pPlayers);
    m_pRows->addRow(tr("Time per") + ' ' + tr("Move:"), m_pMoveTime);
    m_pRows->addRow(tr("Time per") + ' ' + tr("Game:"), m_pGameTime);
    m_pEngine = selector(7);
    addEngineRow();
    layout.addLayout(m_pRows);

    auto const chosen = QOverload<int>::of(&QComboBox::activated);
    connect(m_pLevel, chosen, this, &SettingsBox::levelChosen);
    connect(m_pEngine, chosen, this, &SettingsBox::engineChosen);
    connect(m_pPlayers, chosen, this, &SettingsBox::playersChosen);
    connect(m_pMoveTime, chosen, this, [this](int i) { timeChosen(true, nuvik::timesPerMove()[i].seconds); });
    connect(m_pGameTime, chosen, this,
            [this](int i) { timeChosen(false, nuvik::timesPerGame()[i].seconds); });
}

void SettingsBox::addEngineRow() {
    m_pEngine->setObjectName("engine");
    auto* const manager = new QToolButton;
    manager->setIcon(nuvik::icon("engine"));
    manager->setToolTip(tr("Select game's engine"));
    connect(manager, &QToolButton::clicked, this, &SettingsBox::engineManagerWanted);
    m_pEngineRow = new QWidget;
    auto* const row = new QHBoxLayout(m_pEngineRow);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(2);
    row->addWidget(m_pEngine, 1);
    row->addWidget(manager);
    m_pRows->addRow(tr("Engine:"), m_pEngineRow);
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
    setState(m_pEngineRow, states[control_ENGINE]);
    setState(m_pScore, states[control_SUMMARY]);
    setState(m_pClear, states[control_CLEAR_SUMMARY]);
    for (QWidget* const selector :
         std::initializer_list<QWidget*>{m_pLevel, m_pPlayers, m_pMoveTime, m_pGameTime, m_pEngineRow})
        m_pRows->labelForField(selector)->setHidden(selector->isHidden());
    auto const* const choices = static_cast<QStandardItemModel*>(m_pPlayers->model());
    choices->item(TWO_COMPUTERS)->setEnabled(states[control_TWO_COMPUTERS].enabled);

    refreshLevels();
    refreshTimes();
    refreshPlayers();
    refreshEngines();
    if (m_scored != nuvik::Variant(*m_base.m_pGame)) refreshScore();
}

void SettingsBox::refreshEngines() {
    std::vector<ExternalEngine*> const choices = nuvik::engineChoices(*m_base.m_pGame);
    QStringList names;
    for (ExternalEngine const* const engine : choices)
        names << text(engine ? engine->m_name : program().m_name);
    fill(m_pEngine, names);
    for (int i = 0; i < names.size(); ++i)
        m_pEngine->setItemData(i, choices[i] ? tr("External Engine") : tr("Default min-max search enigne"),
                               Qt::ToolTipRole);
    if (m_pEngine->view()->isVisible()) return; // the person is choosing
    select(m_pEngine, int(std::ranges::find(choices, m_base.m_pGame->externalEngine()) - choices.begin()));
}

void SettingsBox::refreshPlayers() {
    bool const isMatch = m_isMatchPlanned || m_base.m_engine.isMatch();
    select(m_pPlayers, isMatch ? TWO_COMPUTERS : m_base.playersChoice());
}

void SettingsBox::refreshTimes() {
    select(m_pMoveTime, nuvik::getIndexForMoveTime());
    select(m_pGameTime, nuvik::getIndexForGameTime());
}

void SettingsBox::refreshLevels() {
    BaseGame const& game = *m_base.m_pGame;
    int const count = game.levelCount();
    QStringList levels;
    for (int i = 0; i < count; ++i) levels << text(nuvik::getLevelTitle(game, i));
    fill(m_pLevel, levels);
    XEngine const& engine = m_base.m_engine;
    STONE const toMove = engine.m_busy ? engine.m_computerSide : engine.m_sideToMove;
    int const level = engine.isMatch() ? m_base.m_pBoard->m_players[toMove].level : game.m_computerLevel;
    select(m_pLevel, std::min(level, count - 1));
}

void SettingsBox::refreshScore() {
    m_scored = *m_base.m_pGame;
    nuvik::GameSummary const score = nuvik::getGameSummary(*m_base.m_pGame);
    int const numbers[] = {score.nGames, score.xWin, score.oWin, score.mWin, score.cWin};
    for (size_t i = 0; i < m_scores.size(); ++i) m_scores[i]->setText(QString("<b>%1</b>").arg(numbers[i]));
}

void SettingsBox::levelChosen(int index) {
    if (!m_base.m_engine.m_busy) m_base.m_pGame->setLevel(index);
    refreshLevels(); // the game may have refused it
}

void SettingsBox::engineChosen(int index) {
    MyEnv::pMe->setIndexForEngine(index);
    refreshEngines(); // it may have been refused
    refreshLevels();
}

void SettingsBox::timeChosen(bool perMove, int seconds) {
    if (!m_base.m_engine.m_busy) m_base.setTime(perMove, seconds);
    refreshTimes(); // it may have been refused
}

void SettingsBox::playersChosen(int index) {
    if (m_base.m_engine.m_busy) return refreshPlayers();
    if (index == TWO_COMPUTERS) return emit matchWanted();
    if (m_base.m_mode == mode_NEW_GAME) m_base.m_engine.startNewGame();
    constexpr MSGCode COMMANDS[] = {msg_YOU_PARTNER, msg_YOU_COMPUTER, msg_COMPUTER_YOU};
    m_base.onCommand(COMMANDS[index]);
}

void SettingsBox::clearScore() {
    if (!mylb::askBeforeLoss(L"Clear ?")) return;
    nuvik::clearGameSummary(*m_base.m_pGame);
    refreshScore();
}
