#include "talk/understanding.h"

#include "talk/clauses.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

// Lower, and too many are misunderstood; see what "make_meanings" tells of its figures.
constexpr double SURE = 0.7, CLEAR = 0.9, LIKELY = 0.2, KNOWN = 1; // by heart
// "Don't let him win" has nearly all words of the opposite order.
constexpr double SURE_OF_FORBIDDING = 0.8;

bool isSure(Understood::Part const& part) {
    static QRegularExpression const forbids(R"(^\W*((please|no|oh|and|but|now)\W+)*(don\W?t|do not|never)\b)",
                                            QRegularExpression::CaseInsensitiveOption);
    bool const isForbidding = part.isOrder() && QString::fromStdWString(part.text).contains(forbids);
    return !part.meaning.question.empty() &&
           part.meaning.certainty >= (isForbidding ? SURE_OF_FORBIDDING : SURE);
}

// What is told beside a question or an order: "solve it, I have to go", "forget it, start over".
bool isTalk(Understood::Part const& part) {
    return part.meaning.question == SMALL_TALK || part.meaning.question == L"Leave it as it is.";
}

// "It's too hard", and not "easier, please"
bool isComplaint(Understood::Part const& part) {
    static QRegularExpression const words(
        R"(\b(too|so|very|really) (hard|difficult|tough)( for \w+)?( \w+)?\W*$)",
        QRegularExpression::CaseInsensitiveOption);
    return QString::fromStdWString(part.text).contains(words);
}

bool isGreeting(Understood::Part const& part) { return part.meaning.question == L"Hello."; }

// What is denied says nothing by itself ("..., but not the whole solution"), nor does a single word, unless
// it is known by heart: "new game, no clock, easy".
bool isAside(Understood::Part const& part) {
    static QRegularExpression const aside(
        R"(^\S*$|^((and|but|or)\s+)?(not|no|without|never|don\W?t|do not)\b)",
        QRegularExpression::CaseInsensitiveOption);
    bool const isKnown = part.meaning.certainty >= KNOWN && !part.meaning.question.ends_with(L'.');
    return !isKnown && QString::fromStdWString(part.text).contains(aside);
}

// "Can you undo a move?" asks, "can you undo that" asks for it, and so does "May I have that back?"
bool isRequest(QString const& line) {
    static auto const form = [](QString words) {
        static QString const begin(
            R"((^|[.!?,;:]\s+|\s(and|but|so)\s+))"
            R"(((please|hello|hi|hey|ok|okay|well|now|oh|hmm|sorry|oops|wait|just|then)\W+)*)");
        words.replace("NO_HOW", R"((?![^.!?]*(?<!\bi see )\b(how|where|what|which|why|whether)\b))");
        return QRegularExpression(begin + '(' + words + ')', QRegularExpression::CaseInsensitiveOption);
    };
    static QRegularExpression const forms[]{
        form(
            R"((can|could|would|will|might)(n?'?t)? (you|u)\bNO_HOW[^.!?]*\b)"
            R"((please|pls|kindly|so kind|it|me|us|that|this|my|him|her|again|go easy|a (bit|little)|)"
            R"(like an?|without your|leave out|along|more (easy|easily|weak)|level \w+|make (the|your)|)"
            R"((go|play|move) (first|to|at|up|down)|begin|instantly|(an?|one|two|three|five|ten|\d+) (sec|min)\w*|)"
            R"((slow|fast|quick|easi|hard|weak)er|worse|an? (new|fresh) one)\b)"),
        form(
            R"(((can|could|may|might) (i|we)|(would it be|is it) possible to)( please| possibly| perhaps)? )"
            R"((have (?!to\b)|do (an? )?(easy|medium|hard)|get (an?|another|some|more)\b|)"
            R"(take (white|black)\b(?! \w)|change my mind|take (over )?(your|his|her)\b|(swap|switch) \w+, \w))"),
        form(R"((can|could|would|will) (you|u) (turn|flip|rotate) (the board|it)\b)"),
        form(R"((can|could|would|will) (you|u) (fill|solve|put the)\b)"
             R"([^.!?]*\b(row|column|box|line|[a-i]\d)\b)"),
        form(R"(((can|could|may|might) (i|we)|would it be possible to)\bNO_HOW[^.!?]*\b)"
             R"((please|pls|(that|it|this|one|mine|last \w+)( \w+)? (back|over)|for once|this time|)"
             R"(play\b(?!.*\b[a-z]\d).*\b(instead|again)|(try|start|begin) (again|over|once more))\b)"),
        form(
            R"((can|could) we( perhaps| maybe)? (forget|rewind|skip|swap|switch|trade|exchange|start|begin|do an(other)?|do a|)"
            R"(play (a (game|round)|.* now|.*\bmin(ute)?s?\b))\b|would you mind\b|why don\W?t (you|we)\b|(do|play) it\b)"),
        form(R"((have you( got)?|do you have|got) (an?|one|something)\b.*\b)"
             R"((easy|easier|medium|hard|harder|simpler|gentle|lighter|darker|quick|nasty|kids?)\b)"),
        form(R"(((one more|another)( round| game| one| go)?|(a )?rematch|(a )?quick game)\W*$)"),
        form(R"((fancy|would you like (an?|another|one more)|shall we|(might|may|could) i trouble you for|)"
             R"(how about (a|another|the (easi|hard)est))\b)")};
    return std::ranges::any_of(forms, [&](QRegularExpression const& each) { return line.contains(each); });
}

