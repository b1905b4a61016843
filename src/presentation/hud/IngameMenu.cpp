#include "presentation/hud/IngameMenu.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "meta/shop/BoostersPopup.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/BoosterObject.h"
#include "presentation/hud/Clock.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/hud/Slide.h"
#include "presentation/popups/Banners.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"

template class Registered<IngameMenu>;

namespace {

std::string CurrentLevelType() { return M::LM()->levelData ? M::LM()->levelData->type : ""; }

Slide& SlideOf(const Component& panel) { return Needed(panel.object->Get<Slide>()); }

// Whether it answers its controller button without having the focus.
void SetAnswersUnfocused(const Button& button, bool answers) {
    Needed(button.object->Get<SelectableObject>()).dontRequireSelect = answers;
}

}  // namespace

void IngameMenu::Describe(Class<IngameMenu>& table) {
    table.Base<Menu>();
    table.Field<&IngameMenu::hudHorizontal>();
    table.Field<&IngameMenu::hudVertical>();
    table.Field<&IngameMenu::objectives>();
    table.Field<&IngameMenu::ingameBriefing>();
    table.Field<&IngameMenu::boosterObject>();
    table.Field<&IngameMenu::skipButton>();
    table.Field<&IngameMenu::menuButton>();
    table.Field<&IngameMenu::dayEndPopup>();
    table.Field<&IngameMenu::lastCustomerPopup>();
    table.Field<&IngameMenu::minigameFinishPopup>();
    table.Field<&IngameMenu::starReachedPopup>();
    table.Field<&IngameMenu::objectsToActivateOnSwitch>();
    table.Field<&IngameMenu::creditsParent>();
    table.Operation("OpenSettings", [](IngameMenu&) { M::UI()->settingsPopup->Open(); });
    table.Operation("Skip", &IngameMenu::Skip);
}

// Nobody can mean a button that the curtain hides, and the second half of a double click would pass over the puzzle
// that comes next, or over the scene that begins.
void IngameMenu::Skip() {
    const TextureImage& curtain = *M::UI()->curtain;
    const bool isHidden = curtain.object->IsActiveInHierarchy() && curtain.color.a == 1;
    if (isHidden) _deafUntil = Time::RealNow() + DoublePress::SECONDS;
    if (Time::RealNow() < _deafUntil || _skip.IsSecond()) return;
    M::LM()->SkipCurrentTimeline(true, false);
}

void IngameMenu::OnCreated() {
    for (const Ref<Object>& switched : objectsToActivateOnSwitch) switched->SetActive(false);
}

void IngameMenu::Init() {
    currentHUD = hudHorizontal;
    SetVisibleHUD(false);
    for (const Ref<HUD>& hud : {hudHorizontal, hudVertical}) hud->Init();
    Menu::Init();

    M::UI()->summaryPopup->Close(true);
    if (C::IF_ENABLE_FREE_TO_PLAY) M::UI()->summaryPopupML->Close(true);
    for (const Ref<ObjectivesUI>& panel : {objectives, ingameBriefing}) panel->Init(nullptr);
    for (Popup* banner :
         std::initializer_list<Popup*>{dayEndPopup, lastCustomerPopup, starReachedPopup, minigameFinishPopup})
        if (banner) banner->Init();
    for (const Ref<Button>& button : {skipButton, menuButton}) button->object->SetActive(false);
    creditsParent->DestroyChildren();

    _initialized = true;
    RefreshBooster();
    HideBooster();
}

void IngameMenu::Disable(std::function<void()> onFinish) {
    SetVisibleHUD(false);
    ingameBriefing->Hide();
    Menu::Disable(std::move(onFinish));
}

void IngameMenu::StartLevelCutscene(bool instant, bool showCutsceneUI, bool resetCamera) {
    SetAnswersUnfocused(*skipButton, true);
    StartCutscene(instant, resetCamera);
    for (const Ref<Button>& button : {skipButton, menuButton}) button->object->SetActive(showCutsceneUI);
    objectives->Hide();
    M::IN()->SetView(this);
    HideBooster();
}

void IngameMenu::StartGameCutscene(bool instant) {
    SetAnswersUnfocused(*skipButton, true);
    StartCutscene(instant, true);
    skipButton->object->SetActive(true);
    menuButton->object->SetActive(false);
    HideBooster();
}

void IngameMenu::StartMysteryLocation(bool instant) {
    StartCutscene(instant, true);
    for (const Ref<Button>& button : {skipButton, menuButton}) button->object->SetActive(true);
}

