/*
 * Builds a map from skin type to resource path out of the listed settings, for lookup by skin.
 */
#include "world/actors/AnimatorConfig.h"

#include "engine/data/Class.h"
#include "ui/skins/SkinTypes.h"

template class Registered<AnimatorConfig>;

void AnimatorConfig::AnimatorSettings::Describe(Class<AnimatorSettings>& table) {
    table.Field<&AnimatorSettings::animatorSkinType>();
    table.Field<&AnimatorSettings::resourcePath>();
}

void AnimatorConfig::Describe(Class<AnimatorConfig>& table) { table.Field<&AnimatorConfig::animatorSettings>(); }

void AnimatorConfig::Init() {
    // Since emplace keeps an entry that exists, old paths would outlast a changed list without
    // this.
    animatorSkins.clear();
    for (const AnimatorSettings& skin : animatorSettings)
        animatorSkins.emplace(skin.animatorSkinType, skin.resourcePath);
}
