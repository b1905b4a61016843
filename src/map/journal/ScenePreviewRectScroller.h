#pragma once

#include "ui/components/IRectScroller.h"

// Gives the gallery a push towards a slot.
class ScenePreviewRectScroller : public IRectScroller {
public:
    void ScrollToObject(const Object& element) override;

    static void Describe(Class<ScenePreviewRectScroller>& table);
};
