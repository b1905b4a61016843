#pragma once

#include "engine/scene/Component.h"

class AchievementsConfig;
class AnimatorConfig;
class BalanceConfig;
class CameraConfig;
class ClipSet;
class IPublishingManager;
class LanguageConfig;
class MainConfig;
class PlatformImageGetter;
class ServicesConfig;
class StoryAchievementsConfig;
class ThemeConfig;
class UIConfig;
class UITutorialConfig;

// The way to the components of the configuration scene. One that the scene lacks reads as nothing.
class ConfigManager : public Component {
public:
    // Finds them, and initialises those that need it.
    void Init();

    Ref<MainConfig> mainConfig;
    Ref<IPublishingManager> publishingManager;
    Ref<LanguageConfig> languageConfig;
    Ref<AchievementsConfig> achievementConfig;
    Ref<ClipSet> animationSoundConfig;
    Ref<UIConfig> uiConfig;
    Ref<StoryAchievementsConfig> storyAchievementsConfig;
    Ref<CameraConfig> cameraConfig;
    Ref<AnimatorConfig> animatorConfig;
    Ref<ThemeConfig> themeConfig;
    Ref<UITutorialConfig> uiTutorialConfig;
    Ref<PlatformImageGetter> platformImageGetter;
    Ref<BalanceConfig> balanceConfig;
    Ref<ServicesConfig> servicesConfig;

protected:
    void OnFirstFrame() override;
};
