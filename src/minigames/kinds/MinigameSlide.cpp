/*
 * Counts slides between the two ends of a slider and wipes stains as the count falls. While a
 * slider is held, each update sets it from the pointer; its arrivals at an end go to `ArriveAt`,
 * which accepts only the end opposite to the last one. `_stainsLeft` splits the list of stains:
 * those before it are still to be wiped, those from it on fade out in `OnUpdate`. When no slides
 * are left, the finish is started.
 */
#include "minigames/kinds/MinigameSlide.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameElementSlider.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameSlide>;

namespace {

constexpr float REACH = 2.4f;  // units above and below the middle
constexpr float SECONDS_TO_FADE = .2f;

}  // namespace

void MinigameSlide::Describe(Class<MinigameSlide>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameSlide::requiredSlides>();
    table.Field<&MinigameSlide::stains>();
    table.Field<&MinigameSlide::cloth>();
}

void MinigameSlide::OnStart() {
    // Null entries go first, since the shares are reckoned from the size of the list and its
    // entries are used unchecked.
    std::erase(stains, nullptr);
    Minigame::OnStart();
    _held = nullptr;
    _slidesLeft = requiredSlides;
    _stainsLeft = stains.size();
    // The near end counts as reached already, so only the far one can be accepted first.
    _previousExtremumIsMax = false;
    for (MinigameElement* element : minigameElements)
        if (auto* const track = dynamic_cast<MinigameElementSlider*>(element))
            track->slider->SetValueSilently(track->slider->min);
    for (Object* stain : stains) Needed(stain->Get<SpriteRenderer>()).color.a = 1;
    UpdateDisplay();
    // With no slides required none could ever be accepted, so the end has to be started from here.
    CheckCounter();
}

void MinigameSlide::OnSliderDown(MinigameElementSlider* slider) {
    _held = slider;
    onClickEvent.Raise(slider->object);
}

void MinigameSlide::OnSliderUp(MinigameElementSlider*) { _held = nullptr; }

// There is no time to run out, so the inherited step is left out.
void MinigameSlide::OnUpdate(float deltaTime) {
    if (_held && _slidesLeft > 0) FollowPointer();
    // Runs on after the last slide, so that the last stains still fade. A frame of .05 seconds
    // takes .25 off the alpha.
    for (Object* wiped : std::span(stains).subspan(_stainsLeft)) {
        float& alpha = Needed(wiped->Get<SpriteRenderer>()).color.a;
        alpha = MoveTowards(alpha, 0, deltaTime / SECONDS_TO_FADE);
    }
}

// The slider spans its own rectangle.
void MinigameSlide::FollowPointer() {
    const Rect track = _held->object->WorldBounds();
    const Vec2 pointer = minigamePopup->PointerPosition();
    _held->slider->SetFraction(InverseLerp(track.min.x, track.max.x, pointer.x));
    // Only the height follows the pointer, within the reach: a pointer at 3.1 puts the cloth at
    // 2.4.
    if (cloth) cloth->SetPosition({cloth->Position().x, std::clamp(pointer.y, -REACH, REACH), cloth->Position().z});
}

void MinigameSlide::OnSliderMaxValue(MinigameElementSlider*) { ArriveAt(true); }
void MinigameSlide::OnSliderMinValue(MinigameElementSlider*) { ArriveAt(false); }

void MinigameSlide::ArriveAt(bool farEnd) {
    if (farEnd == _previousExtremumIsMax || _slidesLeft <= 0) return;
    _previousExtremumIsMax = farEnd;
    PlayMinigameSound(MinigameSoundMarker::sliderSlide);
    // Lowered before the wiping, which reckons from the slides that remain.
    --_slidesLeft;
    WipeNearest();
    UpdateDisplay();
    CheckCounter();
}

// Each slide has its share of the stains, and the last leaves none.
void MinigameSlide::WipeNearest() {
    const Vec2 hand = minigamePopup->PointerPosition();
    const auto distance = [&](const Object* stain) { return (stain->Position().XY() - hand).Length(); };
    // Sorted from the farthest to the nearest, so that lowering `_stainsLeft` cuts off the
    // nearest. Stains already wiped lie behind this range and keep their places.
    std::ranges::sort(std::span(stains).first(_stainsLeft), std::greater(), distance);
    // Multiplied before the division, which rounds down. 7 stains and 3 slides leave 4, then 2,
    // then 0.
    _stainsLeft = stains.size() * _slidesLeft / requiredSlides;
}

void MinigameSlide::CheckCounter() {
    if (_slidesLeft <= 0) StartRoutine(FinishAfter(1));
}

void MinigameSlide::UpdateDisplay() const {
    if (minigamePopup) minigamePopup->ShowCounter(Concat("x ", _slidesLeft));
}
