#pragma once

#include <functional>

#include "ui/InputView.h"

class Animator;
class Button;
class Canvas;
class FadeGroup;
namespace Root {
class Text;
}

// A view that opens over the menu. Its object stays active all the time, and only its canvas is switched.
// Between `Close()` and the end of the closing animation it is still seen and `isOpen`, but no longer in the hub's
// open list, and answers no press.
class Popup : public InputView {
public:
    Popup() { rayiterations = FREE_ITERATIONS; }

    void Init() override;

    virtual void Open();  // from any state, afresh
    virtual void Close();
    virtual void Close(bool instant);  // instant: without the animation, and nobody is told
    virtual void Return();             // closes, and goes back to the previous view
    virtual bool Escape();             // true when it has handled the back key
    virtual void SetOnTop();           // above the open popups among its siblings

    void AddOnNextCloseAction(std::function<void()> action) { _onNextClose = std::move(action); }  // replaces
    bool IsVisible() const;
    bool IsListed() const;   // open, and not closing
    bool IsInFront() const;  // the last of the listed ones to have been opened
    void CloseIfListed();    // `Close()` is heard and announced also when there is nothing to close

    void Deafen(double seconds);  // "Window" answers no press meanwhile, neither a click nor a key

    // The steps of opening and closing, for popups that do these in a way of their own.
    void Show();
    void Hide();
    void ShowPopupDim();
    void RemoveFromOpenPopups();
    void InitCloseButtons();

    // The animator calls these at the end of the opening, and the other two at the end of the closing.
    virtual void OnOpenAnimationFinish() {}
    virtual void OnAnimationFinish();
    virtual void OnPopupClosed();

    virtual void OnClose();    // the last step of `Close()`
    virtual void Refresh() {}  // another popup has closed
    virtual void OnPopupShow() {}
    void OnViewReturn() override;
    void RefreshView() override;  // rows, pages and layers come and go
    bool CanBeReturnedTo() const override { return IsListed(); }
    bool IsLeftByBack() const override { return true; }

    bool isOpen = false;

    bool showPopupDim = true;
    bool pauseGame = true;  // stops game time, and the curtain with it; in a level or cutscene, never over a menu
    bool blockGameplayControl = true;  // has the players' input while it is listed
    bool playGenericPopupSound = true;
    Ref<Root::Text> header;
    Ref<Root::Text> systemMessageText;
    Ref<Button> returnButton;
    std::vector<Ref<Button>> closeButton;
    std::vector<Ref<Object>> objectsToActivateOnSwitch;  // off after `Init`

    static void Describe(Class<Popup>& table);

protected:
    void OnCreated() override { FindParts(); }
    void OnFirstFrame() override { InitCloseButtons(); }

    static void PauseLevel();
    void GiveWay();  // leaves the open list, and with it what it had stopped or dimmed

    Ref<Animator> animator;  // on the popup's own object; may be none
    Ref<Canvas> canvas;

private:
    void FindParts();
    bool IsAnotherPausing() const;

    Ref<FadeGroup> _group;
    std::function<void()> _onNextClose;
};
