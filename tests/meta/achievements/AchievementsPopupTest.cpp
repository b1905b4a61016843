#include "meta/achievements/AchievementsPopup.h"

#include "core/EventManager.h"
#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "input/ButtonBlocker.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Notification.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "presentation/hud/IngameMenu.h"
#include "support/InterfaceTest.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

using testing::ElementsAre;

// On the map, with four achievements of 1, 5 and 9 points.
class AchievementsPopupTest : public InterfaceTest {
protected:
    void SetUp() override {}

    void Start(std::string_view edition) {
        std::string list;
        for (const auto name : {"Ale", "Bun", "Cod", "Dab"})
            list += Concat(R"({"Achievement": {"title": ")", name, R"(", "description": "", "stages": [
                {"iconFileName": "tea_1.svg", "goal": 1}, {"iconFileName": "tea_2.svg", "goal": 5},
                {"iconFileName": "tea_3.svg", "goal": 9}]}},)");
        WriteContent("resources/Config/Achievements.template.json",
                     Concat(R"({"AchievementsConfig": {}, "children": [)", list, "]}"));
        StartAtRest(edition);
        Play(ContentType::MapMenu);
        Settle();
    }

    static AchievementsPopup& Popup() { return *M::UI()->achievementsPopup; }
    static Achievement& Get(std::string_view title) {
        const auto& all = M::CFG()->achievementConfig->achievements;
        return **std::ranges::find(all, title, [](const Achievement* achievement) { return achievement->title; });
    }
    static int Claimed(const PlayerProfile& profile, std::string_view title) {
        return profile.GetStageRewardTakenOfAchievement(Get(title).type);
    }

    static std::vector<std::string> Titles() {
        std::vector<std::string> titles;
        for (const Object* row : Popup().scrollRect->content->Children())
            titles.push_back(row->Get<AchievementsPopupRow>()->title->GetText());
        return titles;
    }
    static bool HasBadge() {
        return M::UI()->mapMenu->achievementsButton->object->Get<Notification>()->labelObject->IsActiveInHierarchy();
    }
    static Button* ClaimButton(int row) {
        return Popup().scrollRect->content->Child(row)->Get<AchievementsPopupRow>()->claimButton;
    }
};

TEST_F(AchievementsPopupTest, ClaimsWhatIsDueOnceAndStoresItWithItsPay) {
    Start(FREE_TO_PLAY);
    M::MM()->inGamePurchasesSheet->rows["achievement_reward_1"].content = {"CC_40", "PC_7"};
    Get("Bun").Score(3, false);
    Get("Dab").Score(1, false);
    for (int stage = 0; stage < 3; ++stage) {
        Get("Cod").Score(9, false);
        M::PP()->IncreaseStageRewardTakenOfAchievement(Get("Cod").type);
    }
    Popup().Open();
    Settle();
    EXPECT_THAT(Titles(), ElementsAre("Bun", "Dab", "Ale", "Cod"));
    EXPECT_TRUE(ClaimButton(0)->object->IsActiveSelf());
    EXPECT_FALSE(ClaimButton(2)->object->IsActiveSelf());
    Popup().Close();
    Settle();
    EXPECT_FALSE(HasBadge()) << "all has been seen";
    Popup().Open();
    Settle();

    // A crash in the middle of the payment would leave nothing of it.
    int storedMeanwhile = -9;
    M::EM()->PremiumCurrencyEarned.Subscribe(&listener, [&] {
        const PlayerProfile stored;
        storedMeanwhile = Claimed(stored, "Bun") + stored.GetVirtualCurrency() + stored.GetPremiumCurrency();
    });
    ClaimButton(0)->Press();
    ClaimButton(0)->Press();  // as a fast finger does
    EXPECT_EQ(storedMeanwhile, -1);
    const PlayerProfile stored;
    EXPECT_EQ(Claimed(stored, "Bun"), 0);
    EXPECT_EQ(stored.GetVirtualCurrency(), 40);
    EXPECT_EQ(stored.GetPremiumCurrency(), 7);
    EXPECT_FALSE(ClaimButton(0)->object->IsActiveSelf());
}

TEST_F(AchievementsPopupTest, AStageThatIsUnlockedAgainPaysNothingMore) {
    Start(FREE_TO_PLAY);
    Achievement& streak = Get("Ale");
    streak.Score(1, false);
    M::PP()->IncreaseStageRewardTakenOfAchievement(streak.type);
    streak.LoadState(0, false);  // a lost level has ended it
    streak.Score(1, false);
    Popup().Open();
    StepSeconds(2);
    EXPECT_FALSE(ClaimButton(0)->object->IsActiveSelf());
    ClaimButton(0)->Press();
    EXPECT_EQ(Claimed(*M::PP(), "Ale"), 0);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 0);
}

TEST_F(AchievementsPopupTest, ClosingInTheMiddleOfTheShowLeavesTheRestForTheNextTime) {
    Start(PREMIUM);
    Get("Ale").Score(1, false);
    Get("Dab").Score(1, false);
    M::UI()->mapMenu->achievementsButton->Press();
    StepSeconds(1.5);
    EXPECT_TRUE(Get("Ale").seen);
    EXPECT_FALSE(Get("Dab").seen);
    PressEscape();
    Settle();
    EXPECT_FALSE(Popup().IsVisible());
    EXPECT_TRUE(HasBadge());

    M::UI()->mapMenu->achievementsButton->Press();
    ASSERT_TRUE(StepUntil([] { return Get("Dab").seen; }, 3));
    Settle();
    Popup().scrollRect->ScrollToStart();
    TapAndSettle("Content/Down");
    EXPECT_LT(Popup().scrollRect->NormalizedPosition().y, .5f);
    EXPECT_THAT(Titles(), ElementsAre("Ale", "Bun", "Cod", "Dab"));
}

