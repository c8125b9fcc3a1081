#include "app/start/look.h"

#include "base/color.h"
#include "base/style.h"
#include "paint/surface/qtgraphics.h"

#include <QApplication>
#include <QIcon>
#include <QPainter>
#include <QProxyStyle>
#include <QStyleOption>
#include <QWidget>
#include <map>

namespace {

std::map<QStyle::StandardPixmap, char const*> const ICONS{
    {QStyle::SP_DialogOkButton, "yes"},
    {QStyle::SP_DialogYesButton, "yes"},
    {QStyle::SP_DialogCancelButton, "cancel"},
    {QStyle::SP_DialogNoButton, "cancel"},
    {QStyle::SP_DialogApplyButton, "apply"},
    {QStyle::SP_DialogCloseButton, "exit"},
    {QStyle::SP_DialogOpenButton, "open"},
    {QStyle::SP_DialogSaveButton, "save"},
    {QStyle::SP_MessageBoxInformation, "information"},
    {QStyle::SP_MessageBoxQuestion, "help"},
    {QStyle::SP_MessageBoxWarning, "warning"},
    {QStyle::SP_MessageBoxCritical, "warning"},
};

class HouseStyle : public QProxyStyle {
public:
    int styleHint(StyleHint hint, QStyleOption const* option, QWidget const* widget,
                  QStyleHintReturn* answer) const override {
        if (hint == SH_DialogButtonBox_ButtonsHaveIcons) return true;
        return QProxyStyle::styleHint(hint, option, widget, answer);
    }

    // A menu and a box to tick are outlined in a shade of the window's colour, which at night can't be seen.
    void drawPrimitive(PrimitiveElement element, QStyleOption const* option, QPainter* painter,
                       QWidget const* widget) const override {
        if (element == PE_PanelMenu && g_curStyle->isDark()) {
            QProxyStyle::drawPrimitive(element, option, painter, widget);
            painter->setPen(option->palette.color(QPalette::Disabled, QPalette::Text));
            return painter->drawRect(option->rect.adjusted(0, 0, -1, -1));
        }
        auto const* const button = qstyleoption_cast<QStyleOptionButton const*>(option);
        bool const isBox = element == PE_IndicatorCheckBox || element == PE_IndicatorRadioButton;
        if (!button || !isBox || !g_curStyle->isDark())
            return QProxyStyle::drawPrimitive(element, option, painter, widget);
        QStyleOptionButton outlined = *button;
        outlined.palette.setColor(QPalette::Window, button->palette.color(QPalette::Text).darker(130));
        QProxyStyle::drawPrimitive(element, &outlined, painter, widget);
    }

    QIcon standardIcon(StandardPixmap kind, QStyleOption const* option,
                       QWidget const* widget) const override {
        auto const own = ICONS.find(kind);
        if (own == ICONS.end()) return QProxyStyle::standardIcon(kind, option, widget);
        return nuvik::icon(own->second);
    }
};

// The styles of the systems paint their controls in colours of their own, whatever the palette says.
bool takesPalette() {
    auto const* const house = dynamic_cast<QProxyStyle const*>(QApplication::style());
    return house && house->baseStyle()->objectName() == "fusion";
}

} // namespace

QIcon nuvik::icon(QString const& name) { return QIcon(":/images/" + name + ".png"); }

void nuvik::startLook() {
    QCoreApplication::setAttribute(Qt::AA_DisableWindowContextHelpButton);
    QApplication::setStyle(new HouseStyle);
}

QPalette nuvik::schemePalette() {
    constexpr mylb::BaseRGB BLACK{}, SELECTED{52, 110, 180};
    constexpr double BUTTON = 0.06, FIELD = 0.35, DISABLED = 0.42, PLACEHOLDER = 0.55;
    mylb::BaseRGB const card = mylb::meanColor(g_curStyle->card);
    auto const ink = [&](double share) { return toQColor(mylb::mix(card, g_curStyle->textColor, share)); };
    QPalette palette(ink(BUTTON), ink(0));
    palette.setColor(QPalette::Base, toQColor(mylb::mix(card, BLACK, FIELD)));
    palette.setColor(QPalette::AlternateBase, ink(0));
    palette.setColor(QPalette::Highlight, toQColor(SELECTED));
    palette.setColor(QPalette::Link, toQColor(g_curStyle->linkColor));
    for (auto const role :
         {QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::HighlightedText}) {
        palette.setColor(role, ink(1));
        palette.setColor(QPalette::Disabled, role, ink(DISABLED));
    }
    palette.setColor(QPalette::Disabled, QPalette::Light, ink(0)); // else a grey text is embossed
    palette.setColor(QPalette::PlaceholderText, ink(PLACEHOLDER));
    return palette;
}

void nuvik::followScheme() {
    static bool isDark = false;
    if (isDark == g_curStyle->isDark() || !takesPalette()) return;
    isDark = !isDark;
    QApplication::setPalette(isDark ? schemePalette() : QPalette()); // an empty one: the system's
    // A style sheet keeps the colours that it found.
    for (QWidget* const widget : QApplication::allWidgets())
        if (QString const sheet = widget->styleSheet(); !sheet.isEmpty()) widget->setStyleSheet(sheet);
}
