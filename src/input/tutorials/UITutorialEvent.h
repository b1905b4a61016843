#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Ref.h"

class BubbleSpeaker;
class Button;
class ClickCallback;
class Object;
class Popup;
class SelectableObject;
class TutorialStep;
template <class T>
class Class;

// One hint of a sequence. It closes with its callback or its button, or else with a click anywhere.
struct UITutorialEvent {
    // Shows it, on the popup or else the menu, until the step is destroyed; `close` is called at the click.
    std::unique_ptr<TutorialStep> Play(Popup* popup, const std::function<void()>& close) const;

    Button* CloseButton() const;  // also one that is made only while the screen is shown

    std::string message;               // a text id
    Ref<BubbleSpeaker> bubbleSpeaker;  // none: no bubble
    Ref<ClickCallback> closeClickCallback;
    Ref<Button> closeButton;
    bool isOffer = false;             // any other click closes it, too
    Ref<Object> transformToSearchIn;  // without a button: for one of this name, below this object
    std::string objectNameToSearch;
    Ref<Object> objectToPoint;             // none: no hand
    float arrowRotation = 0;               // degrees
    Ref<SelectableObject> objectToSelect;  // gets the focus; may be none

    static void Describe(Class<UITutorialEvent>& table);
};