using MeaningOf = std::function<Meaning(wstring const& text)>;

auto partAsking(std::vector<Understood::Part>& parts, wstring const& question) {
    return std::ranges::find_if(
        parts, [&](Understood::Part const& part) { return part.meaning.question == question; });
}

void hear(Understood& heard, Understood::Part const& part) {
    auto const same = partAsking(heard.parts, part.meaning.question);
    if (!isSure(part))
        heard.degree = Understood::PARTLY;
    else if (same != heard.parts.end())
        same->text += L' ' + part.text; // "a blitz game, three minutes"
    else
        heard.parts.push_back(part);
}

// What is said besides is left out.
Understood inPartsOf(wstring const& line, MeaningOf const& meaningOf) {
    Understood heard{{}, Understood::WELL};
    for (wstring const& sentence : sentencesOf(line)) {
        Texts const clauses = clausesOf(sentence);
        for (wstring const& text : clauses)
            if (Understood::Part const part{text, meaningOf(text)}; clauses.size() == 1 || !isAside(part))
                hear(heard, part);
    }
    if (heard.parts.empty()) heard.degree = Understood::NOTHING;
    if (heard.parts.size() > 1) std::erase_if(heard.parts, isTalk);
    if (heard.parts.size() > 1) std::erase_if(heard.parts, isGreeting);
    if (partAsking(heard.parts, L"Play that move!") != heard.parts.end()) // "ok, do that, the pawn two up"
        std::erase_if(heard.parts, [](Understood::Part const& part) {
            return part.meaning.question == L"Play a move for me!";
        });
    return heard;
}

} // namespace

