#include "app/evaluation/weightsfile.h"

#include "base/files.h"
#include "base/lines.h"
#include "core/game/basegame.h"

#include <QStringList>

#include <algorithm>
#include <cmath>

namespace nuvik {

std::wstring weightToString(double value) { return QString::number(value).toStdWString(); }

std::wstring weightsToString(BaseGame const& game, int set, wchar_t afterEach) {
    std::wstring text;
    for (EAttribute const& weight : game.m_vecEAttributes)
        text += weightToString(weight.values[set]) + afterEach;
    return text;
}

std::wstring saveGameEAToFile(BaseGame const& game, int set, std::wstring const& path) {
    if (mylb::saveText(path, weightsToString(game, set, L',')).empty()) return {};
    return L"The file can't be written: " + path;
}

std::wstring loadGameEAFromFile(BaseGame& game, int set, std::wstring const& path) {
    mylb::TextLines file;
    if (!file.open(path)) return L"The file can't be read: " + path;
    std::wstring line;
    bool const isText =
        file.next(line) && std::ranges::none_of(line, [](wchar_t c) { return c < L' ' && c != L'\t'; });
    QStringList const pieces = isText ? QString::fromStdWString(line).split(',') : QStringList();

    int taken = 0;
    for (int i = 0; i < std::min(pieces.size(), int(game.m_vecEAttributes.size())); ++i) {
        bool isNumber = false;
        double const value = pieces[i].toDouble(&isNumber);
        if (!isNumber || !std::isfinite(value)) continue;
        game.m_vecEAttributes[i].values[set] = value;
        ++taken;
    }
    return taken > 0 ? L"" : L"There are no weights in the file: " + path;
}

} // namespace nuvik
