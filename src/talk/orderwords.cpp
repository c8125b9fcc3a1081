#include "talk/orderwords.h"

#include "core/play/xbase.h"
#include "talk/homecells.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedsides.h"
#include "talk/piecenames.h"
#include "talk/settledwords.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <map>

namespace chat {

namespace {

constexpr std::pair<Sense, char const*> TABLE[]{
    {Sense::SAID, "any|please|pls|plz|lol|haha|ok|okay|oh|hey|well|now|then|too|also|as well|again|thanks"},
    {Sense::SAID,
     "thank you|kindly|maybe|perhaps|would|could|can|may|might|will|shall|let|lets|do|does|did|plays"},
    {Sense::SAID, "i|we|us|id|ill|ive|weve|you|could you|can you|would you|will you|want|wants|wanted|need"},
    {Sense::SAID, "needs|have|has|had|having|got|gets|get|theres|there is|there are|here is|here "
                  "are|heres|game|position|somewhere"},
    {Sense::SAID, "anywhere|wherever|you choose where|anywhere you like|you choose|say|first|of it|at all"},
    {Sense::SAID,
     "left over|alone|though|tho|in the way|ending|endgame|forgot|forgotten|in a row|in a line|side by "
     "side|whatever|whatevers|whats|what "
     "is|own|really|very|standing|stands|stand|placed|sitting|says|newspaper|paper|book"},
    {Sense::SAID, "normal ones|in total|altogether|instead|rather|little|dear|across|like|as|how"},
    {Sense::SAID, "of the same colour|of the same color|it was|it is|gone|goes|go|always|way|the way|forget "
                  "it|never mind|colour|colours|color"},
    {Sense::SAID, "colors|sides|the two sides|the two colours|the two colors|both colours|both colors|play "
                  "with|play|playing|somehow|whole|directly|straight|chance|fair chance"},
    {Sense::SAID, "head start|handicap|advantage|a wall of|a ring of|a line of|a row of|up there|try|hmm"},
    {Sense::SAID, "i want to practise|i want to practice|want to practise|want to practice"},
    {Sense::SAID, "to practise with|to practice with|practise with|practice with"},
    {Sense::SAID, "he says|she says|it says|they say|i think|i guess|i suppose|obviously|of course|clearly"},
    {Sense::SAID, "definitely|exactly|classic|on the board|out of the way"},
    {Sense::SAID, "you take|i take|ill take|he takes|she takes"}, // a colour
    {Sense::SAID, "thats it|thats all|that is all|thats|is missing|are missing|missing"},
    {Sense::REASON, "so|so that|because|cause|cos|since|to practise|to practice|to make it|to see|hes|shes"},
    {Sense::REASON, "theyre|im|he is|she is|they are|i am|as in|than|who|if|its|i wanna|to show|for fun"},
    {Sense::REASON, "we are|to give|he was|she was|they were|to make up for it|to make up for"},
    {Sense::REASON,
     "while|hitting|attacking|defending|protecting|guarding|to keep the peace|so he can move|so she "
     "can move|so i can move"},
    {Sense::REASON,
     "i put|you put|he put|she put|it put|i have put|you have put|ive put|youve put|always get"},
    {Sense::CANNOT,
     "cant|cannot|couldnt|wont|wouldnt|didnt|he can take|she can take|it can take|one can take"},
    {Sense::PURPOSE, "every second|every other"},
    {Sense::PURPOSE, "where it|somewhere it|where she|where he|where i|where they|where you|so she can"},
    {Sense::PURPOSE, "so he can|so i can|so that none|so that no|so none|so nobody"},
    {Sense::POINTED, "there|here"},
    {Sense::STOP, ",|;|:|.|!|?"},
    {Sense::AND, "and|plus|&|as well as|along with|together with|or"},
    {Sense::PIECE, "soldier|soldiers|piece|pieces|ones|men|man|guy|guys|stone|stones|disc|discs|disk|disks|"
                   "checker|checkers|army|stuff"},
    {Sense::THE, "the|that|this|these|those|other|my|your|his|their|our"},
    {Sense::ALL, "all|every|everything|both|all of|the lot|the whole lot|it all|them all|all of them"},
    {Sense::ALL, "all of it|em all|all of em|the board|the whole board|this board|the whole thing"},
    {Sense::ALL, "the entire position|the whole position|the entire thing"},
    {Sense::ANY, "a|an|another|one of|one of the|some|any one of"},
    {Sense::ANY, "a second|a third|a fourth|a fifth|a sixth"},
    {Sense::MORE, "more|extra|further"},
    {Sense::IT, "the last piece|the last piece i added|the last one i added|the one i just added"},
    {Sense::IT, "any of them|one of them|each of them|both of them|the last one|my last one|that last "
                "one|it|them|em|him|he|she|they|her"},
    {Sense::PUT, "put|place|add|stick|pop|drop|set|set up|lay|plonk|bring|insert|arrange|throw in|it lacks"},
    {Sense::GIVE, "give|gives|lend"},
    {Sense::FILL, "fill|fill up|fill in|cover"},
    {Sense::MOVE, "move|shift|slide|push|drag|relocate|shove|carry|nudge"},
    {Sense::REMOVE, "remove|delete|erase|wipe|get rid of|rid of|clear|empty|throw|chuck|take|lose|ditch"},
    {Sense::REMOVE, "clean|scrap|bin|dump|strip|vanish|has to go|have to go|must go|needs to go|should "
                    "go|can go|is gone|are gone"},
    {Sense::REMOVE, "shouldnt be there|shouldnt be"},
    {Sense::OFF, "off|away|out"},
    {Sense::NO, "without|minus|hasnt|hasnt got|havent|havent got|doesnt have|has no|have no|lacks|dont want"},
    {Sense::NO, "dont need|doesnt need|loses|none of|nothing on|gets no|no more|has lost|have lost|lost"},
    {Sense::NO, "nobody on"},
    {Sense::NONE, "with nothing on it|with nothing on|with nothing|none|nothing"},
    {Sense::FEWER, "less|fewer|too many|too much"},
    {Sense::KEEP, "keep|leave|leaving|keeping|should stay|can stay|must stay|stay|stays"},
    {Sense::REST, "the other pieces|the other ones|all the other pieces|all other pieces|other pieces"},
    {Sense::REST, "all them others|them others|the rest|the others|everything else|all the others|all "
                  "others|all the rest|anything else|the other stuff|all the other stuff"},
    {Sense::SWAP, "swap|exchange|switch|trade|change places|swap places|trade places|change over"},
    {Sense::SWAP, "the wrong way round|wrong way round|the wrong way around|wrong way around"},
    {Sense::SWAP, "the other way round|vice versa|muddled|mixed up|swapped|exchanged"},
    {Sense::MAKE, "make|turn|change|convert|replace|paint"},
    {Sense::CROWN, "crown|promote"},
    {Sense::BE, "should be|should have been|must be|ought to be|has to be|have to be|needs to be"},
    {Sense::BE, "was meant to be|is meant to be|were meant to be|meant to be|supposed to be|is|are|was|were"},
    {Sense::BE, "be|belongs|belong|should|ought to|wants to be"},
    {Sense::HOME, "back|home|back home|where they belong|where they start|where they normally stand"},
    {Sense::START, "normal|usual|ordinary|standard|regular|start|starting|opening|beginning|normally"},
    {Sense::START, "usually|new game|a new game"},
    {Sense::BEFORE, "how it was|as it was|like it was|how they were|like before|where it was"},
    {Sense::TURN, "to move|to play|moves|begins|starts|moves first|plays first|to go|to begin|to start"},
    {Sense::ON, "on|at|in|onto|upon|from|along|right in|right on|right at"},
    {Sense::TO, "to|into|over to|across to|towards|-"},
    {Sense::OF, "of|for"},
    {Sense::WITH, "with|by"},
    {Sense::AGAINST, "against|versus|vs|v"},
    {Sense::EXCEPT,
     "except|exept|except for|but|besides|apart from|other than|that isnt|that is not|that arent"},
    {Sense::EXCEPT, "that are not|which isnt|which arent|thats not|who isnt|who arent"},
    {Sense::ONLY, "only|just|nothing but|nothing except|bare|lone"},
    {Sense::ONLY, "nothing on the board but|nothing on the board except"},
    {Sense::ALONE, "nothing else|nothing more|nobody else"},
    {Sense::EACH, "each|each side|both sides|either side|each of us|both of us|apiece|a side|per side"},
    {Sense::EACH, "for both|for each|for each side|for both sides|on each side|of each|from each side"},
    {Sense::EACH, "for either side|from each|from both|from both sides|of both"},
    {Sense::HALF, "half|half of"},
    {Sense::FRONT, "front|front row"},
    {Sense::NOT, "not|isnt|wasnt|instead of|rather than"},
    {Sense::OOPS, "no|nope|oops|whoops|sorry|wrong|wait|argh|ah|actually|damn|meant|i meant|i mean|i said"},
    {Sense::OOPS, "wrong square|wrong spot|wrong place|wrong corner|wrong row|wrong side|wrong file"},
    {Sense::OOPS, "not there|i wanted|but i wanted|correction|should have said"},
    {Sense::OTHER, "the other colour|the other color|wrong colour|wrong color"},
    {Sense::OTHER, "the opposite colour"},
    {Sense::SAME, "the same|same|the same again|the same thing|the same pieces|exactly the same|likewise"},
    {Sense::BESIDE,
     "on each side of|on both sides of|on either side of|next to|right next to|beside|alongside|near"},
    {Sense::AHEAD, "in front of|right in front of|ahead of|before"},
    {Sense::BEHIND, "behind|right behind"},
    {Sense::AROUND, "around|round|over"},
    {Sense::LEFT_OF, "left of|to the left of|on the left of|on the square left of"},
    {Sense::RIGHT_OF, "right of|to the right of|on the right of|on the square right of"},
    {Sense::ACROSS, "the other side|on the other side|to the other side|the other side of|on the other side "
                    "of|to the other side of|the opposite side of"},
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

// What people write in short, and how the grammar reads it.
QString written(std::wstring const& text) {
    static std::pair<QRegularExpression, char const*> const rules[]{
        {QRegularExpression("\\x{2019}"), "'"},
        {QRegularExpression(R"(\bone's\b|(?<=\bthat )ones\b)"), "one is"},
        {QRegularExpression(R"(\b(\d{1,2}) (?=\d{1,2}\b))"), "\\1, "},
        {QRegularExpression(R"(\b(tengen|throne)\b)"), "the middle"},
        {QRegularExpression(R"(\bhandicap( of)?(?= (\w+ )?stones?\b))"), "black"}, // of go
        {QRegularExpression(R"((?<=board|\bit|\bthat|\bthis) for me\b)"), ""},
        {QRegularExpression(R"(\bgimme\b)"), "give me"},
        {QRegularExpression(R"(\bwanna\b)"), "want to"},
        {QRegularExpression(R"(\ba (couple|pair)( of)?\b)"), "two"},
        {QRegularExpression(R"(\banother(?=[.!]*$| please| (to|next|beside|in front|behind|on|at)\b))"),
         "another one"},
        {QRegularExpression(R"(\bn\b(?! ?x?[a-h][1-8]))"), "and"},
        // "WKg1", "B: Kg8, Pa7"
        {QRegularExpression(R"(\bw(?=:| ?k ?[a-h][1-8]\b|[qrbnp] ?[a-h][1-8]\b))"), "white "},
        {QRegularExpression(R"(\bb(?=:| ?k ?[a-h][1-8]\b|[qrbnp] ?[a-h][1-8]\b))"), "black "},
        // "the h pawn", "a-pawns"
        {QRegularExpression(R"(((?<=\ba |the |\bmy |his |her |your )[a-h]|\b[b-h]|\ba(?=-))[- ](pawns?)\b)"),
         "\\2 on the \\1 file"}};
    static QRegularExpression const spelled(R"(\b([b-h]) (one|two|three|four|five|six|seven|eight)\b)");
    QString typed = QString::fromStdWString(text).toLower();
    for (auto const& [found, read] : rules) typed.replace(found, read);
    for (auto found = spelled.match(typed); found.hasMatch(); found = spelled.match(typed)) // "on g one"
        typed.replace(found.capturedStart(), found.capturedLength(),
                      found.captured(1) + QString::number(numberCalled(found.captured(2))));
    return typed;
}

// "Kg1" is two words; "queen's" keeps its sign.
QStringList wordsIn(std::wstring const& text) {
    static QRegularExpression const word(
        R"((?<![a-z\d])[kqrbnp](?=x?[a-h][1-8]\b)|(?<![a-z\d])[a-h][1-8](?=[a-h][1-8]\b)|[\p{L}\d]+(?:'\p{L}+)*|[-&,;:.!?])");
    QStringList words;
    for (auto found = word.globalMatch(written(text)); found.hasNext();) words += found.next().captured();
    return words;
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
            if (isOnlyKing(*token.kind)) token.side = sideOfOnlyKing();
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
               "and|one|two|three|four|five|six|seven|eight|dark|light|black|white|empty|free|half|star|[a-i]"
               "|\\d+\\w*|",
        end = "rows?|ranks?|lines?|files?|columns?|corners?|edges?|side|middle|cent(?:er|re)|squares?|"
              "cells?|fields?|everywhere|left|right|top|bottom|points?|half";
    static QRegularExpression const parts("^(?:" + part + end + ")$"),
        ends("\\b(?:" + end +
             "|middle two|(?<!\\b[a-h] )(?:row|rank|line|column|file) "
             "(?:\\d+|one|two|three|four|five|six|seven|eight))$"),
        way("^(the )?(left|right)$");
    int count = 0;
    while (at + count < words.size() && words[at + count].contains(parts)) ++count;
    for (; count > 0; --count) {
        QString const text = words.mid(at, count).join(' ');
        bool const isWay = text.contains(way) && (at == 0 || words[at - 1] == "to" || words[at - 1] == "the");
        if (isWay || !text.contains(ends) || text.contains("every second")) continue;
        std::vector<CELL*> const cells = cellsNamedIn(L"on " + text.toStdWString());
        if (!cells.empty()) return {.sense = Sense::CELLS, .text = text, .size = count, .cells = cells};
    }
    return {};
}

Token phraseAt(QStringList const& words, int at, int least, int most) {
    static QRegularExpression const behind("^((should|can|must|has to|have to|needs to) "
                                           "(stay|go)|stays?|vanish|(is|are) gone|shouldnt be( there)?)$");
    static QRegularExpression const several("s$|^(men|army|stuff)$");
    for (int count = std::min<int>(most, words.size() - at); count >= least; --count) {
        QString const text = words.mid(at, count).join(' ').remove('\'');
        if (auto const found = phrases().find(text); found != phrases().end())
            return {.sense = found->second,
                    .text = text,
                    .size = count,
                    .isPlural = text.contains(several),
                    .isBehind = text.contains(behind)};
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

} // namespace

std::vector<Token> tokensOf(std::wstring const& text) {
    STONE const person = personIn(text);
    QStringList const words = wordsIn(text);
    std::vector<Token> tokens;
    for (int at = 0; at < words.size(); at += tokens.back().size)
        tokens.push_back(tokenAt(words, at, person));
    settle(tokens, person);
    return tokens;
}

} // namespace chat
