#pragma once

#include "engine/scene/Component.h"
#include "ui/skins/SkinTypes.h"

// Gives the animator of its object the controller that the configuration lists for a skin type, once.
class AnimatorSkinSetter : public Component {
public:
    Root::AnimatorSkinType skinType{};

    static void Describe(Class<AnimatorSkinSetter>& table);

protected:
    void OnEnabled() override;

private:
    bool _skinned = false;
};
