#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Image;
class Sprite;
struct PlayerReward;
namespace Root {
class Text;
}

// A day's tile among the daily rewards.
class RewardObject : public Component {
public:
    void Init(std::string day, const std::vector<PlayerReward>& rewards);

    void PlayAnimation(std::string_view trigger);
    void PlayAnimation();                     // the button goes out
    void RewardCheck(Asset<Sprite> mark);     // taken: the mark takes the place of what it holds
    void OverrideSprite(Asset<Sprite> mark);  // the same, to be watched

    Ref<Button> button;
    Ref<Root::Text> text, amount;
    Ref<Image> image;
    Ref<Animator> animator;
    Asset<Sprite> parcel;  // stands for several things

    static void Describe(Class<RewardObject>& table);
};
