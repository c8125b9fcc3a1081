#include "talk/namednumbers.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

namespace chat {

int numberCalled(QString const& word) {
    static QStringList const names{"",         "one",      "two",      "three",   "four",    "five",
                                   "six",      "seven",    "eight",    "nine",    "ten",     "eleven",
                                   "twelve",   "thirteen", "fourteen", "fifteen", "sixteen", "seventeen",
                                   "eighteen", "nineteen", "twenty"};
    static QStringList const tens{"thirty", "forty", "fifty", "sixty"};
    if (word == "couple") return 2;
    if (tens.contains(word)) return 30 + 10 * int(tens.indexOf(word));
    return std::max(int(names.indexOf(word)), word.toInt());
}

int ordinalCalled(QString const& word) {
    static QStringList const names{"first", "second",  "third",  "fourth", "fifth",
                                   "sixth", "seventh", "eighth", "ninth",  "tenth"};
    return std::max(int(names.indexOf(word)) + 1, QString(word).remove(QRegularExpression(R"(\D)")).toInt());
}

int numberNamedIn(std::wstring const& sentence) {
    for (QString const& word :
         QString::fromStdWString(sentence).toLower().split(QRegularExpression(R"(\W+)")))
        if (int const number = word.isEmpty() ? 0 : numberCalled(word); number > 0) return number;
    return 0;
}

int moveNumberNamedIn(std::wstring const& sentence) {
    static QRegularExpression const numbered(R"(\b(?:move|turn|push) (?:number )?(\w+))"),
        counted(R"(\b(\w+) (?:move|turn|push)\b)");
    QString const text = QString::fromStdWString(sentence).toLower();
    int const number = numberCalled(numbered.match(text).captured(1));
    return number > 0 ? number : ordinalCalled(counted.match(text).captured(1));
}

int stepsNamedIn(std::wstring const& sentence) {
    static QRegularExpression const steps(
        R"(\b(\w+) (?:levels?|steps?|notch(?:es)?)\b|\b(?:up|down|by) (\w+)$)");
    static QRegularExpression const many(R"(\b(a lot|much|far|way) \w+er\b)");
    constexpr int MANY = 3;
    QString const text = QString::fromStdWString(sentence).toLower();
    if (text.contains(many)) return MANY;
    auto const found = steps.match(text);
    return numberCalled(found.captured(1) + found.captured(2));
}

} // namespace chat
