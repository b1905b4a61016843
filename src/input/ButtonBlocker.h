#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Button;
class ClickCallback;

// A button over the whole interface, which swallows every click but the one that a tutorial waits for.
class ButtonBlocker : public Component {
public:
    void Init();
    void Show(Button* exceptionButton = nullptr);  // a callback that is excepted stays so, and the other way round
    void ShowExcept(ClickCallback* exceptionCallback);
    void Hide();

    // For a tutorial, which hides the blocker only while it is its own: others may show and hide it meanwhile.
    void ShowFor(const Tracked& tutorial, Button* exceptionButton, ClickCallback* exceptionCallback);
    void HideFor(const Tracked& tutorial);
    bool ServesTutorial() const { return blockerShown && _tutorial; }
    // For a hint, or for a notice that any press closes.
    bool AwaitsPress() const { return blockerShown && (_tutorial || onOtherClick.HasSubscribers()); }

    bool IsUnread() const;  // what can be declined has only just come; what cannot has but one answer

    // The confirm button of a controller presses the exception; without a controller this is a click.
    void Confirm();
    void Decline();
    Event<> onOtherClick;  // a press that did not mean the exception

    Button* GetBlockerButton() const { return _button; }
    Button* GetExceptionButton() const { return _exceptionButton; }
    bool IsExceptionButton(const Button* button) const { return button && button == _exceptionButton; }

    // Whether it lies over a part of the interface, which is then out of reach for controllers and keys too.
    bool Covers(const Component& part) const;

    // What a click on the caller counts as: itself where it is let through, else the blocker's button, or none.
    Button* GetButtonByCaller(Button* caller) const;
    ClickCallback* GetCallbackByCaller(ClickCallback* caller) const;

    bool blockerShown = false;

protected:
    void OnFrame() override;

private:
    void Click();
    void Meet(const auto& isMeant);  // which an exception is asked
    void SetShown(bool shown);

    Ref<Button> _button;
    Ref<Button> _exceptionButton;
    Ref<ClickCallback> _exceptionClickCallback;
    Ref<const Tracked> _tutorial;
    double _shownAt = 0;  // real time
};
