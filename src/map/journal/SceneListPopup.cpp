/*
 * Remembers on closing which scene the player left to watch, and scrolls back to it when the
 * entries are shown again.
 */
#include "map/journal/SceneListPopup.h"

#include "core/Extensions.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/widgets/controls/ScrollView.h"
#include "input/SelectableObject.h"
#include "ui/UIManager.h"

void SceneListPopup::Init() {
    Popup::Init();
    ScrollRectPopup::Init();
}

void SceneListPopup::Close() {
    // Only a popup that is being preserved remembers the level; any other closing clears it, so
    // the list starts afresh.
    _levelLeftFor = M::UI()->preservedPopup == this ? M::MM()->LevelID() : "";
    Popup::Close();
}

Object& SceneListPopup::AddEntry(const Object& pattern, std::string levelId) {
    Object& entry = *pattern.Copy(scrollRect->content);
    entry.name = std::move(levelId);
    return entry;
}

void SceneListPopup::ShowEntries() {
    ScrollView& list = *scrollRect;
    list.StopMoving();
    ResetScrollRect();
    // Finds the entry by the name AddEntry gave it. The exchange empties the memory, so the return
    // happens once.
    Object* const watched = _levelLeftFor.empty() ? nullptr : list.content->Child(std::exchange(_levelLeftFor, ""));
    if (watched && list.horizontal) list.SetNormalizedX(Extensions::ScrollToHorizontalCeneter(list, *watched));
    if (watched && list.vertical) list.SetNormalizedY(Extensions::ScrollToVerticalCeneter(list, *watched));

    OverrideStartSlot((watched ? watched : list.content.Get())->FindBelow<SelectableObject>());
}
