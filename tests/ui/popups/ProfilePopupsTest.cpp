/*
 * Checks the popups with which players name, choose and delete their profiles, and the one that
 * chooses between two saves. Have fills the slots, and the tests then type, strike keys and tap as
 * a player would, and compare the names of the slots afterwards. Many of them are about input that
 * comes twice, too early or while something else is in front. Restarts in between show what has
 * really been saved and not just changed in memory.
 */
#include "data/profile/Slot.h"
#include "engine/files/Store.h"
#include "support/InterfaceTest.h"
#include "ui/popups/AreYouSurePopup.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/SaveChoicePopup.h"
#include "ui/popups/SaveInfoPanel.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/InputField.h"
#include "ui/widgets/Skinable.h"

using testing::ElementsAre;

namespace {

class ProfilePopupsTest : public InterfaceTest {
protected:
    static NewProfilePopup& Naming() { return *M::UI()->newProfilePopup; }
    static ChangeProfilePopup& List() { return *M::UI()->changeProfilePopup; }
    static std::vector<std::string> Names() { return M::PP()->GetSlotsNames(); }

    // The first name goes to the slot that is already there, and the others are added behind it.
    // The selection counts from 0, while the buttons in the list count from Slot1.
    static void Have(const std::vector<std::string>& names, int selected = 0) {
        M::PP()->SetCurrentName(names[0]);
        for (size_t slot = 1; slot < names.size(); ++slot) M::PP()->AddSlot(names[slot]);
        M::PP()->Save();
        M::PP()->SelectSlot(selected);
    }

    void Type(std::string text) {
        ScriptedDevice::Type(std::move(text));
        Step(2);
    }
};

TEST_F(ProfilePopupsTest, JudgesANameAsItIsTyped) {
    Have({"Ann"});
    Naming().Open();
    constexpr auto SHORT = "A name needs at least one letter.", TAKEN = "Someone here already has that name.";
    // Marks at the end are dropped from the field, but one inside a name stays, as in A!nn. A
    // space at the end also stays, yet is ignored when names are compared, so "Ann " is taken;
    // capitals do count, so "ann" is free. Wide spaces are as blank as plain ones.
    const struct {
        const char *typed, *kept, *objection;
    } cases[] = {
        {"", "", SHORT},
        {"   ", "   ", SHORT},
        {"J", "J", ""},
        {"咲", "咲", ""},
        {"?!.", "", SHORT},
        {"\u3000\u3000\u3000", "\u3000\u3000\u3000", SHORT},
        {"a b c", "a b c", ""},
        {"Ann", "Ann", TAKEN},
        {"Ann ", "Ann ", TAKEN},
        {"ann", "ann", ""},
        {"Ann!", "Ann", TAKEN},
        {"A!nn", "A!nn", ""},
        {"#blank_slot_name", "#blank_slot_name", TAKEN},
        {R"(A\"nn)", R"(A\"nn)", ""},
    };
    for (const auto& [typed, kept, objection] : cases) {
        SCOPED_TRACE(typed);
        Naming().nameInput->SetText(typed);
        EXPECT_EQ(Naming().nameInput->GetText(), kept);
        EXPECT_EQ(Naming().systemMessageText->GetText(), objection);
        EXPECT_EQ(Naming().acceptButton->interactable, *objection == 0);
        // The tip depends on the field being empty and not on the objection: three spaces are too
        // short a name but hide it.
        EXPECT_EQ(Naming().tipText->object->IsActiveSelf(), *kept == 0);
    }
}

TEST_F(ProfilePopupsTest, ANameIsTakenOnceHoweverOftenItIsAccepted) {
    // With true the blank slot itself gets the name, so a single slot remains. Without it, as in
    // the test of the odd name, a further slot is added.
    Naming().Open(true);
    Settle();
    Type("Ann");
    Strike(Key::Return);
    Strike(Key::KeypadEnter);
    Tap("NewProfilePopup/Window/Content/Answers/Accept");
    Naming().acceptButton->Press();
    EXPECT_THAT(Names(), ElementsAre("Ann"));
    EXPECT_FALSE(M::MM()->IsLoadingScene());
}

TEST_F(ProfilePopupsTest, NeitherLeavingTheFieldNorAReturnMeantForSomethingElseAccepts) {
    Naming().Open(true);
    Settle();
    Tap("NewProfilePopup/Window/Ribbon");
    Naming().ForceNameInputFocus();

    // While characters are being composed, Return belongs to the composition and must not accept
    // the unfinished name.
    ScriptedDevice::Compose("さくら");
    Step(2);
    Strike(Key::Return);
    ScriptedDevice::Compose("");
    Step(2);

    M::UI()->settingsPopup->Open();
    Settle();
    // The settings lie in front now, so Return is theirs and the naming popup behind them must not
    // hear it.
    Strike(Key::Return);
    Strike(Key::Return);
    EXPECT_THAT(Names(), ElementsAre(PlayerProfile::Slot::BLANK_NAME));
}

TEST_F(ProfilePopupsTest, TheBlankProfileHasNoWayBackAndTypingGoesOnAfterTheQuestion) {
    Naming().Open(true);
    Settle();
    // Escape does not close the popup while the profile is blank, but asks a question. The next
    // Escape answers that, and typing goes back to the field.
    PressEscape();
    EXPECT_TRUE(M::UI()->confirmationPopup->IsInFront());
    Settle();
    PressEscape();
    Type("s");
    Strike(Key::Return);
    // Only an s was typed, so the field must already have held the rest of the name after the
    // question.
    EXPECT_THAT(Names(), ElementsAre("Shipmates"));
}

TEST_F(ProfilePopupsTest, AClickBesideTheFieldLeavesThePlayerTyping) {
    Naming().Open(true);
    Settle();
    Tap("NewProfilePopup/Window/Ribbon");
    // The name is typed in two parts with clicks beside the field around them. The second part has
    // to be added to the first and not replace it.
    Type("Ro");
    Tap("NewProfilePopup/Window/Ribbon");
    Type("bin");
    Strike(Key::Return);
    EXPECT_THAT(Names(), ElementsAre("Robin"));
}

TEST_F(ProfilePopupsTest, AnOddNameSurvivesARestartAndIsShownAsItStands) {
    // The tag, the quote and the backslash could each go wrong in a different place: the tag when
    // shown, the others when saved and read again.
    const std::string name = R"(<color=red>"\a)";
    Have({"level"});
    Naming().Open();
    Settle();
    Type(name);
    Strike(Key::Return);
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::CutsceneIntro);

    RestartGame();
    EXPECT_EQ(M::PP()->GetCurrentName(), name);
    List().Open();
    Settle();
    EXPECT_EQ(At<Root::Button>("Content/Slots/Slot1").text->GetText(), "level");
    EXPECT_EQ(At<Root::Button>("Content/Slots/Slot2").text->GetText(), name);
    // With colour tags on, the start of the name would be taken as markup and vanish.
    EXPECT_FALSE(At<Root::Button>("Content/Slots/Slot2").text->colorTags);
}

