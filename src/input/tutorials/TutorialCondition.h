#pragma once

#include <optional>
#include <string>
#include <string_view>

template <class T>
class Class;

enum class TutorialConditionType {
    LevelComplete,          // a level; empty: any; "[all]"
    CollectiblePurchased,   // a keepsake; empty: any
    PreviouslyPlayedLevel,  // a level
    SourceContent,          // a content type, from which the player has come
    StoryAchievementSeen,   // its title
    CurrentContent,         // a content type
    ConfigParameterSet,     // a flag of the main configuration, which has to be on
    CurrentMenu,            // the name of its object
    LocationMarkerEnabled,  // "location_name_2"
    PopupOpen,              // the name of its object; empty: any
    ObjectiveIsOpened,      // holds only for false, and only while the panel is open
    UITutorialSeen,         // a tutorial or a sequence; empty: any
    LevelCompletedTwoTimes,
    LevelCompletedThreeTimes,  // has to be so
    // Only the worksheet has these.
    CurrentLevel,
    CurrentDifficulty,  // the number of stars that the player holds there
    IsReplayable,
};

// A question about the player's progress or about the screen, to which `value` is the answer that is wanted.
struct TutorialCondition {
    // From a term of the worksheet, such as "levComp(1_3)"; none when it is no condition.
    static std::optional<TutorialCondition> Parse(std::string_view term);

    bool Check() const;

    TutorialConditionType conditionType = TutorialConditionType::LevelComplete;
    std::string argument;
    bool value = true;

    static void Describe(Class<TutorialCondition>& table);
};