TEST_F(AchievementsPopupTest, AnnouncesEachUnlockInTurnAndLeavesThePlayersInputAlone) {
    Start(PREMIUM);
    auto& notice = *M::UI()->achievementsMessagePopup;
    const Object& wayToTheList = *M::UI()->mapMenu->achievementsButton->object;
    EXPECT_FALSE(wayToTheList.IsActiveSelf());
    Get("Bun").Score(1, true);
    Get("Cod").Score(1, true);
    Get("Bun").Score(4, true);
    std::vector<std::string> told;
    for (int frame = 0; frame < 900; ++frame) {
        Step();
        const std::string name = notice.isOpen ? notice.achievementRow->description->GetText() : "";
        if (told.empty() || told.back() != name) told.push_back(name);
    }
    EXPECT_THAT(told, ElementsAre("Bun", "", "Cod", "", "Bun", ""));
    EXPECT_TRUE(wayToTheList.IsActiveSelf());

    Get("Dab").Score(1, true);
    Step(30);
    ASSERT_TRUE(notice.isOpen);
    PressEscape();
    EXPECT_TRUE(notice.isOpen);
    AwaitContent(ContentType::MainMenu);
}

// Where people talk above their heads the notice comes from below, and buttons are there after a scene.
TEST_F(AchievementsPopupTest, ANoticeMakesWayForWhatFollowsASceneAndIsShownOnceMore) {
    Start(PREMIUM);
    const auto& notice = *M::UI()->achievementsMessagePopup;
    const auto isLow = [&] { return notice.isOpen && notice.achievementRow->object->Position().y < 0; };
    M::UI()->currentMenu = M::UI()->gamePlayMenu;
    Timeline* const scene = M::LM()->currentTimeline = M::LM()->object->Add<Timeline>();
    scene->type = TimelineType::Outro;
    Get("Bun").Score(1, true);
    StepSeconds(1.5);
    EXPECT_TRUE(isLow());
    EXPECT_GT(notice.achievementRow->object->WorldBounds().min.y, notice.object->WorldBounds().min.y);
    scene->type = TimelineType::Gameplay;
    StepSeconds(1);
    EXPECT_TRUE(notice.isOpen);
    EXPECT_FALSE(isLow());
    StepSeconds(4);
    EXPECT_FALSE(notice.isOpen);
}

TEST_F(AchievementsPopupTest, ANoticeWaitsUntilNoPopupCoversIt) {
    Start(PREMIUM);
    const auto& notice = *M::UI()->achievementsMessagePopup;
    Get("Bun").Score(1, true);
    Step(30);
    ASSERT_TRUE(notice.isOpen);
    M::UI()->confirmationPopup->Open("ui_ok", "ui_ok");
    ASSERT_TRUE(StepUntil([&] { return !notice.isOpen; }, 3));
    Get("Cod").Score(1, true);
    StepSeconds(3);
    EXPECT_FALSE(notice.isOpen);
    M::UI()->confirmationPopup->Close();
    for (const std::string name : {"Bun", "Cod"}) {
        ASSERT_TRUE(StepUntil([&] { return notice.isOpen; }, 3));
        EXPECT_EQ(notice.achievementRow->description->GetText(), name);
        ASSERT_TRUE(StepUntil([&] { return !notice.isOpen; }, 8));
    }
}

TEST_F(AchievementsPopupTest, ANoticeWaitsUntilAllHintsOfTheMapAreRead) {
    Start(PREMIUM);
    constexpr auto HINT = R"({"customID": "NAME", "triggerDelay": 1, "triggerEvent": "CloseButtonEnabled",
        "triggerConditions": [{"type": "CurrentContent", "argument": "MapMenu"}],
        "tutorialEvents": [{"closeButton": "Bell", "isOffer": true}]})";
    const auto hint = [&](std::string_view name) { return ReplaceAll(HINT, "NAME", name); };
    AddTo("Menus/MapMenu", Concat(R"({"name": "Tour", "UITutorialSequence": [)", hint("tea"), ",", hint("bun"),
                                  R"(], "children": [{"name": "Bell", "from": "UI/Looks/TealButton"}]})"));
    Get("Bun").Score(1, true);
    const auto& notice = *M::UI()->achievementsMessagePopup;
    for (int read = 0; read < 2; ++read) {
        ASSERT_TRUE(StepUntil([&] { return notice.isOpen || M::UI()->buttonBlocker->blockerShown; }, 3));
        EXPECT_FALSE(notice.isOpen) << "after " << read << " hints";
        StepSeconds(.5);
        ScriptedDevice::Click({5, 5});
        Step(3);
    }
    EXPECT_TRUE(StepUntil([&] { return notice.isOpen; }, 3));
}

TEST_F(AchievementsPopupTest, ANoticeComesWhereTheMapHasLostItsBar) {
    Start(PREMIUM);
    M::UI()->navbarPopup = nullptr;  // as with a damaged file
    Get("Bun").Score(1, true);
    EXPECT_TRUE(StepUntil([] { return M::UI()->achievementsMessagePopup->isOpen; }, 3));
}

TEST_F(AchievementsPopupTest, NobodyHearsOfWhatThePlayerBeforeThemHasUnlocked) {
    Start(PREMIUM);
    auto& notice = *M::UI()->achievementsMessagePopup;
    Get("Bun").Score(1, true);
    Get("Cod").Score(1, true);
    Step();
    ASSERT_TRUE(notice.isOpen);
    M::PP()->AddSlot("Bo");
    M::PP()->SelectLastSlot();
    ASSERT_TRUE(StepUntil([&] { return !notice.isOpen; }, 5));
    StepSeconds(1);
    EXPECT_FALSE(notice.isOpen);
}
