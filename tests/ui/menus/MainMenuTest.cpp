/*
 * Drives the main menu through its buttons and checks what can be pressed, which popups come up
 * and how the game passes on to the map. Most tests start with StartAs, which names the player
 * first, then press a button and step through the transition to look at the menu at chosen
 * moments. What the menu shows depends on shared state: the edition, the privacy setting, the
 * selected profile and the levels completed in it. The input devices decide what the button for
 * two players does, so tests that use it move a mouse or plug in a controller first, unless the
 * lack of one is the point.
 */
#include "ui/menus/MainMenu.h"

#include "core/EventManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/DefaultPublishingManager.h"
#include "data/profile/LevelData.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/PlayerControllerApplet.h"
#include "input/glyphs/PlatformImageGetter.h"
#include "map/overview/MapMenu.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/PrivacyPolicyPopup.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MainMenuTest : public GameTest {
protected:
    // The name has to be set before the menu is shown, or the popup that asks for one would lie
    // over it.
    void StartAs(std::string_view name) {
        StartGame();
        M::PP()->SetCurrentName(name);
        Play(ContentType::MainMenu);
    }

    static MainMenu& Menu() { return *M::UI()->mainMenu; }
    static bool IsMapShown() { return M::UI()->mapMenu->object->IsActiveSelf(); }

    // The names keep the order in which the search finds the buttons, so the tests check the order
    // as well as the presence.
    static std::vector<std::string> ShownButtons() {
        std::vector<std::string> names;
        for (const Button* button : Menu().object->FindAllBelow<Button>()) names.push_back(button->object->name);
        return names;
    }

    // A lamp itself may be there unlit: what counts is whether its flame is active, together with
    // what it hangs below.
    static std::vector<std::string> LitLamps() {
        std::vector<std::string> lit;
        for (const char* lamp : {"CafeLamp", "InnLamp", "FairLamp"})
            if (At(Concat(lamp, "/Flame")).IsActiveInHierarchy()) lit.push_back(lamp);
        return lit;
    }
};

TEST_F(MainMenuTest, PremiumAsksForANameAtEveryShowingUntilOneIsGiven) {
    StartGame();
    Play(ContentType::MainMenu);
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(M::UI()->newProfilePopup.Get()));
    EXPECT_EQ(Menu().playerName->GetText(), "Hello, Stranger!");

    M::PP()->SetCurrentName("Ann");
    Play(ContentType::MainMenu);
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_EQ(Menu().playerName->GetText(), "Hello, Ann!");
    EXPECT_THAT(ShownButtons(), ElementsAre("Play", "TwoPlayers", "Profile", "Settings", "Language"));
}

TEST_F(MainMenuTest, FreeToPlayKnowsNoProfiles) {
    StartGame(FREE_TO_PLAY);
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_THAT(ShownButtons(), ElementsAre("Play", "TwoPlayers", "Settings", "Language"));
}

TEST_F(MainMenuTest, NothingCanBePlayedBeforeThePrivacyPolicyIsAccepted) {
    StartGame();
    // Both the demand and the missing consent must be in place before the menu is shown, since the
    // showing decides on the popup and the buttons.
    Scenes::Find<DefaultPublishingManager>()->requirePrivacyPolicy = true;
    C::SetPrivacyPolicyAccepted(false);
    Play(ContentType::MainMenu);
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(M::UI()->privacyPolicyPopup.Get()));
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->privacyPolicyPopup.Get()) << "a controller could not accept it";
    EXPECT_THAT(ShownButtons(), ElementsAre("Settings"));

    C::SetPrivacyPolicyAccepted(true);
    Play(ContentType::MainMenu);
    EXPECT_THAT(ShownButtons(), ElementsAre("Play", "TwoPlayers", "Profile", "Settings", "Language"));
}

TEST_F(MainMenuTest, TheGreetingFollowsTheLanguage) {
    StartAs("Ann");
    C::SetLanguage(C::SupportedLanguages::de);
    // The new text may arrive some steps after the language was set, so the test waits for it
    // instead of reading it at once.
    EXPECT_TRUE(StepUntil([] { return Menu().playerName->GetText() == "Hallo, Ann!"; }, 2));
}

TEST_F(MainMenuTest, AButtonActsOnceHoweverOftenTheMenuWasShown) {
    StartAs("Ann");
    // This is the second showing. A menu that connected its buttons anew each time would open the
    // popup twice here.
    Play(ContentType::MainMenu);
    int shown = 0;
    M::EM()->PopupShow.Subscribe(&Menu(), [&] { ++shown; });
    Menu().languageButton->Press();
    EXPECT_EQ(shown, 1);
    EXPECT_TRUE(M::UI()->languagePopup->isOpen);
}

