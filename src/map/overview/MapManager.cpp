/*
 * Runs the markers of the map and their link to the bar of level buttons. Init judges each marker
 * and, after a level, opens the bar; from then on clicks on markers open the bar, and page changes
 * in the bar select markers. Both meet in Select, which keeps one selected marker. A place just
 * reached waits in _nextLocationMarker until the bar comes to rest, or is discovered straight from
 * Init if the player did not come from a level. A start leads from a marker through the briefing
 * to OnPlayClick, which asks for the level to be played.
 */
#include "map/overview/MapManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "input/ButtonBlocker.h"
#include "level/LevelManager.h"
#include "map/navbar/NavbarPagedView.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/LevelGate.h"
#include "map/overview/LevelMenuEnvironment.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MarkerRules.h"
#include "map/overview/Route.h"
#include "map/results/BriefingPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/popups/NewItemPopup.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<MapManager>;

namespace {

using MarkerState = LocationMarker::State;

NavbarPopup& Bar() { return *M::UI()->navbarPopup; }

bool IsOffered(const LocationMarker& marker) {
    return !Route::GoesByEpisode() ||
           PlayerProfile::IsEpisodeContainsLocation(M::PP()->GetCurrentEpisodeName(), marker.location);
}

bool AwaitsUnlock(std::string_view levelId) {
    const auto saved = M::PP()->GetLevelData(levelId);
    return saved && saved->unlocked && !saved->unlockAnimationPlayed;
}

// Without days for two, a place may stand open and have nothing to do.
void ExplainLocked(const LocationMarker& marker, const char* message) {
    const auto raiseCurrencies = [](bool onTop) {
        if (C::IF_ENABLE_FREE_TO_PLAY) M::UI()->currencyCanvas->Show(true, onTop);
    };
    // The currencies go below the dialog while it is open, and its callback brings them back on
    // top.
    raiseCurrencies(false);
    const std::string title = marker.state == MarkerState::Locked ? "ui_locationMarker_locked_header" : marker.location;
    M::UI()->confirmationPopup->Open([=] { raiseCurrencies(true); }, title, message, "ui_ok");
}

}  // namespace

void MapManager::Describe(Class<MapManager>& table) {
    table.Field<&MapManager::enviroments>();
    table.Field<&MapManager::enviromentFadeTime>();
    table.Field<&MapManager::mapBackground>();
}

void MapManager::OnCreated() {
    if (!M::UI()) return;  // its scene was started on its own
    M::UI()->mapManager = this;
    NavbarPagedView& pages = *Bar().pagedView;
    // A page that begins to turn moves the selection; only a settled one may reveal what is new.
    pages.onPageChanged.Subscribe(this, &MapManager::OnNavBarPageStartChanging);
    pages.onSettled.Subscribe(this, [this](int) { OnNavBarPageChanged(); });
    pages.onNavigated.Subscribe(this, &MapManager::DeselectMarkerOnChange);
}

void MapManager::Init() {
    if (C::IF_SHOW_ENVIRONMENT) InitEnviroment();

    const std::string played = Route::PlayedLevel(), next = M::PP()->GetNextLevel();
    const std::string lastLocation = LocationOf(played);
    const std::string nextLocation = GetLocationByLevel(next) ? LocationOf(next) : lastLocation;
    // For example, with the played level completed on "location_name_1" and the next on
    // "location_name_2", the map moves on; entered without coming from a level, it does so only
    // where there are no episodes.
    const bool movesOn = nextLocation != lastLocation && M::PP()->IsLevelCompleted(played) &&
                         (Route::CameFromLevel() || !Route::GoesByEpisode());
    // Without a level just played both names are the same, so one marker is last and next at once.
    SetLocationMarkers(Route::CameFromLevel() ? lastLocation : nextLocation, nextLocation, movesOn);

    if (!Route::CameFromLevel()) return DiscoverLocation();  // no bar will come to rest
    Bar().Open(lastLocation, {.levelName = played, .nextLevelName = next});
    OnNavBarPageStartChanging(Bar().GetCurrentPage());
    // Turning to the next level's page lets the bar settle there, and OnNavBarPageChanged then has
    // the level unlocked. While the score plays, the page is left alone.
    if (!Bar().IsPlayingScore() && AwaitsUnlock(next) && Bar().GetLevelButton(next)) Bar().SetPageFromLevelName(next);
}

std::vector<LocationMarker*> MapManager::Markers() { return object->FindAllBelow<LocationMarker>(); }

std::string MapManager::LocationOf(std::string_view levelName) {
    if (const LocationMarker* const marker = GetLocationByLevel(levelName)) return marker->location;
    return Markers().empty() ? "" : Markers().front()->location;
}

