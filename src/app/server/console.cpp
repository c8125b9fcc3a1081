#include "app/server/console.h"

#include "app/widgets/lineedit.h"
#include "app/widgets/theme.h"
#include "online/client.h"

#include <QBoxLayout>
#include <QFontDatabase>
#include <QKeyEvent>
#include <QPlainTextEdit>
#include <QScrollBar>

namespace {

constexpr int LONGEST_ROW = 1000; // a longer line is shown as several: laying it out would hold up the window

// Keeps a password off the screen and out of the history.
class CommandLine : public MyLineEdit {
public:
    explicit CommandLine(MyFICSClient& client)
        : m_client(client) {
        connect(this, &QLineEdit::textChanged, this, [this](QString const& command) {
            setEchoMode(MyFICSClient::isSecret(command) && command.trimmed().contains(' ') ? Password
                                                                                           : Normal);
        });
    }

protected:
    void keyPressEvent(QKeyEvent* event) override {
        if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)
            return MyLineEdit::keyPressEvent(event);
        QString const command = text();
        if (command.trimmed().isEmpty()) return;
        if (!MyFICSClient::isSecret(command)) MyLineEdit::keyPressEvent(event);
        event->accept();
        setText({}); // unlike clear, it can't be undone
        m_client.sendTyped(command);
    }

private:
    MyFICSClient& m_client;
};

} // namespace

ServerConsole::ServerConsole(MyFICSClient& client)
    : m_pText(new QPlainTextEdit)
    , m_pLine(new CommandLine(client)) {
    m_pText->setReadOnly(true);
    m_pText->setMaximumBlockCount(LINES_KEPT);
    m_pText->setFont(QFontDatabase::systemFont(QFontDatabase::FixedFont));
    m_pLine->setPlaceholderText(tr("A command for the server, such as \"help\" or \"say Good luck\""));
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(m_pText);
    layout->addWidget(m_pLine);
    QScrollBar* const bar = m_pText->verticalScrollBar();
    connect(bar, &QScrollBar::actionTriggered, this,
            [this, bar] { m_showsNewest = bar->sliderPosition() >= bar->maximum(); });
    connect(bar, &QScrollBar::rangeChanged, this, &ServerConsole::showNewest, Qt::QueuedConnection);
    connect(&client, &MyFICSClient::said, this, &ServerConsole::append);
    connect(&client, &MyFICSClient::loggedIn, this, [this] { m_pLine->setEnabled(true); });
    connect(&client, &MyFICSClient::loggedOut, this, [this] { m_pLine->setEnabled(false); });
}

void ServerConsole::applyTheme(MyThemeManager const& theme) {
    theme.apply(m_pText);
    theme.apply(m_pLine);
}

void ServerConsole::startTyping() {
    m_showsNewest = true;
    for (bool const measuresAgain : {true, false}) // what came while it was hidden has stretched the range
        m_pText->setCenterOnScroll(measuresAgain);
    showNewest();
    m_pLine->setFocus();
}

void ServerConsole::showNewest() {
    QScrollBar* const bar = m_pText->verticalScrollBar();
    if (m_showsNewest) bar->setValue(bar->maximum());
}

void ServerConsole::append(QStringList const& lines) {
    QStringList rows;
    for (QString const& line : lines)
        for (int at = 0; !line.isNull() && (at == 0 || at < line.size()); at += LONGEST_ROW)
            rows += line.mid(at, LONGEST_ROW);
    if (rows.isEmpty()) return;
    m_pText->appendPlainText(rows.join('\n'));
    showNewest();
}
