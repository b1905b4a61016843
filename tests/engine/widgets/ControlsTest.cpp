/*
 * Drives toggles, sliders, drop-downs and text fields with scripted taps and keys, and checks
 * their values and the notices they send. Recorded notices are kept in lists, so a missing,
 * doubled or unwanted one shows up as a wrong list. The text field tests begin with the field
 * already tapped, so typed text reaches it at once.
 */
#include "engine/device/Device.h"
#include "engine/scene/Probe.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/DropDown.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/controls/TextInput.h"
#include "engine/widgets/controls/Toggle.h"
#include "support/WidgetTest.h"

using testing::ElementsAre;

namespace {

using ControlsTest = WidgetTest;

TEST_F(ControlsTest, OneToggleOfAGroupIsOnAndASilentSetSilencesOnlyItself) {
    Show(R"({"name": "Group", "ToggleGroup": {}, "children": [
               {"name": "A", "size": 100, "Toggle": {"group": "Group", "on": true}},
               {"name": "B", "size": 100, "position": [200, 0], "Toggle": {"group": "Group", "mark": "Dot"},
                "children": [{"name": "Dot"}]}]})");
    auto &a = Record(At<Toggle>("A").onChanged), &b = Record(At<Toggle>("B").onChanged);
    EXPECT_FALSE(At("Dot").IsActiveSelf());
    Tap("B");
    // Tapping the toggle that is on changes nothing, since the group keeps one on. Its mark
    // therefore still shows.
    Tap("B");
    EXPECT_TRUE(At("Dot").IsActiveSelf());
    // Switching A on silently sends no notice from A, but B is switched off by it and does tell
    // its listeners.
    At<Toggle>("A").SetOnSilently(true);
    EXPECT_THAT(a, ElementsAre(false));
    EXPECT_THAT(b, ElementsAre(true, false));

    auto* const copy = CopyOf(At<ToggleGroup>("Group"));
    copy->SwitchAllOff();
    EXPECT_EQ(copy->Chosen(), nullptr);
    // The full path picks the original, as the copy holds toggles of the same names. Its A stays
    // on because the copied group governs only its own toggles.
    EXPECT_TRUE(At<Toggle>("Canvas/Group/A").IsOn());
}

TEST_F(ControlsTest, ASliderFollowsThePointerInEveryDirectionAndStopsExactlyAtItsEnds) {
    const struct {
        const char* direction;
        Vec2 towardsMax;
    } cases[] = {{"LeftToRight", {1, 0}}, {"RightToLeft", {-1, 0}}, {"BottomToTop", {0, 1}}, {"TopToBottom", {0, -1}}};
    for (const auto& [direction, towardsMax] : cases) {
        Scenes::UnloadAll();
        Show(Concat(R"({"name": "Dial", "size": 400, "children": [{"name": "Knob", "size": 60}],
                        "Slider": {"max": 8, "knob": "Knob", "direction": ")",
                    direction, "\"}}"));
        auto& values = Record(At<Slider>("Dial").onChanged);
        // The middle of a length of 400 is value 4 of 8, and 100 further is three quarters of the
        // way, value 6.
        Tap(Middle("Dial") + towardsMax * 100);
        EXPECT_THAT(Middle("Knob"), IsNear(Middle("Dial") + towardsMax * 100)) << direction;
        // The press is 20 off the knob's middle but within its half size of 30. The slider must
        // keep that distance, or the knob would jump to the pointer.
        PressAt(Middle("Knob") + towardsMax * 20);
        EXPECT_NEAR(At<Slider>("Dial").GetValue(), 6, .001) << "taking hold of the knob does not move it";
        MoveTo(Middle("Dial") - towardsMax * 500);
        Release();
        At<Slider>("Dial").SetValueSilently(99);
        // The drag past the end gave exactly 0 as the last notice. The silent set to 99 is limited
        // to 8 and adds no notice.
        EXPECT_EQ(values.back(), 0);
        EXPECT_EQ(At<Slider>("Dial").GetValue(), 8);
    }
}

TEST_F(ControlsTest, ADropDownUnfoldsOverLaterWidgetsAndMasks) {
    // The list opens below its button, outside the button's mask and under a later widget that
    // covers the same place. The tap on a row works only if the open list escapes both.
    Show(R"({"name": "Tide", "size": [300, 80], "Mask": {},
             "DropDown": {"options": ["Ebb", "Flood"], "caption": "Caption", "list": "List", "row": "Row"}, "children": [
               {"name": "Caption", "Text": {}},
               {"name": "List", "active": false, "position": [0, -200], "size": 300, "VerticalLayout": {}, "children": [
                 {"name": "Row", "active": false, "size": [300, 80], "Button": {}, "Text": {}}]}]},
            {"name": "Cover", "position": [0, -200], "size": 300, "Image": {}})");
    auto& tide = At<DropDown>("Tide");
    auto& choices = Record(tide.onChanged);
    tide.AddOption("Storm");
    Tap("Tide");
    Tap("Row3");
    EXPECT_EQ(At<Text>("Caption").GetText(), "Storm");
    EXPECT_FALSE(tide.IsOpen());
    Tap("Tide");
    // The template row and three options make four. Rows left over from the first opening would
    // raise the count.
    EXPECT_EQ(At("List").Children().size(), 4u);
    Tap(Vec2{10, 10});
    EXPECT_FALSE(tide.IsOpen());
    EXPECT_THAT(choices, ElementsAre(2));
}

