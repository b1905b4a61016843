/*
 * Opens the chapter popup on a profile and a story that each test arranges, and checks which page
 * is in view, enlarged or locked, and what is paid. A test starts the game on the map, changes the
 * profile or the config, and then calls OpenAnew, which builds the pages from the new state.
 * Completing an episode leads through a fixed course: banner, reward, then the unlocking of the
 * next one. Restarts in between show what the profile has kept. The last tests enter an episode
 * whose packages have to be fetched first, from a local server or from the platform.
 */
#include "map/chapters/ChapterPopup.h"

#include "core/config/MainConfig.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "core/delivery/DownloadManager.h"
#include "core/delivery/ODRProvider.h"
#include "data/profile/LevelData.h"
#include "data/records/SeasonData.h"
#include "engine/animators/Animator.h"
#include "engine/device/Device.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Archive.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/PagedView.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "map/chapters/ChapterPanel.h"
#include "map/chapters/SeasonPanel.h"
#include "map/navbar/NavbarPopup.h"
#include "meta/economy/RewardPopup.h"
#include "support/InterfaceTest.h"
#include "support/LoopbackServer.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

// The three episodes of the fixed story. The first pays 500 coins for its crown, and 50 diamonds for all its stars.
class ChapterPopupTest : public InterfaceTest {
protected:
    ChapterPopupTest() { LayOver(FIXED_STORY); }
    // Left empty so that no game runs before the test has picked its edition in StartOnTheMap.
    void SetUp() override {}

    static ChapterPopup& Chapters() { return *M::UI()->chapterPopup; }
    // Looked up at each call, because OpenAnew can change the pages and a reference from before
    // might no longer be valid.
    static ChapterPanel& Page(std::string_view name) {
        return *Chapters().pagedView->content->Child(name)->Get<ChapterPanel>();
    }
    static std::string PageInView() {
        return Chapters().pagedView->Pages().at(Chapters().pagedView->CurrentPage())->name;
    }
    static bool IsLarge(std::string_view name) { return Page(name).object->Scale().x > 1; }
    // The lock is faded out rather than switched off, so one that is still fading counts as shown.
    static bool ShowsLock(std::string_view name) { return Page(name).lock->object->Get<FadeGroup>()->alpha > 0; }

    static std::vector<std::string> PageNames() {
        std::vector<std::string> names;
        for (const Object* page : Chapters().pagedView->Pages()) names.push_back(page->name);
        return names;
    }

    // With one star a level, or with all. The level after it is unlocked.
    static void Complete(std::string_view episode, bool allStars = false) {
        for (const std::string& id : PlayerProfile::GetEpisodeLevels(episode)) {
            const auto level = M::PP()->GetLevelData(id);
            level->unlocked = level->unlockAnimationPlayed = level->completed = true;
            // -1 marks a star that was not won and 0 one that was, so this gives one star a level
            // or three.
            level->stars = {0, allStars ? 0 : -1, allStars ? 0 : -1};
            M::PP()->SetCurrentLevel(id);
            M::PP()->SetCurrentLevel(PlayerProfile::GetNextLevel(id));
        }
        // Moving on from the last level may lead into the next episode, so the completed one is
        // made current again. The popup is to find the player still there.
        M::PP()->SetCurrentEpisode(episode);
    }

    void StartOnTheMap(std::string_view edition = FREE_TO_PLAY) {
        StartAtRest(edition);
        Play(ContentType::MapMenu);
        Settle();
    }

    void OpenAnew() {
        // Init reads the profile and the config again; opening alone would not be sure to show
        // what the test has changed since the start.
        Chapters().Init();
        Chapters().Open();
        Settle();
    }

    // The third episode becomes a season of its own.
    static void SplitIntoTwoSeasons() {
        auto& seasons = MainManager::Config->seasons;
        // Works on copies, so the story's own data stays whole. The third episode has to be taken
        // from the original season before the list is replaced, as the first copy has been cut to
        // two.
        const auto first = std::make_shared<SeasonData>(*seasons[0]), second = std::make_shared<SeasonData>(*first);
        first->episodes.resize(2);
        second->episodes = {seasons[0]->episodes[2]};
        second->id = "tide_2";
        second->displayName = "Second tide";
        seasons = {first, second};
    }
};

