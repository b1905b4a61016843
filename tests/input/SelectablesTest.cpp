/*
 * Checks how widgets and stations answer a player without a pointer: which face button or
 * direction presses, steps or toggles them, where the focus goes, and which hints and glyphs
 * appear. Show() puts widgets into a view, turns controller use on and makes the view current, and
 * Push() sends a single press. The names of clicked buttons gather in a string that Clicked()
 * returns and empties. Tests on popups, devices, keys and stations set up their own objects or
 * options instead of calling Show().
 */
#include "input/SelectableObject.h"

#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "engine/app/Options.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollBar.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/controls/Toggle.h"
#include "input/ButtonBlocker.h"
#include "input/FlyingSelectionFrame.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/glyphs/PlatformImageGetter.h"
#include "support/InterfaceTest.h"

namespace {

class SelectablesTest : public InterfaceTest {
protected:
    // A view with these objects, the first of which gets the focus.
    void Show(std::string_view objects) {
        // Controller use is on before the view becomes current, so that the view starts with a
        // focus.
        MainManager::Config->useController = true;
        AddTo("Interface/Menus", Concat(R"({"name": "Desk", "InputView": {}, "children": [)", objects, "]}"));
        auto& view = At<InputView>("Desk");
        view.Init();
        Listen(view);
        M::IN()->SetView(&view);
        Step();
    }

    void Listen(const InputView& view) {
        // Subscribes to the buttons that exist at this moment. Whatever is added later needs
        // another call to be heard.
        for (Button* button : view.object->FindAllBelow<Button>(Reach::Everything))
            button->onClick.Subscribe(&listener, [this, button] { clicked += button->object->name; });
    }

    // The short default is a tap. Tests pass a longer time to show whether an action repeats while
    // it is held.
    void Push(std::string_view action, float value = 1, float seconds = .05f) {
        ScriptedDevice::SetAction(0, action, value);
        StepSeconds(seconds);
        ScriptedDevice::SetAction(0, action, 0);
        Step(2);
    }

    static std::string Focus() {
        const SelectableObject* const focus = M::IN()->GetActiveControllers().at(0)->CurSelectedObject();
        // No focus gives an empty string, so the result can be compared or joined without a check.
        return focus ? focus->object->name : "";
    }

    // What has been clicked since the last time.
    std::string Clicked() { return std::exchange(clicked, ""); }

    std::string clicked;
};

TEST_F(SelectablesTest, AFaceButtonPressesTheFocusOnceAndADirectionOnlyWhereItIsNamed) {
    Show(R"({"name": "Bell", "size": 80, "Button": {}, "SelectableButton": {"directionButtons": ["E"]}},
            {"name": "Gong", "size": 80, "position": [300, 0], "Button": {}, "SelectableButton": {}},
            {"name": "Box", "size": 80, "position": [0, 300], "Toggle": {}, "SelectableCheckbox": {}})");
    // Held for half a second, yet the button is clicked once.
    Push("Action Right", 1, .5f);
    EXPECT_EQ(Clicked(), "Bell");
    Push("Action Down");
    EXPECT_EQ(Clicked(), "");
    Push("Move Horizontal", 1, .5f);
    // Bell names E as a direction, so the push to the right clicks it, and the focus stays there
    // instead of going on to Gong. The text is the click followed by the focus.
    EXPECT_EQ(Clicked() + Focus(), "BellBell");

    At("Gong").SetAnchoredPosition({5000, 0});  // sticks out of the screen
    M::IN()->SetSelectableObject(&At<SelectableObject>("Gong"));
    Push("Action Right");
    EXPECT_EQ(Clicked(), "");

    M::IN()->SetSelectableObject(&At<SelectableObject>("Box"));
    // The checkbox follows the same rule as the buttons: of the two face buttons tried here, the
    // right one switches it.
    Push("Action Left");
    EXPECT_FALSE(At<Toggle>("Box").IsOn());
    Push("Action Right");
    EXPECT_TRUE(At<Toggle>("Box").IsOn());
}

TEST_F(SelectablesTest, ASliderStepsOnceAPushAndAScrollBarRunsWhileTheStickIsHeld) {
    Show(R"({"name": "Volume", "size": [300, 60], "Slider": {"direction": "RightToLeft"}, "SelectableSlider": {}},
            {"name": "Roller", "size": [60, 300], "position": [400, 0], "ScrollBar": {"value": 0}, "SelectableScrollRect": {}},
            {"name": "Above", "size": 80, "position": [0, 300], "Button": {}, "SelectableButton": {}})");
    // The push lasts long enough for a second step to show in the value. The focus must stay too,
    // although Roller lies in the direction of the push.
    Push("Move Horizontal", 1, .5f);
    EXPECT_NEAR(At<Slider>("Volume").GetValue(), 1 / 6.f, .001f);
    EXPECT_EQ(Focus(), "Volume");

    M::IN()->SetSelectableObject(&At<SelectableObject>("Roller"));
    // A second of holding moves the bar by about a tenth. The tolerance allows for the length of
    // the frames.
    Push("Move Vertical", 1, 1);
    EXPECT_NEAR(At<ScrollBar>("Roller").GetValue(), .1f, .01f);
    // Each widget keeps the axis it works on and lets go of the other. So a push to the side
    // leaves the scroll bar, and a vertical one leaves the slider.
    Push("Move Horizontal", -1);
    EXPECT_EQ(Focus(), "Volume");
    Push("Move Vertical");
    EXPECT_EQ(Focus(), "Above");
}

TEST_F(SelectablesTest, AGroupAnswersEachFaceButtonWithAButtonOfItsOwnAndSwallowsThePressOfADeadOne) {
    Show(R"({"name": "Panel", "size": 300, "SelectableButtonGroup": {"interactions": [
                {"interactionButton": "Buy", "actionType": "ButtonRight", "hintMatch": "Buy"},
                {"interactionButton": "Sell", "actionType": "ButtonLeft", "hintMatch": "Sell"}]}, "children": [
                    {"name": "Buy", "size": 80, "Button": {}}, {"name": "Sell", "size": 80, "position": [100, 0], "Button": {}}]})");
    Push("Action Right");
    Push("Action Left");
    // The focus is on the panel, not on a button. The face button alone decides which of its
    // buttons is clicked.
    EXPECT_EQ(Clicked(), "BuySell");
    EXPECT_TRUE(At("Player1/Left").IsActiveInHierarchy());
    // The hint for a face button sits on the very button that it would press.
    EXPECT_EQ(At("Player1/Left").Position().XY(), At("Sell").Position().XY());

    At<Button>("Buy").interactable = false;
    // Buy cannot be clicked now, but the group still reports the press as handled, so that nothing
    // else acts on it.
    EXPECT_TRUE(At<SelectableObject>("Panel").TryHandleButtonEvent(ActionButtonType::ButtonRight,
                                                                   ActionButtonEventType::ButtonDown));
    EXPECT_EQ(Clicked(), "");
    // The hints belong to the focus and disappear with it.
    M::IN()->DeselectSelectedObjects();
    EXPECT_FALSE(At("Player1/Left").IsActiveSelf());
}

