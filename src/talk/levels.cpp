#include "talk/levels.h"

#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "core/kinds/puzzlegame.h"
#include "core/play/missingengine.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/minefacts.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"
#include "talk/settingwords.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr int MANY_LEVELS = 100; // a larger number is a rating

// The items of a puzzle's own menu that choose its level, the easiest first; none: it has no levels.
std::vector<MenuItem*> levelItems(BaseGame& puzzle) {
    MyMenuP* const menu = puzzle.getGameMenu();
    MenuItem const* const levels = menu ? menu->getItemByCode(msg_MENU_LEVEL) : nullptr;
    std::vector<MenuItem*> items;
    if (!levels) return items;
    puzzle.setGameMenu();
    for (auto const& item : levels->m_pSubmenu->m_items)
        if (item->m_code != msg_BACK && item->m_code != msg_CANCEL) items.push_back(item.get());
    return items;
}

// Sokoban has no levels to choose, but goes from one to the next. Null: the puzzle doesn't.
MenuItem* stepItem(BaseGame& puzzle, wstring const& wanted) {
    MyMenuP* const menu = puzzle.getGameMenu();
    MSGCode const code = wanted.starts_with(L'+') ? msg_NEXT : wanted.starts_with(L'-') ? msg_PREV : msg_NONE;
    if (!menu || code == msg_NONE) return nullptr;
    for (auto const& item : menu->m_items)
        if (MenuItem* const step = item->m_pSubmenu ? item->m_pSubmenu->getItemByCode(code) : nullptr)
            return step;
    return nullptr;
}

bool isStep(wstring const& wanted) { return wanted.starts_with(L'+') || wanted.starts_with(L'-'); }

// Counted from 0; below it, and from `count` on, there is none.
int wantedLevel(wstring const& wanted, int now, int count) {
    if (wanted == L"lowest") return 0;
    if (wanted == L"highest") return count - 1;
    if (isStep(wanted)) {
        int const steps = std::max(1, mylb::toInt(wanted.substr(1)));
        bool const isUp = wanted[0] == L'+';
        bool const isAtEnd = now == (isUp ? count - 1 : 0);
        return isAtEnd ? (isUp ? count : -1) : std::clamp(isUp ? now + steps : now - steps, 0, count - 1);
    }
    if (wanted == L"easy") return now > 1 ? 1 : 0;
    if (wanted == L"medium") return count / 2;
    if (wanted == L"hard") return now < count - 2 ? count - 2 : count - 1;
    int const number = mylb::toInt(wanted);
    return wanted == intToText(number) ? number - 1 : -1;
}

bool isPlayer(BaseGame const& any) { return any.m_computerMayMove && nuvik::whyEngineNeeded(any).empty(); }

// From the easiest on.
std::vector<wstring> levelNames() {
    std::vector<wstring> names;
    if (game().m_isPuzzle)
        for (MenuItem const* const item : levelItems(game())) names.push_back(item->m_label);
    else if (isPlayer(game()))
        for (int i = 0; i < game().levelCount(); ++i) names.push_back(nuvik::getLevelName(game(), i));
    return names;
}

// "level five", "freshman", "the fourth level", counted from 1; 0: no level of this game is called so.
int levelCalled(QString const& text) {
    static QRegularExpression const numbered(R"(\blevel\W*(?:number |no )?(\w+))");
    if (int const number = numberCalled(numbered.match(text.toLower()).captured(1)); number > 0)
        return number;
    std::vector<wstring> const names = levelNames();
    QStringList const words = text.toLower().split(QRegularExpression(R"(\W+)"));
    auto const isNamed = [&](wstring const& name) {
        return words.contains(QString::fromStdWString(name).toLower());
    };
    auto const found = std::ranges::find_if(names, isNamed);
    if (found != names.end()) return int(found - names.begin()) + 1;
    static QRegularExpression const place(R"(\b(\w+) (?:level|room|warehouse)\b)");
    return ordinalCalled(place.match(text.toLower()).captured(1));
}

struct LevelPlace {
    int level = 0, count = MANY_LEVELS; // from 0
};