TEST_F(ChapterPopupTest, ANewPlayerFindsTheFirstEpisodeChosenAndTheOthersLocked) {
    StartOnTheMap();
    OpenAnew();
    EXPECT_THAT(PageNames(),
                testing::ElementsAre("PreviouslyOnGame", "tide_1", "episode_1", "episode_2", "episode_3", "ToCome1"));
    EXPECT_EQ(PageInView(), "episode_1");
    EXPECT_TRUE(IsLarge("episode_1"));
    EXPECT_FALSE(ShowsLock("episode_1"));
    EXPECT_TRUE(ShowsLock("episode_2"));

    // A tap on a locked episode must neither choose it nor close the popup, while one on the open
    // episode closes it.
    TapAndSettle("episode_2/Card");
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), "episode_1");
    EXPECT_TRUE(Chapters().IsListed());

    TapAndSettle("episode_1/Card");
    EXPECT_FALSE(Chapters().isOpen);
    EXPECT_NE(M::IN()->CurrentView(), &Chapters());
}

TEST_F(ChapterPopupTest, ACompletedEpisodeIsCrownedOnceAndThenTheNextIsUnlocked) {
    StartOnTheMap();
    Complete("episode_1");
    const int coins = M::PP()->GetVirtualCurrency();
    OpenAnew();
    EXPECT_TRUE(Chapters().episodeCompletedPanel->IsActiveSelf());
    // Cuts the banner short. The reward follows, and the next episode stays locked until a second
    // escape has taken it.
    PressEscape();
    ASSERT_TRUE(StepUntil([] { return M::UI()->rewardPopup->IsListed(); }));
    StepSeconds(3);
    EXPECT_TRUE(ShowsLock("episode_2")) << "it waits for the reward to be taken";

    PressEscape();
    StepSeconds(3);
    EXPECT_TRUE(Chapters().IsListed());
    EXPECT_EQ(PageInView(), "episode_2");
    EXPECT_TRUE(IsLarge("episode_2") && !IsLarge("episode_1") && !ShowsLock("episode_2"));
    // Unlocking only moves the view. The profile changes its episode when the player taps the
    // card.
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), "episode_1");

    OpenAnew();
    EXPECT_FALSE(Chapters().episodeCompletedPanel->IsActiveSelf());
    // The episode was opened twice, but its crown is paid only once.
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 500);

    TapAndSettle("episode_2/Card");
    EXPECT_FALSE(Chapters().isOpen);
    // The bar has to show the levels of the chosen episode in place of the old ones.
    EXPECT_NE(M::UI()->navbarPopup->GetLevelButton("2_1"), nullptr);
    EXPECT_EQ(M::UI()->navbarPopup->GetLevelButton("1_1"), nullptr);
    RestartGame();
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), "episode_2");
}

TEST_F(ChapterPopupTest, AControllersFocusGoesOnToTheUnlockedEpisode) {
    StartOnTheMap();
    MainManager::Config->useController = true;
    Complete("episode_1");
    OpenAnew();
    const auto hasFocus = [](std::string_view episode) {
        // The selected object may be a button deep inside a page, so it is enough that it lies
        // within it.
        return M::IN()->GetAllControllers().front()->CurSelectedObject()->object->IsWithin(Page(episode).object);
    };
    EXPECT_TRUE(hasFocus("episode_1"));
    // No escape is pressed here: the banner runs out by itself and the reward still has to come.
    ASSERT_TRUE(StepUntil([] { return M::UI()->rewardPopup->IsListed(); }));
    PressEscape();
    StepSeconds(3);
    EXPECT_TRUE(hasFocus("episode_2"));
}

