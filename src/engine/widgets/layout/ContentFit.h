#pragma once

#include "engine/widgets/Widget.h"

// Gives its object the size that its text, picture or layout prefers. It grows away from the pivot.
class ContentFit : public Widget {
public:
    void Arrange(int axis) override;

    bool width = false, height = false;

    static void Describe(Class<ContentFit>& table);
};
