#include <algorithm>

#include "base/applbase.h"
#include "base/command.h"
#include "base/logger.h"

namespace mylb {

namespace {

MyCommand logCommand() {
    auto turn = [](bool on) {
        return [on](std::wstringstream& out) {
            Logger::me().m_on = on;
            out << (on ? L"Log is on" : L"Log is off") << MyCommand::eol;
        };
    };
    auto changeLevel = [](int step) {
        return [step](std::wstringstream& out) {
            Logger& log = Logger::me();
            log.m_level = std::max(log.m_level + step, 0);
            out << L"Log.level=" << log.m_level;
        };
    };
    auto info = [](std::wstringstream& out) {
        Logger& log = Logger::me();
        out << L"Log: " << (log.m_on ? L" on " : L" off ") << L", level=" << log.m_level << MyCommand::eol;
    };
    auto clear = [](std::wstringstream& out) {
        Logger::me().clear();
        out << L"Log is cleared" << MyCommand::eol;
    };
    return {.name = L"log",
            .description = {},
            .children = {{L"info", L"Show log status", info},
                         {L"off", L"Turn log off", turn(false)},
                         {L"on", L"Turn log on", turn(true)},
                         {L"clear", L"Clear log", clear},
                         {L"+", L"Increase log level", changeLevel(1)},
                         {L"-", L"Decrease log level", changeLevel(-1)}}};
}

} // namespace

void addBaseCommands() {
    MyCommand::add({L"about", L"Show about information", [](std::wstringstream& out) {
                        MyApplBase::_current->about(out, true);
                        out << MyCommand::eol;
                    }});
    MyCommand::add({L"version", L"Show application version information", [](std::wstringstream& out) {
                        out << L"My version is: " << MyApplBase::_current->getVersion() << MyCommand::eol;
                    }});
    MyCommand::add(logCommand());
}

void addLogCommand(MyCommand command) {
    auto const log = std::ranges::find(MyCommand::all(), L"log", &MyCommand::name);
    log->children.push_back(std::move(command));
}

} // namespace mylb