TEST_F(ChapterPopupTest, LeavingDuringTheBannerLosesNothingAndPaysNothingTwice) {
    StartOnTheMap();
    Complete("episode_1");
    const int coins = M::PP()->GetVirtualCurrency();
    OpenAnew();
    // Leaves while the banner is showing. The reward must not open over the level.
    PlayLevel("1_1");
    StepSeconds(3);
    EXPECT_FALSE(M::UI()->rewardPopup->isOpen);

    RestartGame();
    Play(ContentType::MapMenu);
    OpenAnew();
    StepSeconds(3);
    // Compared with the coins before the first opening: a lost reward would leave them as they
    // were, and one paid both times would make it 1000.
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 500);
    EXPECT_EQ(PageInView(), "episode_2");
}

TEST_F(ChapterPopupTest, PremiumHasTheBannerButNoRewardAndNoPresent) {
    StartOnTheMap(PREMIUM);
    // All stars are won, so the present is missing because of the edition and not for want of
    // stars.
    Complete("episode_1", true);
    OpenAnew();
    EXPECT_TRUE(Chapters().episodeCompletedPanel->IsActiveSelf());
    StepSeconds(5);
    EXPECT_FALSE(M::UI()->rewardPopup->isOpen);
    EXPECT_EQ(PageInView(), "episode_2");
    EXPECT_TRUE(Page("episode_1").crownRibbon->IsActiveInHierarchy());
    EXPECT_FALSE(Page("episode_1").rewardButton->object->IsActiveInHierarchy());
}

TEST_F(ChapterPopupTest, TheLastEpisodeIsCrownedToo) {
    StartOnTheMap();
    for (const char* episode : {"episode_1", "episode_2", "episode_3"}) Complete(episode);
    OpenAnew();
    // Complete leaves the third episode as the current one, and only that one gets its crown at
    // the opening. The earlier locks have to be gone without their unlocking having been played.
    EXPECT_THAT(M::PP()->GetRewardedEpisodeCrowns(), testing::ElementsAre("episode_3"));
    EXPECT_FALSE(ShowsLock("episode_2") || ShowsLock("episode_3")) << "although nobody saw them open";
}

TEST_F(ChapterPopupTest, ThePresentNeedsEveryStarAndIsGivenOnce) {
    StartOnTheMap();
    // Marks the crown as paid and the unlocking as seen, so that neither gets in the way of the
    // present.
    M::PP()->AddRewardedEpisodeCrown("episode_1");
    M::PP()->AddAnimationUnlockPlayed("episode_2");
    const int diamonds = M::PP()->GetPremiumCurrency();
    Complete("episode_1");
    OpenAnew();
    // Nine levels with one star each, out of three each.
    EXPECT_EQ(Page("episode_1").progressBarText->GetText(), "9/27");
    TapAndSettle("episode_1/Card/Paper/Progress/Stars/Present");
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds);

    Complete("episode_1", true);
    OpenAnew();
    // The presses come a quarter of a second apart, while the reward is already on its way. The 50
    // diamonds must still be given once.
    for (int press = 0; press < 3; ++press, StepSeconds(.25)) Page("episode_1").rewardButton->Press();
    EXPECT_TRUE(M::UI()->rewardPopup->IsInFront());
    EXPECT_TRUE(Page("episode_1").complete->IsActiveSelf());
    RestartGame();
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds + 50);
    EXPECT_TRUE(M::PP()->IsEpisodeAlreadyRewarded("episode_1"));
}

TEST_F(ChapterPopupTest, ItBeginsWhereItIsAskedToOnceAndCanPointAtTheNextEpisode) {
    StartOnTheMap();
    Chapters().episodeIDToMaximizeFor = "episode_3";
    OpenAnew();
    EXPECT_EQ(PageInView(), "episode_3");
    // The wish is used up by the first opening, so this one begins at the current episode again.
    OpenAnew();
    EXPECT_EQ(PageInView(), "episode_1");

    Chapters().ActivateNextEpisode();
    EXPECT_EQ(PageInView(), "episode_2");
    EXPECT_TRUE(IsLarge("episode_2") && !IsLarge("episode_1"));
    Chapters().ReturnToLastEpisode();
    EXPECT_TRUE(IsLarge("episode_1") && !IsLarge("episode_2"));
}

