#include "minigames/kinds/MinigameSlide.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameElementSlider.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/SoundMarkers.h"
#include "ui/widgets/Text.h"

template class Registered<MinigameSlide>;

void MinigameSlide::Describe(Class<MinigameSlide>& table) {
    table.Base<Minigame>();
    table.Field("requiredSlides", &MinigameSlide::requiredSlides);
    table.Field("stains", &MinigameSlide::stains);
    table.Field("cloth", &MinigameSlide::cloth);
    table.Field("counterDisplay", &MinigameSlide::counterDisplay);
}

void MinigameSlide::OnStart() {
    std::erase(stains, nullptr);
    Minigame::OnStart();
    _held = nullptr;
    _slidesLeft = requiredSlides;
    _previousExtremumIsMax = false;
    for (MinigameElement* element : minigameElements)
        if (auto* const track = dynamic_cast<MinigameElementSlider*>(element))
            track->slider->SetValueSilently(track->slider->min);
    _stainsLeft = stains;
    for (Object* stain : stains) {
        Tweens::Stop(stain);
        Tweens::Fade(stain, 1, {.seconds = 0});
    }
    UpdateDisplay();
}

void MinigameSlide::OnSliderDown(MinigameElementSlider* slider) {
    _held = slider;
    onClickEvent.Raise(slider->object);
}

void MinigameSlide::OnSliderUp(MinigameElementSlider*) { _held = nullptr; }

// There is no time to run out, so the inherited step is left out. The slider spans its own rectangle.
void MinigameSlide::OnUpdate(float) {
    if (!_held || _slidesLeft <= 0) return;
    constexpr float REACH = 2.4f;  // units above and below the middle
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
    --_slidesLeft;
    WipeStains();
    PlayMinigameSound(MinigameSoundMarker::sliderSlide);
    UpdateDisplay();
    CheckCounter();
}

void MinigameSlide::WipeStains() {
    const auto offTheWay = [this](const Ref<Object>& stain) {
        return cloth ? std::abs(stain->Position().y - cloth->Position().y) : 0;
    };
    const size_t gone = stains.size() * (requiredSlides - _slidesLeft) / requiredSlides;
    while (!_stainsLeft.empty() && stains.size() - _stainsLeft.size() < gone) {
        const auto next = std::ranges::min_element(_stainsLeft, {}, offTheWay);
        Tweens::Fade(*next, 0, {.seconds = .4f});
        _stainsLeft.erase(next);
    }
}

void MinigameSlide::CheckCounter() {
    if (_slidesLeft <= 0) StartRoutine(FinishAfter(1));
}

void MinigameSlide::UpdateDisplay() const {
    if (counterDisplay) counterDisplay->SetText(Concat("x ", _slidesLeft));
}
