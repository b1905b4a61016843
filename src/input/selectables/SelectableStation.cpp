/*
 * Maps face buttons to the objects of a station and keeps hints beside them while players have it
 * in focus. `OnCreated` first trims the list and gives out buttons, on which both
 * `GetInteractionGameObject` and the hints rely. An override object, while set, takes the place of
 * the whole list: it receives each button, serves as the key object and gets a single hint.
 * `_hintedPlayers` links selection to the renewal of hints after each frame.
 */
#include "input/selectables/SelectableStation.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "input/InputManager.h"
#include "input/glyphs/ControllerHints.h"
#include "input/selectables/ISelectableActivationCondition.h"
#include "ui/UIManager.h"

template class Registered<SelectableStation>;

namespace {

// The face button of each interaction, by how many there are.
ActionButtonType UsualButton(size_t interaction, size_t count) {
    using enum ActionButtonType;
    // A row for each count, a column for each interaction: the second of three gets `ButtonUp`. A
    // single one keeps `None`, as it answers to all buttons. The count must lie between 1 and 4.
    static constexpr ActionButtonType BUTTONS[][4] = {{None},
                                                      {ButtonLeft, ButtonRight},
                                                      {ButtonLeft, ButtonUp, ButtonRight},
                                                      {ButtonLeft, ButtonUp, ButtonRight, ButtonDown}};
    return BUTTONS[count - 1][interaction];
}

// The middle of the right side, taken from the collider where there is one.
Vec2 RightEdge(const Object& thing) {
    const Collider* const collider = thing.Get<Collider>();
    const Rect bounds = collider ? collider->Bounds() : thing.WorldBounds();
    return bounds.At({1, .5f});
}

// Keeps the hint's own depth.
void PutAt(Object& hint, Vec2 place) { hint.SetPosition({place, hint.Position().z}); }

}  // namespace

void SelectableStation::Interaction::Describe(Class<Interaction>& table) {
    table.Field<&Interaction::interactionObject>();
    table.Field<&Interaction::controllerHintPlaceTransform>();
    table.Field<&Interaction::interactionButton>();
}

bool SelectableStation::Interaction::IsActive() const {
    return interactionObject && interactionObject->IsActiveInHierarchy();
}

void SelectableStation::Describe(Class<SelectableStation>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableStation::interactions>();
    table.Field<&SelectableStation::keyObject>();
    table.Field<&SelectableStation::overrideControllerHintPlaceTransform>();
    table.Field<&SelectableStation::spriteRenderer>();
}

void SelectableStation::OnCreated() {
    // Empty entries must go before the buttons are given out, since these depend on the final
    // count and place.
    std::erase_if(interactions, [](const Interaction& entry) { return !entry.interactionObject; });
    if (interactions.empty())
        return DebugManager::PromptWarning("SelectableStation: " + object->name + " has no interactions");
    // `UsualButton` has no row for more than four; further entries are dropped.
    interactions.resize(std::min<size_t>(interactions.size(), 4));
    for (size_t i = 0; i < interactions.size(); ++i)
        if (interactions[i].interactionButton == ActionButtonType::None)
            interactions[i].interactionButton = UsualButton(i, interactions.size());
}

bool SelectableStation::CheckIfActive() const {
    return object->IsActiveInHierarchy() && AnyObjectActive() && KeyObjectActive() && AllConditionsAreMet();
}

bool SelectableStation::AnyObjectActive() const {
    // An override counts as active here, and so does its aftermath: without `_wasOverridden` a
    // station with no active interaction would turn inactive as soon as the override is reset.
    return _override || _wasOverridden || std::ranges::any_of(interactions, &Interaction::IsActive);
}

bool SelectableStation::KeyObjectActive() const {
    // The override replaces `keyObject` in this check, so the station works even while its usual
    // key object is inactive.
    const Object* const key = _override ? _override.Get() : keyObject.Get();
    return !key || key->IsActiveInHierarchy();
}

bool SelectableStation::AllConditionsAreMet() const {
    // True for an object without conditions.
    return std::ranges::all_of(object->GetAll<ISelectableActivationCondition>(),
                               &ISelectableActivationCondition::ConditionIsMet);
}

bool SelectableStation::Answers(const Interaction& interaction, ActionButtonType button) const {
    return interaction.IsActive() && (interactions.size() == 1 || interaction.interactionButton == button);
}

Object* SelectableStation::GetInteractionGameObject(ActionButtonType button) const {
    if (_override) return _override;
    for (const Interaction& interaction : interactions)
        if (Answers(interaction, button)) return interaction.interactionObject;
    // With nothing to answer the button, the station's own object stands in.
    return object;
}

void SelectableStation::SetOverrideGameObject(Object* other) {
    // An inactive object is treated like null and clears the override.
    _override = other && other->IsActiveInHierarchy() ? other : nullptr;
    // The hints differ with and without an override, so the old ones are cleared; `OnAfterFrame`
    // shows the right ones again.
    for (const int player : _hintedPlayers) M::UI()->HideAllHintsForPlayer(player);
}

void SelectableStation::ResetOverrideGameObject() {
    SetOverrideGameObject(nullptr);
    _wasOverridden = true;
}

void SelectableStation::Select(int playerId) {
    _hintedPlayers.insert(playerId);
    ShowHints(playerId);
}

void SelectableStation::OnDeselect(int playerId) {
    // The player must leave the set, or `OnAfterFrame` would bring the hints back.
    _hintedPlayers.erase(playerId);
    _wasOverridden = false;
    if (spriteRenderer) spriteRenderer->color = Color::WHITE;
    M::UI()->HideAllHintsForPlayer(playerId);
}

// The hints go along with what they point at.
void SelectableStation::OnAfterFrame() {
    for (const int player : _hintedPlayers) ShowHints(player);
}

void SelectableStation::ShowHints(int playerId) const {
    if (!InputManager::UsesController()) return;
    if (_override) {
        const Object& place = overrideControllerHintPlaceTransform ? *overrideControllerHintPlaceTransform : *_override;
        // One hint for any button, as the override takes them all.
        return PutAt(ControllerHints::Show(playerId, ActionButtonType::None, true), place.Position().XY());
    }
    for (const Interaction& interaction : interactions) {
        if (!interaction.interactionObject) continue;
        // An inactive interaction keeps its hint, but in grey.
        Object& hint = ControllerHints::Show(playerId, interaction.interactionButton, interaction.IsActive());
        const Ref<Object>& place = interaction.controllerHintPlaceTransform;
        PutAt(hint, place ? place->Position().XY() : RightEdge(*interaction.interactionObject));
    }
}