void IngameMenu::StartCutscene(bool instant, bool resetCamera) {
    if (_hudVisible) currentHUD->Leave();
    const auto hideDisplay = [this] {
        SetVisibleHUD(false);
        SetVisibleObjective(false);
    };
    M::CM()->InitCutsceneCalculation(instant, hideDisplay, resetCamera);
}

// A HUD that is shown afresh reads the gameplay afresh.
void IngameMenu::StartGameplay(bool instant) {
    SetAnswersUnfocused(*skipButton, false);
    SetVisibleHUD(false);
    M::CM()->InitIngameCalculation(instant);
    SetVisibleHUD(true);
    for (const Ref<Button>& button : {skipButton, menuButton}) button->object->SetActive(false);
    ShowBooster();
    M::EM()->OnGamePlayStarted(M::LM()->levelId);
}

void IngameMenu::SetVisibleHUD(bool visible) {
    _hudVisible = visible;
    for (const Ref<HUD>& hud : {hudHorizontal, hudVertical}) hud->object->SetActive(visible && hud == currentHUD);
}

void IngameMenu::SetVisibleObjective(bool visible) { objectives->object->SetActive(visible); }

void IngameMenu::SetCurrentHUD(HUD* hud) {
    if (currentHUD && currentHUD->clock && hud->clock) hud->clock->TakeOver(*currentHUD->clock);
    currentHUD = hud;
    SetVisibleHUD(_hudVisible);
}

void IngameMenu::ResizeHUDs(Vec2 additionalSize) {
    hudVertical->Grow({additionalSize.x, 0});
    hudHorizontal->Grow({0, additionalSize.y});
}

void IngameMenu::SetObjectivesUIOffset(Vec2 offset) { SlideOf(*objectives).SetOffset(offset); }

void IngameMenu::SetObjectivesCutsceneUIOffset(Vec2 offset) { SlideOf(*ingameBriefing).SetOffset(offset); }

void IngameMenu::SetBoosterUIOffset(Vec2 offset) { SlideOf(*boosterObject).SetOffset(offset); }

Vec2 IngameMenu::GetHudVerticalSizeForScale() const { return hudVertical->object->Size(); }

float IngameMenu::GetHorrizontalHeight() const {
    const Object& strip = *hudHorizontal->object;
    return strip.ToWorld({0, strip.LocalRect().max.y - 2, 0}).y;
}

void IngameMenu::RefreshBooster() {
    if (const BoosterData* booster = M::BoosterManager()->currentBooster)
        return boosterObject->Init(booster->id, [this] { boosterObject->Activate(); }, {.animated = true});
    boosterObject->Init("", [this] { ChooseBooster(); }, {.plus = true, .animated = true});
    boosterObject->SetIcon(M::UI()->GameSkin()->boosterShopGameplayIcon);
}

void IngameMenu::ChooseBooster() {
    const auto take = [this](const std::string& boosterId) {
        M::BoosterManager()->SetBooster(boosterId);
        RefreshBooster();
    };
    M::UI()->boostersPopup->Open(CurrentLevelType(), take, "ui_ok");
}

void IngameMenu::ShowBooster() {
    if (!C::IF_ENABLE_FREE_TO_PLAY || !M::PP()->AnyBoosterUnlocked(CurrentLevelType())) return;
    // Before a minigame's frame where it solves the puzzle, and behind the dim where it helps with the guests.
    Object& button = *boosterObject->object;
    CurrentLevelType() == C::MYSTERY_LOCATION_TAG ? button.SetAsLastSibling() : button.SetAsFirstSibling();
    boosterObject->Show();
    SlideOf(*boosterObject).In();
}

void IngameMenu::HideBooster() { boosterObject->Hide(); }

// In a mystery a booster solves a puzzle, and would be lost on a letter and wherever there is nothing left to solve.
void IngameMenu::OnMinigameStart(const Minigame& minigame) {
    RefreshBooster();
    if (CurrentLevelType() == C::MYSTERY_LOCATION_TAG && !minigame.closeOnClick) ShowBooster();
}

// One that opens within a search leaves that to be solved.
void IngameMenu::OnMinigameSolved(const Minigame& minigame) {
    if (CurrentLevelType() == C::MYSTERY_LOCATION_TAG && M::LM()->currGameplay == &minigame) HideBooster();
}

void IngameMenu::OnMinigameFinish() {
    if (CurrentLevelType() == C::MYSTERY_LOCATION_TAG && M::LM()->IsMainGameplayCurrent()) HideBooster();
}
