#include "app/widgets/prompt.h"

#include "base/color.h"
#include "base/style.h"
#include "paint/surface/qtgraphics.h"

#include <QPainter>

namespace {

constexpr int PADDING = 4, SMALLEST_POINTS = 7;

} // namespace

void PromptLabel::setPrompt(QString const& text, Kind kind) {
    m_text = text;
    m_kind = kind;
    update();
}

int PromptLabel::rowHeight() const { return fontMetrics().height() + 3 * PADDING; }

// A pill in the middle of the row. A refusal has a sign, for those who can't tell it by its colour.
void PromptLabel::paintEvent(QPaintEvent*) {
    if (m_text.isEmpty()) return;
    QString const words = m_kind == REFUSAL ? QString("\u00d7  ") + m_text : m_text;
    int const height = rowHeight() - PADDING;
    QFont letters = font();
    letters.setBold(true);
    auto const needed = [&] { return QFontMetrics(letters).horizontalAdvance(words) + height; };
    while (needed() > width() && letters.pointSize() > SMALLEST_POINTS)
        letters.setPointSize(letters.pointSize() - 1);
    int const wide = std::min(needed(), width());
    QRect const pill((width() - wide) / 2, 0, wide, height);

    mylb::BaseRGB const color = m_kind == REFUSAL ? g_curStyle->refusal : g_curStyle->hintLine;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(toQColor(color));
    painter.drawRoundedRect(pill, height / 2., height / 2.);
    painter.setFont(letters);
    painter.setPen(toQColor(mylb::readableOn(color, mylb::meanColor(g_curStyle->card))));
    painter.drawText(pill, Qt::AlignCenter | Qt::TextWordWrap, words);
}
