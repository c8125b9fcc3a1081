#include "app/widgets/theme.h"

#include <QLineEdit>
#include <QPlainTextEdit>
#include <QSettings>
#include <QTableView>
#include <iterator>

namespace {

struct Theme {
    Qt::GlobalColor text, window, selected, header;
    char const* headerStyle;
    mylb::BaseRGB pageText;
};

Theme const THEMES[] = {
    // White
    {Qt::black, Qt::white, Qt::lightGray, Qt::darkGray, "background-color:darkGray;color:black", {0, 0, 0}},
    // Red
    {Qt::yellow, Qt::darkRed, Qt::white, Qt::lightGray, "background-color:red;color:white ", {255, 255, 127}},
    // Green
    {Qt::white,
     Qt::darkGreen,
     Qt::darkCyan,
     Qt::lightGray,
     "background-color:yellow;color:black ",
     {255, 255, 0}},
    // Blue
    {Qt::yellow,
     Qt::darkBlue,
     Qt::darkCyan,
     Qt::lightGray,
     "background-color:blue;color:white ",
     {255, 255, 0}},
    // Dark
    {Qt::white,
     Qt::black,
     Qt::darkMagenta,
     Qt::lightGray,
     "background-color:darkred; color:white ",
     {255, 255, 255}},
};
constexpr int THEMES_TOTAL = std::size(THEMES);

void setColours(QWidget* widget, QPalette::ColorRole behind, Qt::GlobalColor colour, Qt::GlobalColor text) {
    QPalette palette = widget->palette();
    palette.setBrush(QPalette::Text, QColor(text));
    palette.setBrush(behind, QColor(colour));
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
    button->setIcon(QIcon(":/images/theme.png"));
    button->setToolTip(QToolButton::tr("Change Theme"));
    return button;
}

void MyThemeManager::apply(QWidget* widget) const {
    setColours(widget, QPalette::Window, THEMES[m_index].window, THEMES[m_index].text);
    widget->setAutoFillBackground(true);
}

void MyThemeManager::apply(QPlainTextEdit* edit) const {
    setColours(edit, QPalette::Base, THEMES[m_index].window, THEMES[m_index].text);
}

void MyThemeManager::apply(QLineEdit* edit) const {
    setColours(edit, QPalette::Base, THEMES[m_index].window, THEMES[m_index].text);
}

void MyThemeManager::apply(QTableView* table) const {
    table->setStyleSheet(QString("QHeaderView::section { %1}").arg(THEMES[m_index].headerStyle));
}

mylb::BaseRGB MyThemeManager::getTextColor() const { return THEMES[m_index].pageText; }

QColor MyThemeManager::getGridBackground() const { return THEMES[m_index].window; }
QColor MyThemeManager::getGridForeground() const { return THEMES[m_index].text; }
QColor MyThemeManager::getGridSelectedBackground() const { return THEMES[m_index].selected; }
QColor MyThemeManager::getGridHeaderBackground() const { return THEMES[m_index].header; }
QColor MyThemeManager::getGridHeaderForeground() const { return Qt::black; }
