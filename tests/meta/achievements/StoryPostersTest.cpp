#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Image.h"
#include "input/ClickCallback.h"
#include "meta/achievements/StoryAchievementDisplay.h"
#include "meta/achievements/StoryAchievementsButton.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "presentation/camera/CameraManager.h"
#include "support/InterfaceTest.h"

namespace {

class StoryPostersTest : public InterfaceTest {
protected:
    static StoryAchievementsConfig& Config() { return *M::CFG()->storyAchievementsConfig; }
    static StoryAchievement& Rent() { return *Config().Find("poster_rent"); }
    static bool IsSeen() { return M::PP()->GetSeenAchievements(true).Contains(Rent().type); }

    // The titles of the posters that hang, in place of their bleached sheets.
    static std::vector<std::string> Up() {
        std::vector<std::string> titles;
        for (const StoryAchievementDisplay* display : Scenes::FindAll<StoryAchievementDisplay>()) {
            const bool isUp = display->unlockedIcon->object->IsActiveInHierarchy();
            EXPECT_EQ(display->labelObject->IsActiveInHierarchy(), isUp);
            if (isUp) titles.push_back(display->achievementTitle);
        }
        return titles;
    }
};

TEST_F(StoryPostersTest, APosterGoesUpAtItsMomentAndIsSeenOnceItWasLookedAt) {
    Play(ContentType::StoryAchievements);
    StepSeconds(2);
    EXPECT_THAT(Up(), testing::IsEmpty());
    EXPECT_FALSE(IsSeen());

    Rent().Score(1, false);
    Play(ContentType::StoryAchievements);
    EXPECT_THAT(Up(), testing::ElementsAre("poster_rent"));
    Play(ContentType::Collectibles);
    StepSeconds(2);
    EXPECT_FALSE(IsSeen()) << "a glance is not enough";

    Play(ContentType::StoryAchievements);
    StepSeconds(1.6f);
    EXPECT_TRUE(IsSeen());
    EXPECT_THAT(Up(), testing::ElementsAre("poster_rent"));
}

TEST_F(StoryPostersTest, TheLatestOfTheNewPostersIsInView) {
    for (const int index : {11, 0, 6}) Config().storyAchievements.at(index)->Score(1, false);
    Play(ContentType::StoryAchievements);
    StepSeconds(2);
    EXPECT_TRUE(M::CM()->IsFullyVisible(*Scenes::FindAll<StoryAchievementDisplay>().back()->object));
}

TEST_F(StoryPostersTest, AllAreWonWithTheLastAndTheFirstOfOneTitleCounts) {
    for (const Ref<StoryAchievement>& poster : Config().storyAchievements) {
        EXPECT_FALSE(Config().AllStoryAchievementsUnlocked());
        poster->Score(1, false);
    }
    EXPECT_TRUE(Config().AllStoryAchievementsUnlocked());

    StoryAchievement* const namesake = Config().object->Add<StoryAchievement>();
    namesake->title = Rent().title;
    Config().storyAchievements.push_back(namesake);
    EXPECT_NE(Config().Find(namesake->title), namesake);
}

TEST_F(StoryPostersTest, AnyThingInAPlaceCanLeadToThem) {
    Play(ContentType::Collectibles);
    ClickCallback* const taps = Object::Create("Poster tube")->Add<ClickCallback>();
    taps->object->Add<StoryAchievementsButton>();
    taps->Click(ActionButtonEventType::ButtonDown, {});
    EXPECT_FALSE(M::MM()->IsLoadingScene());
    taps->Click(ActionButtonEventType::ButtonUp, {});
    AwaitContent(ContentType::StoryAchievements);
}

}  // namespace