TEST_F(SelectablesTest, OfAGroupsButtonsWithOneFaceButtonTheOneThatWorksIsHintedAtAndPressed) {
    Show(R"({"name": "Panel", "size": 300, "SelectableButtonGroup": {"interactions": [
                {"interactionButton": "Open", "actionType": "ButtonRight", "hintMatch": "Open"},
                {"interactionButton": "Shut", "actionType": "ButtonRight", "hintMatch": "Shut"}]}, "children": [
                    {"name": "Open", "size": 80, "Button": {}}, {"name": "Shut", "size": 80, "position": [100, 0], "Button": {}}]})");
    for (const char* working : {"Open", "Shut"}) {
        // Both buttons share one face button, and the loop swaps which of them is active while the
        // focus stays on the panel. The group therefore has to choose anew at each press. The
        // string_view makes this a comparison of text, not of pointers.
        for (const char* name : {"Open", "Shut"}) At(name).SetActive(std::string_view(name) == working);
        Push("Action Right");
        EXPECT_EQ(Clicked(), working);
        ASSERT_TRUE(At("Player1/Right").IsActiveSelf()) << working;
        EXPECT_EQ(At("Player1/Right").Position().XY(), At(working).Position().XY());
    }
}

TEST_F(SelectablesTest, WhatTheBlockerCoversIsOutOfReachForAControllerToo) {
    Show(R"({"name": "Behind", "size": 80, "Button": {}, "SelectableButton": {}},
            {"name": "Meant", "size": 80, "position": [300, 0], "Button": {}, "SelectableButton": {}})");
    M::UI()->buttonBlocker->Show();
    // The focus was on Behind before the blocker came, and that must not help it through.
    Push("Action Right");
    EXPECT_EQ(Clicked(), "");
    // The test does not move the focus itself. Naming Meant as the exception is enough for the
    // next press to reach it.
    M::UI()->buttonBlocker->Show(&At<Button>("Meant"));
    Push("Action Right");
    EXPECT_EQ(Clicked(), "Meant");
}

TEST_F(SelectablesTest, ReturnPressesTheFocusOrElseTheDefaultButtonAndNothingBehindTheBlocker) {
    Popup& question = AddPopup("Question");
    AddTo("Question", R"({"name": "Focused", "size": 80, "Button": {}, "SelectableButton": {}},
                         {"name": "Usual", "size": 80, "position": [300, 0], "Button": {}, "DefaultButton": {}})");
    // A popup can be listened to like any view, but not before its buttons have been added.
    Listen(question);
    question.Init();
    question.Open();
    Settle();
    // Controller use is off, so nothing has the focus and the key goes to the default button.
    Strike(Key::Return);
    EXPECT_EQ(Clicked(), "Usual");

    M::UI()->buttonBlocker->Show();
    Strike(Key::Return);
    EXPECT_EQ(Clicked(), "");
    M::UI()->buttonBlocker->Hide();
    MainManager::Config->useController = true;
    // With a focus, the same key presses the focused button, and the default one stays out of it.
    M::IN()->SetSelectableObject(&At<SelectableObject>("Focused"));
    Strike(Key::Return);
    EXPECT_EQ(Clicked(), "Focused");
}

