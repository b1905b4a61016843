/*
 * Loads the miniatures at each opening, fills the slots over several frames and releases the
 * pictures once the popup has closed. One routine, held in _opening, does the work while the
 * loading dim waits on it. The slots themselves stay and are reused by position.
 */
#include "map/journal/ScenePreviewPopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "map/journal/ScenePreviewSlot.h"
#include "ui/UIManager.h"
#include "ui/components/LoadingDim.h"

template class Registered<ScenePreviewPopup>;

namespace {

constexpr size_t SLOTS_A_FRAME = 4;

// The intro comes first and the outro last, around the singleplayer levels. Levels without a row
// in the level sheet drop out, these two included.
std::vector<std::string> LevelsWithScenes() {
    std::vector<std::string> levels = M::PP()->GetSingleplayerLevels().Keys();
    levels.insert(levels.begin(), MainManager::INTRO_LEVEL_ID);
    levels.push_back(MainManager::OUTRO_LEVEL_ID);
    std::erase_if(levels, [](const std::string& level) { return !ProfileContent::LevelRows().Contains(level); });
    return levels;
}

}  // namespace

void ScenePreviewPopup::Describe(Class<ScenePreviewPopup>& table) {
    table.Base<Popup>();
    table.Field<&ScenePreviewPopup::slotTemplate>();
    table.Field<&ScenePreviewPopup::scrollSpeed>();
    table.Operation("ScrollLeft", &ScenePreviewPopup::ScrollLeft);
    table.Operation("ScrollRight", &ScenePreviewPopup::ScrollRight);
}

void ScenePreviewPopup::Open() {
    Popup::Open();
    // Two routines at once would both append to _slots, so an earlier one is stopped first.
    _opening.Stop();
    _opening = StartRoutine(ShowMiniatures());
    StartRoutine(M::UI()->loadingDim->ShowWhile(_opening));
}

// An opening that went on would make the hidden popup the current view.
void ScenePreviewPopup::Close() {
    _opening.Stop();
    SceneListPopup::Close();
}

void ScenePreviewPopup::OnPopupClosed() {
    // An empty list takes the sprites out of the slots, and hides them, before the package they
    // came from is unloaded.
    for (const Ref<ScenePreviewSlot>& slot : _slots) slot->UpdateState({});
    M::MM()->UnloadLevelMiniaturesContentPackage();
    Popup::OnPopupClosed();
}

void ScenePreviewPopup::SetScrollRectVelocity(float velocity) {
    scrollRect->StopMoving();
    // A positive velocity shows what lies further left, as in ScrollLeft.
    scrollRect->velocity = {velocity, 0};
}

ScenePreviewSlot* ScenePreviewPopup::GetSlotByLevel(std::string_view levelId) const {
    const Object* const slot = scrollRect->content->Child(levelId);
    return slot ? slot->Get<ScenePreviewSlot>() : nullptr;
}

// A few a frame, from the left, or the first opening would stutter.
Routine ScenePreviewPopup::ShowMiniatures() {
    ScenePreviewSlot::Miniatures miniatures;
    Routine loading = M::MM()->LoadLevelMiniaturesCoroutine([&](auto loaded) { miniatures = std::move(loaded); });
    co_await loading;

    const std::vector<std::string> levels = LevelsWithScenes();
    for (size_t index = 0; index < levels.size(); ++index) {
        // With 10 levels it waits before indices 0, 4 and 8.
        if (index % SLOTS_A_FRAME == 0) co_await NextFrame();
        // True only while slots are still lacking, so an opening that was stopped halfway is
        // continued by the next one. Reuse by index needs the levels to keep their order.
        if (index == _slots.size()) {
            _slots.push_back(AddEntry(*slotTemplate, levels[index]).Get<ScenePreviewSlot>());
            _slots.back()->Init(levels[index]);
        }
        _slots[index]->UpdateState(miniatures);
    }
    // Comes last, since the entry to scroll to must exist by then.
    ShowEntries();
}
