#include "base/messages.h"

#include "base/logger.h"
#include "base/text.h"
#include "base/xml.h"

#include <QDir>
#include <array>
#include <iterator>
#include <map>

namespace mylb {

namespace {

struct MyXMessage {
    int code;
    wchar_t const *key, *icon, *text;
};

constexpr MyXMessage TABLE[] = {
#define NUVIK_MESSAGE(code, name, key, icon, text) {code, L##key, L##icon, L##text},
#include "base/messages.inc"
#undef NUVIK_MESSAGE
};

constexpr bool isInOrder() {
    for (int i = 0; i < std::ssize(TABLE); ++i)
        if (TABLE[i].code != i) return false;
    return true;
}
static_assert(isInOrder(), "a code is the index of its row");

struct Texts {
    std::map<std::wstring, std::wstring, std::less<>> byKey;
    std::array<std::wstring, std::size(TABLE)> byCode, icons;
};

Texts& texts() {
    static Texts texts;
    return texts;
}

void readTexts(std::wstring const& path) {
    XmlDocument document = readXml(path);
    for (XmlElement& element : document.root.children)
        if (element.name == L"string") texts().byKey[element.attribute(L"name")] = std::move(element.text);
    if (!document.error.empty() && Logger::isReady()) Logger::me().println(document.error);
}

bool isCode(MSGCode code) { return code >= 0 && code < std::ssize(TABLE); }

} // namespace

void loadMessages() {
    readTexts(L":/resources/strings.xml");
    for (QString const& name : QDir(":/resources/pages").entryList({"*.xml"}))
        readTexts(L":/resources/pages/" + name.toStdWString());

    for (MyXMessage const& row : TABLE) addMessage(row.code, row.key, row.icon, row.text);
}

void addMessage(int code, std::wstring_view key, std::wstring_view icon, std::wstring_view text) {
    if (!isCode(MSGCode(code))) return;
    texts().byCode[size_t(code)] = text.empty() ? getText(key) : text;
    texts().icons[size_t(code)] = icon;
}

std::wstring const& getMessage(MSGCode code) {
    return isCode(code) ? texts().byCode[size_t(code)] : g_empty_string;
}

std::wstring const& getIcon(MSGCode code) {
    return isCode(code) ? texts().icons[size_t(code)] : g_empty_string;
}

std::wstring getMessage(MSGCode code, std::wstring_view a, std::wstring_view b, std::wstring_view c) {
    return getMessage(code).substr().append(a).append(b).append(c);
}

std::wstring fillMessage(MSGCode code, std::wstring_view a, std::wstring_view b, std::wstring_view c) {
    return fillParts(getMessage(code), {a, b, c});
}

std::wstring const& getText(std::wstring_view key) {
    auto const found = texts().byKey.find(key);
    return found == texts().byKey.end() ? g_empty_string : found->second;
}

} // namespace mylb
