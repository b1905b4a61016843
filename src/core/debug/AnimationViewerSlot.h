#pragma once

#include <string>

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"

class Button;
class Skeleton;
class Text;
struct Rig;

// One animation in the viewer, looping also while the game is paused.
class AnimationViewerSlot : public Component {
public:
    void SetAnimation(Asset<Rig> rig, const std::string& animation);
    void CopyAnimationNameToClipboard();

    Ref<Skeleton> skeletonGraphic;  // on a child of the rectangle that it may fill
    Ref<Text> animationName;
    Ref<Button> copyButton;

    static void Describe(Class<AnimationViewerSlot>& table);

protected:
    void OnCreated() override;

private:
    void CalculateAnimationViewport();
};
