#pragma once

#include "input/tutorials/Tutorial.h"

class TutorialDynamicObject;

// The kinds differ in where they look for what they point at, and in what they make of their triggers.
//
// In a place:

// Something in the place, or what the trigger tells of.
class TutorialPointOnElement : public Tutorial {
public:
    using Tutorial::Tutorial;
};

// Something below the object that the parameter names, and that the words are about as a whole.
class TutorialPointOnExactElement : public Tutorial {
public:
    using Tutorial::Tutorial;

protected:
    Object* FindTarget() const override;
    Object* FindExplained() const override;
};

// The order of a guest who wants the item that the row names as its object.
class TutorialShowElementOnOrder : public Tutorial {
public:
    using Tutorial::Tutorial;

protected:
    void OnOrderShown(const Order& order, Bubble* bubble) override;
    void OnItemPicked(const Operative* operative, Item* item) override;
    Object* FindTarget() const override { return nullptr; }
};

// Something in the minigame that the parameter names.
class TutorialMinigame : public Tutorial {
public:
    using Tutorial::Tutorial;

protected:
    void OnMinigameStarted(Minigame* minigame) override;
};

// Of the interface:

// A widget below the object that the parameter names.
class TutorialShowUIElement : public TutorialPointOnExactElement {
public:
    using TutorialPointOnExactElement::TutorialPointOnExactElement;
};

// A widget of the popup that the parameter names, by its field of the hub.
class TutorialShowOnPopup : public Tutorial {
public:
    explicit TutorialShowOnPopup(TutorialRow cells);

protected:
    void OnPopupShow(Popup* popup) override;
    Object* FindTarget() const override;

    Ref<Popup> targetPopup;
};

// Closes that popup, and says nothing.
class ClosePopupTriggerAction : public TutorialShowOnPopup {
public:
    using TutorialShowOnPopup::TutorialShowOnPopup;

protected:
    void Show() override;
    Object* FindTarget() const override { return nullptr; }
};

// The button of a place on the map.
class TutorialLocationMarker : public Tutorial {
public:
    using Tutorial::Tutorial;

protected:
    void OnLocationMarkerShown(LocationMarker* marker) override;
    Object* FindTarget() const override;
};

// A notice that lies ready over the map, in place of a bubble.
class TutorialShowGameObject : public Tutorial {
public:
    explicit TutorialShowGameObject(TutorialRow cells);

    void CloseTutorial() override;
    bool IsCovered() const override;

protected:
    void Show() override;
    bool CanShow() const override;

private:
    Ref<Object> _notice;
};
