/*
 * Opens the confirmation and code popups of the running interface and answers them by tap, button
 * or Escape. The same confirmation box serves every question, so many tests open it twice to see
 * that nothing of the first question stays behind. The answers are callbacks that write a word to
 * a list, which shows both which of them ran and how often. Settle() stands between steps where
 * the popup needs time before it takes input.
 */
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/TextInput.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/InputManager.h"
#include "support/InterfaceTest.h"
#include "ui/Menu.h"
#include "ui/popups/CodePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/Skinable.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ConfirmationPopupTest : public InterfaceTest {
protected:
    static ConfirmationPopup& Box() { return *M::UI()->confirmationPopup; }
    ConfirmationPopup::Action Say(std::string word) {
        return [this, word] { answers.push_back(word); };
    }
    void Ask() { Box().Open(Say("yes"), Say("no"), "escape_main_title", "escape_main_message", "ui_yes", "ui_no"); }
    // An answered box has to leave four things in order: no popup listed, the menu as the view for
    // input, no pause, and the box back under the same parent as the dim.
    static bool IsBackAtTheMenu() {
        return M::UI()->openPopups.empty() && M::IN()->CurrentView() == M::UI()->currentMenu && !M::MM()->IsPaused() &&
               Box().object->Parent() == M::UI()->popupDim->Parent();
    }

    std::vector<std::string> answers;
};

TEST_F(ConfirmationPopupTest, ADoubleClickAnswersOnce) {
    Ask();
    Settle();
    Tap("Answers/Yes");
    // The second click reaches the button directly, after the tap has already given the answer. It
    // must not add another "yes".
    Box().confirmButton->Press();
    EXPECT_THAT(answers, ElementsAre("yes"));
    EXPECT_TRUE(IsBackAtTheMenu());
}

TEST_F(ConfirmationPopupTest, EscapeDeclinesElseConfirmsElseClosesAndAlwaysLeavesTheView) {
    Ask();
    Step();
    // One step after opening is too early: the box ignores Escape until it has settled.
    PressEscape();
    EXPECT_TRUE(Box().IsListed()) << "a key that was meant for what lay there before";
    Settle();
    PressEscape();
    EXPECT_TRUE(IsBackAtTheMenu());
    Box().Open(Say("ok"), "title", "message", "ui_ok");
    Settle();
    PressEscape();
    EXPECT_TRUE(IsBackAtTheMenu());
    Box().Open("title", "message");
    // Without Settle() this time: a box that has no answers to give can be left at once.
    PressEscape();
    EXPECT_TRUE(IsBackAtTheMenu());
    EXPECT_THAT(answers, ElementsAre("no", "ok"));
}

TEST_F(ConfirmationPopupTest, EitherAnswerMayAskTheNextQuestion) {
    for (const char* button : {"Answers/Yes", "Answers/No"}) {
        // Both answers open the same box again from inside its own callback. Closing the first
        // question must not close the second or take its view away. Only the second one writes an
        // answer, so two rounds give two times "yes".
        Box().Open([&] { Ask(); }, [&] { Ask(); }, "title", "message", "ui_yes", "ui_no");
        Settle();
        Tap(button);
        Settle();
        EXPECT_TRUE(Box().IsVisible());
        EXPECT_EQ(M::IN()->CurrentView(), &Box());
        Tap("Answers/Yes");
        EXPECT_TRUE(IsBackAtTheMenu());
    }
    EXPECT_THAT(answers, ElementsAre("yes", "yes"));
}

TEST_F(ConfirmationPopupTest, TranslatesKeysAtOnceAndLeavesOtherTextsAlone) {
    Ask();
    EXPECT_EQ(Box().titleText->GetText(), "Leaving already?");
    // The title is no key and the message is empty, so both stay as they are when the language
    // changes under the open box, while "ui_yes" becomes "Ja".
    Box().Open(nullptr, "Mind the gulls", "", "ui_yes");
    C::SetLanguage(C::SupportedLanguages::de);
    Settle();
    EXPECT_EQ(Box().titleText->GetText(), "Mind the gulls");
    EXPECT_EQ(Box().descriptionText->GetText(), "");
    EXPECT_EQ(Box().confirmButton->text->GetText(), "Ja");
}

