#include "talk/optionwords.h"

#include "talk/commands.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"

#include <QRegularExpression>
#include <QStringList>

using std::wstring;

namespace chat {

namespace {

bool isChosen(MenuItem const& choice, QString const& words) {
    if (choice.m_code == msg_BACK || choice.m_code == msg_CANCEL) return false;
    static QRegularExpression const off(R"(\b(no|none|not|off|without|disable|never|don\W?t|stop)\b)"),
        on(R"(\b(yes|on|with|again|enable|allow)\b)"), blank(R"([\s,;:!?]+|\.(?!\d))");
    if (choice.m_code == msg_YES) return words.contains(on) && !words.contains(off);
    QString const label = QString::fromStdWString(choice.m_label).toLower();
    if (choice.m_code == msg_NO || label == "none") return words.contains(off);
    if (label == "0" && words.contains(off)) return true;
    for (QString const& word : words.split(blank, Qt::SkipEmptyParts)) {
        int const number = numberCalled(word);
        if (word == label || (number > 0 && label == QString::number(number))) return true;
    }
    return false;
}

// Nothing: none is named, or more than one.
MenuItem* choiceNamed(MyMenuP const& menu, QString const& words) {
    MenuItem* chosen = nullptr;
    for (auto const& choice : menu.m_items) {
        if (choice->m_pSubmenu || !isChosen(*choice, words)) continue;
        if (chosen) return nullptr;
        chosen = choice.get();
    }
    return chosen;
}

} // namespace

wstring chooseOption(wstring const& titleAndWords) {
    MyMenuP* const menu = game().getGameMenu();
    if (!menu) return {};
    game().setGameMenu();
    QString const typed = QString::fromStdWString(titleAndWords).toLower();
    MenuItem* choice = choiceNamed(*menu, typed); // some choices stand in the game's menu itself
    wstring title;
    for (auto const& option : menu->m_items) {
        QString const label = QString::fromStdWString(option->m_label).toLower();
        if (!option->m_pSubmenu || label.isEmpty() || !typed.startsWith(label)) continue;
        choice = choiceNamed(*option->m_pSubmenu, typed.mid(label.size()));
        title = option->m_label + L": ";
    }
    if (!choice) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (!choice->m_visible) return L"This board has no room for that. Choose less, or say \"Bigger board\".";
    base().m_engine.interrupt();
    game().onCommand(choice->m_code, choice);
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    return L"Done. " + title + choice->m_label + L'.';
}

} // namespace chat
