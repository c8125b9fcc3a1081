#include "app/chat/talkwindow.h"

#include "app/start/qtext.h"
#include "core/play/env.h"
#include "talk/answer.h"
#include "talk/talkengine.h"

#include <QScrollBar>
#include <QTextBlock>
#include <QTextBrowser>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr QSize FIRST_SIZE(400, 520), LEAST_SIZE(260, 200);
constexpr int ENTRIES_KEPT = 500, GAP = 8;

} // namespace

MyTalk::MyTalk(QWidget* parent)
    : SideWindow(parent, "talk")
    , m_pConversation(new QTextBrowser)
    , m_pInput(new MyLineEdit(this)) {
    addButton("list", "History", [this] { m_pInput->showHistory(); });
    m_pConversation->setOpenLinks(false);
    m_pConversation->document()->setMaximumBlockCount(ENTRIES_KEPT);
    m_pConversation->document()->setDocumentMargin(GAP);
    connect(m_pConversation, &QTextBrowser::anchorClicked, this,
            [this](QUrl const& link) { emit helpWanted(link.path()); });
    m_pInput->setPlaceholderText(tr("A move, a question, or \"help\""));
    body().addWidget(m_pConversation, 1);
    body().addWidget(m_pInput);
    setMinimumSize(LEAST_SIZE);
    resize(FIRST_SIZE);
}

void MyTalk::start() {
    standBesideMainWindow();
    present(tr("Talk"));
    m_pInput->setFocus();
    if (MyTalkEngine::me && !std::exchange(m_hasGreeted, true)) reply(MyTalkEngine::me->greeting());
}

void MyTalk::applyTheme() {
    m_theme.apply(m_pInput);
    m_pConversation->setPalette(m_pInput->palette());
}

void MyTalk::onKey(int key) {
    if (key != Qt::Key_Return) return;
    QString const line = m_pInput->text().remove(QChar(chat::HELP_LINK)).trimmed();
    m_pInput->clear();
    if (line.isEmpty()) return;
    addEntry(tr("You"), line);
    reply(nuvik::talk(line.toStdWString()));
}

void MyTalk::reply(std::wstring const& answer) {
    addText(answer);
    speak(answer);
}

void MyTalk::speak(std::wstring answer) {
    std::erase(answer, chat::HELP_LINK);
    std::ranges::replace(answer, chat::NEW_LINE, L'\n');
    if (MyEnv::pMe) MyEnv::pMe->say(answer, false);
}

void MyTalk::addText(std::wstring const& answer) { addEntry(text(chat::BOT_NAME), text(answer)); }

// Nothing is read as markup. A long entry is shown from its beginning.
void MyTalk::addEntry(QString const& speaker, QString const& text) {
    QTextCursor cursor(m_pConversation->document());
    cursor.movePosition(QTextCursor::End);
    QTextBlockFormat apart;
    apart.setTopMargin(GAP);
    if (!m_pConversation->document()->isEmpty()) cursor.insertBlock(apart);

    QTextCharFormat bold;
    bold.setFontWeight(QFont::Bold);
    cursor.insertText(speaker + ": ", bold);
    bool isLink = false;
    for (QString const& part : text.split(QChar(chat::HELP_LINK))) {
        QTextCharFormat format;
        format.setAnchor(isLink);
        format.setFontUnderline(isLink);
        if (isLink) format.setAnchorHref(QUrl::toPercentEncoding(part));
        cursor.insertText(part, format);
        isLink = !isLink;
    }

    QScrollBar& bar = *m_pConversation->verticalScrollBar();
    cursor.movePosition(QTextCursor::StartOfBlock);
    bar.setValue(bar.value() + m_pConversation->cursorRect(cursor).top() - GAP);
}
