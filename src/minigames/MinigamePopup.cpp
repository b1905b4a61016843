/*
 * Runs the frame that minigames share, from opening to fade-out. Open takes the input and turns on
 * the camera that draws the minigame into the picture. Click turns the pointer's place into a
 * point of that world and passes the event to what lies there, while pads go out through
 * padPressed. Closing and the end of the animation both lead to LetGo, which gives back input,
 * camera and dim, and so must bear being run twice. DressStars comes before the first ShowTime,
 * which tracks the stars from there.
 */
#include "minigames/MinigamePopup.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/animators/AnimatorController.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/queries/Queries.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/cursor/ControllerCursor.h"
#include "level/LevelDisplay.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "ui/components/SoftDim.h"
#include "ui/widgets/Text.h"

template class Registered<MinigamePopup>;

namespace {

constexpr Vec2 ROOM{1730, 1152};  // that the frame needs with all its pads
constexpr Vec2 PICTURE{1024, 768};

// A screen that is less wide leaves room above and below. The frame takes it, and its picture becomes finer.
void FitToScreen(Object& frame, Camera* camera) {
    // The tighter side decides, and the frame never shrinks below 1. A size of 3460 by 1728 gives
    // 2 and 1.5, so the scale is 1.5 and the picture 1536 by 1152.
    const float scale = std::max(1.f, std::min(frame.Size().x / ROOM.x, frame.Size().y / ROOM.y));
    // This runs on every frame while the popup is open, so a new render texture is made only when
    // the scale changes.
    if (scale == frame.Scale().x) return;
    frame.SetScale({scale, scale});
    if (camera)
        camera->target =
            std::make_shared<RenderTexture>(std::lround(PICTURE.x * scale), std::lround(PICTURE.y * scale));
}

}  // namespace

void MinigameStarLook::Describe(Class<MinigameStarLook>& table) {
    table.Field<&MinigameStarLook::icon>();
    table.Field<&MinigameStarLook::background>();
    table.Field<&MinigameStarLook::frame>();
    table.Field<&MinigameStarLook::animator>();
}

void MinigamePopup::Star::Describe(Class<Star>& table) {
    table.Field<&Star::progress>();
    table.Field<&Star::icon>();
    table.Field<&Star::background>();
    table.Field<&Star::frame>();
    table.Field<&Star::animator>();
}

void MinigamePopup::Describe(Class<MinigamePopup>& table) {
    table.Base<Popup>();
    table.Field<&MinigamePopup::type>();
    table.Field<&MinigamePopup::instruction>();
    table.Field<&MinigamePopup::counter>();
    table.Field<&MinigamePopup::frameObjects>();
    table.Field<&MinigamePopup::starsObjects>();
    table.Field<&MinigamePopup::progressSlider>();
    table.Field<&MinigamePopup::stars>();
    table.Field<&MinigamePopup::pads>();
    table.Field<&MinigamePopup::specialCurrencyLook>();
}

void MinigamePopup::OnCreated() {
    Popup::OnCreated();
    // Taken from the first star but used for all of them, whenever a look brings no animator of
    // its own.
    if (!stars.empty() && stars.front().animator) _ownStarAnimator = stars.front().animator->Controller();
    for (const auto& [pad, button] : pads)
        if (button) button->onClick.Subscribe(this, [this, pressed = pad] { padPressed.Raise(pressed); });
}

void MinigamePopup::Clear() {
    // A pad left visible would still raise padPressed, now for the next minigame.
    for (const auto& [pad, button] : pads) TogglePad(pad, false);
    ToggleScore(false);
    ShowInstruction("");
    ShowCounter("");
}

void MinigamePopup::Open(std::function<void()> onClose) {
    Popup::Open();
    _callback = std::move(onClose);
    M::IN()->PassInput(this);
    SwitchCamera(true);
    if (Object* const dim = M::UI()->storyPopupDim) SoftDim::SetShown(*dim, true);
}

void MinigamePopup::Close() {
    // The callback is taken out before it runs, so a Close from within it can't call it again.
    if (const auto callback = std::exchange(_callback, {})) callback();
    CloseWithoutCallback();
}

void MinigamePopup::CloseWithoutCallback() {
    // This drops the callback without calling it.
    LetGo();
    Popup::Close();
}

// Also when the content changes under it.
void MinigamePopup::OnAnimationFinish() {
    LetGo();
    Popup::OnAnimationFinish();
}

// The picture stays as it was last drawn, while the frame fades out around it.
void MinigamePopup::LetGo() {
    _callback = {};
    _pressed = nullptr;
    _isHolding = false;
    M::IN()->ReleaseInput();
    SwitchCamera(false);
    // LetGo may run again after the dim has gone, so only an active one is told to hide.
    if (Object* const dim = M::UI()->storyPopupDim; dim && dim->IsActiveSelf()) SoftDim::SetShown(*dim, false);
}

// After a pause the next press acts at once, where the cursor was.
void MinigamePopup::OnViewReturn() {
    Popup::OnViewReturn();
    // The list's front is read only once UsesController has said yes.
    const bool pointsWithStick = InputManager::UsesController() && !M::IN()->GetAllControllers().front()->HidesFocus();
    if (M::IN()->controllerCursor && pointsWithStick) M::IN()->controllerCursor->SetActive(true);
}

