#pragma once

#include <array>
#include <map>

#include "engine/scene/SceneEvent.h"
#include "minigames/MinigameStarLook.h"
#include "ui/Popup.h"

class ClickCallback;
class Image;
class Slider;
enum class ActionButtonEventType;

enum class MinigamePad { Up, Down, Left, Right, RotateRight, RotateLeft, Play, Restart, Close };

// The frame in which a minigame is played: its time, its stars and its pads. All minigames share it, and any part of
// it may be missing.
class MinigamePopup : public Popup {
public:
    enum class PopupType { Popup500x500, Popup1000x750, Popup1500x1000, Popup1024x768 };

    struct Star {
        float progress = 0;  // its mark on the slider
        Ref<Image> icon, background, frame;
        Ref<Animator> animator;  // takes the triggers "lock" and "unlock"

        static void Describe(Class<Star>& table);
    };

    using Popup::Close;
    using Popup::Open;
    void Clear();                              // puts away all that an earlier minigame has shown
    void Open(std::function<void()> onClose);  // the players' input goes into the frame meanwhile
    void Close() override;
    void CloseWithoutCallback();
    bool Escape() override;    // only a letter can be left so
    bool ShowsLetter() const;  // or what else has a close button, and goes with any click
    void OnAnimationFinish() override;
    void OnViewReturn() override;

    void ToggleFrame(bool show) const;
    void ShowInstruction(const std::string& key) const;  // what to do; an empty one puts it away
    void ToggleScore(bool show) const;
    void TogglePad(MinigamePad pad, bool show) const;
    void DressStars(const MinigameStarLook& look);
    void ShowTime(float sliderValue, int starsHeld);
    std::array<float, 3> StarMarks() const;
    void ShowCounter(std::string_view text) const;  // as "3/5"; an empty text puts it away

    // The minigame's world, which the picture shows.
    Vec2 PointerPosition() const;
    void Click(ActionButtonEventType event);  // on what lies there; a release always on what was pressed

    void Celebrate();  // the minigame is solved

    SceneEvent<MinigamePad> padPressed;

    PopupType type = PopupType::Popup1024x768;
    Ref<Root::Text> instruction;
    std::vector<Ref<Image>> frameObjects;
    std::vector<Ref<Object>> starsObjects;  // the slider and the stars
    Ref<Slider> progressSlider;
    std::vector<Star> stars;  // the lowest mark first
    std::map<MinigamePad, Ref<Button>> pads;
    Ref<Root::Text> counter;               // on a plate of its own
    MinigameStarLook specialCurrencyLook;  // for minigames that pay premium currency

    static void Describe(Class<MinigamePopup>& table);

protected:
    void OnCreated() override;
    void OnAfterFrame() override;

private:
    void SwitchCamera(bool on) const;
    void LetGo();

    std::function<void()> _callback;
    Ref<ClickCallback> _pressed;
    bool _isHolding = false;  // since a press within the frame
    Asset<AnimatorController> _ownStarAnimator;
    int _starsShown = 0;
};
