/*
 * Drives the settings popup through taps, Escape and direct calls in a running game and checks
 * what it shows, stores and leaves behind. The popup has two stages: Open brings up the pause
 * layer, where it is only half open, and a button there such as Options or Help leads on to a
 * page. Risky choices go through the shared confirmation popup, whose answer decides whether
 * anything happens. Many tests therefore follow one path of open, tap, settle and answer, then
 * look at the profile, the event manager, the time scale and the input view, which the popup
 * shares with the rest of the game.
 */
#include "ui/popups/SettingsPopup.h"

#include "core/EventManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/DefaultPublishingManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/Slot.h"
#include "engine/app/App.h"
#include "engine/app/WindowLoop.h"
#include "engine/base/Time.h"
#include "engine/files/Store.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "level/LevelManager.h"
#include "presentation/audio/AudioManager.h"
#include "support/InterfaceTest.h"
#include "ui/Menu.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/HowToPlayPanel.h"
#include "ui/widgets/Skinable.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SettingsPopupTest : public InterfaceTest {
protected:
    static SettingsPopup& Settings() { return *M::UI()->settingsPopup; }
    static ConfirmationPopup& Question() { return *M::UI()->confirmationPopup; }

    void Open() {
        Settings().Open();
        Settle();
    }

    // Settles after the tap as well, because taps that come while the page is still arriving are
    // ignored.
    void OpenPage() {
        Open();
        TapAndSettle("Options");
    }

    // The names come in the order of the search, and the tests compare that order too, so moving a
    // button within the layer changes their result.
    static std::vector<std::string> ShownButtons() {
        std::vector<std::string> names;
        for (const Button* button : At("PauseLayer").FindAllBelow<Button>()) names.push_back(button->object->name);
        return names;
    }

    // Gives "none" when no toggle is on, so that a comparison fails with a readable word.
    static std::string ChosenDifficulty() {
        for (const Toggle* toggle : Settings().difficultyToggles)
            if (toggle->IsOn()) return toggle->object->name;
        return "none";
    }
};

// Takes the place of the inherited SetUp, which is not called, so StartAtRest has to do the whole
// start with the free-to-play flag.
class FreeToPlaySettingsTest : public SettingsPopupTest {
    void SetUp() override { StartAtRest(FREE_TO_PLAY); }
};

TEST_F(SettingsPopupTest, OffersWhatFitsTheContent) {
    Open();
    EXPECT_THAT(ShownButtons(), ElementsAre("Options", "Help", "Credits", "Quit"));
    EXPECT_EQ(Settings().startSlot->object->name, "Help");

    Play(ContentType::MapMenu);
    Open();
    EXPECT_THAT(ShownButtons(), ElementsAre("Options", "Help", "Credits", "ToMainMenu"));
    EXPECT_EQ(Settings().startSlot->object->name, "ToMainMenu");

    PlayLevel("1_1");
    Open();
    EXPECT_THAT(ShownButtons(), ElementsAre("Continue", "Restart", "Options", "Help", "Map"));
    EXPECT_EQ(Settings().startSlot->object->name, "Continue");

    // Tried twice, once while the change to the credits is still under way and once when they have
    // arrived. Neither call may open even the pause layer.
    M::MM()->PlayContent(ContentType::CutsceneCredits, ContentType::GamePlay);
    Settings().Open();
    AwaitContent(ContentType::CutsceneCredits);
    Settings().Open();
    EXPECT_FALSE(Settings().IsHalfOpen());
}

TEST_F(SettingsPopupTest, ThePublisherDecidesWhetherPurchasesCanBeRestored) {
    // Overrides just the two calls that concern restoring. With true from ShowRestoreButton the
    // row gains Restore between Credits and Quit, and the tap must reach RestorePurchases exactly
    // once.
    struct Shopkeeper : DefaultPublishingManager {
        bool ShowRestoreButton() const override { return true; }
        void RestorePurchases() override { ++restored; }
        int restored = 0;
    } shopkeeper;
    M::CFG()->publishingManager = &shopkeeper;
    Open();
    EXPECT_THAT(ShownButtons(), ElementsAre("Options", "Help", "Credits", "Restore", "Quit"));
    Tap("PauseLayer/Restore");
    EXPECT_EQ(shopkeeper.restored, 1);
}

