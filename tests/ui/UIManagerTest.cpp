/*
 * Drives the central object of the interface directly and checks the curtain, the menu and
 * background of each content, the reaction to a lost focus and some lookups. Most calls act at
 * once, while fades and closing popups need steps or Settle() before their end can be seen. The
 * last test uses a fixture in which the game has not started yet, so that it can change the
 * interface's data beforehand.
 */
#include "core/EventManager.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Content.h"
#include "engine/widgets/TextureImage.h"
#include "input/InputManager.h"
#include "support/InterfaceTest.h"
#include "ui/Menu.h"
#include "ui/MenuBackground.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/SettingsPopup.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class UIManagerTest : public InterfaceTest {
protected:
    static bool IsCurtainShown() { return M::UI()->curtain->object->IsActiveSelf(); }
    static float CurtainAlpha() { return M::UI()->curtain->color.a; }
};

TEST_F(UIManagerTest, TheCurtainEndsOpaqueAndGoesAwayWhenItHasRisen) {
    ASSERT_FALSE(IsCurtainShown());
    M::UI()->FadeOut(.5f);
    StepSeconds(.1);
    // After .1 s of a fade of .5 s the curtain has to be strictly between clear and opaque.
    EXPECT_TRUE(IsCurtainShown() && CurtainAlpha() > 0 && CurtainAlpha() < 1);
    Settle();
    EXPECT_EQ(CurtainAlpha(), 1);
    M::UI()->FadeIn(.5f);
    Settle();
    EXPECT_FALSE(IsCurtainShown());
}

TEST_F(UIManagerTest, AFadeOutTakesOverFromAFadeIn) {
    M::UI()->FadeOut(0);
    M::UI()->FadeIn(.3f);
    StepSeconds(.1);
    // Cuts in after .1 s of a fade of .3 s. If the old fade went on, the curtain would be gone
    // after Settle().
    M::UI()->FadeOut(0);
    Settle();
    EXPECT_TRUE(IsCurtainShown());
    EXPECT_EQ(CurtainAlpha(), 1);
}

TEST_F(UIManagerTest, AScriptHoldsTheCurtainUntilItLetsGo) {
    M::UI()->SheetFadeOut(0);
    // A plain FadeIn() has no effect while a script holds the curtain; only SheetFadeIn() raises
    // it.
    M::UI()->FadeIn(0);
    EXPECT_TRUE(IsCurtainShown());
    M::UI()->SheetFadeIn(0);
    EXPECT_FALSE(IsCurtainShown());

    M::UI()->SheetFadeOut(0);
    // The other way to let go: afterwards a plain FadeIn() works again.
    M::UI()->UnlockCurtain();
    M::UI()->FadeIn(0);
    EXPECT_FALSE(IsCurtainShown());
}

TEST_F(UIManagerTest, PopupsThatTheMainMenuOpensByItselfLetTheCurtainRise) {
    for (const char* name : {"privacyPolicyPopup", "newProfilePopup"}) {
        M::UI()->FadeOut(0);
        M::UI()->GetPopupByName(name)->Open();
        // The popup is still open at this point and must not hold the curtain down.
        M::UI()->FadeIn(.5f);
        Settle();
        EXPECT_FALSE(IsCurtainShown()) << name;
    }
}

TEST_F(UIManagerTest, ShowsTheOneMenuOfAContent) {
    const std::pair<ContentType, std::string> cases[] = {
        {ContentType::MapMenu, "MapMenu"},
        {ContentType::CutsceneCredits, "IngameMenu"},
        {ContentType::StoryAchievements, "StoryAchievementsMenu"},
    };
    for (const auto& [content, name] : cases) {
        M::UI()->ShowMenu(content);
        Menu* const menu = &At<Menu>("Menus/" + name);
        // Just one menu is found right after the call, so the one of the round before is already
        // out of the way without a step.
        EXPECT_THAT(Scenes::FindAll<Menu>(), ElementsAre(menu));
        EXPECT_EQ(M::IN()->CurrentView(), menu);
    }
    // A content without a menu leaves none behind, not the last one shown.
    M::UI()->ShowMenu(ContentType::Episodes);
    EXPECT_FALSE(M::UI()->currentMenu || Scenes::Find<Menu>());
}