class TextInputTest : public WidgetTest {
protected:
    TextInputTest() {
        Show(
            R"({"name": "Field", "size": [300, 80], "TextInput": {"label": "Label", "placeholder": "Hint"}, "children": [
                   {"name": "Label", "anchor": "Fill", "Text": {"align": "Left"}}, {"name": "Hint"}]})");
        field = &At<TextInput>("Field");
        Tap("Field");
    }

    void Type(std::string text) {
        ScriptedDevice::Type(std::move(text));
        Step();
    }

    TextInput* field;
};

TEST_F(TextInputTest, EditsAndLimitsByCharactersNotBytes) {
    // The typed text has four characters but seven bytes, so a limit counted in bytes would
    // already cut it.
    field->maxLength = 5;
    Type("Jö港x");
    Strike(Key::Left);
    Strike(Key::Backspace);
    EXPECT_EQ(field->GetText(), "Jöx");
    // Three characters are present, so two more fit: é and the mark for the broken byte. The
    // newline is dropped, and the rest of the paste is cut off.
    Device::SetClipboard("é\n\xff long");
    Strike(Key::LeftControl, Key::V);
    EXPECT_EQ(field->GetText(), "Jöé\uFFFDx");
    Strike(Key::LeftShift, Key::Home);
    Strike(Key::LeftControl, Key::X);
    EXPECT_EQ(Device::Clipboard(), "Jöé\uFFFD");
    Strike(Key::Delete);
    EXPECT_TRUE(At("Hint").IsActiveSelf());
}

TEST_F(TextInputTest, ACompositionIsShownButIsNoTextAndKeepsReturnForItself) {
    auto& submitted = Record(field->onSubmit);
    ScriptedDevice::Compose("みなと");
    Step();
    EXPECT_EQ(At<Text>("Label").GetText(), "みなと");
    EXPECT_EQ(field->GetText(), "");
    // Return, the end of the composition and the finished letter arrive in one step. That Return
    // belongs to the composition and must not submit, while the next one does.
    ScriptedDevice::Strike(Key::Return);
    ScriptedDevice::Compose("");
    Type("港");
    Step(2);
    EXPECT_THAT(submitted, ElementsAre());
    Strike(Key::Return);
    EXPECT_THAT(submitted, ElementsAre("港"));
}

TEST_F(TextInputTest, ALongLineScrollsWithTheCaret) {
    Type("Mara of the lighthouse at Marram Quay");
    auto& label = At<Text>("Label");
    // The label holds only the part of the text that fits around the caret, so it is not the place
    // to read the field's text from.
    EXPECT_THAT(label.GetText(), testing::EndsWith("Quay"));
    EXPECT_LE(label.PreferredWidth(), 300);
    Strike(Key::Home);
    EXPECT_THAT(label.GetText(), testing::StartsWith("Mara of"));
}

TEST_F(TextInputTest, EditingEndsOnceAndFreesTheKeysHoweverTheFocusGoes) {
    // The last way leaves the canvas disabled and the loop only switches the field on again, so no
    // other way could follow it.
    const std::function<void()> ways[] = {
        [&] { Strike(Key::Return); },
        [&] {
            Tap(Vec2{10, 10});
        },
        [&] { At("Field").SetActive(false); },
        [&] { At<Canvas>("Canvas").SetEnabled(false); },
    };
    auto& ends = Record(field->onEndEdit);
    for (const auto& leave : ways) {
        ends.clear();
        At("Field").SetActive(true);
        Tap("Field");
        ASSERT_TRUE(Input::IsTyping());
        leave();
        Step(2);
        EXPECT_EQ(ends.size(), 1u);
        EXPECT_FALSE(Input::IsTyping());
    }
}

TEST_F(TextInputTest, WhatShowsItMayBeginTheEditingBeforeItsOwnEnabledCall) {
    Object* const popup = Object::Create("Popup", field->object->Parent());
    popup->SetActive(false);
    popup->Add<Probe>();
    field->object->SetParent(popup);
    ASSERT_FALSE(field->IsEditing());

    // The popup's probe is told that it is enabled before the field is. Editing begun at that
    // moment must not be undone when the field's own call comes.
    Probe::inside["Popup.enabled"] = [&](Probe&) { field->BeginEditing(); };
    popup->SetActive(true);
    // The handlers are shared by all probes and this one refers to the fixture, so it must not
    // stay behind after the test.
    Probe::inside.clear();
    Type("Mara");
    EXPECT_EQ(field->GetText(), "Mara");
}

TEST_F(TextInputTest, APressMayFindTheTextShortenedSinceItCame) {
    // The field empties itself while the press selects it. The place that the press found in the
    // old text then lies past the end and has to be brought back into range.
    struct Clearing : TextInput {
        void OnSelect() override { SetText({}); }
    };
    // The label is reached through the old field, so it has to be fetched before that field is
    // destroyed.
    Object* const label = field->label->object;
    field->Destroy();
    field = At("Field").Add<Clearing>();
    field->label = label->Get<Text>();
    field->SetText("Marram");
    Tap("Field");
    Type("Pia");
    EXPECT_EQ(field->GetText(), "Pia");
}

}  // namespace
