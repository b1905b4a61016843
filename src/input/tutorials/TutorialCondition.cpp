/*
 * Answers questions about the player's progress, the running level and the screen. Parse turns a
 * term of the worksheet into a type, an argument and a wanted answer; Check uses the type as an
 * index into CHECKS and calls the function there. The functions read the managers at the moment of
 * asking and keep nothing, so the managers have to exist by then. Several of them fail for either
 * wanted answer when the thing asked about is missing, so a false result does not prove the
 * opposite.
 */
#include "input/tutorials/TutorialCondition.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "map/overview/LevelMenuBackground.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "meta/achievements/StoryAchievement.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

namespace {

using enum TutorialConditionType;
using Condition = TutorialCondition;

constexpr std::string_view ALL_LEVELS = "[all]", ANY_STORY_ACHIEVEMENT = "StoryAchievement";

bool Contains(const auto& ids, const std::string& id) { return std::ranges::count(ids, id) > 0; }

// An empty id asks whether there is anything in the list at all, otherwise the id itself has to be
// in it.
bool AnyOrOne(const auto& ids, const std::string& id) { return id.empty() ? !ids.empty() : Contains(ids, id); }

// A level with a record is compared directly. Without one the argument may still be empty, for at
// least one level, or "[all]", for the whole list; another name fails for both wanted answers.
bool IsLevelComplete(const Condition& asked) {
    if (const auto level = M::PP()->GetLevelData(asked.argument)) return level->completed == asked.value;
    const auto& levels = M::PP()->GetAllLevels();
    const auto matches = [&](const auto& entry) { return entry.second->completed == asked.value; };
    if (asked.argument.empty()) return std::ranges::any_of(levels, matches);
    // The test for an empty list is needed because all_of holds for no elements, and a new profile
    // would then count as having completed everything.
    return asked.argument == ALL_LEVELS && !levels.empty() && std::ranges::all_of(levels, matches);
}

// A title that the configuration knows asks for that one achievement. An unknown or empty title
// asks whether some seen id starts with "StoryAchievement".
bool HasSeenAchievement(const Condition& asked) {
    const StoryAchievementsConfig* const config = M::CFG()->storyAchievementsConfig;
    if (!config) return false;
    const auto seen = M::PP()->GetSeenAchievements(true);
    if (const StoryAchievement* const achievement = config->Find(asked.argument))
        return Contains(seen, achievement->type) == asked.value;
    const auto isOfStory = [](const std::string& id) { return id.starts_with(ANY_STORY_ACHIEVEMENT); };
    return std::ranges::any_of(seen, isOfStory) == asked.value;
}

// Looks the flag up by its field name in the class table of MainConfig. A missing configuration,
// an unknown name or a field that is not a bool gives false; the wanted value plays no part.
bool IsConfigured(const Condition& asked) {
    MainConfig* const config = MainManager::Config;
    const BoundField field = config ? Instance{&ClassOf<MainConfig>(), config}.Field(asked.argument) : BoundField();
    const Value flag = field ? field.Get() : Value();
    return std::holds_alternative<bool>(flag) && std::get<bool>(flag);
}

// With no current menu this fails even when the wanted answer is false.
bool IsMenuShown(const Condition& asked) {
    const Menu* const menu = M::UI()->currentMenu;
    return menu && (menu->object->name == asked.argument) == asked.value;
}

// Away from the map a marker counts as not enabled, so there a wanted false holds. On the map a
// marker that cannot be found fails for both answers.
bool IsMarkerEnabled(const Condition& asked) {
    if (!Scenes::Find<LevelMenuBackground>()) return !asked.value;
    MapManager* const map = M::UI()->mapManager;
    const LocationMarker* const marker = map ? map->GetLocationMarkerByLocationName(asked.argument) : nullptr;
    if (!marker) return false;
    const bool isOpen =
        marker->state == LocationMarker::State::Current || marker->state == LocationMarker::State::Selected;
    return isOpen == asked.value;
}

// Empty entries in the list are passed over, so a list of nothing else counts as no popup open.
bool IsPopupOpen(const Condition& asked) {
    const bool isOpen = std::ranges::any_of(M::UI()->openPopups, [&](const Popup* popup) {
        return popup && (asked.argument.empty() || popup->object->name == asked.argument);
    });
    return isOpen == asked.value;
}

// The index starts at 0, so 1 is the second star and 2 the third; an entry of 0 or more counts as
// held. The row for three times passes true as wanted, whatever the condition says.
bool HoldsStar(const Condition& asked, int star, bool wanted) {
    const auto level = M::PP()->GetLevelData(asked.argument);
    return level && (level->stars[star] >= 0) == wanted;
}

// Holds only if the level also has a record in the profile; the wanted value is not looked at.
bool IsCurrentLevel(const Condition& asked) {
    return asked.argument == M::LM()->levelId && M::PP()->GetLevelData(asked.argument);
}

// The argument is a number, compared with the difficulty that the stars of the running level's
// record give. Without a record it fails.
bool IsCurrentDifficulty(const Condition& asked) {
    const auto level = M::PP()->GetLevelData(M::LM()->levelId);
    return level && ParseInt(asked.argument) == PlayerProfile::GetDifficultyFromStars(level.get());
}

bool IsLevelReplayable(const Condition&) {
    const LevelSheetData* const row = M::MM()->levelSheet->rows.Find(M::LM()->levelId);
    return row && row->IsReplayable();
}

// By type.
constexpr bool (*CHECKS[])(const Condition&) = {
    IsLevelComplete,
    [](const Condition& asked) { return AnyOrOne(M::PP()->GetPurchasedCollectibles(), asked.argument) == asked.value; },
    [](const Condition& asked) { return (M::LM()->levelId == asked.argument) == asked.value; },
    [](const Condition& asked) { return (EnumName(M::MM()->GetSourceContentType()) == asked.argument) == asked.value; },
    HasSeenAchievement,
    [](const Condition& asked) { return (EnumName(M::MM()->GetContentType()) == asked.argument) == asked.value; },
    IsConfigured,
    IsMenuShown,
    IsMarkerEnabled,
    IsPopupOpen,
    [](const Condition& asked) { return M::UI()->gamePlayMenu->objectives->isOpen && !asked.value; },
    [](const Condition& asked) { return AnyOrOne(M::PP()->GetSeenUITutorials(), asked.argument) == asked.value; },
    [](const Condition& asked) { return HoldsStar(asked, 1, asked.value); },
    [](const Condition& asked) { return HoldsStar(asked, 2, true); },
    IsCurrentLevel,
    IsCurrentDifficulty,
    IsLevelReplayable,
};
// The entries of CHECKS have to stand in the order of the enum, whose last member is IsReplayable:
// 16 + 1 = 17 entries. This catches a missing entry but not two that are swapped, so a new type
// goes in at the same place in both.
static_assert(std::size(CHECKS) == static_cast<size_t>(IsReplayable) + 1);

struct Keyword {
    std::string_view word;
    TutorialConditionType type;
    bool value = true;
};
// The word has to match exactly, capitals included. A negated question is a word of its own that
// shares the type, as levNotComp does with LevelComplete.
constexpr Keyword KEYWORDS[] = {
    {"levComp", LevelComplete},           {"tutSeen", UITutorialSeen},    {"curLevel", CurrentLevel},
    {"curDifficulty", CurrentDifficulty}, {"isReplayable", IsReplayable}, {"levNotComp", LevelComplete, false},
};

}  // namespace

// For "levComp(1_3)" the brackets are at 7 and 11, so the keyword is the first 7 characters and
// the argument the 3 from position 8. "isReplayable()" gives an empty argument. What follows the
// closing bracket is ignored.
std::optional<TutorialCondition> TutorialCondition::Parse(std::string_view term) {
    const size_t opening = term.find('('), closing = term.find(')');
    if (opening == term.npos || closing == term.npos || closing < opening) return {};
    const auto keyword = std::ranges::find(KEYWORDS, term.substr(0, opening), &Keyword::word);
    if (keyword == std::end(KEYWORDS)) return {};
    return TutorialCondition{keyword->type, std::string(term.substr(opening + 1, closing - opening - 1)),
                             keyword->value};
}

bool TutorialCondition::Check() const { return CHECKS[static_cast<int>(conditionType)](*this); }

void TutorialCondition::Describe(Class<TutorialCondition>& table) {
    // The field is called "type" in the data, unlike the member, so renaming the member leaves the
    // data readable.
    table.Field("type", &TutorialCondition::conditionType);
    table.Field<&TutorialCondition::argument>();
    table.Field<&TutorialCondition::value>();
}
