#include "talk/openings.h"

#include "base/random.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/commands.h"
#include "talk/facts.h"
#include "talk/gamecopy.h"
#include "talk/onboard.h"
#include "talk/talkengine.h"
#include "talk/typedmove.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <list>
#include <map>

using std::wstring;

namespace chat {

namespace {

constexpr size_t OPENINGS_LISTED = 4;
constexpr int SHORTEST_NAME = 4, MOVES_TOLD = 10;

// Small words with blanks around them.
QString plain(QString text) {
    static QRegularExpression const apostrophe(R"(['\x{2019}])"), sign(R"([^\w]+)");
    return ' ' + text.toLower().remove(apostrophe).replace(sign, " ").trimmed() + ' ';
}

// "Sicilian Defence" is called "the Sicilian".
QString shortName(QString const& name) {
    static QRegularExpression const kind(
        " (defence|opening|attack|variation|game|system|gambit|accepted|declined) $");
    QString shorter = plain(name);
    while (shorter.contains(kind) && !shorter.endsWith("s gambit ")) shorter.replace(kind, " ");
    return shorter;
}

// What all have in common at their beginning.
void keepShared(QStringList& texts, QStringList const& others) {
    texts.erase(std::ranges::mismatch(texts, others).in1, texts.end());
}

// At each step the move that most of the lines go on with.
QStringList mainLine(std::vector<QStringList> lines) {
    QStringList main;
    while (main.size() < MOVES_TOLD) {
        std::erase_if(lines, [&](QStringList const& line) { return line.size() <= main.size(); });
        std::map<QString, int> counts;
        for (QStringList const& line : lines) ++counts[line[main.size()]];
        if (counts.empty()) break;
        main += std::ranges::max_element(counts, {}, [](auto const& move) { return move.second; })->first;
        std::erase_if(lines, [&](QStringList const& line) { return line[main.size() - 1] != main.back(); });
    }
    return main;
}

// The names of those that the game in play still follows.
std::vector<wstring> openingsAt(std::list<Opening>& lines) {
    std::vector<wstring> names;
    for (Opening& line : lines) {
        wstring const name = line.name.substr(0, line.name.find(L','));
        if (std::ranges::count(names, name) == 0 && line.isMatch()) names.push_back(name);
    }
    return names;
}

struct Named {
    QStringList name, shared; // words; the moves with which all its lines begin
    std::vector<QStringList> lines;
    MoveNotation notation = notation_DEFAULT;

