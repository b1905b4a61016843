#include "minigames/kinds/MinigameSlide.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameElementSlider.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/SoundMarkers.h"
#include "ui/widgets/Text.h"

template class Registered<MinigameSlide>;

namespace {

constexpr float REACH = 2.4f;         // units above and below the middle
constexpr float CLOTH_RADIUS = 1.2f;  // units, from its middle to that of a stain
constexpr float RUBBING = 2.4f;       // units of way that a stain takes

}  // namespace

void MinigameSlide::Describe(Class<MinigameSlide>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameSlide::requiredSlides>();
    table.Field<&MinigameSlide::stains>();
    table.Field<&MinigameSlide::cloth>();
    table.Field<&MinigameSlide::counterDisplay>();
}

void MinigameSlide::OnStart() {
    std::erase(stains, nullptr);
    Minigame::OnStart();
    _held = nullptr;
    _slidesLeft = cloth ? static_cast<int>(stains.size()) : requiredSlides;
    _previousExtremumIsMax = false;
    for (MinigameElement* element : minigameElements)
        if (auto* const track = dynamic_cast<MinigameElementSlider*>(element))
            track->slider->SetValueSilently(track->slider->min);
    _stainsLeft.clear();
    for (Object* stain : stains) {
        _stainsLeft.push_back({stain});
        stain->Get<SpriteRenderer>()->color.a = 1;
    }
    UpdateDisplay();
    CheckCounter();
}

// The cloth is set down where the pointer is, and wipes nothing on its way there.
void MinigameSlide::OnSliderDown(MinigameElementSlider* slider) {
    _held = slider;
    if (_slidesLeft > 0) FollowPointer();
    onClickEvent.Raise(slider->object);
}

void MinigameSlide::OnSliderUp(MinigameElementSlider*) { _held = nullptr; }

// There is no time to run out, so the inherited step is left out.
void MinigameSlide::OnUpdate(float) {
    if (!_held || _slidesLeft <= 0) return;
    const Vec3 before = cloth ? cloth->Position() : Vec3();
    FollowPointer();
    if (cloth) Wipe((cloth->Position() - before).Length());
}

// The slider spans its own rectangle.
void MinigameSlide::FollowPointer() {
    const Rect track = _held->object->WorldBounds();
    const Vec2 pointer = minigamePopup->PointerPosition();
    _held->slider->SetFraction(InverseLerp(track.min.x, track.max.x, pointer.x));
    if (cloth) cloth->SetPosition({cloth->Position().x, std::clamp(pointer.y, -REACH, REACH), cloth->Position().z});
}

void MinigameSlide::OnSliderMaxValue(MinigameElementSlider*) { ArriveAt(true); }
void MinigameSlide::OnSliderMinValue(MinigameElementSlider*) { ArriveAt(false); }

void MinigameSlide::ArriveAt(bool farEnd) {
    if (farEnd == _previousExtremumIsMax || _slidesLeft <= 0) return;
    _previousExtremumIsMax = farEnd;
    PlayMinigameSound(MinigameSoundMarker::sliderSlide);
    if (cloth) return;
    --_slidesLeft;
    UpdateDisplay();
    CheckCounter();
}

void MinigameSlide::Wipe(float way) {
    for (auto& [stain, left] : _stainsLeft) {
        if ((stain->Position() - cloth->Position()).XY().Length() > CLOTH_RADIUS) continue;
        left = std::max(0.f, left - way / RUBBING);
        stain->Get<SpriteRenderer>()->color.a = left;
    }
    std::erase_if(_stainsLeft, [](const Stain& stain) { return stain.left <= 0; });
    _slidesLeft = static_cast<int>(_stainsLeft.size());
    UpdateDisplay();
    CheckCounter();
}

void MinigameSlide::CheckCounter() {
    if (_slidesLeft <= 0) StartRoutine(FinishAfter(1));
}

void MinigameSlide::UpdateDisplay() const {
    if (counterDisplay) counterDisplay->SetText(Concat("x ", _slidesLeft));
}
