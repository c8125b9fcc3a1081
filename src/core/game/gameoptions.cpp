// The game's own menu: what a game offers to choose, and what happens then.
#include "base/messages.h"
#include "core/game/basegame.h"
#include "core/play/engine.h"

#include <algorithm>

namespace {

constexpr wchar_t const* MOST_MOVES_TITLE = L"Max moves per game";

MenuItem& addItem(MyMenuP& menu, GameOption::Label const& label, MyMenuP* submenu = nullptr) {
    return label.text ? *menu.addItem(std::wstring(label.text), submenu) : *menu.addItem(label.code, submenu);
}

void addWaysOut(MyMenuP& menu, bool addBack) {
    if (addBack) menu.addItem(msg_BACK);
    menu.addItem(msg_CANCEL);
}

} // namespace

void BaseGame::offer(GameOption::Label title, std::vector<GameOption::Choice> choices,
                     std::function<int()> current, std::function<void(int)> choose) {
    auto const show = [this, choices, current](MyMenuP& menu, bool addItems) {
        for (size_t i = 0; i < choices.size(); ++i) {
            if (addItems) addItem(menu, choices[i].label).m_value = choices[i].value;
            menu.m_items[i]->m_checked = choices[i].value == current();
            if (menu.m_items[i]->m_label.find(L';') == std::wstring::npos) continue;
            menu.m_linesPerItem = 2; // a rule that is told in a sentence
            menu.m_lineSeparator = L";";
        }
        if (addItems && &menu != &m_gameMenu) addWaysOut(menu, true);
    };
    m_options.push_back({title, show, [current, choose](int value) {
                             if (value != current()) choose(value);
                         }});
    m_hasGameMenu = true;
}

void BaseGame::offerRule(GameOption::Label title, int mask, std::vector<GameOption::Choice> choices) {
    m_rules.push_back({mask, choices});
    offer(
        title, std::move(choices), [this, mask] { return chosenSubCode() & mask; },
        [this, mask](int bits) {
            setChosenSubCode((chosenSubCode() & ~mask) | bits);
            XEngine::pMe->followOptions();
        });
}

// Bits that are no choice of their rule fall back to the usual one.
void BaseGame::setSubCode(int code) {
    m_subCode = m_settings.subCode;
    for (auto const& [mask, choices] : m_rules)
        if (std::ranges::count(choices, code & mask, &GameOption::Choice::value))
            m_subCode = (m_subCode & ~mask) | (code & mask);
}

void BaseGame::offerSizes(GameOption::Label title) {
    m_options.push_back({title, [this](MyMenuP& menu, bool addItems) {
                             createSizeMenu(menu, addItems, &menu != &m_gameMenu);
                         }});
    m_hasGameMenu = true;
}

void BaseGame::offerMaxMoves() {
    GameOption::Label const title = m_options.empty() ? GameOption::Label(msg_NONE) : MOST_MOVES_TITLE;
    m_options.push_back({title, [this](MyMenuP& menu, bool addItems) {
                             constexpr int MOVES[] = {100, 200, 300, 400, 0};
                             createMaxMoves(menu, MOVES, addItems, &menu != &m_gameMenu);
                         }});
    m_hasGameMenu = true;
}

MyMenuP* BaseGame::getGameMenu() {
    if (m_options.empty()) return nullptr;
    if (m_gameMenu.itemCount()) return &m_gameMenu;
    for (GameOption& option : m_options) {
        MyMenuP& menu = option.menuIn(m_gameMenu);
        if (&menu != &m_gameMenu) addItem(m_gameMenu, option.title, &menu);
        option.show(menu, true);
    }
    if (m_gameMenu.m_items.back()->m_code != msg_CANCEL) m_gameMenu.addItem(msg_CANCEL);
    return &m_gameMenu;
}

void BaseGame::setGameMenu() {
    for (GameOption& option : m_options) option.show(option.menuIn(m_gameMenu), false);
}

CommandAnswer BaseGame::onCommand(int, MenuItem* item) {
    for (GameOption& option : m_options)
        if (option.choose && item->m_pOwner == &option.menuIn(m_gameMenu)) {
            option.choose(item->m_value);
            return command_CLOSE;
        }
    return command_UNKNOWN;
}

void BaseGame::createSizeMenu(MyMenuP& menu, bool addItems, bool addBack) {
    int const count = getTotalSizes();
    if (addItems) menu.clear();
    for (int i = 0; i < count; ++i) {
        BoardSize const size = sizes()[i];
        std::wstring const label = std::to_wstring(size.rows) + L" x " + std::to_wstring(size.cols);
        MenuItem& item = addItems ? *menu.addItem(label) : *menu.m_items[i];
        item.m_label = label;
        item.m_code = item_SIZE;
        item.m_checked = size == BoardSize{m_rows, m_cols};
    }
    menu.m_columns = count < 6 ? 1 : 2;
    if (!addItems) return;
    addWaysOut(menu, addBack);
}

void BaseGame::createMaxMoves(MyMenuP& menu, int const* values, bool addItems, bool addBack) {
    menu.m_title = MOST_MOVES_TITLE;
    if (addItems) menu.clear();
    int count = 0;
    auto const choice = [&](std::wstring const& label, int value) {
        MenuItem& item = addItems ? *menu.addItem(label) : *menu.m_items[count];
        item.m_label = label;
        item.m_code = item_MAX_MOVES;
        item.m_value = value;
        item.m_checked = value == m_maxMoves;
        ++count;
    };
    for (; *values; ++values) choice(std::to_wstring(*values), *values);
    menu.m_columns = count + addBack < 5 ? 1 : 2;
    choice(L"Unlimited", UNLIMITED_MOVES);
    if (!addItems) return;
    addWaysOut(menu, addBack);
}