void MapManager::SetLocationMarkers(const std::string& lastLocation, const std::string& nextLocation,
                                    bool moveToNextLocation) {
    // Judge only fills these in, so a former selection or waiting place has to be cleared first.
    selectedLocationMarker = _nextLocationMarker = nullptr;
    for (LocationMarker* marker : Markers()) {
        marker->Init([this, marker] { OnMarkerClick(*marker); }, [this, marker] { OnLockedMarkerClicked(*marker); });
        MarkerFacts facts = FactsOf(*marker);
        facts.movesOn = moveToNextLocation;
        facts.isLast = marker->location == lastLocation;
        facts.isNext = marker->location == nextLocation;
        Judge(*marker, facts);
    }
}

MarkerFacts MapManager::FactsOf(const LocationMarker& marker) {
    PlayerProfile& profile = *M::PP();
    const std::string story = PlayerProfile::GetEpisodeIdFromLevelName(profile.GetCurrentSingleplayerLevel());
    return {
        .byEpisode = Route::GoesByEpisode(),
        .barOpen = Bar().IsListed(),
        .hasLevels = !GetAllLevelsOnLocation(marker).empty(),
        .anyUnlocked = HasAnyLevelUnlockedOnLocation(marker),
        .discovered = profile.IsLocationDiscovered(marker.location),
        .inEpisode = IsOffered(marker),
        .opensEpisode = PlayerProfile::GetLocationNameByEpisodeID(profile.GetCurrentEpisodeName()) == marker.location,
        .inStoryEpisode = PlayerProfile::IsEpisodeContainsLocation(story, marker.location),
    };
}

void MapManager::Judge(LocationMarker& marker, const MarkerFacts& facts) {
    using enum MarkerVerdict;
    const MarkerVerdict verdict = JudgeMarker(facts);
    // Set before the marker is shown, since StandsOut compares the marker with this reference.
    if (verdict == Current || verdict == Selected) selectedLocationMarker = &marker;
    if (verdict == Undiscovered) _nextLocationMarker = &marker;
    switch (verdict) {
        case Locked:
        case Undiscovered:
            return marker.Lock();
        case Visited:
        case Unlocked:
            return marker.Unlock(verdict == Unlocked);
        case Selected:
            return marker.ShowState(MarkerState::Selected);
        case Current:
        // Ahead is activated like Current, but does not become the selected marker.
        case Ahead:
            return marker.Activate();
    }
}

// A current marker stays current, and only grows while it is the selected one.
void MapManager::Select(LocationMarker* marker) {
    // A locked or visited marker cannot be selected, so such a call clears the selection instead.
    if (marker && (marker->state == MarkerState::Locked || marker->state == MarkerState::Visited)) marker = nullptr;
    // This comes before the loop, because a current marker reads it when it is shown again.
    selectedLocationMarker = marker;
    for (LocationMarker* other : Markers()) other == marker ? other->Select() : other->ReturnToPreviousState();
}

void MapManager::DisactivateActiveLocationMarker() {
    for (LocationMarker* marker : Markers()) marker->ReturnToPreviousState();
}

void MapManager::DisableActiveLocationMarkers() {
    // This replaces the states too, so ReturnToPreviousState cannot bring them back;
    // SetLocationMarkers has to judge the markers anew.
    for (LocationMarker* marker : Markers()) marker->Lock();
}

void MapManager::SetLocationInfoPanel(const std::string& location) { Bar().SetLocationInfoPanel(location, true); }

void MapManager::OnMarkerClick(LocationMarker& marker) {
    if (M::MM()->IsLoadingScene()) return;
    // A place outside the current episode is handled like a locked one, even if its levels are
    // open.
    if (!IsOffered(marker)) return OnLockedMarkerClicked(marker);
    if (!HasAnyLevelUnlockedOnLocation(marker)) return StartFirstLevel(marker);
    chapterPanelClicked = false;
    Bar().Open(marker.location);
    // After Open, since the look of a current marker depends on whether the bar is listed.
    Select(&marker);
}

void MapManager::StartFirstLevel(const LocationMarker& marker) {
    const std::vector<std::string> levels = GetAllLevelsOnLocation(marker);
    if (levels.empty()) return ExplainLocked(marker, "ui_locationMarker_no_levels");
    // Lives are checked before the profile is touched, so a player sent to the shop leaves the
    // level as it was.
    if (!LevelGate::HasLives()) return M::UI()->shopPopup->OpenLifesShop();

    const auto saved = M::PP()->GetLevelData(levels.front());
    // Both flags together keep AwaitsUnlock from reporting the level, so its unlocking is not
    // played afterwards.
    saved->unlocked = saved->unlockAnimationPlayed = true;
    Bar().CloseIfListed();
    Bar().CreateAllButtons();
    OpenBriefing(LevelGate::FromMarker(*Route::RowOf(levels.front()), *saved));
}

