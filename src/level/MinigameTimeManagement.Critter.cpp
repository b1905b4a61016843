#include "level/MinigameTimeManagement.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/level/CritterSheet.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/Scenes.h"
#include "level/Critter.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "presentation/hud/HUD.h"
#include "ui/UIManager.h"

void MinigameTimeManagement::CritterInit() {
    _critters.clear();
    _currentCritter = nullptr;
    _critterTimer = 0;
    for (Critter* critter : Scenes::FindAll<Critter>()) {
        _critters.push_back(critter);
        critter->Init();
    }
    const CritterSheet* const sheet = M::MM()->critterSheet.get();
    CritterSetup(sheet && HasCritter() ? sheet->Enabled().Keys() : std::vector<std::string>(), false, false);
}

void MinigameTimeManagement::CritterSetup(const std::vector<std::string>& names, bool instantShow, bool dontHide) {
    _instantShow = instantShow;
    _dontHide = dontHide;
    enabledCritters.clear();
    for (Critter* critter : _critters)
        if (critter && std::ranges::count(names, critter->object->name)) enabledCritters.push_back(critter);
    PickCritter();
}

void MinigameTimeManagement::SetCritterShowBlocker() {
    PickCritter();
    if (!enabledCritters.empty() && _currentCritter) _currentCritter->showBlocked = true;
}

// One that is out when its turn ends would stay out for good.
void MinigameTimeManagement::PickCritter() {
    if (enabledCritters.empty()) return;
    const Ref<Critter> next = Random::Pick(enabledCritters);
    if (next != _currentCritter) HideCritter(true);
    _currentCritter = next;
}

void MinigameTimeManagement::HideCritter(bool animate) {
    if (_currentCritter && _currentCritter->visible) _currentCritter->Show(false, animate, false);
}

void MinigameTimeManagement::CritterUpdate() {
    if (critterFound || !_currentCritter) return;
    _critterTimer += Time::Delta();
    if (_currentCritter->visible) {
        if (_dontHide || _critterTimer < M::BM()->critterShowTime) return;
        _critterTimer = 0;
        HideCritter(true);
        PickCritter();
    } else if (_instantShow || _critterTimer >= M::BM()->critterHideTime) {
        _critterTimer = 0;
        _currentCritter->Show(true, true, std::exchange(_instantShow, false));
    }
}

// A forced completion needs no critter to find.
void MinigameTimeManagement::OnCritterClicked() {
    if (critterFound || !HasCritter()) return;
    const bool isForced = M::DM() && M::DM()->ForceCompleted();
    if (!_currentCritter && !isForced) {
        return DebugManager::LogError(
            "Levels sheet (MainSheet) have declared critter for this level, but critter is null. Is critter for this "
            "level enabled in Critter sheet (location gameplay sheet)? Does such object exist?");
    }
    critterFound = true;
    HideCritter(true);
    if (!isForced)
        EarnBonus(BonusType::Critter, "Critter Found", static_cast<int>(M::BM()->critterBonus), 1,
                  _currentCritter->object);

    const auto announce = [level = M::LM()->levelId] { M::EM()->OnCritterFound(level); };
    const HUD* const hud = LevelDisplay::Hud();
    if (!hud || !_currentCritter) return announce();
    LevelDisplay::Fly({.from = _currentCritter->object->Position(),
                       .to = hud->GetCritterPosition(),
                       .sprite = M::UI()->GetDifficultyCritterSprite(currentDifficulty, false),
                       .onArrival = announce});
}