TEST_F(SelectablesTest, AControllerThatIsPluggedInLateShowsTheFocusAndTheGlyphsFollowWhatIsInHand) {
    using enum PlatfromControllerButton;
    const auto glyph = [] { return PlatformImageGetter::SpriteFor(ActionRight); };
    EXPECT_FALSE(InputManager::UsesController());
    EXPECT_EQ(glyph(), nullptr);

    ScriptedDevice::PlugController(0);
    Step(2);
    EXPECT_TRUE(InputManager::UsesController());
    EXPECT_TRUE(M::IN()->SelectionFrame(0)->IsShown());
    EXPECT_EQ(glyph(), Resources::Load<Sprite>("Art/Glyphs/pad_a"));
    // Plugs in a pad with other labels at the same number, without taking the first one out. The
    // glyph has to follow.
    ScriptedDevice::PlugController(0, ButtonLabels::Shapes);
    Step(2);
    EXPECT_EQ(glyph(), Resources::Load<Sprite>("Art/Glyphs/pad_cross"));
    ScriptedDevice::UnplugController(0);
    Step(2);
    // The glyphs turn to the keyboard and not back to none as at the start, and each player is
    // shown a key of their own.
    EXPECT_EQ(glyph(), Resources::Load<Sprite>("Art/Glyphs/key_return"));
    EXPECT_EQ(PlatformImageGetter::SpriteFor(ActionRight, 1), Resources::Load<Sprite>("Art/Glyphs/key_e"));
}

TEST_F(SelectablesTest, WhoPlaysOnKeysAloneGetsAFocusAndWhoHasAMouseReachesForTheArrows) {
    struct Case {
        const char* option;
        bool hasMouse;
        Key key;
        bool getsFocus;
    };
    // The cases with a mouse come last, because nothing takes the mouse away again once it has
    // moved. With "off" no key helps, without a mouse any key such as K does, and with one it
    // takes an arrow.
    const Case cases[] = {{"off", false, Key::Down, false},
                          {"", false, Key::K, true},
                          {"", true, Key::K, false},
                          {"", true, Key::Down, true}};
    for (const auto& [option, hasMouse, key, getsFocus] : cases) {
        Options::Set("controller", option);
        // An earlier case may have switched this on, which would decide the next one in advance.
        MainManager::Config->useController = false;
        if (hasMouse) ScriptedDevice::MoveMouse({5, 5});
        Step(2);
        Strike(key);
        Step(2);
        EXPECT_EQ(InputManager::UsesController(), getsFocus) << option << hasMouse << static_cast<int>(key);
    }
}

TEST_F(SelectablesTest, AControllerThatIsNotWantedChangesNothing) {
    // The option is set before the controller appears, so its arrival is already judged by it.
    Options::Set("controller", "off");
    ScriptedDevice::PlugController(0);
    Step(2);
    EXPECT_FALSE(InputManager::UsesController());
}

TEST_F(SelectablesTest, AStationAnswersEachFaceButtonWithADifferentThing) {
    using enum ActionButtonType;
    // Builds a station with the given interactions and lists what it offers for left, up, right
    // and down, in this order. "Bench" in the result means that the station itself answers.
    const auto answers = [this](std::string_view interactions) {
        LoadScene(
            Concat(R"([{"name": "Bench", "SelectableStation": {"interactions": [)", interactions, R"(]}, "children": [
            {"name": "A"}, {"name": "B"}, {"name": "C"}, {"name": "D"}, {"name": "Off", "active": false}]}])"));
        std::string names;
        for (const auto button : {ButtonLeft, ButtonUp, ButtonRight, ButtonDown})
            names += At<SelectableObject>("Bench").GetInteractionGameObject(button)->name + " ";
        // Removes the bench so that the next round cannot find the old one under the same name.
        At("Bench").Destroy();
        return names;
    };
    // Each entry brings its own comma, so entries can simply be joined. The list then ends in a
    // comma, which the loader accepts.
    const std::string a = R"({"interactionObject": "A"},)", b = R"({"interactionObject": "B"},)",
                      c = R"({"interactionObject": "C"},)", d = R"({"interactionObject": "D"},)";
    // The number of entries decides the layout: one answers every button, two take left and right,
    // three take left, up and right, and four take all.
    EXPECT_EQ(answers(a), "A A A A ");
    EXPECT_EQ(answers(a + b), "A Bench B Bench ");
    EXPECT_EQ(answers(a + b + c), "A B C Bench ");
    EXPECT_EQ(answers(a + b + c + d), "A B C D ");
    // The inactive object still counts as an entry. B therefore stays on the right, and the
    // station itself answers on the left.
    EXPECT_EQ(answers(R"({"interactionObject": "Off"},)" + b), "Bench Bench B Bench ");
    // A named button overrides the place in the list. A moves down, B keeps the right as the
    // second of two, and the left is not filled again.
    EXPECT_EQ(answers(R"({"interactionObject": "A", "interactionButton": "ButtonDown"},)" + b), "Bench Bench B A ");
}

}  // namespace
