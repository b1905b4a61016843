#include "meta/achievements/Achievement.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"

template class Registered<Achievement>;

void Achievement::Describe(Class<Achievement>& table) {
    table.Field("type", &Achievement::type);
    table.Field("title", &Achievement::title);
}

void Achievement::Load() {
    counter = M::PP()->GetAchievements().Get(type);
    seen = M::PP()->GetSeenAchievements(true).Contains(type);
}

void Achievement::Score(int score, bool) {
    counter += score;
    M::PP()->AddAchievementScore(type, score);
}
