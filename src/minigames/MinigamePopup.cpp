#include "minigames/MinigamePopup.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/animators/AnimatorController.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "input/InputManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<MinigamePopup>;

namespace {

void ShowStoryDim(bool shown) {
    if (Object* const dim = M::UI()->storyPopupDim) dim->SetActive(shown);
}

}  // namespace

void MinigameStarLook::Describe(Class<MinigameStarLook>& table) {
    table.Field("icon", &MinigameStarLook::icon);
    table.Field("background", &MinigameStarLook::background);
    table.Field("frame", &MinigameStarLook::frame);
    table.Field("animator", &MinigameStarLook::animator);
}

void MinigamePopup::Star::Describe(Class<Star>& table) {
    table.Field("progress", &Star::progress);
    table.Field("icon", &Star::icon);
    table.Field("background", &Star::background);
    table.Field("frame", &Star::frame);
    table.Field("animator", &Star::animator);
}

void MinigamePopup::Describe(Class<MinigamePopup>& table) {
    table.Base<Popup>();
    table.Field("type", &MinigamePopup::type);
    table.Field("picture", &MinigamePopup::picture);
    table.Field("counter", &MinigamePopup::counter);
    table.Field("frameObjects", &MinigamePopup::frameObjects);
    table.Field("starsObjects", &MinigamePopup::starsObjects);
    table.Field("progressSlider", &MinigamePopup::progressSlider);
    table.Field("stars", &MinigamePopup::stars);
    table.Field("pads", &MinigamePopup::pads);
    table.Field("specialCurrencyLook", &MinigamePopup::specialCurrencyLook);
}

void MinigamePopup::OnCreated() {
    Popup::OnCreated();
    if (!picture) picture = object->Child(0);
    if (!stars.empty() && stars.front().animator) _ownStarAnimator = stars.front().animator->Controller();
    for (const auto& [pad, button] : pads)
        if (button) button->onClick.Subscribe(this, [this, pressed = pad] { padPressed.Raise(pressed); });
}

void MinigamePopup::Open(std::function<void()> onClose) {
    _callback = std::move(onClose);
    M::IN()->PassInput(this);
    Popup::Open();
    ShowStoryDim(true);
}

void MinigamePopup::Close() {
    if (const auto callback = std::exchange(_callback, {})) callback();
    CloseWithoutCallback();
}

void MinigamePopup::CloseWithoutCallback() {
    _callback = {};
    M::IN()->ReleaseInput();
    ShowStoryDim(false);
    Popup::Close();
    for (const auto& [pad, button] : pads) TogglePad(pad, false);
    ToggleScore(false);
    ShowCounter("");
    ToggleFrame(false);
}

// Closing the frame alone would leave the minigame running unseen, and the level waiting for it.
bool MinigamePopup::Escape() {
    const auto close = pads.find(MinigamePad::Close);
    if (close == pads.end() || !close->second || !close->second->object->IsActiveSelf()) return false;
    padPressed.Raise(MinigamePad::Close);
    return true;
}

void MinigamePopup::ToggleFrame(bool show) const {
    for (Image* image : frameObjects)
        if (image) image->SetEnabled(show);
}

void MinigamePopup::ToggleScore(bool show) const {
    for (Object* part : starsObjects)
        if (part) part->SetActive(show);
}

void MinigamePopup::TogglePad(MinigamePad pad, bool show) const {
    if (const auto found = pads.find(pad); found != pads.end() && found->second) found->second->object->SetActive(show);
}

void MinigamePopup::DressStars(const MinigameStarLook& look) {
    _starsShown = 0;
    for (const Star& star : stars) {
        if (star.icon) star.icon->overrideSprite = look.icon;
        if (star.background) star.background->overrideSprite = look.background;
        if (star.frame) star.frame->overrideSprite = look.frame;
        if (star.animator) star.animator->SetController(look.animator ? look.animator : _ownStarAnimator);
    }
}

void MinigamePopup::ShowTime(float sliderValue, int starsHeld) {
    if (progressSlider) progressSlider->SetValue(sliderValue);
    for (int star = 0; star < std::ssize(stars); ++star) {
        const bool isHeld = star < starsHeld;
        if (stars[star].animator && isHeld != (star < _starsShown))
            stars[star].animator->SetTrigger(isHeld ? "unlock" : "lock");
    }
    _starsShown = starsHeld;
}

std::array<float, 3> MinigamePopup::StarMarks() const {
    std::array<float, 3> marks = {.25f, .5f, .75f};
    for (size_t star = 0; star < std::min(marks.size(), stars.size()); ++star) marks[star] = stars[star].progress;
    return marks;
}

void MinigamePopup::ShowCounter(std::string_view text) const {
    if (!counter) return;
    counter->object->SetActive(!text.empty());
    counter->SetText(std::string(text));
}

Vec2 MinigamePopup::PointerPosition() const {
    const Camera* const camera = M::UI()->GetMinigamePopupCamera(*this);
    if (!camera || !picture) return {};
    return camera->ScreenToWorld(Canvas::ScreenToLocal(*picture, Input::MousePosition()) + picture->Size() / 2);
}