TEST_F(ProfilePopupsTest, NamingABlankSlotInFrontOfAnotherKeepsItSelected) {
    Have({PlayerProfile::Slot::BLANK_NAME, "Bea"});
    Naming().Open(true);
    Settle();
    Type("Ann");
    Strike(Key::Return);
    EXPECT_THAT(Names(), ElementsAre("Ann", "Bea"));
    EXPECT_EQ(M::PP()->GetCurrentName(), "Ann");
}

TEST_F(ProfilePopupsTest, AHighlightSelectsNothingUntilOk) {
    Have({"Ann", "Bea"});
    List().Open();
    Settle();
    Tap("Content/Slots/Slot2");
    // There are only two profiles, so the tap on a third slot leaves the highlight on the second.
    Tap("Content/Slots/Slot3");
    EXPECT_EQ(At<Root::SkinableButton>("Content/Slots/Slot2").skinType, Root::ButtonSkinType::activeProfile);
    // The checkmark marks the selected profile and stays with Ann while the highlight moves on to
    // Bea.
    EXPECT_TRUE(At("Slot1/Face/Checkmark").IsActiveSelf());
    PressEscape();
    EXPECT_EQ(M::PP()->GetCurrentName(), "Ann");

    List().Open();
    Settle();
    Tap("Content/Slots/Slot2");
    Tap("Actions/Ok");
    RestartGame();
    EXPECT_EQ(M::PP()->GetCurrentName(), "Bea");
}

