#pragma once

#include <string>
#include <string_view>
#include <vector>

// Which levels stand on which page of the bar. Whatever is on no page is answered with page 0.
class NavbarPages {
public:
    struct Page {
        std::string location;
        bool isMystery = false;
        bool isCrowded = false;  // its chapter has so many levels that their buttons are made smaller
        std::vector<std::string> levels;
    };

    NavbarPages() = default;
    explicit NavbarPages(int levelsAPage);  // of the chapters that the map offers now

    const std::vector<Page>& All() const { return _pages; }
    bool Has(std::string_view levelId) const;
    int GetPageFromLevelName(std::string_view levelId) const;
    int GetPageFromLocationName(std::string_view location) const;  // where the player is there, or else its first
    std::string GetLocationNameFromPage(int page) const;           // empty beyond the ends
    std::string GetLevelFromPage(int page) const;  // the next, or its last unlocked one, or its first; may be empty
    bool CheckIfLevelsAreOnTheSamePage(std::string_view first, std::string_view second) const;

private:
    std::vector<Page> _pages;
};
