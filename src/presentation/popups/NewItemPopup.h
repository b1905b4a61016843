#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Root {
class Text;
}

// The badge over something new in the world. It goes when its animation has ended.
class NewItemPopup : public Component {
public:
    // A copy of the hub's template above the thing, under the thing's parent.
    static void ShowAbove(const Object& thing, const std::string& textKey, float height = .65f);  // in units

    void OnShowAnimationEnd();

    Ref<Root::Text> text;

    static void Describe(Class<NewItemPopup>& table);
};
