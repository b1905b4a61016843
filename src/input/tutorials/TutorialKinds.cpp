/*
 * Decides for each kind of tutorial which triggers concern it and where its target is found. The
 * trigger methods compare what they are told with the cells of the row and hand on to HandleAction
 * on a match; FindTarget, CanShow and Show then serve the base class when the hint is due. Two
 * kinds replace the usual showing: one closes a popup, the other uses a notice of the map menu.
 */
#include "input/tutorials/TutorialKinds.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scenes.h"
#include "input/tutorials/TutorialDynamicObject.h"
#include "input/tutorials/TutorialStep.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapMenu.h"
#include "presentation/bubbles/Bubble.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"

Object* TutorialPointOnExactElement::FindTarget() const {
    // This is only reported; the search below goes on with the empty name.
    if (row.parameter.empty() && !row.objectName.empty())
        DebugManager::LogError(
            "POINT ON EXACT ELEMENT TUTORIAL: DIDINT FIND PARAMETER AS A SEARCH AREA TO FIND NEEDED OBJECT");
    const Object* const area = FindExplained();
    return area ? area->FindDescendant(row.objectName) : nullptr;
}

Object* TutorialPointOnExactElement::FindExplained() const { return Scenes::FindObject(row.parameter); }

void TutorialShowElementOnOrder::OnOrderShown(const Order& order, Bubble* bubble) {
    if (bubble && order.ContainsItemName(row.objectName)) HandleAction(bubble->object);
}

// Only the main operative counts. The item in hand is compared with the row's value, and the hint
// then points at the bubble of a guest whose active order contains it.
void TutorialShowElementOnOrder::OnItemPicked(const Operative* operative, Item* item) {
    if (operative != M::LM()->GetMainOperative() || !item || item->object->name != row.value) return;
    const Order* const order = M::OM()->FindActiveOrderContainingItem(item);
    const Bubble* const bubble = order && order->customer ? order->customer->GetBubble() : nullptr;
    if (bubble) HandleAction(bubble->object);
}

// The piece has to have a collider, since that decides later whether the hint still holds.
// HandleAction keeps the test and asks it after the delay, so a piece that was dealt with
// meanwhile gets no hint.
void TutorialMinigame::OnMinigameStarted(Minigame* minigame) {
    Object* const piece = minigame->object->FindDescendant(row.objectName);
    const Ref<Collider> area = piece ? piece->FindBelow<Collider>(Reach::Everything) : nullptr;
    if (minigame->object->name == row.parameter && area)
        HandleAction(piece, [area] { return area->IsActiveAndEnabled(); });  // until it has been touched
}

// The name is read from row because cells has already been moved into the base class.
TutorialShowOnPopup::TutorialShowOnPopup(TutorialRow cells)
    : Tutorial(std::move(cells)), targetPopup(M::UI()->GetPopupByName(row.parameter)) {
    if (!targetPopup) DebugManager::LogError("Could not find popup with name - " + row.parameter);
}

void TutorialShowOnPopup::OnPopupShow(Popup* popup) {
    if (popup && popup == targetPopup) HandleAction();
}

Object* TutorialShowOnPopup::FindTarget() const {
    return targetPopup ? targetPopup->object->FindDescendant(row.objectName) : nullptr;
}

// Replaces the base class's showing, so the hint is finished in the same call. It finishes even if
// the popup was not listed and there was nothing to close.
void ClosePopupTriggerAction::Show() {
    if (targetPopup && targetPopup->IsListed()) targetPopup->Return();
    FinishCurrentEvent();
}

void TutorialLocationMarker::OnLocationMarkerShown(LocationMarker* marker) {
    if (marker->object->name == row.objectName) HandleAction();
}

// Points at the marker's button where there is one, and otherwise at the object that the row
// names.
Object* TutorialLocationMarker::FindTarget() const {
    Object* const place = Tutorial::FindTarget();
    const LocationMarker* const marker = place ? place->Get<LocationMarker>() : nullptr;
    return marker && marker->locationButton ? marker->locationButton->object : place;
}

TutorialShowGameObject::TutorialShowGameObject(TutorialRow cells) : Tutorial(std::move(cells)) {
    const Object* const notices = M::UI()->mapMenu->tutorialObjectsParent;
    _notice = notices ? notices->FindDescendant(row.objectName) : nullptr;
    if (_notice) return;
    DebugManager::LogError(Concat("Tutorial ", row.uniqueId, " couldn't find object to show specified as object to ",
                                  "select in sheets: ", row.objectName, ". It should be direct child of ",
                                  notices ? notices->name : "the map menu's notices"));
}

// The notice itself lies inactive until it is shown, so its parent is asked whether it could be
// seen.
bool TutorialShowGameObject::CanShow() const { return _notice && _notice->Parent()->IsActiveInHierarchy(); }
bool TutorialShowGameObject::IsCovered() const { return TutorialStep::PopupInFront(); }

void TutorialShowGameObject::Show() {
    // A notice without the component for flying in and out is just switched on here, and off again
    // in CloseTutorial.
    if (auto* const panel = _notice->Get<TutorialDynamicObject>()) {
        panel->Show(row.message);
    } else {
        _notice->SetActive(true);
    }
    _step = std::make_unique<TutorialStep>(TutorialStep::Look{},
                                           [this] { return ClickRule::AnyClick([this] { FinishCurrentEvent(); }); });
}

void TutorialShowGameObject::CloseTutorial() {
    // Asked before the base class closes the hint. A notice that this hint has not opened is left
    // alone.
    const bool wasOpen = IsOpen();
    Tutorial::CloseTutorial();
    if (!wasOpen || !_notice) return;
    if (auto* const panel = _notice->Get<TutorialDynamicObject>()) {
        panel->Hide();
    } else {
        _notice->SetActive(false);
    }
}
