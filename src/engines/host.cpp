#include "engines/host.h"

#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/engineprotocol.h"
#include "core/play/missingengine.h"
#include "core/play/xbase.h"
#include "engines/choice.h"
#include "engines/session.h"

#include <cmath>

using engines::Answer;
using engines::Task;
using mylb::fillParts;
using mylb::getText;

namespace {

constexpr int NOTE_SECONDS = 2;

void note(ExternalEngine const& engine, wchar_t const* key) {
    if (MyEnv::pMe) MyEnv::pMe->note(engine.m_name + L' ' + getText(key), NOTE_SECONDS);
}

void tell(std::wstring const& name, std::wstring const& whatItDid) {
    if (MyEnv::pMe) MyEnv::pMe->message(name + L' ' + whatItDid);
}

std::wstring textWith(wchar_t const* key, std::string const& enginesWords) {
    return fillParts(getText(key), {engines::quoted(enginesWords)});
}

bool isInPlay(ExternalEngine const& engine) {
    XEngine const& controller = *XEngine::pMe;
    if (engine.m_pGame != controller.m_pGame) return false;
    auto const plays = [&](STONE side) { return controller.m_pBoard->getPlayerName(side) == engine.m_name; };
    return controller.isMatch() ? plays(STONE_X) || plays(STONE_O)
                                : &engine == controller.m_pGame->externalEngine();
}

// Of "B+3.5", "W+0.5" or "0".
std::wstring estimateInWords(BaseGame const& game, std::string const& estimate) {
    std::wstring const text = mylb::upperCase(mylb::stdStringToUnicodeString(estimate));
    if (text == L"0") return getText(L"engine_even");
    bool const hasLeader = text.starts_with(L"B+") || text.starts_with(L"W+");
    if (!hasLeader || text.size() == 2 || text.find_first_not_of(L"0123456789.", 2) != text.npos)
        return textWith(L"engine_no_estimate", estimate);
    double const lead = mylb::toDouble(text.substr(2));
    if (lead == 0) return getText(L"engine_even");
    return fillParts(getText(L"engine_lead"),
                     {game.getStoneName(text[0] == L'B' ? STONE_X : STONE_O), mylb::doubleToStr(lead, 1)});
}

} // namespace

EngineHost::EngineHost() = default;

EngineHost::~EngineHost() {
    m_sessions.clear();
    m_asked.reset();
    EngineProcess::waitForAll();
}

static std::unique_ptr<EngineSession> makeSession(ExternalEngine const& engine) {
    return std::make_unique<EngineSession>(engine, [&engine] { note(engine, L"engine_loads"); });
}

EngineSession& EngineHost::sessionOf(ExternalEngine const& engine) {
    endThoseOutOfPlay();
    std::unique_ptr<EngineSession>& session = m_sessions[&engine];
    if (!session) session = makeSession(engine);
    return *session;
}

void EngineHost::endThoseOutOfPlay() {
    std::erase_if(m_sessions, [](auto const& entry) {
        bool const isThinking = XEngine::pMe->m_busy && entry.first == XEngine::pMe->m_pCurrentEngine;
        return !isThinking && !isInPlay(*entry.first);
    });
}

void EngineHost::search(ExternalEngine& engine) {
    XEngine& controller = *XEngine::pMe;
    if (!nuvik::canPlay(engine)) return nuvik::dropEngineTurn();
    engine.m_score = NAN;
    engine.m_forecast.clear();
    engine.m_depth = -1;
    engine.m_nodes = 0;
    if (!engines::protocolOf(engine).playsForcedMoves)
        if (std::vector<XMove> const moves = engines::legalMoves(engine); moves.size() == 1)
            return controller.answer(controller.m_turn, moves.front(), 0);

    sessionOf(engine).ask(engines::makeRequest(Task::move, engine),
                          std::bind_front(&EngineHost::play, this, std::ref(engine), controller.m_turn));
}

void EngineHost::play(ExternalEngine& engine, int turn, Answer const& answer) {
    XEngine& controller = *XEngine::pMe;
    if (!controller.m_busy || turn != controller.m_turn) return;
    if (!answer.failure.empty()) return nuvik::failEngineTurn(engine, answer.failure);
    std::optional<XMove> const move =
        answer.resigns ? XMove{MOVE_RESIGNED, MOVE_RESIGNED} : engines::readMove(engine, answer.text);
    if (!move) return nuvik::failEngineTurn(engine, textWith(L"engine_illegal", answer.text));

    engine.m_score = answer.score.value_or(NAN);
    engine.m_forecast = mylb::stdStringToUnicodeString(answer.forecast);
    engine.m_depth = answer.depth;
    engine.m_nodes = answer.nodes;
    controller.answer(turn, *move, answer.score.value_or(0));
}

bool EngineHost::command(ExternalEngine* engine, std::wstring const& command) {
    if (command == nuvik::ENGINE_QUIT) {
        quit(engine);
    } else if (command == nuvik::ENGINE_STOP) {
        if (auto const found = m_sessions.find(engine); found != m_sessions.end()) found->second->giveUp();
    } else if (command == nuvik::ENGINE_ESTIMATE && engine) {
        estimate(*engine);
    } else {
        return false;
    }
    return true;
}

void EngineHost::quit(ExternalEngine const* engine) {
    m_asked.reset();
    std::erase_if(m_sessions, [&](auto const& one) { return !engine || one.first == engine; });
    if (engine) return;
    for (auto const& known : ExternalEngine::all)
        if (known->m_cleansLogs) EngineProcess::clearOldLog(*known);
}

// The game goes on meanwhile.
void EngineHost::estimate(ExternalEngine const& engine) {
    XEngine const& controller = *XEngine::pMe;
    if (controller.m_busy || !engine.setBoardSizeAsNeeded()) return;
    BaseGame const& game = *controller.m_pGame;
    note(engine, L"engine_counts");
    auto const show = [&game, name = engine.m_name, position = game.getHashKey()](Answer const& answer) {
        if (XEngine::pMe->m_busy || game.getHashKey() != position) return;
        tell(name, answer.failure.empty() ? estimateInWords(game, answer.text) : answer.failure);
    };
    sessionOf(engine).ask(engines::makeRequest(Task::estimate, engine), show);
}

void EngineHost::about(ExternalEngine const& engine, std::function<void(std::wstring const&)> show) {
    m_asked = makeSession(engine);
    auto const done = [this, name = engine.m_name, show = std::move(show)](Answer const& answer) {
        m_asked.reset();
        if (!answer.failure.empty()) return tell(name, answer.failure);
        if (answer.text.empty()) return tell(name, getText(L"engine_no_about"));
        show(mylb::stdStringToUnicodeString(answer.text));
    };
    m_asked->ask(engines::makeRequest(Task::greet, engine), done);
}
