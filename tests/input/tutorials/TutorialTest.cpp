#include "input/tutorials/Tutorial.h"

#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/Options.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/InterfaceTest.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/SettingsPopup.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Hints of the test's own, over the main menu.
class TutorialTest : public InterfaceTest {
protected:
    void SetUp() override { taught = false; }

    // Rows of: id, kind, trigger, conditions, what it points at, parameter.
    void StartWith(std::vector<std::vector<std::string>> hints) {
        hints.insert(hints.begin(),
                     {"#uniqueId", "#tutorialId", "#triggerEvent", "#conditions", "#objectToSelect", "#parameter"});
        for (auto& row : hints) row.resize(8);
        hints.front()[6] = "#bubbleSpeakerId";
        hints.front()[7] = "#message";
        WriteSheet("main/Tutorials", hints);
        StartAtRest();
    }

    static void Trigger() { M::EM()->OnNavbarScoreAnimationEnd(); }

    static std::string Shown() {
        const Tutorial* const hint = M::TutorialManager()->currentTutorial;
        return hint && hint->IsOpen() ? hint->row.uniqueId : "";
    }
    static const auto& Seen() { return M::PP()->GetSeenUITutorials(); }
};

TEST_F(TutorialTest, AHintWaitsForTheRightPressAndTheNextOneForItsEnd) {
    StartWith({{"settings", "tut_ShowUIElement", "NavbarScoreAnimationEnded(delay=0.5)", "", "Settings", "Corner"},
               {"language", "tut_ShowUIElement", "NavbarScoreAnimationEnded(delay=0.5)", "", "Language", "Corner"}});
    Trigger();
    StepSeconds(.3);
    EXPECT_EQ(Shown(), "");
    StepSeconds(.5);
    EXPECT_EQ(Shown(), "settings");

    TapAndSettle("Corner/Language");
    EXPECT_FALSE(M::UI()->languagePopup->IsListed());

    M::UI()->confirmationPopup->Open({}, nullptr, "ui_restart", "ui_try_again", "ui_yes", "ui_no");
    Settle();
    EXPECT_FALSE(M::UI()->buttonBlocker->blockerShown) << "the question could not be answered";
    M::UI()->confirmationPopup->Close();
    Settle();
    EXPECT_EQ(Shown(), "settings");
    EXPECT_THAT(Seen(), IsEmpty());

    TapAndSettle("Corner/Settings");
    EXPECT_TRUE(M::UI()->settingsPopup->IsListed());
    EXPECT_THAT(Seen(), ElementsAre("settings"));
    M::UI()->settingsPopup->Close();
    Settle();
    TapAndSettle("Corner/Language");
    EXPECT_THAT(Seen(), ElementsAre("settings", "language"));

    Trigger();
    StepSeconds(1);
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutorialTest, AHintWhoseObjectIsGoneLetsGoAndComesAgain) {
    StartWith({{"settings", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "", "Settings", "Corner"}});
    Trigger();
    EXPECT_EQ(Shown(), "settings");
    At("Corner/Settings").SetActive(false);
    Step(2);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(M::UI()->buttonBlocker->blockerShown);
    Trigger();
    EXPECT_EQ(Shown(), "") << "there is nothing to point at";

    At("Corner/Settings").SetActive(true);
    Trigger();
    EXPECT_EQ(Shown(), "settings");
}

TEST_F(TutorialTest, WhatIsTriggeredOnTheWayOutIsForgottenAndHoldsNoLoadingUp) {
    StartWith({{"welcome", "tut_ShowUIElement(blockTimeline)", "NavbarScoreAnimationEnded", "", "", ""}});
    M::MM()->PlayContent(ContentType::Collectibles, ContentType::MainMenu);
    Step();
    Trigger();
    StepSeconds(2);
    EXPECT_FALSE(M::MM()->IsLoadingScene());
    EXPECT_EQ(Shown(), "");
    Trigger();
    EXPECT_EQ(Shown(), "welcome");
}

// The speaker of both has one bubble: the hint would wipe the question away, and the level would wait for its answer.
TEST_F(TutorialTest, AHintWaitsUntilAScriptHasItsAnswer) {
    StartWith({{"settings", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "", "Settings", "Corner"}});
    M::IN()->SetTutorialBlockActive(true);
    Trigger();
    StepSeconds(1);
    EXPECT_EQ(Shown(), "");
    M::IN()->SetTutorialBlockActive(false);
    Step(2);
    EXPECT_EQ(Shown(), "settings");
}

