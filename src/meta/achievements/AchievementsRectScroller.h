#pragma once

#include "ui/components/IRectScroller.h"

// Has the list of achievements glide to a row.
class AchievementsRectScroller : public IRectScroller {
public:
    void ScrollToObject(const Object& element) override;

    static void Describe(Class<AchievementsRectScroller>& table);
};
