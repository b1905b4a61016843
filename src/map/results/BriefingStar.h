#pragma once

#include <string>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
namespace Root {
class Text;
}

// A star on the briefing, or one of the marks that stand beside the stars.
class BriefingStar : public Component {
public:
    struct Look {
        Asset<Sprite> won = {};  // none: it shows its empty place
        bool locked = false;
        bool isGoal = false;  // it is what this round is played for
    };

    void Show(Look look);
    void SetCaption(std::string keyOrText);

    Ref<Image> icon;
    Ref<Object> lockIcon, goalPanel;
    Ref<Root::Text> caption;

    static void Describe(Class<BriefingStar>& table);
};
