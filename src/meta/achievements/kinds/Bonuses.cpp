// Achievements about playing in style.

#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "level/BonusType.h"
#include "meta/achievements/Achievement.h"

// Earn bonuses of one type.
class AchievementGetBonuses : public Achievement {
public:
    BonusType bonusType{};

    static void Describe(Class<AchievementGetBonuses>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementGetBonuses::bonusType>();
    }

private:
    void SubscribeToEvents() override {
        Count(Events().BonusEarned, [this](BonusType type, int, int) { return type == bonusType; });
    }
};
template class Registered<AchievementGetBonuses>;

// Earn score with bonuses of any type.
class AchievementEarnCoinsForBonuses : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().BonusEarned, [](BonusType, int, int points) { return points; });
    }
};
template class Registered<AchievementEarnCoinsForBonuses>;