TEST_F(MainMenuTest, PlayLeadsToTheMapWithoutALoadOnceSkipperHasFlown) {
    StartAs("Ann");
    int loads = 0;
    M::EM()->ContentLoaded.Subscribe(&Menu(), [&] { ++loads; });

    Menu().playButton->Press();
    StepSeconds(.1);
    // A tenth of a second into the transition these buttons must already be dead, or a popup would
    // be carried along to the map.
    for (Button* late : {Menu().multiplayerButton, Menu().settingsButton, Menu().languageButton}) late->Press();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    // At .8 seconds after the press the old background still stands and the map is hidden; at 1.1
    // seconds, below, they have changed places.
    StepSeconds(.7);
    EXPECT_THAT(ShownButtons(), ElementsAre("Settings"));
    EXPECT_TRUE(At("MainMenuBackground/Sheet").IsActiveInHierarchy());
    EXPECT_FALSE(IsMapShown());

    StepSeconds(.3);
    EXPECT_TRUE(IsMapShown());
    EXPECT_TRUE(At("MapBackground").IsActiveSelf());
    EXPECT_FALSE(At("MainMenuBackground").IsActiveSelf());
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MapMenu);
    EXPECT_EQ(M::MM()->gameplayType, GameplayType::Singleplayer);
    // The content type has changed to the map although no ContentLoaded was sent: this way does
    // not go through a load.
    EXPECT_EQ(loads, 0);

    // Coming back has to restore the buttons that the transition took away.
    Play(ContentType::MainMenu);
    EXPECT_THAT(ShownButtons(), ElementsAre("Play", "TwoPlayers", "Profile", "Settings", "Language"));
}

TEST_F(MainMenuTest, PlayDoesNotWaitForAGuideWhoIsMissingOrCannotFly) {
    // The guide is gone, has lost his skeleton, or wears a different rig. In each case one step
    // has to lead to the map, where the flight would take about a second.
    const std::function<void(Object&)> mishaps[] = {
        [](Object& guide) { guide.Destroy(); },
        [](Object& guide) { guide.Get<Skeleton>()->Destroy(); },
        [](Object& guide) { guide.Get<Skeleton>()->SetRig(Resources::Load<Rig>("Rigs/Skipper")); },
    };
    StartAs("Ann");
    for (const auto& befall : mishaps) {
        befall(At("MainMenuAnimation"));
        Menu().playButton->Press();
        Step();
        EXPECT_TRUE(IsMapShown());
        Play(ContentType::MainMenu);
    }
}

TEST_F(MainMenuTest, AContentAskedForDuringTheTransitionWins) {
    StartAs("Ann");
    Menu().playButton->Press();
    // The flight is not over yet at this point. Its end must not put the map over the content that
    // was asked for later.
    StepSeconds(.8);
    Play(ContentType::Collectibles);
    EXPECT_FALSE(IsMapShown());
}

TEST_F(MainMenuTest, ControllersArePairedForTwoPlayersAndAgainOnTheWayBackToOne) {
    // The loop sets the number to 0 before each press, so a 0 afterwards means that no pairing was
    // asked for. The first Play needs none, two players ask for 2, and the next Play asks for 1 to
    // undo that.
    const std::pair<Ref<Button> MainMenu::*, int> pressesAndPlayers[] = {
        {&MainMenu::playButton, 0}, {&MainMenu::multiplayerButton, 2}, {&MainMenu::playButton, 1}};
    StartAs("Ann");
    M::PP()->GetLevelData("1_13")->completed = true;  // or two players would be told their keys first
    // The mouse stands for a device to play with. Without one and without a controller, the button
    // for two players would only open a popup, as a later test shows.
    ScriptedDevice::MoveMouse({5, 5});
    Step(2);
    for (const auto& [button, players] : pressesAndPlayers) {
        PlayerControllerApplet::maxNumberOfPlayers = 0;
        (Menu().*button)->Press();
        StepSeconds(.3);
        EXPECT_EQ(PlayerControllerApplet::maxNumberOfPlayers, players);
        Play(ContentType::MainMenu);
    }
}