TEST_F(ChapterPopupTest, AnEpisodeToComeIsDressedInTheSkinForThatWhateverItsPicture) {
    StartOnTheMap();
    // A copy is changed, since the config's object may be shared. It gets the picture of a real
    // episode, to show that the page goes by what it is: ToCome1 keeps its own skin, while
    // episode_2 still shows that picture.
    const auto toCome = std::make_shared<EpisodeData>(*MainManager::Config->dummyEpisodeData);
    toCome->icon = Resources::Load<Sprite>("Art/Episodes/episode_2");
    MainManager::Config->dummyEpisodeData = toCome;
    OpenAnew();
    EXPECT_EQ(Page("ToCome1").main->sprite, Resources::Load<Sprite>("Art/Episodes/coming_soon"));
    EXPECT_EQ(Page("episode_2").main->sprite, toCome->icon);
}

TEST_F(ChapterPopupTest, SeasonsHaveTitlePagesAndAreShownAsFarAsTheWindowReaches) {
    StartOnTheMap();
    SplitIntoTwoSeasons();
    OpenAnew();
    const SeasonPanel& second = *Chapters().pagedView->content->Child("tide_2")->Get<SeasonPanel>();
    EXPECT_EQ(second.subtitle->key, "ui_chapter_coming_soon_subtitle");
    Chapters().NextSeason();
    EXPECT_EQ(PageInView(), "episode_3");
    EXPECT_EQ(Chapters().seasonText->GetText(), "Second tide");
    // There is no third season, so the view has to stay where it is.
    Chapters().NextSeason();
    EXPECT_EQ(PageInView(), "episode_3");
    Chapters().PrevSeason();
    EXPECT_EQ(PageInView(), "episode_1");

    // Only one locked episode may follow the open one. The second season then has nothing to show,
    // and its title page goes too.
    Chapters().lockedEpisodesToShow = 1;
    OpenAnew();
    EXPECT_THAT(PageNames(), testing::ElementsAre("PreviouslyOnGame", "tide_1", "episode_1", "episode_2"));

    // Without seasons there is no title page either, only the pages for what is to come.
    MainManager::Config->seasons.clear();
    Chapters().lockedEpisodesToShow = 3;
    OpenAnew();
    EXPECT_THAT(PageNames(), testing::ElementsAre("PreviouslyOnGame", "ToCome1", "ToCome2"));
}

// The second episode is unlocked, and its packages are still to be fetched.
class FetchedEpisodeTest : public ChapterPopupTest {
protected:
    FetchedEpisodeTest() {
        StartOnTheMap(PREMIUM);
        Complete("episode_1");
        // Without these two, opening would begin with the banner and the unlocking, and the card
        // could not be tapped yet.
        M::PP()->AddRewardedEpisodeCrown("episode_1");
        M::PP()->AddAnimationUnlockPlayed("episode_2");
        OpenAnew();
    }

    // Whether the episode was entered then.
    static bool IsChosen() { return M::PP()->GetCurrentEpisodeName() == "episode_2" && !Chapters().isOpen; }

    void Choose() { TapAndSettle("episode_2/Card"); }

    void ChooseAndConfirm() {
        Choose();
        M::UI()->confirmationPopup->confirmButton->Press();
        // A fixed second instead of Settle, so that the test can look while a download is still
        // under way.
        StepSeconds(1);
    }
};

