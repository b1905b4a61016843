#include "map/results/SummaryPopup.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<SummaryPopup>;

namespace {

void ShowMark(Image* mark, bool isOffered, bool isReached, Asset<Sprite> reached) {
    if (!mark) return;
    mark->object->SetActive(isOffered);
    mark->overrideSprite = isReached ? std::move(reached) : nullptr;
}

}  // namespace

void SummaryPopup::Describe(Class<SummaryPopup>& table) {
    table.Base<Popup>();
    table.Field("scoreCount", &SummaryPopup::scoreCount);
    table.Field("stars", &SummaryPopup::stars);
    table.Field("critter", &SummaryPopup::critter);
    table.Field("diamond", &SummaryPopup::diamond);
    table.Operation("Continue", &SummaryPopup::Continue);
}

void SummaryPopup::Open(std::string_view location, std::string_view level) {
    MinigameTimeManagement& played = *M::LM()->MainGameplay();
    const UIManager& ui = *M::UI();
    const int difficulty = played.currentDifficulty;
    if (!M::PP()->GetLevelData(Concat(location, '_', level))) DebugManager::Log("Ended invalid level");
    Open();
    played.seenSummary = true;

    if (scoreCount) scoreCount->SetText(ToText(played.score));
    for (int star = 0; star < std::ssize(stars); ++star)
        ShowMark(stars[star], true, star < played.starsReached, ui.GetDifficultyStarSprite(difficulty, false));
    ShowMark(critter, played.HasCritter(), played.IsCritterSuccess(), ui.GetDifficultyCritterSprite(difficulty, false));
    ShowMark(diamond, played.currentSideObjective, played.IsObjectiveSuccess(),
             ui.GetDifficultyDiamondSprite(difficulty, false));
}

void SummaryPopup::OnOpenAnimationFinish() { M::IN()->SetView(this); }

void SummaryPopup::Continue() {
    if (!IsListed()) return;
    Return();
    M::LM()->StartNextTimeline();
}

bool SummaryPopup::Escape() {
    Continue();
    return true;
}