TEST_F(SettingsPopupTest, ClosedBeneathAQuestionItLeavesOneDimAndThePause) {
    PlayLevel("1_1");
    Settle();
    Open();
    TapAndSettle("PauseLayer/Restart");
    // Closed by a direct call while the question lies on top. The question must then keep what the
    // two shared: popupDim stays on, its own dim stays off so that the screen is not darkened
    // twice, and the time scale stays 0 because a popup is still open.
    Settings().Close();
    Settle();
    ASSERT_THAT(M::UI()->openPopups, ElementsAre(&Question()));
    EXPECT_TRUE(M::UI()->popupDim->IsActiveSelf());
    EXPECT_FALSE(Question().ownDim->IsActiveSelf());
    EXPECT_EQ(Time::Scale(), 0);
}

TEST_F(SettingsPopupTest, StepsToAPageAndClosesAsAWhole) {
    PlayLevel("1_1");
    // Kept as a pointer, so the comparison at the end demands the very same view on top and not
    // merely a similar one.
    const InputView* const before = M::IN()->CurrentView();
    Open();
    // On the pause layer isOpen is still false and only IsHalfOpen tells that the popup is up.
    // Code that wants to know whether it is showing has to ask for both.
    EXPECT_TRUE(Settings().IsHalfOpen() && !Settings().isOpen);
    EXPECT_EQ(Time::Scale(), 0);

    int helpClicks = 0;
    M::EM()->HowToPlayClicked.Subscribe(&listener, [&] { ++helpClicks; });
    TapAndSettle("PauseLayer/Help");
    EXPECT_TRUE(Settings().isOpen && At("HowToPlayPage").IsActiveInHierarchy());
    EXPECT_FALSE(At("SettingsPage").IsActiveInHierarchy() || At("PauseLayer").IsActiveInHierarchy());
    EXPECT_EQ(helpClicks, 1);

    // One Close on the page ends both stages. It does not step back to the pause layer, and the
    // time scale returns to 1.
    TapAndSettle("SettingsPopup/Window/Close");
    EXPECT_FALSE(Settings().IsVisible() || Settings().IsHalfOpen() || M::UI()->buttonBlocker->blockerShown);
    EXPECT_EQ(Settings().object->Parent()->name, "Popups");
    EXPECT_EQ(M::IN()->CurrentView(), before);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(SettingsPopupTest, ReopenedAtAnyMomentOfItsClosingShowsThePauseLayer) {
    // With 0 the popup is opened again before a single frame has passed since Close, and the
    // larger counts let the closing get further. What is left of the old closing must not hide the
    // popup that has just been opened.
    for (const int frames : {0, 1, 5, 9, 10, 30}) {
        SCOPED_TRACE(frames);
        OpenPage();
        Settings().Close();
        Step(frames);
        Open();
        EXPECT_TRUE(Settings().IsVisible() && At("PauseLayer").IsActiveInHierarchy());
        TapAndSettle("SettingsPopup/Window/Close");
        EXPECT_FALSE(Settings().IsVisible());
    }
}

TEST_F(SettingsPopupTest, TheSecondHalfOfADoubleClickChangesNoSetting) {
    Open();
    Tap("Options");
    // Six frames instead of a Settle, so that the second tap falls while the page is still coming
    // in. It lands on "Hard" but must have no effect, which leaves the difficulty at Medium.
    Step(6);
    Tap("Hard");
    EXPECT_EQ(ChosenDifficulty(), "Medium");
}

TEST_F(SettingsPopupTest, EscapeUnderAQuestionLeavesNoHiddenViewBehind) {
    PlayLevel("1_1");
    const InputView* const before = M::IN()->CurrentView();
    Open();
    TapAndSettle("PauseLayer/Restart");
    // The first Escape is for the question and the second for the settings beneath it. Nothing
    // settles in between, and still both views must be gone from the input manager and the time
    // scale back at 1.
    PressEscape();
    PressEscape();
    Settle();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_EQ(M::IN()->CurrentView(), before);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(SettingsPopupTest, KeepsItsSettingsOverARestart) {
    OpenPage();
    Settings().musicSlider->SetValue(0);
    Settings().soundSlider->SetValue(.8f);
    // The volume follows the slider at once, before Done is tapped.
    EXPECT_EQ(M::AM()->MusicVolume(), 0);
    // Hints and notifications start switched on, so one tap turns each of them off. "Hard" raises
    // no question here because no level is running that would have to restart.
    for (const char* control : {"Hard", "Premium/Hints", "Notifications", "Done"}) Tap(control);
    EXPECT_FALSE(Question().isOpen);

    RestartGame();
    OpenPage();
    EXPECT_EQ(Settings().musicSlider->GetValue(), 0);
    EXPECT_EQ(Settings().soundSlider->GetValue(), .8f);
    EXPECT_EQ(ChosenDifficulty(), "Hard");
    EXPECT_FALSE(M::PP()->GetCurrentShowHints() || M::PP()->GetCurrentShowNotifications());
    // One more tap has to switch notifications on again, which shows that the toggle itself was
    // restored as off and not just the stored value.
    Tap("Notifications");
    EXPECT_TRUE(M::PP()->GetCurrentShowNotifications());
}

TEST_F(SettingsPopupTest, AStoredDifficultyOutOfRangeBecomesMediumAtStartUp) {
    // Difficulties run from 0 for Easy to 2 for Hard, so 5 and -1 lie beyond either end. Both must
    // turn into 1, and as this happens at start-up, the value has to be saved and the game
    // restarted first.
    for (const int stored : {5, -1}) {
        M::PP()->GetSelectedSlot().difficulty = stored;
        M::PP()->Save();
        RestartGame();
        EXPECT_EQ(M::PP()->GetCurrentDifficulty(), 1);
        // Read without opening the popup, so the toggles must already be set during the start.
        EXPECT_EQ(ChosenDifficulty(), "Medium");
    }
}

TEST_F(SettingsPopupTest, AnotherDifficultyInALevelAsksAndRestarts) {
    PlayLevel("1_1");
    int restarts = 0;
    // Subscribed before the first question, so a restart after the No would be counted too. Only
    // the later Yes may bring the count to 1.
    M::EM()->LevelRestarted.Subscribe(&listener, [&] { ++restarts; });
    OpenPage();
    TapAndSettle("Easy");
    TapAndSettle("Answers/No");
    OpenPage();
    // The tap had already moved the toggle to "Easy", so a No has to put the choice back to what
    // the profile still holds.
    EXPECT_EQ(ChosenDifficulty(), "Medium");
    EXPECT_EQ(restarts, 0);

    TapAndSettle("Easy");
    Tap("Answers/Yes");
    AwaitContent(ContentType::GamePlay);
    EXPECT_EQ(M::PP()->GetCurrentDifficulty(), 0);
    EXPECT_EQ(restarts, 1);

    Play(ContentType::MapMenu);
    OpenPage();
    // On the map there is nothing to restart, so the new difficulty counts right after the tap,
    // without a question.
    Tap("Hard");
    EXPECT_EQ(M::PP()->GetCurrentDifficulty(), 2);
}

TEST_F(SettingsPopupTest, AWindowIsFourFifthsOfTheScreen) {
    const Screen::Resolution original = M::MM()->OriginalResolution();
    // Each side shrinks by itself in whole numbers: a screen of 1920 by 1080 would give a window
    // of 1536 by 864.
    Settings().OnFullScreenChanged(false);
    EXPECT_EQ(Screen::Width(), original.width * 4 / 5);
    EXPECT_EQ(Screen::Height(), original.height * 4 / 5);
    // The fallback of 1 is the opposite of the expected 0, so a key that was never written fails
    // the check.
    EXPECT_EQ(Store::GetInt(C::FULLSCREEN_KEY, 1), 0);

    // The same request goes both ways: raised in a window it asks for the full screen, raised
    // again it returns to the window. The stored value has to follow each time.
    WindowLoop::FullScreenAsked().Raise();
    EXPECT_TRUE(Screen::IsFullScreen());
    EXPECT_EQ(Store::GetInt(C::FULLSCREEN_KEY), 1);
    WindowLoop::FullScreenAsked().Raise();
    EXPECT_FALSE(Screen::IsFullScreen());
    EXPECT_EQ(Store::GetInt(C::FULLSCREEN_KEY, 1), 0);
    // The size belongs to Screen and not to the fixture, so it is set to a fixed value before
    // other tests run.
    Screen::SetSize(1280, 720);
}

TEST_F(SettingsPopupTest, QuitsOnlyAfterAYes) {
    Open();
    TapAndSettle("Quit");
    EXPECT_FALSE(App::IsQuitting());
    Tap("Answers/Yes");
    EXPECT_TRUE(App::IsQuitting());
}

TEST_F(SettingsPopupTest, AHintShowsOnlyWhatItHas) {
    auto& hints = MainManager::Config->howToPlayHints;
    // One hint has a picture but no text, the other a text but no picture. The new list is built
    // completely before it is assigned, so hints[0] can still be read on the right-hand side.
    hints = {{"", hints[0].sprite}, {"ui_yes", nullptr}};
    HowToPlayPanel& panel = *Settings().howToPlayPanel;
    // Hints from the start of the game would otherwise be counted along with the new ones.
    panel.hintsParent->DestroyChildren();
    panel.SpawnHints();

    std::vector<std::string> shown;
    // The popup is not open, so the search has to reach inactive objects as well. IsEnabled then
    // sorts out the text or picture that a hint lacks.
    for (const Graphic* graphic : panel.hintsParent->FindAllBelow<Graphic>(Reach::Everything)) {
        const auto* const text = dynamic_cast<const Text*>(graphic);
        if (graphic->IsEnabled()) shown.push_back(text ? text->GetText() : "picture");
    }
    EXPECT_THAT(shown, ElementsAre("picture", "Yes"));
}

TEST_F(FreeToPlaySettingsTest, ASwitchThatIsOnTurnsItsSettingOff) {
    const auto settings = [] {
        return std::vector{M::PP()->GetCurrentPlayMusic(), M::PP()->GetCurrentPlaySound(),
                           M::PP()->GetCurrentShowHints()};
    };
    OpenPage();
    EXPECT_THAT(settings(), ElementsAre(true, true, true));
    Tap("FreeToPlay/Music");
    Tap("FreeToPlay/Hints");

    RestartGame();
    OpenPage();
    EXPECT_THAT(settings(), ElementsAre(false, true, false));
    // These toggles are on when their setting is off: music and hints were tapped, so their
    // toggles are on, while sound still plays and its toggle is off.
    EXPECT_TRUE(Settings().musicToggle->IsOn() && !Settings().soundToggle->IsOn() && Settings().hintToggleF2P->IsOn());
}

TEST_F(FreeToPlaySettingsTest, GivingUpCostsALifeAndTheLastOneBuysNoRestart) {
    M::PP()->GetSelectedSlot().lives = 2;
    PlayLevel("1_1");
    Open();
    TapAndSettle("PauseLayer/Restart");
    EXPECT_TRUE(Question().optionalYesImage->object->IsActiveInHierarchy());
    // The second Yes comes without a pause and must not cost another life: of 2 lives 1 is left,
    // not 0.
    Tap("Answers/Yes");
    Tap("Answers/Yes");
    AwaitContent(ContentType::GamePlay);
    EXPECT_EQ(M::PP()->GetLifes(), 1);

    Open();
    TapAndSettle("PauseLayer/Restart");
    // A restart would use up the one life left and leave none to play with, so the popup refuses
    // instead of asking.
    EXPECT_EQ(Question().titleText->GetText(), "Not enough lives");
    TapAndSettle("ConfirmationPopup/Window/Close");
    // Closing the refusal leads back to the settings, so the game must still stand still.
    EXPECT_EQ(Time::Scale(), 0);

    std::vector<std::string> failed;
    M::EM()->LevelFailed.Subscribe(&listener, [&](std::string level) { failed.push_back(level); });
    // Going to the map needs no life for another try, so it is allowed with the last one. It takes
    // the count from 1 to 0 and reports the level as failed.
    TapAndSettle("PauseLayer/Map");
    Tap("Answers/Yes");
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetLifes(), 0);
    EXPECT_THAT(failed, ElementsAre("1_1"));
}

TEST_F(FreeToPlaySettingsTest, WhatIsWonCanBePlayedAgainWithTheLastLife) {
    M::PP()->GetSelectedSlot().lives = 1;
    PlayLevel("1_1");
    // Once the win is saved, a restart gives nothing up. The question then shows no
    // optionalYesImage, and even the single life that would otherwise be refused is enough and
    // stays.
    M::LM()->winIsSaved = true;  // as in the scene after it
    Open();
    TapAndSettle("PauseLayer/Restart");
    EXPECT_FALSE(Question().optionalYesImage->object->IsActiveSelf());
    Tap("Answers/Yes");
    AwaitContent(ContentType::GamePlay);
    EXPECT_EQ(M::PP()->GetLifes(), 1);
}

TEST_F(FreeToPlaySettingsTest, WhoLeavesASceneOfTheJournalHasFailedNothing) {
    M::PP()->GetSelectedSlot().lives = 2;
    PlayLevel("1_1");
    // Begun after PlayLevel so that it replaces the run started there. With cutsceneOnJournal set,
    // leaving must neither report a failure nor take one of the 2 lives.
    M::LM()->BeginRun({.level = "1_1", .cutsceneOnJournal = true});
    int failures = 0;
    M::EM()->LevelFailed.Subscribe(&listener, [&] { ++failures; });
    Open();
    TapAndSettle("PauseLayer/Map");
    EXPECT_THAT(Question().descriptionText->GetText(), testing::HasSubstr("saved"));
    Tap("Answers/Yes");
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(failures, 0) << "a row of wins would end";
    EXPECT_EQ(M::PP()->GetLifes(), 2);
}

}  // namespace
