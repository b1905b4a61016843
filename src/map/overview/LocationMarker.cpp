/*
 * Shows a marker of the map in one of its states. Changes of state go through ShowState, which
 * fires the animator's trigger, picks the icon, sends an event, and sets the button's visibility
 * and skin before it stores the state. The look of a current marker also depends on the bar, the
 * selected marker and the episode, so it has to be shown again when these change. Init has to come
 * first, or no animator is driven.
 */
#include "map/overview/LocationMarker.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/MapManager.h"
#include "map/overview/Route.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<LocationMarker>;

namespace {

// In the order of the states.
constexpr std::string_view MARKER_TRIGGERS[] = {"show_lock", "show_small",    "show_big",
                                                "show_big",  "show_disabled", "show_flag"};

}  // namespace

void LocationMarker::Describe(Class<LocationMarker>& table) {
    table.Field<&LocationMarker::location>();
    table.Field<&LocationMarker::type>();
    table.Field<&LocationMarker::locationPreviewSprite>();
    table.Field<&LocationMarker::locationButton>();
    table.Field<&LocationMarker::unlockPopupOffset>();
    table.Field<&LocationMarker::lockedImageButton>();
    table.Field<&LocationMarker::unlockedImage>();
    table.Field<&LocationMarker::MLIcon>();
    table.Field<&LocationMarker::levelName>();
}

void LocationMarker::Init(std::function<void()> onClick, std::function<void()> onPictureClick) {
    _animator = object->Get<Animator>();
    if (_animator) _animator->Rebind();
    locationButton->onClick.Set(this, std::move(onClick));
    for (Button* picture : {lockedImageButton, unlockedImage})
        if (picture) picture->onClick.Set(this, onPictureClick);
}

void LocationMarker::ShowState(State newState) {
    object->SetActive(true);
    if (_animator) {
        // A trigger still waiting from an earlier state could otherwise play after the new one.
        for (const std::string_view trigger : MARKER_TRIGGERS) _animator->ResetTrigger(trigger);
        _animator->SetTrigger(TriggerFor(newState));
        _animator->SetFlag("current", newState == State::Current);
    }
    DisplayMLIcon();
    M::EM()->OnLocationMarkerStateShown(this);

    // With an animator, a locked or visited marker hides its button and leaves the clicks to the
    // pictures.
    locationButton->object->SetActive(!_animator || (newState != State::Locked && newState != State::Visited));
    const char* const family = type == Type::mysteryLocation ? "locationMarkerMystery" : "locationMarker";
    SetButtonSkin(Concat(family, EnumName(newState)));
    state = newState;
}

void LocationMarker::SetButtonSkin(std::string_view name) const {
    locationButton->SetSkinType(UIManager::GetButtonSkinType(name));
}

std::string_view LocationMarker::TriggerFor(State shown) const {
    if (shown == State::Locked && !lockedImageButton) return "";
    // Only the look changes: Current at index 2 falls back to Unlocked at index 1, so "show_small"
    // plays while the state stays Current.
    if (shown == State::Current && !StandsOut()) shown = State::Unlocked;
    return MARKER_TRIGGERS[static_cast<int>(shown)];
}

// Of a current marker.
bool LocationMarker::StandsOut() const {
    // With the bar open, the selected marker stands out. Otherwise the places of the current
    // episode do, whatever the bar does; without episodes it takes a closed bar.
    const bool barOpen = M::UI()->navbarPopup->IsListed();
    if (barOpen && M::UI()->mapManager->selectedLocationMarker == this) return true;
    if (!Route::GoesByEpisode()) return !barOpen;
    return PlayerProfile::IsEpisodeContainsLocation(M::PP()->GetCurrentEpisodeName(), location);
}

void LocationMarker::DisplayMLIcon() const {
    if (!MLIcon) return;
    const bool isMystery = PlayerProfile::GetLevelType(levelName) == C::MYSTERY_LOCATION_TAG;
    MLIcon->SetActive(isMystery);
    if (locationButton->icon) locationButton->icon->SetEnabled(!isMystery);
}

void LocationMarker::Activate() {
    if (!M::PP()->IsLocationDiscovered(location)) M::PP()->DiscoverLocation(location);
    ShowState(State::Current);
}

void LocationMarker::Select() { ShowState(state == State::Current ? State::Current : State::Selected); }

void LocationMarker::ReturnToPreviousState() {
    // Showing it again lets StandsOut judge anew. The state stays Current, so the next test does
    // not apply; states other than these two are left alone.
    if (state == State::Current) RefreshMarker();
    if (state == State::Selected) Unlock(true);
}
