/*
 * Checks how the loading menu fills its bar, picks its hints and animates its character. ShowMenu
 * starts the game, sets the shortest loading time and puts the menu at the beginning of a load.
 * The tests then set progress, let time pass and read the fill. Hints and animations differ from
 * showing to showing, so they are gathered in sets over many showings and compared as a whole.
 */
#include "ui/menus/LoadingMenu.h"

#include <set>

#include "core/config/MainConfig.h"
#include "engine/base/Time.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

using testing::ElementsAre;

namespace {

class LoadingMenuTest : public GameTest {
protected:
    void ShowMenu(float minTime = 2) {
        StartGame(FREE_TO_PLAY);
        C::LOADING_SCREEN_MIN_TIME = minTime;
        menu = M::UI()->loadingMenu;
        menu->Enable();
        menu->ShowLoadingVisuals();
        menu->ResetProgressBar();
    }

    float Fill() const { return menu->progressBar->fillAmount; }

    Ref<LoadingMenu> menu;
};

TEST_F(LoadingMenuTest, TheBarWaitsThenEasesThenGlidesToTheEndInTheShortestTime) {
    ShowMenu();
    StepSeconds(1);
    // Time alone does not move the bar while no progress has been set.
    EXPECT_EQ(Fill(), 0);
    EXPECT_TRUE(menu->LoadingBarInProgress());

    menu->SetProgress(.5f);
    StepSeconds(2);
    const float eased = Fill();
    // Progress .5 aims at .01 + .98 * .5 = .5. Two seconds of easing cover 1 - 1/e, about .63, of
    // the way from .01, which makes about .32.
    EXPECT_NEAR(eased, .01 + .98 * .5 * (1 - std::exp(-1)), .01);

    // A value far beyond 1 counts as complete: the bar still ends at .99.
    menu->SetProgress(7);
    StepSeconds(1);
    // One second brings the bar halfway from .32 to .99, about .655, so the whole glide takes the
    // two seconds set by ShowMenu. The steps below look at it after 1.9 and 2.1 seconds.
    EXPECT_NEAR(Fill(), (eased + .99) / 2, .01);
    StepSeconds(.9);
    EXPECT_TRUE(menu->LoadingBarInProgress());
    StepSeconds(.2);
    EXPECT_FLOAT_EQ(Fill(), .99f);
    EXPECT_FALSE(menu->LoadingBarInProgress());

    menu->HideLoadingVisuals();
    StepSeconds(1);
    // Hiding empties the bar, and an empty bar counts as in progress again, ready for the next
    // load.
    EXPECT_EQ(Fill(), 0);
    EXPECT_TRUE(menu->LoadingBarInProgress());
}

TEST_F(LoadingMenuTest, WithoutAShortestTimeTheBarFollowsAtOnce) {
    ShowMenu(0);
    menu->SetProgress(.5f);
    Step();
    EXPECT_FLOAT_EQ(Fill(), .5f);
    menu->SetProgress(1);
    Step(2);
    EXPECT_FALSE(menu->LoadingBarInProgress());
}

TEST_F(LoadingMenuTest, HintsComeTranslatedFromBothListsOrNotAtAll) {
    ShowMenu();
    menu->genericLoadingScreenHints = {"ui_yes"};
    MainManager::Config->projectLoadingScreenHints = {"ui_no"};
    std::set<std::string> hints;
    // With even chances for both hints, 20 draws would miss one of them about once in 520,000 runs
    // (2 / 2^20).
    for (int load = 0; load < 20; ++load) {
        menu->ShowLoadingVisuals();
        hints.insert(menu->loadingHint->GetText());
    }
    EXPECT_THAT(hints, ElementsAre("No", "Yes"));

    menu->genericLoadingScreenHints.clear();
    MainManager::Config->projectLoadingScreenHints.clear();
    menu->ShowLoadingVisuals();
    EXPECT_EQ(menu->loadingHint->GetText(), "");
}

TEST_F(LoadingMenuTest, TheGamesLoadingCharacterPlaysAnyOfItsAnimationsAlsoWhilePaused) {
    // Written before ShowMenu starts the game, so that the menu is built with this character.
    WriteContent("resources/LoadingScreen/LoadingCharacter.template.json",
                 R"({"Skeleton": {"rig": "Rigs/QuaySkipper"}})");
    ShowMenu();
    auto& character = At<Skeleton>("LoadingMenu/Visuals/Beach/Character");
    std::set<std::string> played;
    for (int load = 0; load < 30; ++load) {
        menu->ShowLoadingVisuals();
        played.emplace(character.CurrentName());
    }
    EXPECT_THAT(played, ElementsAre("hop", "perch", "signToCity", "walk", "wave"));

    // Game time stands still from here on, so only an animation that does not depend on its scale
    // can get past .4 seconds.
    Time::SetScale(0);
    Step(30);
    EXPECT_GT(character.Current()->time, .4);

    // Without a rig there is no animation to pick from, and the visuals still have to come up.
    character.SetRig(nullptr);
    menu->HideLoadingVisuals();
    menu->ShowLoadingVisuals();
    EXPECT_TRUE(menu->loadingVisuals->IsActiveSelf());
}

}  // namespace
