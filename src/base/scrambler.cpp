#include "base/scrambler.h"

#include <cstdint>

namespace mylb {

// Every character of the second text is smaller than every one of the first: no character becomes 0.
CryptKey const& getCryptDefaultKey() {
    static constexpr CryptKey key = {L"qwzuvmtykpxnrsojl", L"7+2;04:1*9?3.5<8/6=2>1-0,93)74(8;5'6!&2?"};
    return key;
}

static uint32_t next(std::wstring_view text, size_t& position) {
    return text.empty() ? 0 : uint32_t(text[position++ % text.size()]);
}

wchar_t CryptText::doCrypt(wchar_t ch) {
    uint32_t const sum = uint32_t(ch) + next(m_key.addKey, m_addPos);
    return wchar_t(sum ^ next(m_key.xorKey, m_xorPos));
}

wchar_t CryptText::deCrypt(wchar_t ch) {
    uint32_t const sum = uint32_t(ch) ^ next(m_key.xorKey, m_xorPos);
    return wchar_t(sum - next(m_key.addKey, m_addPos));
}

std::wstring doCrypt(std::wstring_view text, CryptKey const& key) {
    std::wstring result(text);
    CryptText crypt(key);
    for (wchar_t& c : result) c = crypt.doCrypt(c);
    return result;
}

std::wstring deCrypt(std::wstring_view text, CryptKey const& key) {
    std::wstring result(text);
    CryptText crypt(key);
    for (wchar_t& c : result) c = crypt.deCrypt(c);
    return result;
}

} // namespace mylb
