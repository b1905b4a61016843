/*
 * Damages interface templates on purpose and checks that the game reports it and goes on. The
 * first suite runs once for each listed template and writes it as text that cannot be parsed;
 * after each start it expects an error with the template's path, then plays a level and the map.
 * The second keeps the files parseable but hollow, or renames one list in them, and plays one long
 * path: a level to its result, then the shop, the journal and the achievements. In both, the
 * templates are written before the game starts or the place is loaded.
 */
#include "engine/resources/Content.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/results/SummaryPopup.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "meta/shop/ShopPopup.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "world/operatives/Operative.h"

namespace {

// Parts that the interface is built around: what uses them finds nothing there.
constexpr const char* TEMPLATES[] = {
    "UI/UIConfig",           "UI/Currencies/CurrencyCanvas",
    "UI/Currencies/Counter", "UI/Menus/IngameMenu",
    "UI/Level/Hud",          "UI/Level/HudSide",
    "UI/Level/HudBottom",    "UI/Level/Clocks",
    "UI/Level/Slot",         "UI/Level/NewBadge",
    "UI/Level/Objective",    "UI/Level/ScoreLabel",
    "UI/Bubbles/Heart",      "UI/Bubbles/Hearts",
    "UI/Looks/Press",        "UI/Map/Page",
    "UI/Map/NavbarPopup",
};

// The parameter is a template's path below resources, without the ending .template.json.
class UnreadableTemplatesTest : public GameTest, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Interface, UnreadableTemplatesTest, testing::ValuesIn(TEMPLATES));

TEST_P(UnreadableTemplatesTest, AreToldAndTheGameGoesOnWithoutThem) {
    // Neither text is valid JSON: the first holds no value at all, the second ends inside an
    // object.
    for (const char* text : {"", "{"}) {
        WriteContent(Concat("resources/", GetParam(), ".template.json"), text);
        StartGame(FREE_TO_PLAY);
        EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr(GetParam()))) << Quoted(text);
        M::MM()->PlayLevel("1_1");
        EXPECT_TRUE(StepUntil([] { return !M::MM()->IsLoadingScene(); })) << Quoted(text);
        StepSeconds(5);
        Play(ContentType::MapMenu);
        // The result is ignored: what was reported while playing must not meet the check of the
        // next round, which is about the errors of its own start.
        TakeErrors();
        QuitGame();
        // A template kept from this round would hide the text that the next one writes.
        Resources::ForgetAll();
    }
}

class EmptyTemplatesTest : public PlaceTest {};

// Each is one part of a popup, a minigame or the display: the rest of it has to work, and nothing may stand still.
TEST_F(EmptyTemplatesTest, LeaveALevelItsResultTheShopAndTheJournalToUse) {
    // Unlike the texts above, an empty object does parse, so each of these parts exists but brings
    // nothing with it.
    for (const char* part : {"Minigames/Aim/Berry", "Minigames/Choose/Flower", "UI/Level/ScoreLabel",
                             "UI/Level/BonusLabel", "UI/Results/Bonus", "UI/Results/Purse", "UI/Shop/SingleItem",
                             "UI/Shop/Upgrades", "UI/Shop/Bundles/Tag", "UI/Journal/Row"})
        WriteContent(Concat("resources/", part, ".template.json"), "{}");
    // Only the name of one list is spoilt here, and the rest of the template stays as it is. The
    // first entry spells out std::pair, from which the two bare braces take their type.
    for (const auto& [part, list] : {std::pair("UI/Achievements/Row", "stars"),
                                     {"UI/Bubbles/Hearts", "heartContainers"},
                                     {"UI/Map/LevelButton", "selectableObjects"}}) {
        const std::string file = Concat("resources/", part, ".template.json");
        WriteContent(file, ReplaceAll(Content::Read(file).value(), list, "misspelt"));
    }
    edition = FREE_TO_PLAY;
    layout = R"({"name": "Aim", "from": "Minigames/Aim"}, {"name": "Choose", "from": "Minigames/Choose"})";
    Load("INIT_PC | Mara\nMINIGAME | | Aim\nMINIGAME | | Choose\nORDER | Baker | Tea | Table1");
    AwaitOrderAt("Table1");
    Work({"Tea", "Table1"});
    AwaitPayer();
    Gameplay().AddScore(300, Mara().object, true);
    Work({"Till"});
    ASSERT_TRUE(AwaitResult());
    M::UI()->summaryPopup->Continue();
    AwaitContent(ContentType::MapMenu);
    // Popups that came up with the map would otherwise still count in the check of openPopups at
    // the end.
    M::UI()->CloseOpenPopups();

    ShopPopup& shop = *M::UI()->shopPopup;
    shop.OpenMainShopCurrency();
    StepSeconds(3);
    EXPECT_GT(At("diamonds_pocket").Scale().x, 0);
    shop.Close();
    StoryJournalPopup& journal = *M::UI()->storyJournalPopup;
    journal.Guard([&] { journal.Open(); });  // as a click would
    StepSeconds(1);
    journal.Close();
    AchievementsPopup& achievements = *M::UI()->achievementsPopup;
    achievements.Open();
    StepSeconds(2);
    // The row's template lost its stars above, yet rows have to be made from it.
    EXPECT_NE(achievements.object->FindBelow<AchievementsPopupRow>(), nullptr);
    achievements.Close();
    EXPECT_TRUE(M::UI()->openPopups.empty());
    // Going on is not enough: the damage must also have been reported on the way.
    EXPECT_FALSE(TakeErrors().empty());
}

}  // namespace
