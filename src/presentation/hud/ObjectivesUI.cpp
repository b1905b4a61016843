#include "presentation/hud/ObjectivesUI.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/hud/Slide.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinableManager.h"

template class Registered<ObjectivesUI>;

void ObjectivesUI::Describe(Class<ObjectivesUI>& table) {
    table.Field<&ObjectivesUI::autocloseDelay>();
    table.Field<&ObjectivesUI::body>();
    table.Field<&ObjectivesUI::progressText>();
    table.Field<&ObjectivesUI::progressBar>();
    table.Field<&ObjectivesUI::iconBackgroundProgress>();
    table.Field<&ObjectivesUI::iconObjective>();
    table.Field<&ObjectivesUI::iconSuccess>();
    table.Field<&ObjectivesUI::progressTextContainer>();
    table.Field<&ObjectivesUI::iconBackgroundNoProgress>();
    table.Field<&ObjectivesUI::iconFail>();
    table.Field<&ObjectivesUI::descriptionFrame>();
    table.Field<&ObjectivesUI::progressBarCounterFrames>();
    table.Field<&ObjectivesUI::levelModifierButton>();
    table.Field<&ObjectivesUI::objectsToActivateOnSwitch>();
    table.Field<&ObjectivesUI::animator>();
    table.Field<&ObjectivesUI::canvasGroup>();
    table.Operation("Toggle", &ObjectivesUI::Toggle);
    table.Operation("HideObjective", &ObjectivesUI::HideObjective);
    table.Operation("Hide", &ObjectivesUI::Hide);
}

void ObjectivesUI::OnCreated() { M::EM()->LanguageChanged.Subscribe(this, &ObjectivesUI::ShowDescription); }

void ObjectivesUI::Init(SideObjective* objective, bool, bool showProgressBar) {
    Hide();
    for (const Ref<Object>& switched : objectsToActivateOnSwitch) switched->SetActive(false);
    _objective = objective;
    initialized = true;
    if (!objective) return;

    ShowTask(showProgressBar);
    iconObjective->overrideSprite = objective->icon;
    if (showProgressBar) HandleProgressFrame(objective->goal);
    SetProgress();
    ShowObjectives();
    ShowDescription();
    Needed(object->Get<Slide>()).In([this] { Open(true); });
}

void ObjectivesUI::ShowBriefing(const std::string& text, std::optional<int> segments) {
    ShowTask(segments.has_value());
    if (segments) HandleProgressFrame(*segments);
    progressTextContainer->SetActive(false);  // a script counts nothing
    SetProgress(0);
    body->SetText(text);
    Open(true);
}

void ObjectivesUI::ShowTask(bool withBar) {
    progressBar->object->SetActive(withBar);
    iconBackgroundProgress->object->SetActive(withBar);
    iconBackgroundNoProgress->SetActive(!withBar);
    progressTextContainer->SetActive(false);
    descriptionFrame->SetActive(true);
    iconObjective->object->SetActive(true);
    iconSuccess->object->SetActive(false);
    iconFail->SetActive(false);
}

void ObjectivesUI::ShowDescription() {
    if (_objective) body->SetText(_objective->GetObjectiveDescription());
}

void ObjectivesUI::ShowObjectives() {
    object->SetActive(true);
    animator->ResetTrigger("hide");
    animator->SetTrigger("show");
}

void ObjectivesUI::Open(bool allowAutoclose) {
    if (_objective && _objective->IsComplete()) return;
    ShowObjectives();
    _secondsToClose = allowAutoclose ? std::optional(autocloseDelay) : std::nullopt;
    isOpen = true;
    animator->SetFlag("open", true);
    if (C::IF_ENABLE_FREE_TO_PLAY && !std::exchange(_objectiveTutorialShown, true)) M::EM()->OnObjectiveOpen();
}

void ObjectivesUI::Close() {
    isOpen = false;
    animator->SetFlag("open", false);
}

void ObjectivesUI::Toggle() {
    if (isOpen) {
        Close();
    } else {
        Open(true);
    }
    M::AM()->OnPlayUISoundDelegate(UISoundMarker::sideObjectivePopupToggle, M::AM()->object);
}

void ObjectivesUI::OnFrame() {
    if (!isOpen || !_secondsToClose) return;
    *_secondsToClose -= Time::Delta();
    if (*_secondsToClose <= 0) Close();
}

void ObjectivesUI::SetProgress() {
    if (!_objective) return;
    const int count = _objective->Count(), goal = _objective->goal;
    progressText->SetText(std::to_string(count) + "/" + std::to_string(goal));
    SetProgress(goal > 0 ? static_cast<float>(count) / goal : 0);
    if (count > 0) Tweens::PunchScale(iconObjective->object, {.6f, .6f});
}

void ObjectivesUI::SetProgress(float fraction) { progressBar->fillAmount = Clamp01(fraction); }

void ObjectivesUI::HandleProgressFrame(int segments) {
    const SkinableManager& skins = *M::UI()->skinableManager;
    const auto* const skinned = skins.GetAnimationFrames(Root::AnimationSkinType::objectivesProgressFrames);
    const auto& frames = skinned && !skinned->empty() ? *skinned : progressBarCounterFrames;
    const auto frame = [&](int index) { return index >= 0 && index < std::ssize(frames) ? frames[index] : nullptr; };

    const bool hasOwnFrame = frame(segments) != nullptr;
    iconBackgroundProgress->color = skins.GetColor(Root::ImageSkinType::ObjectiveCounterPlateIn);
    iconBackgroundProgress->sprite = frame(hasOwnFrame ? segments : 1);
    progressTextContainer->SetActive(!hasOwnFrame);
    if (!iconBackgroundProgress->sprite)
        DebugManager::PromptWarning("Objectives UI or skin for objectivesProgressFrames must contain element 1");
}

void ObjectivesUI::SetCompleted(bool success) {
    Close();
    ShowTask(false);
    descriptionFrame->SetActive(false);
    iconObjective->object->SetActive(false);
    iconFail->SetActive(!success);
    iconSuccess->object->SetActive(success);
    if (const MinigameTimeManagement* gameplay = M::LM()->MainGameplay())
        iconSuccess->sprite = M::UI()->GetDifficultyDiamondSprite(gameplay->currentDifficulty, false);
    animator->SetTrigger(success ? "SuccessAnimation" : "FailedAnimation");
}

void ObjectivesUI::HideObjective() {
    _objective = nullptr;
    if (!object->IsActiveSelf()) return;
    animator->ResetTrigger("show");
    animator->SetTrigger("hide");
}

void ObjectivesUI::Hide() {
    object->SetActive(false);
    if (levelModifierButton) levelModifierButton->object->SetActive(false);
    initialized = false;
}

bool ObjectivesUI::IsFullyShown() const { return IsActiveAndEnabled() && canvasGroup->alpha == 1; }
