#include "meta/achievements/AchievementsRectScroller.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "meta/achievements/AchievementsPopup.h"

template class Registered<AchievementsRectScroller>;

void AchievementsRectScroller::Describe(Class<AchievementsRectScroller>& table) { table.Base<IRectScroller>(); }

void AchievementsRectScroller::ScrollToObject(const Object& element) {
    Needed(object->Get<AchievementsPopup>()).scrollRect->CenterOn(element);
}