// "Level 20 of 20"
LevelPlace placeInSet() {
    std::vector<wstring> const words = mylb::splitByWords(game().getStoneInfoText(), L" ");
    return words.size() > 3 ? LevelPlace{mylb::toInt(words[1]) - 1, mylb::toInt(words[3])} : LevelPlace();
}

// Some have a hundred of them, and no menu.
bool beginNumbered(wstring const& wanted) {
    auto* const puzzle = dynamic_cast<PuzzleGame*>(&game());
    auto const [now, count] = placeInSet();
    int const level = wanted == L"random" && count > 1 ? (now + 1 + mylb::getMyRandValue(count - 1)) % count
                                                       : wantedLevel(wanted, now, count);
    return puzzle && level >= 0 && puzzle->beginLevel(level == count - 1 ? -1 : level);
}

wstring changePuzzle(wstring const& wanted) {
    std::vector<MenuItem*> const items = levelItems(game());
    MenuItem* const step = items.empty() ? stepItem(game(), wanted) : nullptr;
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (items.empty() && !step && game().sizes().size() > 1) { // a larger board is harder
        bool const isUp = wanted[0] == L'+' || wanted[0] == L'h';
        return changeSetting(isUp ? L"size bigger" : L"size smaller");
    }
    if (items.empty() && !step) {
        wstring const outcome = beginNumbered(wanted) ? L"Here it is. " : L"There is no such level. ";
        return outcome + levelOf(game());
    }
    if (step) {
        // The levels of a set stand in a ring: "Level 20 of 20".
        auto const [now, number] = placeInSet();
        bool const isBack = wanted.starts_with(L'-');
        if (now == (isBack ? 0 : number - 1) && !game().getStoneInfoText().empty())
            return (isBack ? L"This is the first one. " : L"This is the last one. ") + levelOf(game());
        game().onCommand(step->m_code, step);
        return L"Here it is. " + levelOf(game());
    }
    int const count = int(items.size());
    int const now = int(std::ranges::find(items, true, &MenuItem::m_checked) - items.begin());
    int const level = wanted == L"random" ? now : wantedLevel(wanted, now, count);
    if (isStep(wanted) && (level == count || level < 0)) {
        XEngine::pMe->startNewGame();
        return (level < 0 ? L"There are no easier ones, but here is a new one. "
                          : L"There are no harder ones, but here is a new one. ") +
               levelOf(game());
    }
    if (level < 0 || level >= count) return L"There is no such level. " + levelOf(game());
    if (level == now)
        XEngine::pMe->startNewGame();
    else
        game().onCommand(items[level]->m_code, items[level]);
    return L"Here is a new one. " + levelOf(game());
}

} // namespace

bool hasLevels() { return game().m_computerMayMove || stepItem(game(), L"+") || !levelItems(game()).empty(); }

wstring levelOf(BaseGame const& any) {
    if (wstring const missing = nuvik::whyEngineNeeded(any); !missing.empty()) return missing;
    if (any.m_computerMayMove) {
        int const count = any.levelCount();
        return L"In " + any.m_displayName + L" my level is " +
               nuvik::getLevelTitle(any, std::min(any.m_computerLevel, count - 1)) + L", of " +
               intToText(count) + L".";
    }
    if (&any == &game() && any.m_isPuzzle) {
        std::vector<MenuItem*> const items = levelItems(game());
        auto const chosen = std::ranges::find(items, true, &MenuItem::m_checked);
        if (chosen != items.end())
            return any.m_displayName + L" is set to level " + intToText(int(chosen - items.begin()) + 1) +
                   L", \"" + (*chosen)->m_label + L"\", of " + intToText(int(items.size())) + L"." +
                   (any.m_pieceType == type_MINE ? L' ' + countMines(any, {}) : L"");
        if (wstring const place = any.getStoneInfoText(); place.starts_with(L"Level"))
            return any.m_displayName + L": " + place + L".";
        if (any.sizes().size() > 1)
            return any.m_displayName + L" has no levels, but a larger board is harder.";
    }
    return L"I don't play " + any.m_displayName +
           L" myself. What levels and options it has are under Game, Properties.";
}

wstring levelsOf(BaseGame const& any) {
    std::vector<wstring> const names = &any == &game() ? levelNames() : std::vector<wstring>();
    return names.empty()
               ? levelOf(any)
               : L"From the easiest to the hardest: " + listOf(names, names.size()) + L". " + levelOf(any);
}

