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
    int PageOfLevel(std::string_view levelId) const;
    int PageOfLocation(std::string_view location) const;  // where the player is there, or else its first
    std::string LocationOfPage(int page) const;           // empty beyond the ends
    std::string LevelOfPage(int page) const;  // the next level, or its last unlocked one, or its first; may be empty

private:
    std::vector<Page> _pages;
};
