#include "talk/namedsides.h"

#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/boardfacts.h"
#include "talk/homecells.h"
#include "talk/onboard.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

// What people call the sides of some games beside the names that these have here.
STONE sideKnownAs(QString const& name) {
    static QRegularExpression const attacker("^(attacker|besieger|muscovite)$"),
        defender("^(defender|guard|bodyguard|protector|swede)$");
    if (game().m_gameCode == game_XIANGQI) return name == "black" ? STONE_O : STONE_FREE;
    if (game().m_gameCode == game_SHOGI)
        return name == "black" ? STONE_X : name == "white" ? STONE_O : STONE_FREE;
    bool const isDefender = name.contains(defender);
    if (game().m_gameGroup != group_TAFL || !(isDefender || name.contains(attacker))) return STONE_FREE;
    return isDefender ? sideOfOnlyKing() : otherSide(sideOfOnlyKing());
}

} // namespace

STONE sideOfOnlyKing() {
    if (game().m_gameGroup != group_TAFL) return STONE_FREE;
    Pieces const start = piecesAtStart();
    auto const king = std::ranges::find_if(start, isOnlyKing, &Piece::type);
    return king == start.end() ? STONE_FREE : king->stone;
}

STONE colourCalled(std::wstring const& word) {
    static QRegularExpression const ending("\\W?s$");
    QString const colour = QString::fromStdWString(word).toLower().remove(ending);
    for (STONE const side : {STONE_X, STONE_O})
        if (mylb::cmpi(game().getStoneName(side), colour.toStdWString()) == 0) return side;
    return sideKnownAs(colour);
}

STONE personIn(std::wstring const& sentence) {
    static QRegularExpression const told(R"(\b(?:(i\W?a?m)|s?he\W?s|s?he is|they\W?re) (?:playing )?(\w+))");
    QString const text = QString::fromStdWString(sentence).toLower();
    for (auto found = told.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        STONE const side = colourCalled(match.captured(2).toStdWString());
        if (side != STONE_FREE) return match.captured(1).isEmpty() ? otherSide(side) : side;
    }
    auto const& players = XBase::me()->m_pBoard->m_players;
    if ((players[0].kind == player_MAN) == (players[1].kind == player_MAN)) return STONE_FREE;
    return players[0].kind == player_MAN ? STONE_X : STONE_O;
}

// "His" is said of whoever isn't the person.
STONE sideCalled(std::wstring const& word, STONE person) {
    static QRegularExpression const own("^(my|mine|me)$"),
        others("^(yours?|you|his|him|hers?|their|theirs|them|(computer|machine|opponent|enemy|"
               "dad|daddy|papa|mum|mummy|mom|mama|brother|sister|son|daughter|boy|girl|friend|husband|wife|"
               "grandpa|grandad|grandma|granny|uncle|aunt|auntie|cousin|kid)(\\W?s)?)$");
    if (STONE const side = colourCalled(word); side != STONE_FREE) return side;
    QString const called = QString::fromStdWString(word);
    if (person == STONE_FREE) return STONE_FREE;
    return called.contains(own) ? person : called.contains(others) ? otherSide(person) : STONE_FREE;
}

STONE colourNamedIn(std::wstring const& sentence) {
    for (QString const& word : QString::fromStdWString(sentence).split(QRegularExpression("\\W+")))
        if (STONE const side = colourCalled(word.toStdWString()); side != STONE_FREE) return side;
    return STONE_FREE;
}

STONE speaker() {
    STONE const next = board().sideToMove();
    return isPerson(next) ? next : otherSide(next);
}

STONE sideAskedFor(std::wstring const& question) {
    static QRegularExpression const others(R"(\b(opponent|enemy|computer|other side)\b)"),
        own(R"(\b(i|im|my|me|we)\b)"), other(R"(\b(you|your|he|she|they|his|her)\b)");
    QString const text = QString::fromStdWString(question).toLower();
    if (STONE const side = colourNamedIn(question); side != STONE_FREE) return side;
    bool const isOther = text.contains(others) || (text.contains(other) && !text.contains(own));
    return isOther ? otherSide(speaker()) : speaker();
}

// Where only one side has a king, "the attackers" and "the king's side" are colours, too.
static QString withColoursOfTafl(QString text) {
    static QRegularExpression const defence(R"(\b(king(\W?s)?|defen[cds]\w*)\b)"), attack(R"(\battack\w*)");
    STONE const defender = sideOfOnlyKing();
    if (defender == STONE_FREE) return text;
    auto const name = [](STONE side) { return QString::fromStdWString(game().getStoneName(side)).toLower(); };
    return text.replace(defence, name(defender)).replace(attack, name(otherSide(defender)));
}

std::wstring sideWantedIn(std::wstring const& sentence) {
    static QRegularExpression const exchange(
        R"(\b((swap|switch|change|other) (sides?|colou?rs?|over|(way )?r?ound)|)"
        R"((sides|colou?rs) (swapped|switched|reversed)|(swapped|switched|reversed) (sides|colou?rs))\b)"),
        speaker(R"(\b(i|im|ill|me|we|us)\b)"), third(R"(\b(he|she|him|her)\b)"),
        // What the speaker refuses is for the other, too: "I don't want to be black".
        words(R"((\b(?:you|u|your|yourself|computer|machine|he|she|him|her|dont|don|not)\b)|(\b[a-z]+\b))"),
        beginner(R"(.*\b(?:(you|u|computer|machine|he|she|him|her)|i|ill|me|we|us)(?: (?!and|so)\w+){0,3} )"
                 R"((?:first|starts?|begins?|(second))\b)"
                 R"((?! (?:an?|another|the|over|again|afresh|from|new|this|it)\b))");
    bool isOfOther = false;
    std::wstring left; // by the other
    QString text = withColoursOfTafl(QString::fromStdWString(sentence).toLower());
    if (!text.contains(speaker)) text.replace(third, "me"); // "she wants white": it is she who plays
    bool const isExchange = text.contains(exchange);
    for (auto found = words.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        std::wstring word = match.captured(2).toStdWString();
        if (word == L"dark") word = L"black";
        if (word == L"light") word = L"white";
        bool const isColour = word == L"red" || word == L"blue" || word == L"green" || word == L"yellow";
        if (isColour && !isExchange) left = word; // there may be none
        for (STONE const side : {STONE_X, STONE_O})
            if (mylb::cmpi(game().getStoneName(side), word) == 0) {
                if (!isOfOther) return game().getStoneName(side);
                left = game().getStoneName(otherSide(side));
            }
        if (word.empty() || QString::fromStdWString(word).contains(speaker)) isOfOther = word.empty();
    }
    auto const begins = beginner.match(text);
    if (!left.empty()) return left;
    if (!begins.hasMatch()) return isExchange ? L"swap" : L""; // "a rematch, other colours"
    return begins.captured(1).isEmpty() == begins.captured(2).isEmpty() ? L"first" : L"second";
}

} // namespace chat
