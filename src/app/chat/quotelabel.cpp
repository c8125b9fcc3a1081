#include "app/chat/quotelabel.h"

#include "core/game/basegame.h"
#include "store/quotes.h"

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
    clear();
    setToolTip({});
}

void QuoteLabel::showQuote(BaseGame const& game) {
    mylb::MyQuote quote;
    if (!quote.getQuotes(game.m_quoteGameCode < 0 ? int(game.m_gameCode) : game.m_quoteGameCode) &&
        !quote.getQuotes(0))
        return;
    auto const escaped = [](std::wstring const& text) {
        return QString::fromStdWString(text).toHtmlEscaped();
    };
    QString const author = quote.m_author.empty() ? QString() : "<b>" + escaped(quote.m_author) + "</b>: ";
    QString const picture =
        QString("<img align=\"top\" height=%1 src=\":/images/quote.png\"> ").arg(fontMetrics().height());
    setText(picture + author + escaped(quote.m_text));
    setToolTip("<qt>" + author + escaped(quote.m_text));
}
