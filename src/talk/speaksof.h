// Whether a sentence has one of some words.
#pragma once
#include <QRegularExpression>

#include <string>

namespace chat {

// The words are a pattern: "rows?|lines?".
inline bool speaksOf(std::wstring const& sentence, char const* words) {
    QRegularExpression const any(QString("\\b(%1)\\b").arg(words), QRegularExpression::CaseInsensitiveOption);
    return QString::fromStdWString(sentence).contains(any);
}

} // namespace chat
