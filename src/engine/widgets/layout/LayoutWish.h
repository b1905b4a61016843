#pragma once

#include <optional>

#include "engine/widgets/layout/Layout.h"

// What an object asks of the layout above it and of its own content fit. What is not set stays as its content wants.
class LayoutWish : public Component {
public:
    void Amend(SizeWish& wish, int axis) const;

    bool ignored = false;  // the layout leaves it where it is
    std::optional<float> leastWidth, leastHeight;
    std::optional<float> width, height;          // preferred
    std::optional<float> mostWidth, mostHeight;  // it prefers no more than this
    std::optional<float> flexibleWidth, flexibleHeight;

    static void Describe(Class<LayoutWish>& table);
};
