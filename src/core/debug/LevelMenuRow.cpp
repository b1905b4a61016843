/*
 * Fills one row of a level list from the level's sheet data and the player's saved progress. Init
 * sets the captions, has ShowAwards draw the awards, then has Wire bind each button to one choice
 * of level, difficulty and timeline. The row keeps no level of its own: the choice lives in the
 * buttons' callbacks, which open the briefing.
 */
#include "core/debug/LevelMenuRow.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelStart.h"
#include "map/overview/MapManager.h"
#include "ui/UIManager.h"

template class Registered<LevelMenuRow>;

void LevelMenuRow::Describe(Class<LevelMenuRow>& table) {
    table.Field<&LevelMenuRow::levelLabel>();
    table.Field<&LevelMenuRow::debugLevelLabel>();
    table.Field<&LevelMenuRow::stars>();
    table.Field<&LevelMenuRow::racoon>();
    table.Field<&LevelMenuRow::diamond>();
    table.Field<&LevelMenuRow::introButton>();
    table.Field<&LevelMenuRow::playButton>();
    table.Field<&LevelMenuRow::outroButton>();
    table.Field<&LevelMenuRow::difficultyButtons>();
}

// In free-to-play the story is told on the first difficulty that has the side objective.
void LevelMenuRow::Init(const LevelSheetData& row) {
    const char* const kind = row.type == C::MYSTERY_LOCATION_TAG ? "ML " : "Level ";
    // An order of 12 reads "Level 12", or "ML 12" for the mystery type; an order of 0 or less
    // leaves the label empty.
    levelLabel->SetText(row.levelOrder > 0 ? Concat(kind, row.levelOrder) : "");
    debugLevelLabel->SetText(row.level);
    debugLevelLabel->object->SetActive(C::IF_DEBUG_MODE);
    ShowAwards(row.level);

    // An unlock difficulty below easy is raised to easy here.
    const int usual = C::IF_ENABLE_FREE_TO_PLAY ? std::max(row.GetObjectiveUnlockDificultyLevel(), C::EASY_DIFFICULTY)
                                                : M::PP()->GetCurrentDifficulty();
    Wire(*introButton, row.level, usual, TimelineType::Intro);
    Wire(*playButton, row.level, usual, TimelineType::Gameplay);
    Wire(*outroButton, row.level, usual, TimelineType::Outro);
    for (int difficulty = 0; difficulty < std::ssize(difficultyButtons); ++difficulty) {
        // Difficulties below the replayable one exist for every level, the rest only where the
        // sheet row allows replaying.
        const bool exists = difficulty < C::REPLAYABLE_DIFFICULTY || row.IsReplayable();
        difficultyButtons[difficulty]->object->SetActive(C::IF_ENABLE_FREE_TO_PLAY && exists);
        Wire(*difficultyButtons[difficulty], row.level, difficulty, TimelineType::Gameplay);
    }
}

void LevelMenuRow::ShowAwards(std::string_view levelId) {
    const UIManager& ui = *M::UI();
    const auto record = M::PP()->GetLevelData(levelId);
    const PlayerProfile::LevelData saved = record ? *record : PlayerProfile::LevelData{};
    // A negative difficulty stands for an award not won and hides the image. The sprite is tested
    // before it is moved away.
    const auto show = [](Image& image, int difficulty, Asset<Sprite> sprite) {
        image.SetEnabled(difficulty >= 0 && sprite);
        image.sprite = std::move(sprite);
    };
    // The shorter of the two lists sets the bound, so neither is read past its end.
    for (size_t star = 0; star < std::min(stars.size(), saved.stars.size()); ++star)
        show(*stars[star], saved.stars[star], ui.GetDifficultyStarSprite(saved.stars[star], false));
    show(*racoon, saved.critter, ui.GetDifficultyCritterSprite(saved.critter, false));
    show(*diamond, saved.diamond, ui.GetDifficultyDiamondSprite(saved.diamond, false));
    for (const Ref<Image>& mark : {racoon, diamond})
        mark->object->Parent()->SetActive(!ProfileContent::IsMultiplayer());
}

void LevelMenuRow::Wire(Button& button, const std::string& levelId, int difficulty, TimelineType timeline) {
    // The callback holds its own copy of the level id, so it does not depend on the sheet row
    // after Init.
    button.onClick.Set(this, [start = LevelStart{levelId, difficulty, timeline}] { MapManager::OpenBriefing(start); });
}
