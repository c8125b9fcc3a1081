#include "base/command.h"

#include <algorithm>
#include <iterator>

#include "base/text.h"

namespace mylb {

namespace {

MyCommand const* find(std::vector<MyCommand> const& commands, std::wstring const& word) {
    auto isNamed = [&](std::wstring const& name) { return cmpi(name, word) == 0; };
    auto found = std::ranges::find_if(commands, [&](MyCommand const& command) {
        return isNamed(command.name) || std::ranges::any_of(command.aliases, isNamed);
    });
    return found == commands.end() ? nullptr : &*found;
}

} // namespace

std::vector<MyCommand>& MyCommand::all() {
    static std::vector<MyCommand> commands;
    return commands;
}

void MyCommand::add(MyCommand command) {
    auto const place = std::ranges::upper_bound(all(), command.name, {}, &MyCommand::name);
    all().insert(place, std::move(command));
}

void MyCommand::showShortDescription(std::wstringstream& out) const {
    out << name << L" [";
    for (MyCommand const& child : children) out << (&child == &children.front() ? L"" : L"|") << child.name;
    out << L"]";
}

bool MyCommand::execute(std::wstringstream& out, std::wstring_view line) {
    std::wistringstream reader{std::wstring(line)};
    std::vector<std::wstring> words{std::istream_iterator<std::wstring, wchar_t>(reader), {}};

    MyCommand const* command = nullptr;
    auto rest = words.begin();
    for (auto const* level = &all(); rest != words.end(); ++rest, level = &command->children) {
        MyCommand const* next = find(*level, *rest);
        if (!next) break;
        command = next;
    }
    if (!command) return false;

    if (rest != words.end()) {
        if (command->actionWithAttributes) {
            command->actionWithAttributes(out, {rest, words.end()});
        } else {
            out << L"Invalid attribute: ";
            command->showShortDescription(out);
        }
        return true;
    }
    if (command->action) command->action(out);
    if (out.str().empty() && !command->children.empty()) {
        command->showShortDescription(out);
        out << eol;
    }
    return true;
}

} // namespace mylb