Understood understand(wstring const& line, std::function<Meaning(wstring const&)> const& meaningOf) {
    Meaning const whole = meaningOf(line);
    Understood::Part const all{line, whole};
    if (isTalk(all) && whole.certainty >= KNOWN)
        return {{all}, Understood::WELL}; // it tells, and orders nothing
    Understood inParts = inPartsOf(line, meaningOf);
    auto const isAsked = [&](wstring const& question) {
        return partAsking(inParts.parts, question) != inParts.parts.end();
    };
    // "It's too hard, give me a hint" wants no other puzzle.
    bool const isForHelp = !std::ranges::all_of(inParts.parts, isComplaint) && !isAsked(L"A new puzzle!") &&
                           !isAsked(L"Restart!") && std::erase_if(inParts.parts, isComplaint) > 0;
    bool const isWholeAsked = isAsked(whole.question);
    if (isForHelp && !isWholeAsked) return inParts;
    bool const isAnythingAsked = !inParts.parts.empty() && !isTalk(inParts.parts[0]);
    // "A new game, and make it easier" is two orders, "clear the board, but leave the kings" is one.
    static QRegularExpression const limiting(
        R"(\b(except|only|unless|but(?! (i|you|he|she|we|now|make|easier|harder)\b))\b)",
        QRegularExpression::CaseInsensitiveOption);
    bool const areOrders = inParts.degree == Understood::WELL && inParts.parts.size() > 1 && isWholeAsked &&
                           std::ranges::all_of(inParts.parts, &Understood::Part::isOrder) &&
                           !QString::fromStdWString(line).contains(limiting);
    // "What is a pin, and whose turn is it?", "I'm white, ten minutes each": each part is clear. But "It is
    // wrong, how do I undo?" asks for one thing.
    bool const isOrdered = std::ranges::any_of(inParts.parts, &Understood::Part::isOrder);
    bool const isQuestioned = std::ranges::any_of(
        inParts.parts, [](Understood::Part const& part) { return isQuestion(part.text); });
    double const clear = !isWholeAsked ? std::max(whole.certainty, CLEAR)
                         : isOrdered   ? CLEAR
                                       : std::min(whole.certainty, CLEAR);
    bool const areSeveral =
        inParts.degree == Understood::WELL && inParts.parts.size() > 1 && !(isOrdered && isQuestioned) &&
        std::ranges::all_of(inParts.parts,
                            [&](Understood::Part const& part) { return part.meaning.certainty > clear; });
    if (isSure(all) && !areOrders && !areSeveral && !(isTalk(all) && isAnythingAsked))
        return {{all}, Understood::WELL};

    // If they miss its point, the whole is nearer.
    bool const isLikely = !whole.question.empty() && whole.certainty >= LIKELY && !isTalk(all);
    if (isLikely && !isWholeAsked && !areSeveral) return {{all}, Understood::GUESSED};
    return isAnythingAsked || inParts.degree == Understood::WELL ? inParts : Understood();
}

bool isQuestion(wstring const& text) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QString const courtesies(
        R"(^((please|hello|hi|hey|ok|okay|so|and|but|well|now|oh|hmm|sorry|oops|wait|actually|just|then)\W+)*)");
    static QRegularExpression const question(
        courtesies +
            R"((is|isn'?t|are|aren'?t|am|was|does|doesn'?t|did|has|have (i|you|we)|should(?! be\b)|could|would|can(?!\W?t\b)|will|)"
            R"(can't(?= (i|you|we|it|he|she|they|one|the|this|that|there|my|your)\b)|)"
            R"((do|were) (i|you|we|they|men|kings|pawns|pieces|stones|discs)|may|must|)"
            R"((how|what(?! an? )|when|where|who)(\W?s|\W?re)?|which|whose|why)\b)",
        ANY_CASE);
    static QRegularExpression const tag(
        R"(, ?(ok|okay|all right|alright|will you|would you|shall we|and you)\?+$)", ANY_CASE);
    QString const typed = QString::fromStdWString(text).remove(tag); // "I'm white, okay?"
    static QRegularExpression const proposal(
        courtesies +
            R"((can|could|may) (we|i (have|get|be|begin|start|try|make it|set the clock|play on|go (first|second))|(it|this|there|the board) be|)"
            R"([\w ]+ be (white|black|red)\b.*\bme)\b)",
        ANY_CASE);
    static QRegularExpression const please(R"(\b(please|pls)\b)", ANY_CASE);
    bool const isPolite = !typed.endsWith('?') || typed.contains(please);
    if (isPolite && typed.contains(proposal)) return false; // "can we have five minutes each"
    return !isRequest(typed) && (typed.endsWith('?') || question.match(typed).hasMatch());
}

bool asksAnything(wstring const& text) {
    static QRegularExpression const asking(R"(\bwho(s|\W?s)?\b)", QRegularExpression::CaseInsensitiveOption);
    static QRegularExpression const asked(
        R"(^\W*(and |but |so )?(how|what|why|where|when|which|can|could|may|should|is|are|do|does)\b)",
        QRegularExpression::CaseInsensitiveOption);
    Texts parts;
    for (wstring const& sentence : sentencesOf(text))
        std::ranges::copy(clausesOf(sentence), std::back_inserter(parts));
    return isQuestion(text) || QString::fromStdWString(text).contains(asking) ||
           std::any_of(parts.begin() + !parts.empty(), parts.end(),
                       [](wstring const& part) { return QString::fromStdWString(part).contains(asked); });
}

} // namespace chat