void MapManager::OnLockedMarkerClicked(LocationMarker& marker) {
    if (M::MM()->IsLoadingScene()) return;
    if (&marker == _nextLocationMarker.Get()) return OnNavBarPageChanged();  // it only waits to be seen opening
    if (GetAllLevelsOnLocation(marker).empty()) return ExplainLocked(marker, "ui_locationMarker_no_levels");
    if (!HasAnyLevelUnlockedOnLocation(marker)) return ExplainLocked(marker, "ui_navbar_locked");
    Bar().Open(marker.location, {.showButtonsPanel = IsOffered(marker)});  // else its days lie in another episode
    Select(&marker);
}

void MapManager::OpenBriefing(const LevelStart& start) {
    M::UI()->briefingPopup->Open(start.level, start.difficulty, [start] { OnPlayClick(start); });
}

void MapManager::OnPlayClick(LevelStart start) {
    if (M::MM()->IsLoadingScene()) return;
    const LevelSheetData* const row = ProfileContent::LevelRows().Find(start.level);
    // The start is taken by value so that this can be filled in for each play: it needs
    // free-to-play, the replayable difficulty and a row that allows it.
    start.currentLevelStageReplayable =
        C::IF_ENABLE_FREE_TO_PLAY && start.difficulty == C::REPLAYABLE_DIFFICULTY && row && row->IsReplayable();
    M::MM()->PlayLevel(start);
    if (M::MM()->IsLoadingScene()) M::UI()->buttonBlocker->Show();  // else a download has to come first

    const auto saved = M::PP()->GetLevelData(start.level);
    // In free-to-play a locked level that is played counts as unlocked from here on, with no
    // unlocking left to show.
    if (C::IF_ENABLE_FREE_TO_PLAY && saved && !saved->unlocked) saved->unlocked = saved->unlockAnimationPlayed = true;
}

void MapManager::OnNavBarPageStartChanging(int page) {
    if (!Bar().IsFullyOpened()) return;
    const std::string location = Bar().GetLocationNameFromPage(page);
    // While the chapter panel has caused the change, the selection stays and only the location's
    // panel follows the page.
    if (!chapterPanelClicked) Select(GetLocationMarkerByLocationName(location));
    SetLocationInfoPanel(location);
}

// What is new waits until the stars have landed.
void MapManager::OnNavBarPageChanged() {
    if (Bar().IsPlayingScore() || M::MM()->GetContentType() != ContentType::MapMenu) return;
    DiscoverLocation();
    const std::string next = M::PP()->GetNextLevel();
    if (AwaitsUnlock(next)) Bar().UnlockLevel(next);
}

void MapManager::DiscoverLocation() {
    // Emptied before use, so that a second call does nothing and a later click on this marker is
    // an ordinary one.
    const Ref<LocationMarker> marker = std::exchange(_nextLocationMarker, nullptr);
    if (!marker) return;
    NewItemPopup::ShowAbove(*marker->object, "ui_new_location", marker->unlockPopupOffset);
    // Afterwards the new place is the only current one.
    for (LocationMarker* other : Markers())
        if (other->state == MarkerState::Current) other->Unlock(true);
    marker->Activate();
    // Activate showed it before it was the selected one; Select shows it again, now standing out
    // even with the bar open.
    Select(marker);
}

LocationMarker* MapManager::GetLocationMarkerByLocationName(std::string_view location) {
    const std::vector<LocationMarker*> markers = Markers();
    const auto found = std::ranges::find(markers, location, &LocationMarker::location);
    // An empty name finds nothing, even if a marker has no key; of several markers with one name
    // the first is taken.
    return found != markers.end() && !location.empty() ? *found : nullptr;
}

LocationMarker* MapManager::GetLocationByLevel(std::string_view levelName, int offset) {
    const std::string level = PlayerProfile::GetOffsetLevel(levelName, offset);
    return level.empty() ? nullptr
                         : GetLocationMarkerByLocationName(PlayerProfile::GetLocationNameFromLevelName(level));
}

std::string MapManager::GetLastLocation() { return LocationOf(M::PP()->GetCurrentSingleplayerLevel()); }

std::vector<std::string> MapManager::GetAllLevelsOnLocation(const LocationMarker& marker) {
    std::vector<std::string> levels = M::PP()->GetLevelsOnLocation(marker.location);
    // Levels without a sheet row do not count, neither as content of the place nor as unlocked.
    std::erase_if(levels, [](const std::string& id) { return !Route::RowOf(id); });
    return levels;
}

bool MapManager::HasAnyLevelUnlockedOnLocation(const LocationMarker& marker) {
    return std::ranges::any_of(GetAllLevelsOnLocation(marker),
                               [](const std::string& id) { return M::PP()->IsLevelUnlocked(id); });
}