// "For a girl of seven", "halfway", "one below the top"
wstring levelWantedIn(wstring const& sentence, wstring const& other) {
    static QRegularExpression const named(
        R"(\b(?:(easiest|lowest|first level|(?:very|really|super) easy|s?he(?:\W?s| is) (?:only )?(?:[3-9]|three|four|five|six|seven|eight|nine)|)"
        R"((?:[3-9]|three|four|five|six|seven|eight|nine)[ -]years?[ -]old|play dumb)|)"
        R"((hardest|highest|(?:last|top) level|(?:the last|top) one|(?:very|really|super) (?:hard|difficult)|full strength)|)"
        R"((easy|simple|(?:1\d|ten|eleven|twelve|thirteen|fourteen)[ -]years?[ -]old)|)"
        R"((medium|intermediate|average|normal(?! game)|middle|middling|moderate|not too (?:easy|hard)|half ?way|)"
        R"(half strength|in between|mid|pub)|)"
        R"(((?:lower|below|under) (?:than )?the top|second (?:highest|hardest)|hard(?! luck)|difficult|tough|tricky|)"
        R"(challenging)|(random|surprise))\b(?! (?:for|to|on)\b))",
        QRegularExpression::CaseInsensitiveOption),
        complaint(R"(\b(too|so|as|this|that|it's|its|was|is|not|more)( \w+)?\s*$)",
                  QRegularExpression::CaseInsensitiveOption),
        softer(
            R"(\b((?<!was )easier|weaker|nicer|gentler|kinder|be (nice|gentle)|go easy|not so hard|so mean)\b)",
            QRegularExpression::CaseInsensitiveOption),
        harder(R"(\b((?<!was )harder|stronger|tougher|more difficult)\b)",
               QRegularExpression::CaseInsensitiveOption);
    static wchar_t const* const levels[]{L"lowest", L"highest", L"easy", L"medium", L"hard", L"random"};
    QString const text = QString::fromStdWString(sentence);
    std::set<wstring> opposite; // "I find it hard, make it easier"
    if (other.starts_with(L'-')) opposite = {L"hard", L"highest"};
    if (other.starts_with(L'+')) opposite = {L"easy", L"lowest"};
    for (auto found = named.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        wstring const level = levels[match.lastCapturedIndex() - 1];
        if (!text.left(match.capturedStart()).contains(complaint) && !opposite.contains(level)) return level;
    }
    if (!other.empty()) return other;
    if (int const called = levelCalled(text)) return intToText(called);
    int const steps = std::max(1, stepsNamedIn(sentence));
    return text.contains(softer)   ? L'-' + intToText(steps)
           : text.contains(harder) ? L'+' + intToText(steps)
                                   : L"";
}

wstring changeLevel(wstring const& wanted) {
    if (wanted.empty()) return levelOf(game());
    bool const isNumber = std::ranges::any_of(wanted, mylb::isDigit);
    static std::set<wstring> const words{L"lowest", L"highest", L"easy", L"medium", L"hard", L"random"};
    if (!isNumber && !isStep(wanted) && !words.contains(wanted)) return {};
    if (game().m_isPuzzle) return changePuzzle(wanted);
    if (!isPlayer(game())) return levelOf(game());
    if (wstring const reason = whyNoChoice(); !reason.empty()) return reason;
    int const count = game().levelCount();
    int const level = wantedLevel(wanted, std::min(game().m_computerLevel, count - 1), count);
    if (level < 0 && isStep(wanted)) return L"This is my lowest level already. " + levelOf(game());
    if (level == count && isStep(wanted)) return L"This is my highest level already. " + levelOf(game());
    if (level > MANY_LEVELS)
        return L"My levels have no rating, so I can't match one. " + levelOf(game()) +
               L" Say \"Make it harder\" until I win about every other game.";
    if (level < 0 || level >= count || !game().setLevel(level))
        return L"My levels go from 1 to " + intToText(count) + L". " + levelOf(game());
    XBase::me()->setMenuItems();
    return L"Done. " + levelOf(game());
}

} // namespace chat
