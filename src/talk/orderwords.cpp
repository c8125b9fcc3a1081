#include "talk/orderwords.h"

#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedsides.h"
#include "talk/piecenames.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <map>
#include <set>

namespace chat {

namespace {

constexpr std::pair<Sense, char const*> TABLE[]{
    {Sense::SAID, "any|please|pls|plz|lol|haha|ok|okay|oh|hey|well|now|then|too|also|as well|again|thanks"},
    {Sense::SAID, "thank you|kindly|maybe|perhaps|would|could|can|may|might|will|shall|let|lets|do|does|did"},
    {Sense::SAID, "i|we|us|id|ill|ive|weve|you|could you|can you|would you|will you|want|wants|wanted|need"},
    {Sense::SAID, "needs|have|has|had|having|got|gets|get|theres|there|here|game|position|somewhere"},
    {Sense::SAID, "anywhere|wherever|you choose where|anywhere you like|you choose|say|first|of it|at all"},
    {Sense::SAID, "left over|own|really|very|standing|stands|stand|placed|sitting|says|newspaper|paper|book"},
    {Sense::SAID, "normal ones|in total|altogether|instead|rather|little|dear|over|across|like|as|how"},
    {Sense::SAID, "it was|it is|gone|goes|go|always|way|the way|forget it|never mind|colour|colours|color"},
    {Sense::SAID, "colors|sides|play with|play|playing|somehow|whole|directly|straight|chance|fair chance"},
    {Sense::SAID, "head start|handicap|advantage|a wall of|a ring of|a line of|a row of|up there|try|hmm"},
    {Sense::SAID, "thats it|thats all|that is all|thats|is missing|are missing|a couple of|a pair of"},
    {Sense::REASON, "so|so that|because|cause|cos|since|to practise|to practice|to make it|to see|hes|shes"},
    {Sense::REASON, "theyre|im|he is|she is|they are|i am|as in|than|who|if|its|i wanna|to show|for fun"},
    {Sense::REASON, "to give|he was|she was|they were"},
    {Sense::PURPOSE, "where it|somewhere it|where she|where he|where i|where they|where you|so she can"},
    {Sense::PURPOSE, "so he can|so i can"},
    {Sense::STOP, ",|;|:|.|!|?"},
    {Sense::AND, "and|plus|&|as well as|along with|together with|or"},
    {Sense::PIECE, "piece|pieces|ones|men|man|guy|guys|stone|stones|disc|discs|disk|disks|checker|checkers"},
    {Sense::THE, "the|that|this|these|those|other|my|your|his|their|our"},
    {Sense::ALL, "all|every|everything|both|all of|the lot|the whole lot|it all|them all|all of them"},
    {Sense::ALL, "all of it|the board|the whole board|this board"},
    {Sense::ANY, "a|an|another|one of|one of the|some|any one of"},
    {Sense::MORE, "more|extra|further"},
    {Sense::IT, "any of them|one of them|the last one|it|them|him|he|she|they|her"},
    {Sense::PUT, "put|place|add|stick|pop|drop|set|set up|lay|plonk|bring|insert|arrange"},
    {Sense::GIVE, "give|gives|lend"},
    {Sense::FILL, "fill|fill up|fill in|cover"},
    {Sense::MOVE, "move|shift|slide|push|drag|relocate|shove|carry|nudge"},
    {Sense::REMOVE, "remove|delete|erase|wipe|get rid of|rid of|clear|empty|throw|chuck|take|lose|ditch"},
    {Sense::REMOVE, "scrap|bin|dump|strip|vanish|has to go|have to go|must go|needs to go|should go|can go"},
    {Sense::REMOVE, "shouldnt be there|shouldnt be"},
    {Sense::OFF, "off|away|out"},
    {Sense::NO, "without|minus|hasnt|hasnt got|havent|havent got|doesnt have|has no|have no|lacks|dont want"},
    {Sense::NO, "dont need|doesnt need|none of|nothing on|gets no|no more|has lost|have lost|lost"},
    {Sense::NONE, "none|nothing"},
    {Sense::FEWER, "less|fewer|too many|too much"},
    {Sense::KEEP, "keep|leave|leaving|keeping"},
    {Sense::REST, "the rest|the others|everything else|all the others|all others|all the rest|anything else"},
    {Sense::SWAP, "swap|exchange|switch|trade|change places|swap places|trade places|change over"},
    {Sense::SWAP, "the wrong way round|wrong way round|the wrong way around|wrong way around"},
    {Sense::SWAP, "the other way round|vice versa|muddled|mixed up|swapped|exchanged"},
    {Sense::MAKE, "make|turn|change|convert|replace|paint|promote"},
    {Sense::CROWN, "crown"},
    {Sense::BE, "should be|should have been|must be|ought to be|has to be|have to be|needs to be"},
    {Sense::BE, "was meant to be|is meant to be|were meant to be|meant to be|supposed to be|is|are|was|were"},
    {Sense::BE, "be|belongs|belong|should|ought to|wants to be"},
    {Sense::HOME, "back|home|back home|where they belong|where they start|where they normally stand"},
    {Sense::START, "normal|usual|ordinary|standard|regular|start|starting|opening|beginning|normally"},
    {Sense::START, "usually|new game|a new game"},
    {Sense::BEFORE, "how it was|as it was|like it was|how they were|like before|where it was"},
    {Sense::TURN, "to move|to play|moves|begins|starts|moves first|plays first|to go|to begin|to start"},
    {Sense::ON, "on|at|in|onto|upon|from|along"},
    {Sense::TO, "to|into|over to|across to|towards|-"},
    {Sense::OF, "of|for"},
    {Sense::WITH, "with|by"},
    {Sense::AGAINST, "against|versus|vs|v"},
    {Sense::EXCEPT, "except|except for|but|besides|apart from|other than"},
    {Sense::ONLY, "only|just|nothing else|nothing more|nothing but|bare|lone"},
    {Sense::EACH, "each|each side|both sides|either side|each of us|both of us|apiece|a side|per side"},
    {Sense::EACH, "for both|for each|for each side|for both sides|on each side|of each|from each side"},
    {Sense::EACH, "for either side|from each|of both"},
    {Sense::HALF, "half|half of"},
    {Sense::FRONT, "front|front row"},
    {Sense::NOT, "not|isnt|wasnt|instead of|rather than"},
    {Sense::OOPS, "no|nope|oops|whoops|sorry|wrong|wait|argh|ah|actually|damn|meant|i meant|i mean|i said"},
    {Sense::OOPS, "wrong square|wrong spot|wrong place|not there"},
    {Sense::OTHER, "the other colour|the other color|the other side|wrong colour|wrong color"},
    {Sense::OTHER, "the opposite colour"},
    {Sense::BESIDE, "next to|right next to|beside|alongside|near"},
    {Sense::AHEAD, "in front of|right in front of|ahead of|before"},
    {Sense::BEHIND, "behind|right behind"},
    {Sense::AROUND, "around|round"},
    {Sense::THERE, "where"},
    {Sense::LEFT, "left"},
    {Sense::RIGHT, "right"},
    {Sense::UP, "up|higher|upwards"},
    {Sense::DOWN, "down|lower|downwards"},
    {Sense::FORWARD, "forward|forwards|ahead"},
    {Sense::BACKWARD, "backward|backwards"},
    {Sense::STEP, "square|squares|step|steps|space|spaces|field|fields|cell|cells|row|rows|column|columns"},
    {Sense::STEP, "file|files|places"},
    {Sense::TOO_FAR, "too far|too high|too low"}};

std::map<QString, Sense> const& phrases() {
    static std::map<QString, Sense> const all = [] {
        std::map<QString, Sense> words;
        for (auto const& [word, texts] : TABLE)
            for (QString const& text : QString(texts).split('|')) words.emplace(text, word);
        return words;
    }();
    return all;
}

// "Kg1" is two words; "queen's" keeps its sign.
QStringList wordsIn(std::wstring const& text) {
    static QRegularExpression const word(
        R"((?<![a-z\d])[kqrbnp](?=x?[a-h][1-8]\b)|(?<![a-z\d])[a-h][1-8](?=[a-h][1-8]\b)|[\p{L}\d]+(?:'\p{L}+)*|[-&,;:.!?])");
    QString const typed = QString::fromStdWString(text).toLower().replace(QChar(0x2019), "'");
    QStringList words;
    for (auto found = word.globalMatch(typed); found.hasNext();) words += found.next().captured();
    return words;
}

bool isNoun(Token const& token) { return token.sense == Sense::KIND || token.sense == Sense::PIECE; }
bool isOfPieces(Token const& token) {
    return isNoun(token) || token.sense == Sense::SIDE || token.sense == Sense::COUNT ||
           token.sense == Sense::MORE;
}

Token nounAt(QString const& typed, STONE person) {
    static QRegularExpression const ending("'?s$"),
        colour("^(red|yellow|green|blue|brown|gr[ae]y|orange|black|white)$"), men("^(men|guys?)$");
    QString word = typed == "dark" ? "black" : typed == "light" ? "white" : typed;
    if (word.contains(men)) word = "man";
    static std::map<QString, QString> const letters{{"k", "king"},   {"q", "queen"},  {"r", "rook"},
                                                    {"b", "bishop"}, {"n", "knight"}, {"p", "pawn"}};
    if (auto const letter = letters.find(word); letter != letters.end()) word = letter->second;
    QString const single = QString(word).remove(ending);
    Token token{.text = typed, .isPlural = single != word || typed == "men" || typed == "guys"};
    for (QString const& each : {word, single})
        if ((token.kind = pieceCalled(*XBase::me()->m_pGame, each.toStdWString()))) {
            token.sense = Sense::KIND;
            return token;
        }
    token.side = sideCalled(word.toStdWString(), person);
    token.count = numberCalled(word);
    if (token.side != STONE_FREE)
        token.sense = Sense::SIDE;
    else if (token.count > 0)
        token.sense = Sense::COUNT;
    else if (single.contains(colour))
        token.sense = Sense::STRANGE;
    return token;
}

// "E4", or "14, 15 and 18" where the cells have numbers.
Token cellsAt(QStringList const& words, int at) {
    static QRegularExpression const name(R"(^([a-z]\d{1,2}|\d[a-i])$)"), number(R"(^\d{1,2}$)"),
        link("^(,|and)$");
    bool const isMade =
        at > 0 && (words[at - 1] == "make" || words[at - 1] == "turn"); // "make 1 and 2 kings"
    int count = 1;
    if (words[at].contains(number))
        while (at + count + 1 < words.size() && words[at + count].contains(link) &&
               words[at + count + 1].contains(number) &&
               (isMade || at + count + 2 == words.size() ||
                nounAt(words[at + count + 2], STONE_FREE).sense == Sense::UNKNOWN))
            count += 2; // but "on 14, and 3 men"
    bool const isName = words[at].contains(name);
    if (!isName && count == 1) return {};
    QString const text = words.mid(at, count).join(' ').replace(" ,", ",");
    std::vector<CELL*> const cells = cellsCalledIn((isName ? L"" : L"on ") + text.toStdWString());
    if (cells.empty() && !isName) return {};
    return {.sense = cells.empty() ? Sense::STRANGE : Sense::CELLS,
            .text = text,
            .size = count,
            .cells = cells,
            .areCalled = true};
}

// The longest description of cells that begins there: "the top left corner".
Token placeAt(QStringList const& words, int at) {
    static QString const
        part = "the|a|an|very|whole|entire|every|each|all|any|both|along|across|top|upper|highest|"
               "bottom|lower|lowest|first|second|third|\\w+th|last|back|home|middle|left|right|hand|of|"
               "and|two|three|four|one|dark|light|black|white|empty|free|half|star|[a-i]|\\d+\\w*|",
        end = "rows?|ranks?|lines?|files?|columns?|corners?|edges?|side|middle|cent(?:er|re)|squares?|"
              "cells?|fields?|everywhere|left|right|top|bottom|points?";
    static QRegularExpression const parts("^(?:" + part + end + ")$"),
        ends("\\b(?:" + end + "|middle two|(?:row|rank|line|column|file) \\d+)$"),
        way("^(the )?(left|right)$");
    int count = 0;
    while (at + count < words.size() && words[at + count].contains(parts)) ++count;
    for (; count > 0; --count) {
        QString const text = words.mid(at, count).join(' ');
        bool const isWay = text.contains(way) && (at == 0 || words[at - 1] == "to" || words[at - 1] == "the");
        if (isWay || !text.contains(ends)) continue;
        std::vector<CELL*> const cells = cellsNamedIn(L"on " + text.toStdWString());
        if (!cells.empty()) return {.sense = Sense::CELLS, .text = text, .size = count, .cells = cells};
    }
    return {};
}

Token phraseAt(QStringList const& words, int at, int least, int most) {
    for (int count = std::min<int>(most, words.size() - at); count >= least; --count) {
        QString const text = words.mid(at, count).join(' ').remove('\'');
        if (auto const found = phrases().find(text); found != phrases().end())
            return {.sense = found->second,
                    .text = text,
                    .size = count,
                    .isPlural = text.endsWith('s') || text == "men"};
    }
    return {};
}

Token tokenAt(QStringList const& words, int at, STONE person) {
    constexpr int LONGEST = 5;
    for (Token const& token : {cellsAt(words, at), placeAt(words, at), phraseAt(words, at, 2, LONGEST),
                               nounAt(words[at], person), phraseAt(words, at, 1, 1)})
        if (token.sense != Sense::UNKNOWN) return token;
    return {.text = words[at]};
}

// "Leo gets two queens", "give Leo a queen": whoever is named is the other one.
void findPersons(std::vector<Token>& tokens, STONE person) {
    static QRegularExpression const having("^(gets?|has|needs?|just|only|starts with)$"),
        giving("^(gives?|leave)$");
    for (size_t i = 0; i < tokens.size(); ++i) {
        bool const isGiven = i > 0 && tokens[i - 1].text.contains(giving);
        bool const isOwner = i + 1 < tokens.size() && tokens[i + 1].text.contains(having);
        if (tokens[i].sense == Sense::UNKNOWN && (isGiven || isOwner) && person != STONE_FREE)
            tokens[i].sense = Sense::SIDE, tokens[i].side = otherSide(person);
    }
}

// "The queen's rook" is the one on her side.
std::vector<CELL*> columnOf(STONE_TYPE wing, STONE_TYPE kind) {
    int const fromEdge = kind == type_ROOK ? 0 : kind == type_KNIGHT ? 1 : 2;
    int const column = wing == type_QUEEN ? fromEdge : XBase::me()->m_pBoard->m_cols - 1 - fromEdge;
    std::vector<CELL*> cells;
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (cell.m_col == column) cells.push_back(&cell);
    return cells;
}

// A number may be a cell: "on 14", "crown 14". "One" may be a piece: "the one on 14".
void settleNumber(Token& token, Token const& before, Token const& after) {
    static std::set<Sense> const beforeCells{Sense::ON,   Sense::OFF,  Sense::TO,    Sense::REMOVE,
                                             Sense::MOVE, Sense::MAKE, Sense::CROWN, Sense::BE};
    static std::set<Sense> const behindCount{Sense::EACH,    Sense::FEWER,   Sense::AGAINST, Sense::STEP,
                                             Sense::TOO_FAR, Sense::LEFT,    Sense::RIGHT,   Sense::UP,
                                             Sense::DOWN,    Sense::FORWARD, Sense::BACKWARD};
    if (isOfPieces(after) || behindCount.contains(after.sense)) return;
    if (token.text == "one" && after.sense != Sense::TO) token.sense = Sense::PIECE;
    if (!token.text[0].isDigit() || !(beforeCells.contains(before.sense) || after.sense == Sense::OFF))
        return;
    token.cells = cellsCalledIn(L"on " + token.text.toStdWString());
    if (!token.cells.empty()) token.sense = Sense::CELLS, token.areCalled = true;
}

void settlePerson(Token& token, Token const& before, Token const& after) {
    static QRegularExpression const pronoun("^(you|him|her|them)$"), receiving("^(for|of|from|to|against)$"),
        own("^(mine|yours|hers|theirs)$");
    token.isPlural = token.text.contains(own) || (token.text.endsWith('s') && !isNoun(after));
    bool const isOwner = isOfPieces(after) || after.sense == Sense::ANY || after.sense == Sense::ONLY ||
                         after.sense == Sense::NONE || before.sense == Sense::GIVE ||
                         before.sense == Sense::KEEP || before.text.contains(receiving);
    if (before.sense == Sense::ON && before.text != "from" && !isOfPieces(after))
        token.sense = Sense::SAID; // "on their squares"
    if (token.text.contains(pronoun) && !isOwner) token.sense = token.text == "you" ? Sense::SAID : Sense::IT;
}

// Some words say what they mean only beside others.
void settle(std::vector<Token>& tokens, int at) {
    static Token const none{.sense = Sense::STOP};
    auto const tokenAt = [&](int i) -> Token const& {
        return i < 0 || i >= int(tokens.size()) ? none : tokens[i];
    };
    Token const &before = tokenAt(at - 1), &after = tokenAt(at + 1);
    Token& token = tokens[at];
    bool const isBeforePieces = isOfPieces(after) || after.sense == Sense::THE || after.sense == Sense::CELLS;
    bool const isPut = std::ranges::count(tokens, Sense::PUT, &Token::sense) > 0;
    auto const turnInto = [&](Sense sense, bool isSo) {
        if (isSo) token.sense = sense;
    };
    switch (token.sense) {
    case Sense::COUNT: return settleNumber(token, before, after);
    case Sense::SIDE: return settlePerson(token, before, after);
    case Sense::KIND:
        if (token.text.size() == 1 && before.sense == Sense::ON)
            token.sense = Sense::STRANGE, token.text += after.text; // "on QB3"
        if (token.text.endsWith("'s") && after.sense == Sense::KIND)
            token = {.sense = Sense::CELLS, .text = token.text, .cells = columnOf(*token.kind, *after.kind)};
        return;
    case Sense::ANY: // "up a row"
        if (after.sense == Sense::STEP) token.sense = Sense::COUNT, token.count = 1;
        return;
    case Sense::IT: return turnInto(Sense::REASON, after.sense == Sense::UNKNOWN); // "she always loses"
    case Sense::THE:
        if (!isOfPieces(after) && after.sense != Sense::UNKNOWN)
            token.sense = token.text == "the" || token.text == "other" ? Sense::SAID : Sense::IT;
        return;
    case Sense::REASON:
        return turnInto(Sense::SAID, token.text == "so" && (at == 0 || isAction(after.sense)));
    case Sense::TO: // "add pawns to a2 and b2"
        return turnInto(Sense::SAID, after.sense == Sense::UNKNOWN || (isPut && after.sense == Sense::CELLS));
    case Sense::START: return turnInto(Sense::SAID, isNoun(after)); // "ordinary men"
    case Sense::TURN: return turnInto(Sense::SAID, before.sense != Sense::SIDE);
    case Sense::HOME: return turnInto(Sense::SAID, after.sense == Sense::ON || after.sense == Sense::CELLS);
    case Sense::LEFT:
        return turnInto(Sense::SAID, isBeforePieces || after.sense == Sense::ANY); // "he left me two"
    case Sense::UP:                                                                // "put it up"
    case Sense::DOWN:
        return turnInto(Sense::SAID, after.sense == Sense::ON || after.sense == Sense::CELLS || isPut);
    case Sense::RIGHT: return turnInto(Sense::SAID, before.sense == Sense::STOP);
    case Sense::AROUND: { // "change them round"
        bool const isChange = std::ranges::count(tokens, "change", &Token::text) > 0;
        return turnInto(isChange ? Sense::SWAP : Sense::SAID, !isBeforePieces && after.sense != Sense::IT);
    }
    case Sense::OOPS: return turnInto(Sense::NO, token.text == "no" && isOfPieces(after)); // "no, a pawn"
    case Sense::EXCEPT: return turnInto(Sense::AND, !isBeforePieces && after.sense != Sense::UNKNOWN);
    case Sense::ONLY:
        return turnInto(Sense::SAID,
                        isAction(after.sense) && after.sense != Sense::GIVE && after.sense != Sense::KEEP);
    case Sense::OFF: // "put them all out"
        if (before.sense == Sense::REMOVE) token.sense = Sense::SAID;
        return turnInto(Sense::HOME, token.text == "out" && isPut);
    case Sense::KEEP: { // "leave the queen out"
        auto const out = std::find_if(tokens.begin() + at, tokens.end(),
                                      [](Token const& each) { return each.text == "out"; });
        return turnInto(Sense::REMOVE, out != tokens.end() && (out - 1)->sense != Sense::REMOVE);
    }
    default: return;
    }
}

} // namespace

std::vector<Token> tokensOf(std::wstring const& text) {
    STONE const person = personIn(text);
    QStringList const words = wordsIn(text);
    std::vector<Token> tokens;
    for (int at = 0; at < words.size(); at += tokens.back().size)
        tokens.push_back(tokenAt(words, at, person));
    findPersons(tokens, person);
    auto const isSaid = [](Token const& token) { return token.sense == Sense::SAID; };
    std::erase_if(tokens, isSaid);
    for (int i = 0; i < int(tokens.size()); ++i) settle(tokens, i);
    std::erase_if(tokens, isSaid);
    return tokens;
}

} // namespace chat
