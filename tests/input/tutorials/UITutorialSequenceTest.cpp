#include "input/tutorials/UITutorialSequence.h"

#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "support/InterfaceTest.h"
#include "ui/Menu.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two hints over a popup: any click ends the first, and only its button the second.
class UITutorialSequenceTest : public InterfaceTest {
protected:
    void SetUp() override {
        taught = false;
        StartAtRest(FREE_TO_PLAY);
        AddTo("Interface/Popups", R"({"name": "Lesson", "from": "UI/Looks/Popup", "Popup": {"closeButton": ["Close"]},
            "UITutorialSequence": {"customID": "lesson", "showMultipleTimes": true,
                "triggerConditions": [{"type": "CurrentContent", "argument": "MainMenu"}],
                "tutorialEvents": [{"objectToPoint": "Close"}, {"objectToPoint": "Close", "closeButton": "Close"}]}})");
        lesson = &At<Popup>("Popups/Lesson");
        lesson->Init();
    }

    void Reopen() {
        lesson->Open();
        Settle();
    }
    void Press(std::string_view action) {
        ScriptedDevice::SetAction(0, action, 1);
        Step(3);
        ScriptedDevice::SetAction(0, action, 0);
    }
    static bool IsShown() { return !M::IN()->UITutorialSequences.empty(); }
    static const auto& Seen() { return M::PP()->GetSeenUITutorials(); }

    Popup* lesson = nullptr;
};

TEST_F(UITutorialSequenceTest, GoesOnWhereThePopupWasLeftAndReturnsTheView) {
    Reopen();
    EXPECT_TRUE(IsShown());
    ScriptedDevice::Click({5, 5});
    Settle();
    EXPECT_TRUE(lesson->IsListed()) << "the click was for the hint";

    lesson->Close();
    Settle();
    EXPECT_FALSE(IsShown() || M::UI()->buttonBlocker->blockerShown);
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->currentMenu);
    EXPECT_THAT(Seen(), IsEmpty());

    Reopen();
    ScriptedDevice::Click({5, 5});
    Settle();
    EXPECT_TRUE(IsShown()) << "the second hint wants its button";
    TapAndSettle("Lesson/Window/Close");
    EXPECT_FALSE(lesson->IsListed() || IsShown());
    EXPECT_THAT(Seen(), ElementsAre("lesson"));
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->currentMenu);

    Reopen();
    EXPECT_TRUE(IsShown()) << "its last hint comes each time in this edition";
    EXPECT_NE(M::UI()->buttonBlocker->GetExceptionButton(), nullptr);

    M::PP()->AddSlot("Ben");
    M::PP()->SelectLastSlot();
    Reopen();
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(M::UI()->buttonBlocker->GetExceptionButton(), nullptr) << "another player begins with the first";
}

TEST_F(UITutorialSequenceTest, ABoundClickClosesWhatAnyClickMayCloseOnceItCouldBeRead) {
    auto& sequence = *lesson->object->Get<UITutorialSequence>();
    lesson->Open();
    StepSeconds(.5);
    sequence.OnMouseClick();
    EXPECT_EQ(M::UI()->buttonBlocker->GetExceptionButton(), nullptr);
    StepSeconds(1);
    sequence.OnMouseClick();
    EXPECT_NE(M::UI()->buttonBlocker->GetExceptionButton(), nullptr) << "the second hint shows";
    StepSeconds(1.5);
    sequence.OnMouseClick();
    EXPECT_TRUE(IsShown()) << "that one wants its button";
}

