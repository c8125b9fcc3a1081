#include "talk/clauses.h"

#include <QRegularExpression>

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;

// Many write no commas: "i put it on the wrong square how do i move it". "Whose turn is it" is one.
QRegularExpression const& ends() {
    static QRegularExpression const all(
        R"([,;:]\s+|\s+[-\x{2013}]\s+|\s+(?=(and|but|because|since|so that|although|or)\s)|\s+(?=)"
        R"((how|why|where|what|when|who|which)\s+(do|does|did|can|could|is|are|am|was|should|must|to|many|much)\b|)"
        R"((can|could|may|should|must|do|did|is|are)\s+(i|you|we|it|he|she|one|there|this|my)\b(?!\W*$)|)"
        R"((?<!never |always |to |not |n't |will |would |could |can )(give|take|show|let|put|bring|make|get)\s+(me|us|it)\b))",
        ANY_CASE);
    return all;
}

} // namespace

std::vector<std::wstring> clausesOf(std::wstring const& sentence) {
    std::vector<std::wstring> clauses;
    for (QString const& part : QString::fromStdWString(sentence).split(ends(), Qt::SkipEmptyParts))
        if (!clauses.empty() && (clauses.back().find(L' ') == std::wstring::npos || part.trimmed() == "why"))
            clauses.back() += L' ' + part.toStdWString(); // "why, is it not my turn", "I can't move, why"
        else
            clauses.push_back(part.toStdWString());
    return clauses;
}

} // namespace chat
