#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

namespace Root {
class Text;
}

// A panel with a message, which lies inactive over a screen until it is called for.
class TutorialDynamicObject : public Component {
public:
    void Show(const std::string& textKey);
    void Hide();

    std::function<void()> onNextHide;  // called once

    Ref<Root::Text> text;

    static void Describe(Class<TutorialDynamicObject>& table);
};
