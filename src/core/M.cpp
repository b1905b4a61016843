/*
 * Gives the rest of the game access to its managers through plain functions. Those that live in
 * scenes are looked up by type and remembered in a reference per type, which is filled again when
 * it is found empty. The player profile and the actor state manager are instead created here on
 * first request, owned here, and handed out as raw pointers that hold until `Reset`.
 */
#include "core/M.h"

#include "core/EventManager.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/debug/DebugManager.h"
#include "core/debug/MaterialManager.h"
#include "core/delivery/DownloadManager.h"
#include "core/delivery/ODR.h"
#include "core/delivery/StreamingAssetsManager.h"
#include "data/balance/BalanceManager.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/scene/Scenes.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialManager.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/hints/HintManager.h"
#include "level/themes/ThemeManager.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardManager.h"
#include "minigames/MinigameManager.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/feedback/VFXManager.h"
#include "ui/UIManager.h"
#include "world/actors/ActorStateManager.h"
#include "world/orders/OrderManager.h"

namespace {

// A variable template: each manager type gets a reference of its own, empty at first.
template <class T>
Ref<T> cached;

template <class T>
Ref<T> Service() {
    // A failed search stores an empty reference, so each call for an absent manager searches the
    // scenes again. Callers that may run before a manager exists, or after it is gone, must test
    // the result.
    if (!cached<T>) cached<T> = Scenes::Find<T>();
    return cached<T>;
}

std::unique_ptr<PlayerProfile> profile;
std::unique_ptr<ActorStateManager> actorStateManager;

}  // namespace

Ref<MainManager> M::MM() { return Service<MainManager>(); }
Ref<EventManager> M::EM() { return Service<EventManager>(); }
Ref<ConfigManager> M::CFG() { return Service<ConfigManager>(); }
Ref<DebugManager> M::DM() { return Service<DebugManager>(); }
Ref<DownloadManager> M::DWM() { return Service<DownloadManager>(); }
// The leading `::` is needed here and in the similar lines below: inside a function of `M`, the
// bare name would find the function and not the class.
Ref<ODR> M::ODR() { return Service<::ODR>(); }
Ref<StreamingAssetsManager> M::StreamingAssetsManager() { return Service<::StreamingAssetsManager>(); }
Ref<MaterialManager> M::MAT() { return Service<MaterialManager>(); }
Ref<BalanceManager> M::BM() { return Service<BalanceManager>(); }
Ref<LangManager> M::LANG() { return Service<LangManager>(); }
Ref<LanguageManager> M::LGM() { return Service<LanguageManager>(); }
Ref<UIManager> M::UI() { return Service<UIManager>(); }
Ref<InputManager> M::IN() { return Service<InputManager>(); }
Ref<TutorialManager> M::TutorialManager() { return Service<::TutorialManager>(); }
Ref<CameraManager> M::CM() { return Service<CameraManager>(); }
Ref<AudioManager> M::AM() { return Service<AudioManager>(); }
Ref<VFXManager> M::VFX() { return Service<VFXManager>(); }
Ref<LevelManager> M::LM() { return Service<LevelManager>(); }
Ref<OrderManager> M::OM() { return Service<OrderManager>(); }
Ref<HintManager> M::HM() { return Service<HintManager>(); }
Ref<ThemeManager> M::TM() { return Service<ThemeManager>(); }
Ref<BoosterManager> M::BoosterManager() { return Service<::BoosterManager>(); }
Ref<MinigameManager> M::MGM() { return Service<MinigameManager>(); }
Ref<PurchaseManager> M::PurchaseManager() { return Service<::PurchaseManager>(); }
Ref<RewardManager> M::RewardManager() { return Service<::RewardManager>(); }
Ref<DailyTasksManager> M::DailyTasksManager() { return Service<::DailyTasksManager>(); }
Ref<TimeManager> M::TimeManager() { return Service<::TimeManager>(); }

PlayerProfile* M::PP() {
    if (profile) return profile.get();
    // Kept before its slot is selected, because those who hear of the selection ask for it again.
    profile = std::make_unique<PlayerProfile>();
    profile->SelectStoredSlot();
    return profile.get();
}

// Asks without creating, unlike `PP`. It is already true while the stored slot is being selected.
bool M::HasProfile() { return profile != nullptr; }

ActorStateManager* M::ActorStateManager() {
    if (actorStateManager) return actorStateManager.get();
    actorStateManager = std::make_unique<::ActorStateManager>();
    // Runs after the pointer is stored, so a request made from within `Init` gets this same object
    // and doesn't create another.
    actorStateManager->Init();
    return actorStateManager.get();
}

// Pointers handed out earlier are invalid after this, and the next request makes a new object.
// `reset` empties the pointer before it destroys the object, so `HasProfile` is already false
// while the profile's destructor runs. The scene managers' references are left as they are.
void M::Reset() {
    profile.reset();
    actorStateManager.reset();
}
