#include "minigames/kinds/qte/MinigameQTE.h"

#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Slider.h"
#include "presentation/audio/SoundMarkers.h"
#include "ui/widgets/Skinable.h"
#include "world/actors/Actor.h"

template class Registered<MinigameQTE>;

namespace {

constexpr float SEGMENTS_A_PRESS = .7f;
constexpr float SECONDS_UNTIL_FINISH = .5f;

}  // namespace

void MinigameQTE::Describe(Class<MinigameQTE>& table) {
    table.Base<StoryMinigame>();
    table.Field<&MinigameQTE::progressBar>();
    table.Field<&MinigameQTE::buttons>();
    table.Field<&MinigameQTE::buttonHints>();
    table.Field<&MinigameQTE::sequences>();
    table.Field<&MinigameQTE::rightButtonSkin>();
    table.Field<&MinigameQTE::wrongButtonSkin>();
    table.Field<&MinigameQTE::secondsToCompleteFall>();
    table.Field<&MinigameQTE::minimalValue>();
    table.Field<&MinigameQTE::maximumAnimationSpeed>();
}

void MinigameQTE::Prepare(const MinigameSetup& setup) {
    _actors.clear();
    for (const Object* person : setup.actors)
        if (Actor* const actor = person ? person->Get<Actor>() : nullptr) _actors.emplace_back(actor);
    _animName = setup.animationName;
    for (Image* hint : buttonHints)
        if (hint) hint->SetEnabled(false);
    StoryMinigame::Prepare(setup);
}

void MinigameQTE::OnStart() {
    progressBar->SetValue(minimalValue);
    _complete = false;
    Minigame::OnStart();
    if (_currentSequenceIx < sequences.size()) _currentSequence = sequences[_currentSequenceIx];
    _currentSegmentIx = 0;
    UpdateButtons();
    if (_animName.empty()) return;
    for (Actor* actor : _actors) actor->PlayAnimation(_animName);
}

void MinigameQTE::UpdateButtons() {
    for (size_t digit = 0; digit < buttons.size(); ++digit) {
        if (!buttons[digit]) continue;
        Root::SkinableButton& button = *buttons[digit];
        const char name = static_cast<char>('0' + digit);
        button.object->SetActive(_currentSequence.find(name) != std::string::npos);
        button.onClick.Clear();
        const bool isDue = _currentSequence.at(_currentSegmentIx) == name;
        if (isDue) button.onClick.Subscribe(this, &MinigameQTE::PressRightButton);
        button.SetSkinType(isDue ? rightButtonSkin : wrongButtonSkin);
        if (auto* const animator = button.object->Get<Animator>())
            animator->SetTrigger(isDue ? "BecomeActive" : "BecomeInactive");
    }
}

void MinigameQTE::PressRightButton() {
    if (_complete) return;
    if (const auto* pull = object->Get<SoundSource>()) PlayMinigameSound(*pull);
    UpdateProgress((1 - minimalValue) * SEGMENTS_A_PRESS / _currentSequence.size());
}

void MinigameQTE::OnUpdate(float deltaTime) {
    Minigame::OnUpdate(deltaTime);
    UpdateProgress(-Time::Delta() / secondsToCompleteFall);
}

void MinigameQTE::UpdateProgress(float change) {
    if (_complete || !IsActive()) return;
    const float value = std::max(progressBar->GetValue() + change, minimalValue);
    progressBar->SetValue(value);
    const int segment = SegmentOf(value);
    if (segment >= std::ssize(_currentSequence)) return Complete();
    if (segment > _currentSegmentIx) {
        _currentSegmentIx = segment;
        UpdateButtons();
    }
    if (_animName.empty()) return;
    for (Actor* actor : _actors)
        if (actor) actor->SetCurrentAnimationTimescale(Lerp(1.f, maximumAnimationSpeed, value));
}

// Rounding must not leave the bar a hair below a segment that it has reached, or below its end.
int MinigameQTE::SegmentOf(float value) const {
    const float share = (value - minimalValue) / (1 - minimalValue);
    return static_cast<int>(share * _currentSequence.size() + 1e-4f);
}

void MinigameQTE::Complete() {
    _complete = true;
    ++_currentSequenceIx;
    PlayMinigameSound(MinigameSoundMarker::objectComplete);
    StartRoutine(FinishAfter(SECONDS_UNTIL_FINISH));
}
