#include "app/chat/quotelabel.h"

#include "app/start/qtext.h"
#include "core/game/basegame.h"
#include "store/quotes.h"

#include <QTextDocument>
#include <cmath>

constexpr int SECONDS_PER_QUOTE = 20;

QuoteLabel::QuoteLabel(QWidget* parent)
    : QLabel(parent) {
    setObjectName("quote");
    setTextFormat(Qt::RichText);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
}

void QuoteLabel::onIdleSecond(BaseGame const& game) {
    if (!game.m_computerMayMove || ++m_idleSeconds < SECONDS_PER_QUOTE) return;
    m_idleSeconds = 0;
    showQuote(game);
}

void QuoteLabel::forget() {
    m_idleSeconds = 0;
    m_words.clear();
    clear();
    setToolTip({});
}

void QuoteLabel::showQuote(BaseGame const& game) {
    mylb::MyQuote quote;
    if (!quote.getQuotes(game.m_quoteGameCode < 0 ? int(game.m_gameCode) : game.m_quoteGameCode) &&
        !quote.getQuotes(0))
        return;
    QString const author =
        quote.m_author.empty() ? QString() : "<b>" + ::text(quote.m_author).toHtmlEscaped() + "</b>:&nbsp;";
    m_head = QString("<img align=\"top\" height=%1 src=\":/images/quote.png\">&nbsp;")
                 .arg(fontMetrics().height()) +
             author;
    m_words = ::text(quote.m_text);
    fit();
    setToolTip("<qt>" + author + m_words.toHtmlEscaped());
}

// A saying that is too long for the window ends in dots, and its tool tip is whole.
void QuoteLabel::fit() {
    if (m_words.isEmpty()) return;
    QTextDocument head;
    head.setDefaultFont(font());
    head.setDocumentMargin(0);
    head.setHtml(m_head);
    int const room = width() - int(std::ceil(head.idealWidth()));
    setText(m_head + fontMetrics().elidedText(m_words, Qt::ElideRight, room).toHtmlEscaped());
}

void QuoteLabel::resizeEvent(QResizeEvent* event) {
    QLabel::resizeEvent(event);
    fit();
}