void MinigamePopup::SwitchCamera(bool on) const {
    if (Camera* const camera = M::UI()->GetMinigamePopupCamera(*this)) camera->SetEnabled(on);
}

bool MinigamePopup::ShowsLetter() const {
    const auto close = pads.find(MinigamePad::Close);
    // The close pad's own switch, as TogglePad sets it, is what marks a letter.
    return IsListed() && close != pads.end() && close->second && close->second->object->IsActiveSelf();
}

// Closing the frame alone would leave the minigame running unseen, and the level waiting for it.
bool MinigamePopup::Escape() {
    // This goes the way of a click on the close pad, so the listeners of padPressed do the
    // closing.
    if (ShowsLetter()) padPressed.Raise(MinigamePad::Close);
    return true;
}

void MinigamePopup::ToggleFrame(bool show) const {
    for (Image* image : frameObjects)
        if (image) image->SetEnabled(show);
}

void MinigamePopup::ShowInstruction(const std::string& key) const {
    if (!instruction) return;
    instruction->object->SetActive(!key.empty());
    instruction->SetKey(key);
}

void MinigamePopup::ToggleScore(bool show) const {
    for (Object* part : starsObjects)
        if (part) part->SetActive(show);
}

void MinigamePopup::TogglePad(MinigamePad pad, bool show) const {
    if (const auto found = pads.find(pad); found != pads.end() && found->second) found->second->object->SetActive(show);
}

void MinigamePopup::DressStars(const MinigameStarLook& look) {
    // From 0, the next ShowTime sends "unlock" to each held star, even to one that was already
    // held in the minigame before.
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
        // Only a change sends a trigger, or the animation would be asked for again at each call.
        // Going from 3 stars to 2 sends "lock" to the third alone, and another call with 2 sends
        // nothing.
        if (stars[star].animator && isHeld != (star < _starsShown))
            stars[star].animator->SetTrigger(isHeld ? "unlock" : "lock");
    }
    _starsShown = starsHeld;
}

std::array<float, 3> MinigamePopup::StarMarks() const {
    // These marks stand for stars that the frame lacks: with two stars, the third mark stays at
    // .75.
    std::array<float, 3> marks = {.25f, .5f, .75f};
    for (size_t star = 0; star < std::min(marks.size(), stars.size()); ++star) marks[star] = stars[star].progress;
    return marks;
}

void MinigamePopup::ShowCounter(std::string_view text) const {
    if (!counter) return;
    // The parent is the plate, which would otherwise stay behind as an empty box.
    counter->object->Parent()->SetActive(!text.empty());
    counter->SetText(std::string(text));
}

Vec2 MinigamePopup::PointerPosition() const {
    const Camera* const camera = M::UI()->GetMinigamePopupCamera(*this);
    // ToScreen leads from the camera's world to the screen, so its inverse brings the pointer into
    // that world. Without a camera the result is the origin, which Click doesn't use for a hit.
    return camera ? TextureImage::ToScreen(*camera).Inverse() * Pointer::Position() : Vec2{};
}

// The release of a press that came before the frame, such as the one that read on, is none of its own.
void MinigamePopup::Click(ActionButtonEventType event) {
    if (event == ActionButtonEventType::ButtonDown) _isHolding = true;
    if (!_isHolding) return;
    if (event == ActionButtonEventType::ButtonUp) _isHolding = false;
    const Vec2 point = PointerPosition();
    const Camera* const camera = M::UI()->GetMinigamePopupCamera(*this);
    // The world goes on beyond the picture, and what lies out there must not be hit.
    const bool isInside = camera && camera->View().Contains(point);
    const auto hits = isInside ? Queries::AtPoint(point, {Layer::Minigame}) : std::vector<Collider*>();
    // Only the first hit counts. If it has no callback, one that lies behind it isn't tried.
    Ref<ClickCallback> target = hits.empty() ? nullptr : hits.front()->object->Get<ClickCallback>();
    // A press on nothing is stored too.
    if (event == ActionButtonEventType::ButtonDown) _pressed = target;
    // A hold goes to what is under the pointer now, and to the pressed piece only if nothing is
    // there. Press A and drag onto B: B gets the holds, A the release.
    if (!target || event == ActionButtonEventType::ButtonUp) target = _pressed;
    // Cleared before the call, as the piece's answer may close the frame; the local target still
    // holds the piece.
    if (event == ActionButtonEventType::ButtonUp) _pressed = nullptr;
    if (target) target->Click(event, point);
}

// A popup that opens while something is held takes the release, and so does a pad under the pointer.
void MinigamePopup::OnAfterFrame() {
    if (isOpen) FitToScreen(*object, M::UI()->GetMinigamePopupCamera(*this));
    // Click clears the holding flag on a release, so this sends it just once.
    if (_isHolding && (!IsInFront() || !Pointer::Button().held)) Click(ActionButtonEventType::ButtonUp);
}

// The banner passes over the place of the instruction, which has been followed by now.
void MinigamePopup::Celebrate() {
    // With the pads gone, the player can't steer a minigame that is already solved.
    for (const auto& [pad, button] : pads) TogglePad(pad, false);
    if (instruction) instruction->SetText("");
    if (const IngameMenu* const menu = LevelDisplay::Menu(); menu && menu->minigameFinishPopup)
        menu->minigameFinishPopup->Open();
}
