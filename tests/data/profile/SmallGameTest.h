#pragma once

#include "core/config/ConfigManager.h"
#include "data/balance/BalanceConfig.h"
#include "data/profile/ProfileTest.h"
#include "engine/files/Files.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/StoryAchievementsConfig.h"

// The game cut down to what `full-slot.txt` knows: one level, one booster, one achievement of each kind.
class SmallGameTest : public ProfileTest {
protected:
    void SetUp() override {
        StartFreeToPlay();
        LevelRows().RemoveIf([](const auto& row) { return row.first != "0_1" && row.first != "1_1"; });

        const ConfigManager& configs = *M::CFG();
        std::erase_if(configs.balanceConfig->boosterData, [](const auto& booster) { return booster->id != "lantern"; });
        for (const Ref<Achievement>& achievement : configs.achievementConfig->achievements) achievement->Destroy();
        tips = Object::Create("Tips")->Add<Achievement>();
        tips->type = "Tips";
        configs.achievementConfig->achievements = {tips};
        const Ref<StoryAchievement> letter = Object::Create("Letter")->Add<StoryAchievement>();
        letter->type = "StoryAchievementLetter";
        configs.storyAchievementsConfig->storyAchievements = {letter};
        Profile().ResetAll();
        TakeEvents();
    }

    // A slot in which nearly every field is in use, in the layout of a save to the letter.
    static std::string FullSlot() { return Files::Read("tests/data/profile/full-slot.txt").value(); }

    static void StoreSlot(int slotIndex, std::string text) {
        Store::SetText(Concat("PlayerProfile", slotIndex), std::move(text));
    }

    Ref<Achievement> tips;
};
