#include "talk/plainorder.h"

#include "core/play/xbase.h"

#include <QRegularExpression>

namespace chat {

namespace {

// "QB3" was the third cell before the queen's bishop.
void renameOldCells(QString& line) {
    static QRegularExpression const old(R"(\b([KQ])([RNB])([1-8])\b)"),
        black("\\bblack\\b", QRegularExpression::CaseInsensitiveOption);
    for (auto found = old.match(line); found.hasMatch(); found = old.match(line)) {
        int const fromEdge = QString("RNB").indexOf(found.captured(2)), row = found.captured(3).toInt();
        QChar const column(found.captured(1) == "Q" ? 'a' + fromEdge : 'h' - fromEdge);
        line.replace(found.capturedStart(), 3,
                     column + QString::number(line.contains(black) ? 9 - row : row));
    }
}

} // namespace

std::vector<std::wstring> plainOrders(std::wstring const& sentence) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static std::pair<QRegularExpression, char const*> const words[]{
        {QRegularExpression(R"(^(?:and )?([a-z]\d+) (?:too|as well|also)\W*$)", ANY_CASE), "and one on \\1"},
        {QRegularExpression(
             R"(\b(please|pls|plz|ok so|so|too|as well|again|thanks|lol|haha|ok|okay|right|now)\b(?! (to|of|side|corner|edge|row|hand|one|next)))",
             ANY_CASE),
         ""},
        {QRegularExpression(R"(^([kqrbnp]?[a-h][1-8])\s*-?\s*([a-h][1-8])$)"), "\\1 to \\2"},
        {QRegularExpression(
             R"(\bgive (?!me|you|him|her|us|them|black|white|red|each|both|my|your|his|the|an?|it|one|two|three|up|back)[a-z]+ (?=an?\b|one|two|three|another|\d))",
             ANY_CASE),
         "give him "}, // a name
        {QRegularExpression(R"( (?:more )?than (?:me|him|her|you|us|them)\b.*$)", ANY_CASE), " more"},
        {QRegularExpression(R"(\b(black|dark) (?=(squares?|cells?|fields?)\b))", ANY_CASE), "dark "},
        {QRegularExpression(R"(\b(white|light) (?=(squares?|cells?|fields?)\b))", ANY_CASE), "light "},
        {QRegularExpression(R"(\bdark (?!(squares?|cells?|fields?)\b))", ANY_CASE), "black "},
        {QRegularExpression(R"(\blight (?!(squares?|cells?|fields?)\b))", ANY_CASE), "white "},
        {QRegularExpression(R"(\bmake (?:it|everything|the (?:whole )?board) all )", ANY_CASE),
         "on every square "},
        {QRegularExpression(
             R"(\b(?:fill|cover) (?:it|the (?:whole )?board|everything)(?: (?:all|up|full|in))?(?: (?:with|of))? )",
             ANY_CASE),
         "on every square "},
        {QRegularExpression(R"(^crown (?=\d))", ANY_CASE), "crown the one on "},
        {QRegularExpression(R"(^crown (.*)$)", ANY_CASE), "make \\1 a king"},
        {QRegularExpression(R"(^uncrown (.*)$)", ANY_CASE), "make \\1 a man"},
        {QRegularExpression(R"(^((?:\d+(?:,| and)? )+)(?=(?:off|away|out)\b))", ANY_CASE),
         "remove the ones on \\1"}};
    // "Take the rook off a1 and put it on d1" is two orders, "take off the rooks and the queens" is one. What
    // stands next to a piece comes after it.
    static QRegularExpression const next(
        R"((?:[,;.:]|\band\b|\bthen\b|\bbut\b)[\s,]*(?:(?:and|then|now|but|also|please) )*(?=(?:put|take|move|remove|add|)"
        R"(make|turn|swap|place|clear|delete|wipe|change|get rid|lose|give)\b)|)"
        R"(\band (?=[^,;.]*\b(?:next to|near|beside|in front of|behind) (?:it|him|her)\b))",
        ANY_CASE);
    QString line = QString::fromStdWString(sentence);
    if (XBase::me()->m_pGame->m_gameCode == game_CHESS) renameOldCells(line);
    for (auto const& [word, plain] : words) line.replace(word, plain);
    std::vector<std::wstring> orders;
    for (QString const& order : line.simplified().split(next, Qt::SkipEmptyParts))
        orders.push_back(order.trimmed().toStdWString());
    return orders;
}

std::wstring asOrder(std::wstring const& line) {
    static QRegularExpression const request(
        R"(\b(?:can|could|would|will) you (?:please |kindly |just |maybe )?(?=(?:put|remove|take|set|swap|move|clear|add|make|place|)"
        R"(turn|give|delete|change|fill|wipe|get rid)\b))",
        QRegularExpression::CaseInsensitiveOption);
    QString text = QString::fromStdWString(line);
    if (!text.contains(request)) return line;
    return text.remove(request).remove(QRegularExpression("\\?\\s*$")).toStdWString();
}

} // namespace chat
