#include "map/journal/ScenePreviewPopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "map/journal/ScenePreviewSlot.h"

template class Registered<ScenePreviewPopup>;

void ScenePreviewPopup::Describe(Class<ScenePreviewPopup>& table) {
    table.Base<Popup>();
    table.Field("slotTemplate", &ScenePreviewPopup::slotTemplate);
    table.Field("scrollSpeed", &ScenePreviewPopup::scrollSpeed);
    table.Operation("ScrollLeft", &ScenePreviewPopup::ScrollLeft);
    table.Operation("ScrollRight", &ScenePreviewPopup::ScrollRight);
}

void ScenePreviewPopup::Open() {
    Popup::Open();
    if (_slots.empty()) Populate();
    _opening.Stop();
    _opening = StartRoutine(ShowMiniatures());
}

// An opening that went on would make the hidden popup the current view.
void ScenePreviewPopup::Close() {
    _opening.Stop();
    SceneListPopup::Close();
}

void ScenePreviewPopup::OnPopupClosed() {
    for (ScenePreviewSlot* slot : _slots) slot->UpdateState({});
    M::MM()->UnloadLevelMiniaturesContentPackage();
    Popup::OnPopupClosed();
}

void ScenePreviewPopup::SetScrollRectVelocity(float velocity) {
    scrollRect->StopMoving();
    scrollRect->velocity = {velocity, 0};
}

void ScenePreviewPopup::Populate() {
    std::vector<std::string> levels = M::PP()->GetSingleplayerLevels().Keys();
    levels.insert(levels.begin(), MainManager::INTRO_LEVEL_ID);
    levels.push_back(MainManager::OUTRO_LEVEL_ID);
    for (const std::string& levelId : levels) {
        if (!ProfileContent::LevelRows().Contains(levelId)) continue;
        _slots.push_back(AddEntry(*slotTemplate, levelId).Get<ScenePreviewSlot>());
        _slots.back()->Init(levelId);
    }
}

Routine ScenePreviewPopup::ShowMiniatures() {
    Routine loading = M::MM()->LoadLevelMiniaturesCoroutine([this](const ScenePreviewSlot::Miniatures& miniatures) {
        for (ScenePreviewSlot* slot : _slots) slot->UpdateState(miniatures);
    });
    co_await loading;
    ShowEntries();
}