TEST_F(ProfilePopupsTest, DeletingOneInFrontKeepsThePlayerAndDeletesOnlyOne) {
    // Bea is selected at index 1. When Ann goes, Bea moves to index 0, and the selection has to
    // move along or it would point to Cal.
    Have({"Ann", "Bea", "Cal"}, 1);
    // The coins are added to Bea, so that the check at the end can tell that her whole profile was
    // kept and not only her name.
    M::PP()->AddVirtualCurrency(70, "", "");
    const int coins = M::PP()->GetVirtualCurrency();
    List().Open();
    Settle();
    Tap("Content/Slots/Slot1");
    Tap("Actions/Delete");
    Tap("Answers/Yes");  // too soon to be an answer
    EXPECT_EQ(Names().size(), 3);

    Settle();
    Strike(Key::Return);  // nor is this one
    EXPECT_EQ(Names().size(), 3);

    Tap("Answers/Yes");
    EXPECT_TRUE(List().IsInFront());
    RestartGame();
    EXPECT_THAT(Names(), ElementsAre("Bea", "Cal"));
    EXPECT_EQ(M::PP()->GetCurrentName(), "Bea");
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins);
}

TEST_F(ProfilePopupsTest, DeletingTheOnlyOneAsksForANameWithNoWayBack) {
    Have({"Ann"});
    List().Open();
    Settle();
    TapAndSettle("Actions/Delete");
    TapAndSettle("Answers/Yes");
    // The list and the question are both gone, and with the way back closed there is only a new
    // name to give.
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&Naming()));
    EXPECT_FALSE(Naming().backButton->interactable);
    Type("Ann");
    Strike(Key::Return);
    EXPECT_THAT(Names(), ElementsAre("Ann"));
}

TEST_F(ProfilePopupsTest, TheOlderQuestionDeletesOneOrAll) {
    Have({"Ann", "Bea", "Cal"});
    AddTo("Interface/Popups", R"({"name": "Sure", "from": "UI/Popups/AreYouSurePopup"})");
    auto& sure = At<AreYouSurePopup>("Sure");
    // This popup is added by the test itself, so it has to be initialised by hand before it is
    // opened.
    sure.Init();
    // The index counts from 0, so 1 is Bea.
    sure.Open(AreYouSurePopup::InfoType::Single, 1);
    EXPECT_EQ(sure.profileLabel->GetText(), "Bea");
    sure.yesButton->Press();
    EXPECT_THAT(Names(), ElementsAre("Ann", "Cal"));

    sure.Open(AreYouSurePopup::InfoType::All, 0);
    sure.noButton->Press();
    EXPECT_EQ(Names().size(), 2);
    sure.Open(AreYouSurePopup::InfoType::All, 0);
    sure.yesButton->Press();
    // Deleting all does not leave the profile without slots: one blank slot remains.
    EXPECT_THAT(Names(), ElementsAre(PlayerProfile::Slot::BLANK_NAME));
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&List()));
}

TEST_F(ProfilePopupsTest, TheChoiceOfSavesShowsBothAndRunsOnlyItsLatestAction) {
    PlayerProfile::Slot device("Ann"), cloud("Ann");
    // The level shown is the part after the underscore, so 1_3 gives Level 3, and the empty text
    // of the cloud save gives Level 0. The gold appears as virtual currency and the coins as
    // premium currency.
    device.currentLevel = "1_3";
    device.gold = 120;
    device.coins = 7;
    cloud.currentLevel = "";
    SaveChoicePopup& choice = *M::UI()->saveChoicePopup;
    std::string chosen;
    choice.Open(
        device, cloud, [&] { chosen += "stale"; }, nullptr);
    // Opening it again replaces the earlier action, which must not run any more.
    choice.Open(
        device, cloud, [&] { chosen += "device"; }, nullptr);
    EXPECT_EQ(choice.deviceSaveInfoPanel->levelText->GetText(), "Level 3");
    EXPECT_EQ(choice.deviceSaveInfoPanel->premiumCurrencyText->GetText(), "7");
    EXPECT_EQ(choice.deviceSaveInfoPanel->virtualCurrencyText->GetText(), "120");
    EXPECT_EQ(choice.cloudSaveInfoPanel->levelText->GetText(), "Level 0");
    // The cloud has no action here. Pressing it does nothing harmful and does not use up the
    // choice, so the device's action still runs.
    choice.cloudButton->Press();
    choice.deviceButton->Press();
    EXPECT_EQ(chosen, "device");
}

}  // namespace