TEST_F(TutorialTest, AHintSpeaksTheLanguageThatWasChosenMeanwhile) {
    StartWith(
        {{"settings", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "", "Settings", "Corner", "Talk", "ui_yes"}});
    AddTo("Interface/Menus", R"({"name": "Talk", "TutorialPoint": {}})");
    const auto line = [] { return At<BubbleSpeaker>("Talk").bubble->textT->GetText(); };
    Trigger();
    EXPECT_EQ(line(), "Yes");
    M::UI()->languagePopup->Open();
    C::SetLanguage(C::SupportedLanguages::de);
    Settle();
    M::UI()->languagePopup->Close();
    Settle();
    EXPECT_EQ(line(), "Ja");
}

TEST_F(TutorialTest, WhoPlaysNextIsTaughtToo) {
    StartWith({{"settings", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "", "Settings", "Corner"}});
    Trigger();
    TapAndSettle("Corner/Settings");
    M::UI()->settingsPopup->Close();
    Trigger();
    EXPECT_EQ(Shown(), "");

    M::PP()->AddSlot("Ben");
    M::PP()->SelectLastSlot();
    Trigger();
    EXPECT_EQ(Shown(), "settings");
}

TEST_F(TutorialTest, AHintOfAPopupComesWithThatOneAndMayCloseIt) {
    StartWith({{"speech", "tut_ShowOnPopup(skipClick)", "PopupShow(delay=0.5)", "", "Close", "languagePopup"},
               {"enough", "tut_ClosePopup", "TutorialFinished(tutr=speech)", "", "", "languagePopup"}});
    M::UI()->settingsPopup->Open();
    StepSeconds(1);
    EXPECT_EQ(Shown(), "");
    M::UI()->settingsPopup->Close();
    Settle();

    M::UI()->languagePopup->Open();
    StepSeconds(1);
    EXPECT_EQ(Shown(), "speech");
    ScriptedDevice::Click({5, 5});
    Settle();
    EXPECT_FALSE(M::UI()->languagePopup->IsListed());
    EXPECT_THAT(Seen(), ElementsAre("speech", "enough"));
}

TEST_F(TutorialTest, ARowThatCannotBeReadIsReportedAndTheOthersGoOn) {
    Options::Set("debug");
    StartWith({{"a", "tut_Sing", "NavbarScoreAnimationEnded", "", "", ""},
               {"b", "tut_ShowUIElement", "FullMoon", "", "Settings", "Corner"},
               {"c", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "levFun(1_1)", "Settings", "Corner"},
               {"d", "tut_ShowOnPopup", "PopupShow", "", "Close", "moonPopup"},
               {"e", "tut_ShowUIElement", "NavbarScoreAnimationEnded", "", "Settings", "Corner"}});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a is of an unknown kind: tut_Sing"), HasSubstr("FullMoon"),
                                          HasSubstr("levFun(1_1)"), HasSubstr("moonPopup")));
    Trigger();
    EXPECT_EQ(Shown(), "e");
}

TEST_F(TutorialTest, OnTheMapAHintPointsAtAPlaceOrLaysANoticeOverIt) {
    Options::Set("debug");
    StartWith({{"place", "tut_ShowMarker", "LocationMarkerStateShown(delay=1)", "", "Marker1"},
               {"notice", "tut_ShowGameObject", "NavbarScoreAnimationEnded", "tutSeen(place)", "NewPlace"},
               {"moon", "tut_ShowGameObject", "NavbarScoreAnimationEnded", "", "Moon"}});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("moon couldn't find object to show")));
    Play(ContentType::MapMenu);
    StepSeconds(2);
    EXPECT_EQ(Shown(), "place");
    EXPECT_EQ(M::UI()->buttonBlocker->GetExceptionButton(), &At<Button>("Marker1/Visit"));
    TapAndSettle("Marker1/Visit");
    EXPECT_THAT(Seen(), ElementsAre("place"));

    Play(ContentType::MainMenu);
    Play(ContentType::MapMenu);
    Settle();
    Trigger();
    Settle();
    EXPECT_TRUE(At("Notices/NewPlace").IsActiveSelf());
    ScriptedDevice::Click({5, 5});
    Settle();
    EXPECT_FALSE(At("Notices/NewPlace").IsActiveSelf());
    EXPECT_THAT(Seen(), ElementsAre("place", "notice"));
}

}  // namespace
