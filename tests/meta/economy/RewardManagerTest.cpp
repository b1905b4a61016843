/*
 * Checks that a reward row of the purchases sheet is granted, saved, listed in the reward popup
 * and sent flying as icons. The fixture writes its own sheet before the game starts, so that the
 * game loads these rows. Tests call RewardPlayer, read the popup's lines and close the popup,
 * which is what sets the icons off. What was granted is checked after a restart, so it must have
 * been saved.
 */
#include "meta/economy/RewardManager.h"

#include "data/profile/PlayerProfile.h"
#include "engine/device/Duration.h"
#include "engine/scene/Scenes.h"
#include "meta/economy/RewardPopup.h"
#include "presentation/feedback/FlyingObject.h"
#include "support/InterfaceTest.h"
#include "ui/widgets/Text.h"

class RewardManagerTest : public InterfaceTest {
protected:
    void SetUp() override {
        WriteSheet("main/InGamePurchases", {{"#id", "#type", "#content", "#displayName", "#spriteName", "#tag",
                                             "#currencyCode", "#price", "#priority"},
                                            {"hamper", "return_reward",
                                             "CC_500 teabreak_3 shells_4 InfiniteLHearts_120", "", "", "", "", "", ""},
                                            {"keep_playing_price", "", "", "", "", "", "PC", "20", ""},
                                            {"hearts", "return_reward", "InfiniteLHearts_90", "", "", "", "", "", ""}});
        StartAtRest(FREE_TO_PLAY);
    }

    static std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        for (const auto* text : M::UI()->rewardPopup->rewardsParent->FindAllBelow<Root::Text>())
            lines.push_back(text->GetText());
        return lines;
    }

    // Closes the popup twice over, and counts what flies from it.
    size_t TakeAndCountFlights() {
        M::UI()->rewardPopup->Close();
        M::UI()->rewardPopup->Close();
        std::vector<Ref<FlyingObject>> seen;
        // Looks twenty times, a tenth of a second apart, as icons need not all appear at once. The
        // first look comes before any step. An icon seen in several looks is counted once.
        for (int look = 0; look < 20; ++look, StepSeconds(.1))
            for (FlyingObject* icon : Scenes::FindAll<FlyingObject>())
                if (!std::ranges::count(seen, icon, &Ref<FlyingObject>::Get)) seen.push_back(icon);
        return seen.size();
    }
};

TEST_F(RewardManagerTest, ARowIsGrantedSavedAndShownLineByLine) {
    const int coins = M::PP()->GetVirtualCurrency(), boosters = M::PP()->GetBoosterCount("teabreak");
    RewardManager::RewardPlayer("reward", "hamper");
    // The 120 minutes are shown as 2h, while the 90 below stay minutes because they are no whole
    // number of hours. The shells get no line.
    EXPECT_THAT(Lines(), testing::ElementsAre("500", "3", "+2h"));
    RewardManager::RewardPlayer("return_reward", "hearts");
    EXPECT_THAT(Lines(), testing::ElementsAre("+90m"));
    // The row's type is return_reward. It is found when asked for as reward, but not as
    // episode_reward, and then nothing is granted.
    EXPECT_THAT(RewardManager::Grant("episode_reward", "hamper"), testing::IsEmpty());

    RestartGame();
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 500);
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), boosters + 3);
    EXPECT_TRUE(M::PP()->HasInfiniteLifes());
    // Infinite lives add up: 120 and 90 minutes make 210. The tolerance of two minutes covers the
    // time that passes in the test.
    EXPECT_NEAR(M::PP()->GetInfiniteLivesTimeLeft().TotalMilliseconds() / 60'000., 210, 2);
}

TEST_F(RewardManagerTest, IconsFlyOnceUpToTheirLimitsAndOnlyWhenAskedFor) {
    M::RewardManager()->boosterMaxToSpawn = 2;
    int closings = 0;
    RewardManager::RewardPlayer("reward", "hamper", {.animate = true, .onClose = [&] { ++closings; }});
    // The 500 coins fly as ten icons, the three boosters as two because of the limit set above,
    // and the infinite lives as one.
    EXPECT_EQ(TakeAndCountFlights(), 10 + 2 + 1);
    EXPECT_EQ(closings, 1);

    // The icons must fly while gameplay time stands still as well.
    M::MM()->TimeScaleGameplayPause(true);  // as in the shop of a lost level
    RewardManager::RewardPlayer("reward", "hamper", {.animate = true});
    EXPECT_EQ(TakeAndCountFlights(), 10 + 2 + 1);

    RewardManager::RewardPlayer("reward", "hamper");
    EXPECT_EQ(TakeAndCountFlights(), 0);
}

TEST_F(RewardManagerTest, SomethingUnlockedShowsItsNameAndNoAmountOfNothing) {
    RewardPopup& popup = *M::UI()->rewardPopup;
    popup.InitUnlockable(nullptr, 0, "Lantern", RewardType::Booster, "It shines.");
    EXPECT_THAT(Lines(), testing::ElementsAre(""));
    EXPECT_EQ(popup.contentHeaderText->GetText(), "Lantern");

    RewardManager::RewardPlayer("reward", "hearts");
    // The popup is used again, so an ordinary reward has to hide the header that the unlocked item
    // left behind.
    EXPECT_FALSE(popup.contentHeaderText->object->IsActiveSelf());
}
