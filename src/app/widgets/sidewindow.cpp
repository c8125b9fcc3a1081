#include "app/widgets/sidewindow.h"

#include "app/start/look.h"
#include "app/start/qtappl.h"

#include <QBoxLayout>
#include <QEvent>
#include <QScreen>
#include <QSettings>

SideWindow::SideWindow(QWidget* parent, char const* settingsGroup)
    : QDialog(parent)
    , m_group(settingsGroup)
    , m_pBody(new QVBoxLayout(this))
    , m_pRow(new QHBoxLayout)
    , m_pThemeButton(MyThemeManager::createToolButton(this)) {
    m_pBody->addLayout(m_pRow);
    m_pRow->addWidget(m_pThemeButton);
    m_pRow->addStretch();
    connect(m_pThemeButton, &QToolButton::clicked, this, [this] {
        m_theme.switchTheme();
        applyTheme();
    });
    m_pCloseButton = addButton("exit", "Close", [this] { close(); });
    closeButton().setShortcut(QKeySequence::Close);
}

QToolButton* SideWindow::addButton(char const* icon, char const* tip, std::function<void()> const& onClick) {
    auto* const button = new QToolButton;
    button->setIcon(nuvik::icon(icon));
    button->setToolTip(tr(tip));
    connect(button, &QToolButton::clicked, this, onClick);
    insertInRow(m_buttons++, button);
    return button;
}

void SideWindow::addToRow(QWidget* widget) { insertInRow(m_pRow->indexOf(m_pThemeButton), widget); }

// Tab goes through the row as it reads, not as it was made.
void SideWindow::insertInRow(int index, QWidget* widget) {
    m_pRow->insertWidget(index, widget);
    for (int i = 0; i < m_pRow->indexOf(m_pThemeButton); ++i)
        setTabOrder(m_pRow->itemAt(i)->widget(), m_pRow->itemAt(i + 1)->widget());
}

void SideWindow::present(QString const& title) {
    applyTheme();
    setWindowTitle(title);
    setWindowState(windowState() & ~Qt::WindowMinimized);
    show();
    raise();
    activateWindow();
}

void SideWindow::changeEvent(QEvent* event) {
    QDialog::changeEvent(event);
    if (event->type() == QEvent::PaletteChange && isVisible()) applyTheme(); // day or night has come
}

// On its right. Where the screen is too narrow for that, it covers the panel rather than the board.
void SideWindow::standBesideMainWindow(int narrowest) {
    if (testAttribute(Qt::WA_Moved)) return;
    QRect const frame = parentWidget()->frameGeometry();
    int const edge = parentWidget()->screen()->availableGeometry().right();
    narrowest = std::max(narrowest, minimumSizeHint().width());
    resize(std::clamp(edge - frame.right(), narrowest, std::max(width(), narrowest)), height());
    move(std::min(frame.right(), edge - width()) + 1, frame.top());
}

void SideWindow::readSettings(QSettings& settings) {
    settings.beginGroup(m_group);
    QPoint const place = settings.value("pos").toPoint();
    QSize const size = settings.value("size").toSize();
    if (settings.contains("pos") && mylb::MyQTAppl::isGoodPositionOnDesktop(place.x())) {
        move(place);
        if (!size.isEmpty()) resize(size);
    }
    m_theme.readSettings(settings);
    readOwnSettings(settings);
    settings.endGroup();
}

void SideWindow::writeSettings(QSettings& settings) const {
    settings.beginGroup(m_group);
    if (testAttribute(Qt::WA_WState_Created)) { // one that was never shown has no place yet
        settings.setValue("pos", pos());
        settings.setValue("size", size());
    }
    m_theme.writeSettings(settings);
    writeOwnSettings(settings);
    settings.endGroup();
}