TEST_F(ConfirmationPopupTest, SkinsAndPricesLastForOneQuestion) {
    const auto heart = Resources::Load<Sprite>("Art/Icons/heart");
    Box().Open(nullptr, nullptr, "title", "message", "ui_yes", "ui_no", nullptr, heart, Root::ButtonSkinType::normal);
    Settle();
    EXPECT_EQ(Box().confirmButton->background->sprite->name, "btn_teal");
    const Rect caption = Canvas::ScreenRect(*Box().confirmButton->text->object),
               price = Canvas::ScreenRect(*Box().optionalYesImage->object);
    EXPECT_GT(price.min.x, caption.max.x);
    // Caption and price are centred in the button as one group, to within half a pixel.
    EXPECT_NEAR((caption.min.x + price.max.x) / 2, Canvas::ScreenRect(*Box().confirmButton->object).Center().x, .5f);

    // The next question asks for no skin and no picture, so the button has to be back at its usual
    // sprite and the price switched off.
    Box().Open(nullptr, "title", "message", "ui_ok");
    EXPECT_EQ(Box().confirmButton->background->sprite->name, "btn_coral");
    EXPECT_FALSE(Box().optionalYesImage->object->IsActiveSelf());
}

TEST_F(ConfirmationPopupTest, AnEndlessTextLeavesTitleAndAnswersOnTheScreen) {
    // 180 words of 7 letters with 179 blanks between them make 1439 characters for each of the
    // four texts.
    const std::string words = Join(std::vector<std::string>(180, "harbour"), " ");
    Box().Open(nullptr, nullptr, words, words, words, words);
    Settle();
    for (const char* part : {"ConfirmationPopup/Window/Ribbon", "Answers/Yes", "Answers/No"}) {
        const Rect rect = Canvas::ScreenRect(At(part));
        // A rectangle equals its intersection with the screen only if it lies wholly on it.
        EXPECT_EQ(rect.Intersection({{}, Screen::Size()}), rect) << part;
    }
}

TEST_F(ConfirmationPopupTest, ShieldsARaisedPopupBelowIt) {
    Popup& settings = *M::UI()->settingsPopup;
    settings.Open();
    settings.SetOnTop();
    Ask();
    Settle();
    // A point near the corner of the screen has to belong to the box, although the settings popup
    // was raised before it.
    EXPECT_TRUE(Pointer::WidgetAt({5, 5})->IsWithin(Box().object));
}

using CodePopupTest = InterfaceTest;

TEST_F(CodePopupTest, TakesOnlyTheExactCodeAndCancelsOnlyItsLatestCaller) {
    CodePopup& popup = *M::UI()->codePopup;
    std::vector<std::string> calls;
    const auto open = [&](std::string caller) {
        // The caller is captured by value, since the parameter is gone by the time the popup calls
        // back; the list outlives the popup's use of it.
        popup.Open(
            "", "", "42", [&] { calls.push_back("right"); }, [&, caller] { calls.push_back(caller); });
    };
    open("first");
    for (const char* typed : {"042", "42 ", "", "42"}) {
        // Checked before each try, so it shows that the wrong code of the round before has left
        // the popup open. That the last one, "42", closes it is checked after the loop.
        EXPECT_THAT(M::UI()->openPopups, ElementsAre(&popup));
        popup.inputField->SetText(typed);
        popup.confirmButton->Press();
    }
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());

    open("second");
    popup.cancelButton->Press();
    // "first" is missing: its cancel callback was replaced when the popup was opened for the
    // second caller.
    EXPECT_THAT(calls, ElementsAre("right", "second"));
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
}

}  // namespace