TEST_F(MainMenuTest, TwoPlayersAreToldTheirKeysUntilTheyHaveWonADay) {
    StartAs("Ann");
    const Popup& keys = *Menu().twoPlayersPopup;
    ScriptedDevice::MoveMouse({5, 5});
    Step(2);
    // The first round goes the whole way: the keys are shown, left with Escape, shown again and
    // confirmed. The second, with the day won, only checks that the popup stays away, and ends
    // there.
    for (const bool haveWon : {false, true}) {
        M::PP()->GetLevelData("1_13")->completed = haveWon;
        Menu().multiplayerButton->Press();
        StepSeconds(1);
        EXPECT_EQ(keys.IsListed(), !haveWon);
        // One second after the press the transition may still run or may just have ended, so
        // either state counts as being on the way to the map.
        EXPECT_EQ(Menu().IsInTransition() || IsMapShown(), haveWon);
        if (haveWon) break;
        C::EscapeContent();
        StepSeconds(3);
        EXPECT_FALSE(keys.IsListed() || IsMapShown()) << "back leads back";
        // Backing out also has to take back the choice of two players, or the next start would be
        // with two.
        EXPECT_EQ(M::MM()->gameplayType, GameplayType::Singleplayer);
        Menu().multiplayerButton->Press();
        StepSeconds(1);
        At<Button>("TwoPlayersPopup/Window/Content/ButtonRow/GotIt").Press();
        StepSeconds(3);
        EXPECT_TRUE(IsMapShown());
        EXPECT_EQ(M::MM()->gameplayType, GameplayType::Multiplayer);
        Play(ContentType::MainMenu);
    }
}

TEST_F(MainMenuTest, TheSecondOfTwoIsToldToUseTheSecondControllerAlsoWhileItLeadsInTheMenu) {
    StartAs("Ann");
    ScriptedDevice::PlugController(1);
    Step(2);
    // The controller was plugged in at 1, but the test needs one to answer at 0 as well: the
    // device that leads in the menu.
    ASSERT_TRUE(Input::HasController(0));
    Menu().multiplayerButton->Press();
    StepSeconds(1);
    const PlatformImageGetter& pictures = *M::CFG()->platformImageGetter;
    const auto confirm = [](const char* player) {
        return At<Image>(Concat("TwoPlayersPopup/Window/Content/Keys/", player, "/Confirm")).sprite;
    };
    EXPECT_EQ(confirm("First"), pictures.GetSprite(PlatfromControllerButton::ActionRight, 0, {}));
    // The second player sees the picture for controller 1 with letters on its buttons, and not the
    // one that the first player gets for 0.
    EXPECT_EQ(confirm("Second"), pictures.GetSprite(PlatfromControllerButton::ActionRight, 1, ButtonLabels::Letters));
}

TEST_F(MainMenuTest, OnATabletTwoPlayersHearWhatTheyNeedUntilItIsThere) {
    StartAs("Ann");
    // Neither a mouse nor a controller has been used, so there is nothing for a second player to
    // hold: the game explains that and stays with one player.
    Menu().multiplayerButton->Press();
    StepSeconds(1);
    EXPECT_TRUE(M::UI()->confirmationPopup->IsListed());
    EXPECT_EQ(M::MM()->gameplayType, GameplayType::Singleplayer);
    M::UI()->confirmationPopup->Close();

    ScriptedDevice::PlugController(0);
    StepSeconds(1);
    Menu().multiplayerButton->Press();
    EXPECT_EQ(M::MM()->gameplayType, GameplayType::Multiplayer);
}

TEST_F(MainMenuTest, ALampBurnsForEachThatTheStoryOfTheSelectedPlayerHasLit) {
    StartAs("Ann");
    EXPECT_THAT(LitLamps(), IsEmpty());

    PlayerProfile& profile = *M::PP();
    // Three completed levels light only two lamps, as 4_3 alone is not enough for the third.
    for (const char* level : {"1_6", "2_6", "4_3"}) profile.GetLevelData(level)->completed = true;
    profile.AddSlot("Ben");
    Play(ContentType::MainMenu);
    EXPECT_THAT(LitLamps(), ElementsAre("CafeLamp", "InnLamp"));

    // Slot 1 is Ben, who has completed nothing. The lamps have to follow the selected slot without
    // the menu being shown again.
    profile.SelectSlot(1);
    EXPECT_THAT(LitLamps(), IsEmpty());
    profile.SelectSlot(0);
    EXPECT_THAT(LitLamps(), ElementsAre("CafeLamp", "InnLamp"));
}

}  // namespace
