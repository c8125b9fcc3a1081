#include "app/start/look.h"

#include <QApplication>
#include <QIcon>
#include <QProxyStyle>
#include <map>

namespace {

std::map<QStyle::StandardPixmap, char const*> const BUTTON_ICONS{
    {QStyle::SP_DialogOkButton, "yes"},        {QStyle::SP_DialogYesButton, "yes"},
    {QStyle::SP_DialogCancelButton, "cancel"}, {QStyle::SP_DialogNoButton, "cancel"},
    {QStyle::SP_DialogApplyButton, "apply"},   {QStyle::SP_DialogCloseButton, "exit"},
    {QStyle::SP_DialogOpenButton, "open"},     {QStyle::SP_DialogSaveButton, "save"},
};

class HouseStyle : public QProxyStyle {
public:
    int styleHint(StyleHint hint, QStyleOption const* option, QWidget const* widget,
                  QStyleHintReturn* answer) const override {
        if (hint == SH_DialogButtonBox_ButtonsHaveIcons) return true;
        return QProxyStyle::styleHint(hint, option, widget, answer);
    }

    QIcon standardIcon(StandardPixmap kind, QStyleOption const* option,
                       QWidget const* widget) const override {
        auto const own = BUTTON_ICONS.find(kind);
        if (own == BUTTON_ICONS.end()) return QProxyStyle::standardIcon(kind, option, widget);
        return QIcon(QString(":/images/%1.png").arg(own->second));
    }
};

} // namespace

void nuvik::startLook() {
    QCoreApplication::setAttribute(Qt::AA_DisableWindowContextHelpButton);
    QApplication::setStyle(new HouseStyle);
}
