/*
 * Turns a request to reveal an element into a sideways push of the gallery, choosing only the
 * direction, not an exact end position.
 */
#include "map/journal/ScenePreviewRectScroller.h"

#include "engine/data/Class.h"
#include "map/journal/ScenePreviewPopup.h"

template class Registered<ScenePreviewRectScroller>;

void ScenePreviewRectScroller::Describe(Class<ScenePreviewRectScroller>& table) { table.Base<IRectScroller>(); }

void ScenePreviewRectScroller::ScrollToObject(const Object& element) {
    ScenePreviewPopup& gallery = Needed(object->Get<ScenePreviewPopup>());
    // An element at the very centre counts as left.
    const bool isFurtherRight = element.WorldBounds().Center().x > containerRect->WorldBounds().Center().x;
    isFurtherRight ? gallery.ScrollRight() : gallery.ScrollLeft();
}
