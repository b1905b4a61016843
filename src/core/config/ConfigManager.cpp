/*
 * Looks up the configuration components among the scenes, keeps a reference to each one found and
 * initialises those that need it. The main configuration goes first, because its initialiser sets
 * the switches in `C` that a later step reads. A component that is not found leaves its reference
 * empty and does not stop the rest.
 */
#include "core/config/ConfigManager.h"

#include "core/C.h"
#include "core/FirstScene.h"
#include "core/M.h"
#include "core/config/IPublishingManager.h"
#include "core/config/MainConfig.h"
#include "core/config/ServicesConfig.h"
#include "data/balance/BalanceConfig.h"
#include "data/language/LanguageConfig.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "input/glyphs/PlatformImageGetter.h"
#include "input/tutorials/UITutorialConfig.h"
#include "level/themes/ThemeConfig.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "presentation/audio/ClipSet.h"
#include "presentation/camera/CameraConfig.h"
#include "ui/UIConfig.h"
#include "world/actors/AnimatorConfig.h"

template class Registered<ConfigManager>;

namespace {

template <class T>
bool Find(Ref<T>& field) {
    field = Scenes::Find<T>();
    return field;
}

template <class T>
void FindAndInit(Ref<T>& field) {
    if (Find(field)) field->Init();
}

}  // namespace

void ConfigManager::Init() {
    FindAndInit(mainConfig);
    if (mainConfig) publishingManager = mainConfig->object->Get<IPublishingManager>();
    Find(languageConfig);
    // The component is found either way; only its initialisation hangs on the switch, which
    // `mainConfig->Init()` has copied from the scene by now.
    if (Find(achievementConfig) && C::IF_ENABLE_ACHIEVEMENTS) achievementConfig->Init();
    FindAndInit(animationSoundConfig);
    // Has to come before the lookup below, which is what fills `uiConfig`.
    if (!Scenes::Find<UIConfig>()) object->Add<UIConfig>();  // every screen asks for its looks; plain ones will do
    FindAndInit(uiConfig);
    FindAndInit(storyAchievementsConfig);
    FindAndInit(cameraConfig);
    FindAndInit(animatorConfig);
    FindAndInit(themeConfig);
    FindAndInit(uiTutorialConfig);
    Find(platformImageGetter);
    Find(balanceConfig);
    Find(servicesConfig);
}

// Opened by itself, the scene starts the game.
void ConfigManager::OnFirstFrame() {
    if (!M::MM()) FirstScene::Load();
}
