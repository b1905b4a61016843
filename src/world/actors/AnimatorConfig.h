#pragma once

#include <map>

#include "engine/scene/Component.h"

namespace Root {
enum class AnimatorSkinType;
}

// Which animator controller belongs to which skin.
class AnimatorConfig : public Component {
public:
    struct AnimatorSettings {
        Root::AnimatorSkinType animatorSkinType{};
        std::string resourcePath;

        static void Describe(Class<AnimatorSettings>& table);
    };

    void Init();

    std::vector<AnimatorSettings> animatorSettings;  // of two for one skin the first counts
    std::map<Root::AnimatorSkinType, std::string> animatorSkins;

    static void Describe(Class<AnimatorConfig>& table);
};
