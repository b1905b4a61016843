#pragma once

#include "map/journal/SceneListPopup.h"

class ScenePreviewSlot;

// The gallery: a miniature of every scene in a row that scrolls, behind a curtain until the scene has been seen.
class ScenePreviewPopup : public SceneListPopup {
public:
    using Popup::Close;
    void Open() override;
    void Close() override;
    void OnPopupClosed() override;

    void ScrollLeft() { SetScrollRectVelocity(scrollSpeed); }
    void ScrollRight() { SetScrollRectVelocity(-scrollSpeed); }
    void SetScrollRectVelocity(float velocity);
    ScenePreviewSlot* GetSlotByLevel(std::string_view levelId) const;  // may be none

    Ref<Object> slotTemplate;  // with a `ScenePreviewSlot`
    float scrollSpeed = 2000;

    static void Describe(Class<ScenePreviewPopup>& table);

private:
    Routine ShowMiniatures();

    std::vector<Ref<ScenePreviewSlot>> _slots;  // made at the first opening
    RoutineHandle _opening;
};