    QStringList beginning() const;
    QString toString() const { return name.join(' ') + ": " + beginning().join(", ") + '.'; }
};

// The shared moves, and on by the main line as long as nearly all lines that go like that bear other names:
// "Scotch" is more than the two knights. A line that ends there is the opening itself.
QStringList Named::beginning() const {
    QStringList const main = mainLine(lines);
    QStringList moves = shared;
    auto const isOfOthers = [&] {
        auto const goesLikeThat = [&](QStringList const& line) { return line.mid(0, moves.size()) == moves; };
        auto const all = std::ranges::count_if(chat::game().m_vecOpenings, [&](Opening const& line) {
            return goesLikeThat(QString::fromStdWString(line.moves).split(','));
        });
        return all > 4 * std::ranges::count_if(lines, goesLikeThat);
    };
    while (moves.size() < main.size() && std::ranges::count(lines, moves) == 0 &&
           (moves.isEmpty() || isOfOthers()))
        moves += main[moves.size()];
    return moves;
}

// Of all names, and parts of them, whose beginning has been played, the one that goes furthest.
wstring nameOnBoard() {
    static QRegularExpression const detail("[,:] ");
    std::map<QString, Named> all;
    for (Opening const& line : chat::game().m_vecOpenings) {
        QString const name = QString::fromStdWString(line.name);
        QStringList const moves = QString::fromStdWString(line.moves).split(',');
        for (int end = 0; end >= 0;) {
            end = name.indexOf(detail, end + 1);
            Named& named = all.try_emplace(name.left(end), Named{{}, moves, {}, line.notation}).first->second;
            keepShared(named.shared, moves);
            named.lines.push_back(moves);
        }
    }
    QString name;
    qsizetype most = 0;
    for (auto const& [each, named] : all) {
        Opening begun;
        QStringList const moves = named.beginning();
        begun.moves = moves.join(',').toStdWString();
        begun.notation = named.notation;
        if (moves.size() <= most || !begun.isPlayed()) continue;
        most = moves.size();
        name = each;
    }
    return name.toStdWString();
}

// Without a name: none is meant.
Named openingMeant(wstring const& question) {
    static QStringList const notAlone{"classical", "exchange", "modern", "advance",    "open",
                                      "closed",    "quiet",    "short",  "positional", "main line"};
    Named found;
    if (!chat::game().isOpenings()) return found;
    QString asked = plain(QString::fromStdWString(question));
    static QRegularExpression const russian(" russians? ");
    asked.replace(" spanish ", " ruy lopez ").replace(russian, " petrovs "); // their other names
    asked.replace(" petrov ", " petrovs ").replace(" petroff ", " petrovs ");
    QString known;
    for (Opening const& line : chat::game().m_vecOpenings)
        for (QString const& part : QString::fromStdWString(line.name).split(", ")) {
            QString const called = shortName(part);
            bool const isAsked = called.trimmed().size() >= SHORTEST_NAME && asked.contains(called) &&
                                 !notAlone.contains(called.trimmed());
            if (!isAsked || called.size() < known.size()) continue;
            QStringList const moves = QString::fromStdWString(line.moves).split(',');
            if (called != known) {
                known = called;
                found = {part.split(' '), moves, {}, line.notation};
            }
            keepShared(found.name, part.split(' ')); // "King's Indian Attack", "King's Indian Defence"
            keepShared(found.shared, moves);
            found.lines.push_back(moves);
        }
    return found;
}

// From the position on the board. False: they aren't legal there, and none is played.
bool playOn(wstring const& moves, MoveNotation notation) {
    if (!GameCopy().base().movesFromString(moves, {}, {}, notation, false)) return false;
    uncoverBoard();
    XBase::me()->movesFromString(moves, {}, {}, notation, false);
    if (MyEnv::pMe) MyEnv::pMe->onMove();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    MyTalkEngine::me->tellNextMove();
    return true;
}

} // namespace

wstring book(BaseGame const& game) {
    if (!chat::game().isOpenings()) return L"I have no opening book of " + game.m_displayName + L".";
    return L"I have an opening book of " + game.m_displayName + L", with " +
           std::to_wstring(chat::game().m_vecOpenings.size()) + L" lines.";
}

wstring openingOnBoard(BaseGame const& game) {
    if (!chat::game().isOpenings()) return L"I have no book of openings for " + game.m_displayName + L".";
    XEngine const& engine = XBase::me()->m_engine;
    if (engine.m_busy) return whyNoPosition();
    if (engine.m_moveNumber == 0) return fact(L"last_move");
    std::vector<wstring> ahead = openingsAt(chat::game().m_vecOpenings);
    wstring name = nameOnBoard();
    if (ahead.size() == 1 && !name.starts_with(ahead[0])) name = ahead[0];
    wstring answer = name.empty()
                         ? L"My book has no name for these moves" + wstring(ahead.empty() ? L"." : L" yet.")
                         : L"By my book this is: " + name + L".";
    std::erase_if(ahead, [&](wstring const& other) { return name.starts_with(other); });
    return ahead.empty() ? answer : answer + L" It can become: " + listOf(ahead, OPENINGS_LISTED) + L".";
}

wstring bookMoves(BaseGame const& game) {
    if (!chat::game().isOpenings() || !whyNoPosition().empty()) return {};
    std::map<wstring, int> counts;
    for (Opening& line : chat::game().m_vecOpenings) {
        if (!line.isMatch()) continue;
        wstring name;
        board().toString(name, game.m_notation, line.nextMove, L'-');
        ++counts[name];
    }
    std::vector<std::pair<int, wstring>> moves;
    for (auto const& [name, count] : counts) moves.emplace_back(-count, name);
    std::ranges::sort(moves);
    std::vector<wstring> names;
    for (auto const& [count, name] : moves) names.push_back(name);
    return names.empty() ? L"" : L"My book goes on with " + listOf(names, OPENINGS_LISTED) + L".";
}

wstring openingNamedIn(BaseGame const&, wstring const& question) {
    Named const named = openingMeant(question);
    if (named.name.isEmpty()) return {};
    QString const text = named.toString();
    QStringList const rest = mainLine(named.lines).mid(named.beginning().size());
    return (rest.isEmpty() ? text : text + " The main line goes on with " + rest.join(", ") + '.')
        .toStdWString();
}

wstring playOpening(wstring const& name) {
    static QRegularExpression const any(
        R"(\b(surprise|any|random|another|other|else|different|same|always|unusual|rare|something|choose|expect)\b)",
        QRegularExpression::CaseInsensitiveOption);
    std::list<Opening> const& lines = chat::game().m_vecOpenings;
    Named named = openingMeant(name);
    if (named.name.isEmpty() && !lines.empty() && QString::fromStdWString(name).contains(any))
        named = openingMeant(std::next(lines.begin(), mylb::getMyRandValue(int(lines.size())))->name);
    if (named.name.isEmpty()) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    uncoverBoard();
    Opening line;
    line.moves = named.beginning().join(',').toStdWString();
    line.notation = named.notation;
    line.play();
    // A defence is chosen by the second side, any other by the side that moved last.
    STONE const other = named.name.contains("Defence") ? STONE_X : XBase::me()->m_engine.m_sideToMove;
    if (QString::fromStdWString(name).contains("against me", Qt::CaseInsensitive) && !isPerson(other))
        runCommand(L"players " + chat::game().getStoneName(other));
    MyTalkEngine::me->tellNextMove();
    return L"On the board now is " + named.toString().toStdWString() + L" " + fact(L"turn");
}

wstring playLine(wstring const& text) {
    static QRegularExpression const number(R"((^|\s)\d+\s*\.+\s*)"), between(R"([\s,]+)"),
        move(R"(^(?=.*\d|O-O)[a-zA-Z\d=x:+#O-]{2,7}$)");
    BaseGame const& game = chat::game();
    QString const typed = QString::fromStdWString(text);
    QStringList const moves = QString(typed).replace(number, " ").split(between, Qt::SkipEmptyParts);
    bool const areMoves = std::ranges::all_of(moves, [](QString const& each) { return each.contains(move); });
    if (game.m_isPuzzle || moves.size() < 2 || !areMoves) return {};
    bool const isFromStart = typed.startsWith("1.");
    bool const isPair = moves.size() == 2 && !isFromStart;
    bool const mayBeOne = isPair && !typed.contains('x'); // "e2 e4"
    auto const one = mayBeOne ? movesWrittenIn(moves.join('-').toStdWString(), true) : std::nullopt;
    if (one && !one->empty()) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return isPair ? L"" : reason;

    MoveNotation const notation = game.m_gameCode == game_CHESS ? notation_CHESS : game.getMoveNotation();
    wstring const list = moves.join(',').toStdWString();
    if (!isFromStart && playOn(list, notation)) return L"These moves are on the board. " + fact(L"turn");
    if (isPair) return {};
    Opening line;
    line.moves = list;
    line.notation = notation;
    line.load(board(), game);
    if (int(line.parsedMoves.size()) < moves.size())
        return L"I can't play that: " + inQuotes(moves[int(line.parsedMoves.size())].toStdWString()) +
               L" is not a legal move there.";
    uncoverBoard();
    line.play();
    MyTalkEngine::me->tellNextMove();
    return L"These moves are on the board, from the beginning. " + fact(L"turn");
}

} // namespace chat
