#pragma once

#include "core/ContentType.h"
#include "engine/scene/Component.h"

class Animator;

// What lies behind the menu of a content. It must be active when its scene loads: it then tells the hub that it is
// there, and waits unseen until its content is shown.
class MenuBackground : public Component {
public:
    virtual void Init(ContentType sourceContent);  // at every showing

    ContentType contentType = ContentType::None;
    Ref<Animator> transitionAnimator;  // of the way from the main menu to the map; may be none

    static void Describe(Class<MenuBackground>& table);

protected:
    void OnFirstFrame() override;
};
