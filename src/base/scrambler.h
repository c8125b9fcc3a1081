#pragma once
#include <string>
#include <string_view>

// Makes a text unreadable at a glance and readable again. It protects nothing: no passwords here.
namespace mylb {

struct CryptKey {
    std::wstring_view addKey;
    std::wstring_view xorKey;
};

CryptKey const& getCryptDefaultKey();

// Character by character; both sides begin with a new one.
class CryptText {
public:
    explicit CryptText(CryptKey const& key = getCryptDefaultKey())
        : m_key(key) {}

    wchar_t doCrypt(wchar_t ch);
    wchar_t deCrypt(wchar_t ch);

private:
    CryptKey m_key;
    size_t m_addPos = 0;
    size_t m_xorPos = 0;
};

std::wstring doCrypt(std::wstring_view text, CryptKey const& key = getCryptDefaultKey());
std::wstring deCrypt(std::wstring_view text, CryptKey const& key = getCryptDefaultKey());

} // namespace mylb
