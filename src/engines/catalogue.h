// The engines that Nuvik knows of by itself ("engine.ini"), and where their programs are.
#pragma once

#include <string>

namespace nuvik {

inline constexpr wchar_t const* ENGINE_CATALOGUE = L":/resources/engine.ini";

// Offers in their games those that are installed; the packages of the others are in
// ExternalEngine::uninstalled. After the games are made, and before the settings name an engine.
void loadEngineCatalogue(std::wstring const& path = ENGINE_CATALOGUE);

std::wstring folderOfPackage(std::wstring const& package); // where the download unpacks it
// Installed, or in that package. Empty: there is none of that name.
std::wstring findProgram(std::wstring const& name, std::wstring const& package = {});

} // namespace nuvik
