#include "app/dialogs/players.h"

#include "app/dialogs/input.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "core/game/externalengine.h"
#include "core/game/gameengine.h"
#include "core/play/xbase.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>

players::players(QWidget* parent)
    : QDialog(parent) {
    constexpr int CHARACTERS = 14;
    setWindowTitle(tr("Set players"));
    auto* const grid = new QGridLayout(this);
    grid->setSizeConstraint(QLayout::SetFixedSize);
    grid->addWidget(new QLabel(tr("Engine")), 0, 1);
    grid->addWidget(new QLabel(tr("Level")), 0, 2);
    for (int row : {1, 2}) {
        auto const selector = [&](QString const& name, int column) {
            auto* const box = new QComboBox;
            box->setObjectName(name + QString::number(row));
            box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
            box->setMinimumContentsLength(CHARACTERS);
            grid->addWidget(box, row, column);
            return box;
        };
        grid->addWidget(new QLabel(row == 1 ? tr("1st player") : tr("2nd player")), row, 0);
        Side const side = m_sides[row - 1] = {selector("cboPlayer", 1), selector("cboLevel", 2)};
        connect(side.engine, qOverload<int>(&QComboBox::currentIndexChanged), this, [this, side](int index) {
            if (index >= 0) offerLevels(side);
        });
    }
    grid->setRowMinimumHeight(3, fontMetrics().height() / 2);
    grid->addWidget(nuvik::createButtons(this), 4, 0, 1, 3);
}

void players::start() {
    fill();
    show();
    activateWindow();
}

void players::fill() {
    BaseGame const& game = *XBase::me()->m_pGame;
    m_candidates = findCandidates();
    for (Side const& side : m_sides) {
        side.engine->clear();
        for (Candidate const& candidate : m_candidates) side.engine->addItem(text(candidate.name));
        side.level->setCurrentIndex(std::min(game.m_computerLevel, side.level->count() - 1));
    }
    if (!game.m_engineNames.empty() && m_candidates.size() > 1) m_sides[STONE_O].engine->setCurrentIndex(1);
}

// An outside engine may have more of them than the built-in search.
void players::offerLevels(Side const& side) {
    BaseGame const& game = *XBase::me()->m_pGame;
    bool const isOutside =
        chosen(side).kind == player_COMPUTER2 && ExternalEngine::findByName(&game, chosen(side).name);
    int const count = isOutside && game.m_engineLevelCount ? game.m_engineLevelCount : game.m_levelCount;
    int const before = side.level->currentIndex();
    side.level->clear();
    for (int level = 0; level < count; ++level)
        side.level->addItem(count == game.levelCount() ? text(nuvik::getLevelTitle(game, level))
                                                       : QString::number(level + 1));
    side.level->setCurrentIndex(std::clamp(before, 0, count - 1));
    side.level->setEnabled(chosen(side).takesLevels);
}

std::vector<players::Candidate> players::findCandidates() const {
    BaseGame const& game = *XBase::me()->m_pGame;
    std::vector<Candidate> found;
    if (!game.m_useExternalEngine) found.push_back({player_COMPUTER, program().m_name, true});
    for (GameEngine const* plugIn = game.m_pGameEngines; plugIn; plugIn = plugIn->m_pNext)
        found.push_back({player_COMPUTER2, plugIn->m_name, plugIn->m_takesLevels});
    for (std::wstring const& name : game.m_engineNames)
        if (ExternalEngine const* const engine = ExternalEngine::findByName(&game, name))
            found.push_back({player_COMPUTER2, name, engine->m_needsNoGameTime});
    return found;
}

players::Candidate const& players::chosen(Side const& side) const {
    return m_candidates[side.engine->currentIndex()];
}

void players::accept() {
    XBase& base = *XBase::me();
    std::array<MatchPlayer, 2> match;
    for (STONE const side : {STONE_X, STONE_O}) {
        auto const [kind, name, takesLevels] = chosen(m_sides[side]);
        ExternalEngine const* const engine =
            kind == player_COMPUTER2 ? ExternalEngine::findByName(base.m_pGame, name) : nullptr;
        if (engine && !engine->setBoardSizeAsNeeded()) return;
        match[side] = {kind, name, takesLevels ? m_sides[side].level->currentIndex() : -1};
    }
    base.m_engine.beginMatch(match);
    QDialog::accept();
}

void players::setVisible(bool visible) {
    QDialog::setVisible(visible);
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
}

// The dialog leaves the window free: nobody plays while a position is set up, and engines come and go.
void players::onMove() {
    if (BaseBoard::pMe->m_setupState == setup_EDITING) close();
    if (isVisible() && findCandidates() != m_candidates) fill();
}