TEST_F(UIManagerTest, BackgroundsWaitForTheirContentAndAPreservedPopupComesBackWithIt) {
    // Two backgrounds claim the same content; the later one is expected to be shown. All of them
    // stay inactive until their content comes.
    LoadScene(R"([{"name": "Old", "MenuBackground": {"contentType": "Collectibles"}},
                  {"name": "Shelf", "MenuBackground": {"contentType": "Collectibles"}},
                  {"name": "Stage", "CutsceneBackground": {"contentType": "CutsceneIntro"}}])");
    Popup& popup = AddPopup("A");
    M::UI()->PreservePopup(&popup);
    EXPECT_FALSE(At("Shelf").IsActiveSelf());

    // The first argument is the new content, the second the one that is left. The way leads from
    // the main menu, where the popup was preserved, through two other contents and back; the popup
    // opens only on the return.
    M::UI()->ShowBackground(ContentType::CutsceneIntro, ContentType::MainMenu);
    M::UI()->ShowBackground(ContentType::Collectibles, ContentType::CutsceneIntro);
    EXPECT_THAT(Scenes::FindAll<MenuBackground>(), ElementsAre(&At<MenuBackground>("Shelf")));
    EXPECT_FALSE(popup.isOpen);

    M::UI()->ShowBackground(ContentType::MainMenu, ContentType::Collectibles);
    EXPECT_TRUE(popup.isOpen);
    // Cleared on its return, so that the popup does not come back a second time.
    EXPECT_FALSE(M::UI()->preservedPopup);
}

TEST_F(UIManagerTest, LosingTheFocusPausesOnlyALevelThatRunsUndisturbed) {
    // Loses the focus and gets it back, then tells whether the settings popup has at least begun
    // to open.
    const auto losingFocusOpensSettings = [] {
        ComponentCalls::FocusChanged(false);
        ComponentCalls::FocusChanged(true);
        return M::UI()->settingsPopup->IsHalfOpen();
    };
    EXPECT_FALSE(losingFocusOpensSettings()) << "on the main menu";

    PlayLevel("1_1");
    M::UI()->confirmationPopup->Open("title", "message");
    EXPECT_FALSE(losingFocusOpensSettings()) << "behind a question";
    M::UI()->confirmationPopup->Close();
    // A popup counts as open until its closing animation has ended, so without this wait the level
    // would still be disturbed.
    ASSERT_TRUE(StepUntil([] { return !M::UI()->confirmationPopup->isOpen; }));

    EXPECT_TRUE(losingFocusOpensSettings());
    EXPECT_TRUE(M::MM()->IsPaused());
}

TEST_F(UIManagerTest, FindsPopupsByTheExactNameOfTheirField) {
    EXPECT_EQ(M::UI()->GetPopupByName("settingsPopup"), M::UI()->settingsPopup);
    EXPECT_EQ(M::UI()->GetPopupByName("shopPopup"), &At<Popup>("ShopPopup"));
    // The name of the object in the scene is not accepted, only that of the field, and case
    // matters.
    EXPECT_EQ(M::UI()->GetPopupByName("SettingsPopup"), nullptr);
}

TEST_F(UIManagerTest, AwardsFollowTheDifficultyInPremiumOnly) {
    EXPECT_EQ(M::UI()->GetDifficultyStarSprite(0, false)->name, "star_silver");
    EXPECT_EQ(M::UI()->GetDifficultyDiamondSprite(2, true)->name, "crown_rainbow");
    EXPECT_EQ(M::UI()->GetDifficultyCritterSprite(3, true), nullptr);
    // The same call that gave no critter before now gives the gold one.
    C::IF_ENABLE_FREE_TO_PLAY = true;
    EXPECT_EQ(M::UI()->GetDifficultyCritterSprite(3, true)->name, "critter_gold");
}

using HubDataTest = GameTest;

TEST_F(HubDataTest, AMissingPopupIsNamedAndTheGameStartsWithoutIt) {
    const std::string path = "resources/UI/Hub.template.json";
    // Has to come before StartGame(), which reads the data. The entry is matched letter by letter:
    // if the template spelled it otherwise, nothing would be removed and the expected error would
    // not appear.
    WriteContent(path, ReplaceAll(*Content::Read(path), R"("codePopup": "CodePopup",)", ""));
    StartGame();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"codePopup\"")));
}

}  // namespace
