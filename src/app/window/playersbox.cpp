#include "app/window/playersbox.h"

#include "app/start/qtext.h"
#include "app/widgets/clickablelabel.h"
#include "app/widgets/stonewidget.h"
#include "base/messages.h"
#include "core/play/moveworth.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"

#include <QHBoxLayout>
#include <QStyle>
#include <QVariant>

namespace {

constexpr int STONE_SIZE = 30;

QString clockText(int seconds) {
    return QString::asprintf("%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

} // namespace

PlayersBox::PlayersBox(XBase& base, QWidget* parent)
    : QWidget(parent)
    , m_base(base) {
    setStyleSheet(
        "QFrame#player { border-radius: 6px; border: 1px solid transparent; }"
        "QFrame#player[toMove=true] { background: palette(base); border-color: palette(highlight); }"
        "QLabel#clock { background: #17191c; color: white; border-radius: 4px; padding: 2px 8px; }");
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(2);
    for (STONE const side : {STONE_X, STONE_O}) {
        Player& player = m_players[side];
        player = {new QFrame, new ClickableLabel, new QLabel, new StoneWidget(side, nullptr)};
        player.frame->setObjectName("player");
        player.name->setTextFormat(Qt::RichText);
        player.name->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
        player.clock->setObjectName("clock");
        player.clock->setAlignment(Qt::AlignCenter);
        player.stone->setFixedSize(STONE_SIZE, STONE_SIZE);

        auto* const row = new QHBoxLayout(player.frame);
        row->setContentsMargins(6, 2, 6, 2);
        row->addWidget(player.stone);
        row->addWidget(player.name, 1);
        row->addWidget(player.clock);
        layout->addWidget(player.frame);
        connect(player.name, &ClickableLabel::clicked, this, [this, side] { emit nameClicked(side); });
    }
}

void PlayersBox::refresh(ControlStates const& states) {
    update(); // the pieces are those of the game and the colour scheme
    XEngine const& engine = m_base.m_engine;
    BaseBoard const& board = *m_base.m_pBoard;
    bool const isSetup = board.m_setupState == setup_EDITING;
    STONE const toMove = engine.m_busy ? engine.m_computerSide : board.sideToMove();
    STONE const stronger = strongerSide();
    for (STONE const side : {STONE_X, STONE_O}) {
        Player const& player = m_players[side];
        bool const isToMove = side == toMove && (isSetup || !m_base.m_pGame->m_isEnded);
        QString name = text(nameOf(side)).toHtmlEscaped();
        if (isToMove) name = "<b>" + name + "</b>";
        if (side == stronger) name += "&nbsp;&nbsp;<img src=\":/images/star.png\">";
        player.name->setText(name);
        player.name->setToolTip(side == stronger ? tr("Has stronger position") : QString());
        player.clock->setText(clockOf(side));
        player.clock->setToolTip(text(mylb::getMessage(nuvik::isOnServer() ? msg_TIME_LEFT : msg_GAME_TIME)));
        player.clock->setVisible(states[control_CLOCKS].visible);
        player.stone->update(); // each game has its own pieces

        if (player.frame->property("toMove") == isToMove) continue;
        player.frame->setProperty("toMove", isToMove);
        player.frame->style()->polish(player.frame); // by the style sheet
    }
}

std::wstring PlayersBox::nameOf(STONE side) const {
    if (nuvik::isOnServer()) return MyNetClient::m_pNetClient->getPlayersName(side);
    BaseBoard const& board = *m_base.m_pBoard;
    if (board.isManPlaying())
        return board.m_players[side].kind == player_MAN ? board.getPlayerName(side) : L"Computer";
    int const level = board.m_players[side].level;
    return board.getPlayerName(side) + (level < 0 ? L"" : L"(" + std::to_wstring(level + 1) + L")");
}

QString PlayersBox::clockOf(STONE side) const {
    BaseGame const& game = *m_base.m_pGame;
    int const used = int(game.m_usedTime[side]);
    if (int const allowed = int(game.m_timeAllowance[side]); allowed > 0)
        return clockText(used) + QString("<br><span style=\"color:red\">%1</span>").arg(allowed - used);
    if (game.m_gameTimeLimit < 1 || nuvik::isOnServer()) return clockText(used);
    int const left = std::max(int(game.m_gameTimeLimit) - used, 0);
    char const* const colour = left < 61 ? "red" : left < 121 ? "yellow" : "limegreen";
    return clockText(used) + QString("<br><span style=\"color:%1\">%2</span>").arg(colour, clockText(left));
}

// By the value of the last move; free: neither side.
STONE PlayersBox::strongerSide() const {
    XEngine const& engine = m_base.m_engine;
    if (!engine.m_moveNumber || !m_base.m_pGame->m_showStrongerSide || nuvik::isOnServer()) return STONE_FREE;
    int const last = engine.m_moveNumber - 1;
    STONE const mover = engine.m_history[last].side;
    double const worth = nuvik::worthOfMove(engine, last);
    return worth == 0 ? STONE_FREE : worth > 0 ? mover : otherSide(mover);
}
