#pragma once

#include "engine/base/Ref.h"

class ActorStateManager;
class AudioManager;
class BalanceManager;
class BoosterManager;
class CameraManager;
class ConfigManager;
class DailyTasksManager;
class DebugManager;
class DownloadManager;
class EventManager;
class HintManager;
class InputManager;
class LangManager;
class LanguageManager;
class LevelManager;
class MainManager;
class MaterialManager;
class MinigameManager;
class ODR;
class OrderManager;
class PlayerProfile;
class PurchaseManager;
class RewardManager;
class StreamingAssetsManager;
class ThemeManager;
class TimeManager;
class TutorialManager;
class UIManager;
class VFXManager;

// The service hub. Nobody keeps a manager in a field: each is searched in the scenes on first use and kept while it
// lives. One that is not there reads as nothing, and is searched again the next time.
namespace M {

Ref<MainManager> MM();
Ref<EventManager> EM();
Ref<ConfigManager> CFG();  // from the end of the splash screens on
Ref<DebugManager> DM();
Ref<DownloadManager> DWM();
Ref<::ODR> ODR();
Ref<::StreamingAssetsManager> StreamingAssetsManager();
Ref<MaterialManager> MAT();

Ref<BalanceManager> BM();
Ref<LangManager> LANG();
Ref<LanguageManager> LGM();

Ref<UIManager> UI();
Ref<InputManager> IN();
Ref<::TutorialManager> TutorialManager();
Ref<CameraManager> CM();
Ref<AudioManager> AM();
Ref<VFXManager> VFX();

Ref<LevelManager> LM();
Ref<OrderManager> OM();
Ref<HintManager> HM();
Ref<ThemeManager> TM();
Ref<::BoosterManager> BoosterManager();
Ref<MinigameManager> MGM();

Ref<::PurchaseManager> PurchaseManager();
Ref<::RewardManager> RewardManager();
Ref<::DailyTasksManager> DailyTasksManager();
Ref<::TimeManager> TimeManager();

// Made on first use, which must come after the main sheets are read: slots are read against the level list.
PlayerProfile* PP();
bool HasProfile();

::ActorStateManager* ActorStateManager();  // made on first use

// Drops the two objects that the hub made, as the end of the process does.
void Reset();

}  // namespace M
