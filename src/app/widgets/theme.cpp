#include "app/widgets/theme.h"

#include "app/start/look.h"
#include "base/style.h"

#include <QLineEdit>
#include <QPlainTextEdit>
#include <QSettings>
#include <QTableView>
#include <iterator>

namespace {

struct Theme {
    QColor text, window, selected;
    QColor titles, titleText; // of a table
    QColor pageText;
};

// "White" is the theme of every window until a person chooses another, so at night it goes with the board.
Theme plainTheme() {
    if (!g_curStyle->isDark())
        return {Qt::black, Qt::white, Qt::lightGray, Qt::darkGray, Qt::black, Qt::black};
    QPalette const night = nuvik::schemePalette();
    QColor const text = night.color(QPalette::Text);
    return {text,
            night.color(QPalette::Base),
            night.color(QPalette::Highlight),
            night.color(QPalette::Button),
            text,
            text};
}

Theme const COLOURED[] = {
    {Qt::yellow, Qt::darkRed, Qt::white, Qt::red, Qt::white, {255, 255, 127}},   // Red
    {Qt::white, Qt::darkGreen, Qt::darkCyan, Qt::yellow, Qt::black, Qt::yellow}, // Green
    {Qt::yellow, Qt::darkBlue, Qt::darkCyan, Qt::blue, Qt::white, Qt::yellow},   // Blue
    {Qt::white, Qt::black, Qt::darkMagenta, {139, 0, 0}, Qt::white, Qt::white},  // Dark
};
constexpr int THEMES_TOTAL = 1 + std::size(COLOURED);

Theme themeAt(int index) { return index ? COLOURED[index - 1] : plainTheme(); }

void setColours(QWidget* widget, QPalette::ColorRole behind, Theme const& theme) {
    constexpr int HALF = 128;
    QColor placeholder = theme.text;
    placeholder.setAlpha(HALF);
    QPalette palette = widget->palette();
    palette.setBrush(QPalette::Text, theme.text);
    palette.setBrush(QPalette::PlaceholderText, placeholder);
    palette.setBrush(behind, theme.window);
    widget->setPalette(palette);
}

} // namespace

void MyThemeManager::setIndex(int index) {
    if (index >= 0 && index < THEMES_TOTAL) m_index = index;
}

void MyThemeManager::switchTheme() { m_index = (m_index + 1) % THEMES_TOTAL; }

void MyThemeManager::readSettings(QSettings& settings) { setIndex(settings.value("theme", 0).toInt()); }
void MyThemeManager::writeSettings(QSettings& settings) const { settings.setValue("theme", m_index); }

QToolButton* MyThemeManager::createToolButton(QWidget* parent) {
    auto* const button = new QToolButton(parent);
    button->setIcon(nuvik::icon("theme"));
    button->setToolTip(QToolButton::tr("Change Theme"));
    return button;
}

void MyThemeManager::apply(QWidget* widget) const {
    setColours(widget, QPalette::Window, themeAt(m_index));
    widget->setAutoFillBackground(true);
}

void MyThemeManager::apply(QPlainTextEdit* edit) const { setColours(edit, QPalette::Base, themeAt(m_index)); }

void MyThemeManager::apply(QLineEdit* edit) const { setColours(edit, QPalette::Base, themeAt(m_index)); }

void MyThemeManager::apply(QTableView* table) const {
    Theme const theme = themeAt(m_index);
    table->setStyleSheet(QString("QHeaderView::section { background-color: %1; color: %2 }"
                                 "QTableView { background: %3 }")
                             .arg(theme.titles.name(), theme.titleText.name(), theme.window.name()));
}

mylb::BaseRGB MyThemeManager::getTextColor() const {
    QColor const text = themeAt(m_index).pageText;
    return {uint8_t(text.red()), uint8_t(text.green()), uint8_t(text.blue())};
}

QColor MyThemeManager::getGridBackground() const { return themeAt(m_index).window; }
QColor MyThemeManager::getGridForeground() const { return themeAt(m_index).text; }
QColor MyThemeManager::getGridSelectedBackground() const { return themeAt(m_index).selected; }
QColor MyThemeManager::getGridHeaderBackground() const { return themeAt(m_index).titles; }
QColor MyThemeManager::getGridHeaderForeground() const { return themeAt(m_index).titleText; }
