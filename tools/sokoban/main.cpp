// Makes the level sets of sokoban, the same on every run:
//     make_sokoban resources/sokoban [FILE OF ONE SET]
#include "base/files.h"
#include "base/random.h"
#include "base/text.h"
#include "games/sokoban/solver.h"
#include "pull.h"
#include "rooms.h"

#include <algorithm>
#include <cstdio>
#include <cwctype>
#include <map>

using namespace sokoban;

namespace {

constexpr uint32_t SEED = 1982;
constexpr size_t MAX_STEPS = 300;
constexpr size_t MAX_BYTES = 60'000'000;
constexpr int GOALS_PER_ROOM = 12; // placings that are tried

// Of so many rooms, the hardest levels are kept.
struct Batch {
    Level (*room)();
    Cells (*goals)(Level const&, int);
    int boxes, rooms, kept;
};

struct Recipe {
    std::wstring file, name, comment;
    std::vector<wchar_t const*> lessons; // drawn by hand, as Level::fromLine reads them
    std::vector<Batch> batches;
};

std::vector<Recipe> const RECIPES = {
    {L"first_steps.txt",
     L"First Steps",
     L"One box, a corner, two boxes in each other's way",
     {
         L"#####|#@$.#|#####",
         L"#####|#@-##|#-$-#|#--.#|#####",
         L"########|##-----#|#.-@$--#|####---#|########",
         L"######|#---##|#@$-.#|#-$-.#|######",
         L"#######|###---#|#+$---#|###---#|#######",
         L"#######|#---###|#---###|#@$$..#|#---###|#---###|#######",
     },
     {{cupboard, goalsSideBySide, 2, 600, 12}, {cupboard, goalsSideBySide, 3, 600, 2}}},
    {L"corridors.txt",
     L"Corridors",
     L"Narrow ways, and little room to turn a box",
     {},
     {{corridors, goalsSideBySide, 2, 200, 7},
      {corridors, goalsSideBySide, 3, 1000, 11},
      {longCorridors, goalsSideBySide, 2, 200, 2}}},
    {L"pillars.txt",
     L"Pillars",
     L"Open floors with something always in the way",
     {},
     {{pillars, scatteredGoals, 2, 200, 4},
      {pillars, goalsSideBySide, 3, 1000, 14},
      {colonnade, goalsSideBySide, 3, 300, 2}}},
    {L"mirrors.txt",
     L"Mirrors",
     L"Left is like right, but for the boxes",
     {},
     {{mirrored, mirroredGoals, 3, 100, 8}, {mirrored, mirroredGoals, 4, 200, 12}}},
    {L"halls.txt",
     L"Halls",
     L"Four and five boxes for one store: take your time",
     {},
     {{halls, goalsSideBySide, 4, 500, 10}, {halls, goalsSideBySide, 5, 400, 10}}},
};

struct Proven {
    Level level;
    std::wstring solution;
};
using LevelSet = std::map<int, Proven>; // by pushes

// The same for a room, however it is turned or mirrored.
std::wstring shapeOf(Level const& level) {
    std::vector<std::wstring> views;
    for (int view = 0; view < 8; ++view) {
        bool const across = view & 1, upsideDown = view & 2, mirrored = view & 4;
        int const rows = across ? level.cols : level.rows, cols = across ? level.rows : level.cols;
        std::wstring& text = views.emplace_back(std::to_wstring(cols));
        for (int cell = 0; cell < level.area(); ++cell) {
            int const row = upsideDown ? rows - 1 - cell / cols : cell / cols;
            int const col = mirrored ? cols - 1 - cell % cols : cell % cols;
            text += level.walls[across ? col * rows + row : row * cols + col] ? L'#' : L' ';
        }
    }
    return std::ranges::min(views);
}

// false: the solver doesn't prove it within the limits, or the set has its room or its number of pushes.
bool add(LevelSet& set, Level const& pulled) {
    Level const level = trimmed(pulled);
    for (auto const& [pushes, other] : set)
        if (shapeOf(other.level) == shapeOf(level)) return false;
    Solution const solution = solveSokoban(level, false, MAX_BYTES);
    if (solution.outcome != Solution::FOUND || solution.steps.size() > MAX_STEPS) return false;
    int const pushes = int(std::ranges::count_if(solution.steps, std::iswupper));
    return set.emplace(pushes, Proven{level, solution.steps}).second;
}

Pulled hardestInRoom(Batch const& batch) {
    Level room = batch.room();
    Pulled hardest;
    for (int i = 0; i < GOALS_PER_ROOM; ++i) {
        room.goals = batch.goals(room, batch.boxes);
        if (Pulled const pulled = pullBoxes(room); pulled.runs > hardest.runs) hardest = pulled;
    }
    return hardest;
}

bool add(LevelSet& set, Batch const& batch) {
    std::vector<Pulled> candidates;
    for (int i = 0; i < batch.rooms; ++i) candidates.push_back(hardestInRoom(batch));
    std::ranges::stable_sort(candidates, std::greater(), &Pulled::runs);
    int kept = 0;
    for (Pulled const& candidate : candidates)
        if (candidate.runs > 0 && add(set, candidate.level) && ++kept == batch.kept) return true;
    return false;
}

std::wstring textOf(Recipe const& recipe, LevelSet const& set) {
    std::wstring text = L"@name=" + recipe.name + L"\n@author=Nuvik\n@comment=" + recipe.comment + L"\n";
    int number = 0;
    for (auto const& [pushes, proven] : set) {
        text += L"\n; " + std::to_wstring(++number) + L": " + std::to_wstring(proven.solution.size()) +
                L" steps, " + std::to_wstring(pushes) + L" pushes\n";
        for (std::wstring const& row : mylb::splitByWords(proven.level.text(), L"\n"))
            if (!row.empty()) text += row.substr(0, row.rfind(L'#') + 1) + L'\n';
        text += L"; Solution: " + proven.solution + L'\n';
    }
    return text;
}

// Returns what went wrong.
std::wstring make(Recipe const& recipe, std::wstring const& folder) {
    mylb::seedRandom(SEED);
    LevelSet set;
    for (wchar_t const* const lesson : recipe.lessons)
        if (!add(set, *Level::fromLine(lesson))) return L"no place for " + std::wstring(lesson);
    for (Batch const& batch : recipe.batches)
        if (!add(set, batch)) return L"too few levels";
    return mylb::saveText(mylb::getPathForFolderName(folder, recipe.file), textOf(recipe, set));
}

} // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::fputs("make_sokoban FOLDER [FILE]\n", stderr);
        return 2;
    }
    for (Recipe const& recipe : RECIPES) {
        if (count > 2 && recipe.file != mylb::stdStringToUnicodeString(arguments[2])) continue;
        std::wstring const error = make(recipe, mylb::stdStringToUnicodeString(arguments[1]));
        if (error.empty()) continue;
        std::fprintf(stderr, "%ls: %ls\n", recipe.file.c_str(), error.c_str());
        return 1;
    }
}