TEST_F(UITutorialSequenceTest, AnOfferIsTakenWithAAndDeclinedWithBOrAClickElsewhereAlsoWithAControllerPluggedIn) {
    MainManager::Config->useController = true;
    int rings = 0;
    const std::pair<std::function<void()>, int> answers[] = {
        {[] {
             ScriptedDevice::Click({5, 5});
         },
         0},
        {[this] { Press("Action Down"); }, 0},
        {[this] { Press("Action Right"); }, 1},
        {[] { ScriptedDevice::Click(Canvas::ScreenRect(At("Bell")).Center()); }, 1},
    };
    for (const auto& [answer, expected] : answers) {
        AddTo("Menus/MainMenu",
              R"({"name": "Tour", "UITutorialSequence": {"customID": "tour", "showMultipleTimes": true,
            "triggerEvent": "CloseButtonEnabled", "triggerConditions": [{"type": "LevelComplete", "argument": "1_1", "value": false}],
            "tutorialEvents": [{"closeButton": "Bell", "isOffer": true, "objectToSelect": "Bell"}]},
            "children": [{"name": "Bell", "from": "UI/Looks/TealButton"}]})");
        At<Button>("Tour/Bell").onClick.Subscribe(&listener, [&] { ++rings; });
        Settle();
        ASSERT_TRUE(IsShown());
        const auto& player = *M::IN()->GetActiveControllers().front();
        EXPECT_EQ(player.CurSelectedObject(), &At<SelectableObject>("Tour/Bell"));
        answer();
        Settle();
        EXPECT_FALSE(IsShown());
        EXPECT_EQ(std::exchange(rings, 0), expected);
        At("Tour").Destroy();
        Step();
    }
}

TEST_F(UITutorialSequenceTest, ButtonAIsForAnOfferOnlyOnceThatCouldBeRead) {
    MainManager::Config->useController = true;
    AddTo("Menus/MainMenu", R"({"name": "Tour", "UITutorialSequence": {"customID": "tour", "triggerDelay": 0.2,
        "triggerEvent": "CloseButtonEnabled", "triggerConditions": [{"type": "LevelComplete", "argument": "1_1", "value": false}],
        "tutorialEvents": [{"closeButton": "Bell", "isOffer": true}]}, "children": [{"name": "Bell", "from": "UI/Looks/TealButton"}]})");
    ASSERT_TRUE(StepUntil(IsShown, 2));
    Press("Action Right");
    StepSeconds(.5);
    EXPECT_TRUE(IsShown());
    Press("Action Right");
    Settle();
    EXPECT_FALSE(IsShown());
}

TEST_F(UITutorialSequenceTest, AHintThatIsDueWhileItsMenuIsBeingLeftWaitsForTheNextVisit) {
    AddTo("Menus/MainMenu", R"({"name": "Tour", "UITutorialSequence": {"customID": "tour", "triggerDelay": 0.2,
        "triggerEvent": "CloseButtonEnabled", "triggerConditions": [{"type": "LevelComplete", "argument": "1_1", "value": false}],
        "tutorialEvents": [{"closeButton": "Bell"}]}, "children": [{"name": "Bell", "from": "UI/Looks/TealButton"}]})");
    Step(2);
    Play(ContentType::Collectibles);
    EXPECT_THAT(Seen(), IsEmpty());
    Play(ContentType::MainMenu);
    Settle();
    EXPECT_TRUE(IsShown());
    Play(ContentType::Collectibles);
    EXPECT_THAT(Seen(), ElementsAre("tour")) << "it has been left standing";
}

TEST_F(UITutorialSequenceTest, AHintDoesNotFlashUpInTheMomentBetweenACeremonyAndItsPresent) {
    ButtonBlocker& ceremony = *M::UI()->buttonBlocker;
    ceremony.Show();
    AddTo("Menus/MainMenu", R"({"name": "Tour", "UITutorialSequence": {"customID": "tour", "triggerDelay": 1,
        "triggerEvent": "CloseButtonEnabled", "triggerConditions": [{"type": "LevelComplete", "argument": "1_1", "value": false}],
        "tutorialEvents": [{"closeButton": "Bell"}]}, "children": [{"name": "Bell", "from": "UI/Looks/TealButton"}]})");
    StepSeconds(1.5);
    ceremony.Hide();
    StepSeconds(.5);
    EXPECT_FALSE(IsShown());
    lesson->Open();
    StepSeconds(1.5);
    lesson->Close();
    StepSeconds(2);
    EXPECT_TRUE(IsShown());
}

}  // namespace
