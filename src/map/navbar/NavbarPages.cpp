#include "map/navbar/NavbarPages.h"

#include <algorithm>
#include <ranges>

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/base/Strings.h"
#include "map/overview/Route.h"

namespace {

constexpr size_t ROOMY_CHAPTER = 5;  // levels

bool GetsPages(const ChapterSheetData& chapter) {
    if (!chapter.flags.empty() && chapter.flags != C::MYSTERY_LOCATION_TAG) return false;
    if (Route::GoesByEpisode() && chapter.episode != M::PP()->GetCurrentEpisodeName()) return false;
    if (chapter.levels.empty()) return !ProfileContent::IsMultiplayer();
    return std::ranges::any_of(chapter.levels, Route::RowOf);
}

}  // namespace

NavbarPages::NavbarPages(int levelsAPage) {
    for (const ChapterSheetData& chapter : ProfileContent::ChapterRows() | std::views::values) {
        if (!GetsPages(chapter)) continue;
        const Page blank{chapter.map, !chapter.flags.empty(), chapter.levels.size() > ROOMY_CHAPTER, {}};
        _pages.push_back(blank);
        for (const std::string& id : chapter.levels) {
            if (!Route::RowOf(id)) {
                DebugManager::LogWarning(Concat("Level ", id, " of the chapter ", chapter.name, " gets no button."));
                continue;
            }
            if (std::ssize(_pages.back().levels) >= std::max(levelsAPage, 1)) _pages.push_back(blank);
            _pages.back().levels.push_back(id);
        }
    }
}

bool NavbarPages::Has(std::string_view levelId) const {
    return !_pages.empty() && std::ranges::count(_pages[GetPageFromLevelName(levelId)].levels, levelId) > 0;
}

int NavbarPages::GetPageFromLevelName(std::string_view levelId) const {
    for (int page = 0; page < std::ssize(_pages); ++page)
        if (std::ranges::count(_pages[page].levels, levelId) > 0) return page;
    return 0;
}

int NavbarPages::GetPageFromLocationName(std::string_view location) const {
    const auto isFurther = [](const std::string& level) {
        return Route::GoesByEpisode() ? level == M::PP()->GetNextLevel() : M::PP()->IsLevelUnlocked(level);
    };
    std::optional<int> found;
    for (int page = 0; page < std::ssize(_pages); ++page)
        if (_pages[page].location == location && (!found || isFurther(GetLevelFromPage(page)))) found = page;
    return found.value_or(0);
}

std::string NavbarPages::GetLocationNameFromPage(int page) const {
    return page >= 0 && page < std::ssize(_pages) ? _pages[page].location : "";
}

bool NavbarPages::CheckIfLevelsAreOnTheSamePage(std::string_view first, std::string_view second) const {
    return Has(first) && Has(second) && GetPageFromLevelName(first) == GetPageFromLevelName(second);
}

std::string NavbarPages::GetLevelFromPage(int page) const {
    if (page < 0 || page >= std::ssize(_pages) || _pages[page].levels.empty()) return "";
    const std::vector<std::string>& levels = _pages[page].levels;
    if (std::ranges::count(levels, M::PP()->GetNextLevel()) > 0) return M::PP()->GetNextLevel();
    for (const std::string& id : std::views::reverse(levels))
        if (M::PP()->IsLevelUnlocked(id)) return id;
    return levels.front();
}