TEST_F(FetchedEpisodeTest, IsEnteredOnceTheDownloadIsThrough) {
    LoopbackServer host;
    MainConfig& config = *MainManager::Config;
    // The version is added to the address, so "/v" and "2" give the "/v2/full/" served below. Both
    // are set before Init runs.
    config.externalBundleHostURL = host.Address("/v");
    config.versionString = "2";
    config.requireFullDownload = true;
    M::DWM()->StartRoutine(M::DWM()->Init());

    // Reads the message, closes it and brings the connection back, so that the next attempt begins
    // from a clean state.
    const auto isToldOfTheLostConnection = [&] {
        Settle();
        const bool isTold =
            M::UI()->confirmationPopup->descriptionText->GetText() == "There is no connection to the internet.";
        M::UI()->confirmationPopup->confirmButton->Press();
        Device::SetReachability(Reachability::Local);
        Settle();
        return isTold;
    };
    Device::SetReachability(Reachability::None);
    Choose();
    EXPECT_TRUE(isToldOfTheLostConnection());

    Choose();
    M::UI()->confirmationPopup->confirmButton->Press();
    // This time the connection is lost after the player has agreed, not before the question.
    Device::SetReachability(Reachability::None);
    EXPECT_TRUE(isToldOfTheLostConnection());
    const size_t asked = host.Asked().size();

    Choose();
    M::UI()->confirmationPopup->declineButton->Press();
    Settle();
    EXPECT_FALSE(IsChosen());
    // Declining must not send a single request.
    EXPECT_EQ(host.Asked().size(), asked);

    ChooseAndConfirm();
    // The server has nothing to serve yet, so this download fails and the episode stays closed.
    ASSERT_TRUE(StepUntil([] { return M::UI()->confirmationPopup->titleText->GetText() == "Download stopped"; }));
    Settle();
    EXPECT_FALSE(IsChosen());
    M::UI()->confirmationPopup->confirmButton->Press();
    Settle();

    const std::string address = Concat("/v2/full/", C::CONTENT_PACKAGES_DIR, '/');
    ASSERT_TRUE(Archive::Write(folder.path / "inn", {{"tea", "green"}}));
    host.Serve(address + "content.txt", {.body = "inn"});
    // The server holds the package back after 10 bytes until Release, which keeps the download
    // popup open long enough to be seen.
    host.Serve(address + "inn", {.body = Files::Read(folder.path / "inn").value(), .holdAfter = 10});
    host.Serve(address + "inn.manifest", {.body = R"({"dependencies": {"inn": []}})"});
    ChooseAndConfirm();
    EXPECT_TRUE(M::UI()->downloadPopup->IsInFront());
    EXPECT_FALSE(IsChosen());
    host.Release();
    EXPECT_TRUE(StepUntil(IsChosen));
}

TEST_F(FetchedEpisodeTest, IsEnteredOnceThePlatformHasDeliveredIt) {
    struct Platform : ODRProvider {
        std::string DownloadedOdrPathsKey() const override { return "paths"; }

        Routine DownloadODRForEpisode(std::string, ODR::PathSetter, ODR::PathsSetter,
                                      ODR::DownloadVisualization) override {
            // The delivery ends a frame later, so the popup has to wait for it. With an empty name
            // it ends without having brought anything.
            co_await NextFrame();
            if (!next.empty()) AddDownloadedAssetPath("/new/" + next);
        }

        std::string next;
    };
    const auto platform = std::make_shared<Platform>();
    M::ODR()->provider = platform;
    // The episode needs two packages, its own and that of the scene it is played in.
    M::MM()->contentPackagesSettings = std::make_shared<ContentPackagesSettings>(
        ContentPackagesSettings{.episodeBundles = {{.episodeId = "episode_2"}},
                                .sceneBundles = {{.contentPackageName = "ab_scene_inn", .episodes = {"episode_2"}}}});

    // The first attempt brings nothing, the second only the episode's own package and the third
    // the scene's. The check at the start of each round shows that the earlier ones were not
    // enough.
    for (const char* package : {"", "episode_2", "ab_scene_inn"}) {
        EXPECT_FALSE(IsChosen());
        platform->next = package;
        ChooseAndConfirm();
    }
    EXPECT_TRUE(IsChosen());
}
