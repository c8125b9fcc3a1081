// Where this program lives on the web. Its name and its author are texts of resources/strings.xml.
#pragma once

namespace nuvik {

// Until there is a site these two stay empty, and nothing offers it.
inline constexpr wchar_t const* WEB_SITE = L"";
inline constexpr wchar_t const* HOME_PAGE = L"";

inline constexpr wchar_t const* WEB_DOMAIN = L"nuvik.example";
inline constexpr wchar_t const* ANDROID_PAGE = L"https://nuvik.example/nuvik/android.html";
inline constexpr wchar_t const* VERSION_FILE = L"https://nuvik.example/nuvik/version.xml";
inline constexpr wchar_t const* DOWNLOAD = L"https://nuvik.example/nuvik/Nuvik.zip";

} // namespace nuvik
