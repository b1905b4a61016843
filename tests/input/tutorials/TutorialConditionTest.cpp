#include "input/tutorials/TutorialCondition.h"

#include "core/config/MainConfig.h"
#include "map/overview/MapTest.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/popups/SettingsPopup.h"

namespace {

using TutorialConditionTest = MapTest;

TEST_F(TutorialConditionTest, ConditionsAskForTheProgressAndForTheScreen) {
    taught = false;
    StartAtRest();
    const auto holds = [](std::string_view term) { return TutorialCondition::Parse(term)->Check(); };
    const std::string_view terms[]{"levComp(1_1)", "levComp()", "levComp([all])", "tutSeen(tea)", "tutSeen()"};
    for (const std::string_view term : terms) EXPECT_FALSE(holds(term)) << term;
    EXPECT_TRUE(holds("levNotComp(1_1)"));
    EXPECT_FALSE(holds("curLevel(1_1)"));

    M::PP()->GetLevelData("1_1")->completed = true;
    M::PP()->SetSeenUITutorial("tea");
    for (const std::string_view term : terms) EXPECT_EQ(holds(term), term != "levComp([all])") << term;
    EXPECT_FALSE(holds("levNotComp(1_1)"));
    for (const std::string_view term : {"levComp", "levComp(", ")levComp(", "LevelComplete(1_1)"})
        EXPECT_FALSE(TutorialCondition::Parse(term)) << term;

    using enum TutorialConditionType;
    M::UI()->settingsPopup->Open();
    for (const auto& [type, argument, isSo] : {std::tuple{CurrentContent, "MainMenu", true},
                                               {CurrentContent, "MapMenu", false},
                                               {CurrentMenu, "MainMenu", true},
                                               {PopupOpen, "SettingsPopup", true},
                                               {PopupOpen, "LanguagePopup", false}}) {
        for (const bool wanted : {true, false})
            EXPECT_EQ((TutorialCondition{type, argument, wanted}.Check()), wanted == isSo) << argument;
    }
}

// The answer is compared with the one that is wanted, unless a question has only one.
TEST_F(TutorialConditionTest, EachKnowsTheProfileTheMapAndTheLevel) {
    using enum TutorialConditionType;
    enum Answer { NO, YES, NEVER, ALWAYS };
    StartAtRest();
    ComeTo("1_3", 2);
    M::LM()->levelId = "1_1";
    M::PP()->PurchaseCollectible("Rug");
    MainManager::Config->enableAchievements = true;
    MainManager::Config->debugMode = false;
    ShowMap();

    struct Question {
        TutorialConditionType type;
        std::string argument;
        Answer answer;
    };
    const Question questions[] = {
        {LevelComplete, "1_2", YES},
        {LevelComplete, "1_3", NO},
        {LevelComplete, "no level", NEVER},
        {CollectiblePurchased, "Rug", YES},
        {CollectiblePurchased, "Window", NO},
        {CollectiblePurchased, "", YES},
        {PreviouslyPlayedLevel, "1_1", YES},
        {SourceContent, "MainMenu", YES},
        {SourceContent, "GamePlay", NO},
        {StoryAchievementSeen, "no title", NO},
        {ConfigParameterSet, "enableAchievements", ALWAYS},
        {ConfigParameterSet, "debugMode", NEVER},
        {ConfigParameterSet, "no field", NEVER},
        {LocationMarkerEnabled, "location_name_1", YES},
        {LocationMarkerEnabled, "location_name_3", NO},
        {LocationMarkerEnabled, "no place", NEVER},
        {PopupOpen, "", NO},
        {ObjectiveIsOpened, "", NEVER},
        {UITutorialSeen, "no hint", NO},
        {LevelCompletedTwoTimes, "1_1", YES},
        {LevelCompletedTwoTimes, "1_3", NO},
        {LevelCompletedTwoTimes, "no level", NEVER},
        {LevelCompletedThreeTimes, "1_1", NEVER},
        {CurrentLevel, "1_1", ALWAYS},
        {CurrentLevel, "1_2", NEVER},
        {CurrentDifficulty, "2", ALWAYS},
        {CurrentDifficulty, "1", NEVER},
        {CurrentDifficulty, "", NEVER},
        {IsReplayable, "", ALWAYS},
    };
    for (const auto& [type, argument, answer] : questions) {
        SCOPED_TRACE(Concat("condition ", static_cast<int>(type), " of \"", argument, '"'));
        EXPECT_EQ((TutorialCondition{type, argument, true}.Check()), answer == YES || answer == ALWAYS);
        EXPECT_EQ((TutorialCondition{type, argument, false}.Check()), answer == NO || answer == ALWAYS);
    }
    M::UI()->gamePlayMenu->objectives->isOpen = true;
    EXPECT_TRUE((TutorialCondition{ObjectiveIsOpened, "", false}.Check()));
}

}  // namespace
