#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"

class Image;
class LevelMenuEnvironment;
class LocationMarker;
class Sprite;
struct LevelStart;
struct MarkerFacts;

// Owns the map: it gives the markers below it their states, keeps the selected one in step with the bar of level
// buttons, and changes the environment. It lives as long as the map's scene, and is `UIManager::mapManager`.
class MapManager : public Component {
public:
    void Init();  // after the map menu has been enabled

    // Locations are named by their keys: "location_name_2".
    void SetLocationMarkers(const std::string& lastLocation, const std::string& nextLocation, bool moveToNextLocation);
    void SetLocationInfoPanel(const std::string& location);
    void DisactivateActiveLocationMarker();  // no marker looks selected any more
    void DisableActiveLocationMarkers();     // all look locked
    void ClearSelectedLocationMarker() { selectedLocationMarker = nullptr; }
    void DeselectMarkerOnChange() { chapterPanelClicked = false; }  // the player turns the pages
    void OnNavBarPageStartChanging(int page);                       // selects its place

    void OnMarkerClick(LocationMarker& marker);
    void OnLockedMarkerClicked(LocationMarker& marker);
    static void OpenBriefing(const LevelStart& start);  // whose play button starts it
    static void OnPlayClick(LevelStart start);

    // These two answer none where the map has no such marker.
    LocationMarker* GetLocationMarkerByLocationName(std::string_view location);
    LocationMarker* GetLocationByLevel(std::string_view levelName, int offset = 0);
    std::string GetLastLocation();  // that of the next level
    static std::vector<std::string> GetAllLevelsOnLocation(const LocationMarker& marker);
    static bool HasAnyLevelUnlockedOnLocation(const LocationMarker& marker);

    // MapManager.Environment.cpp. An empty name means none, and one that no environment has the first.
    void ChangeEnvironment(const std::string& enviroName, const std::string& enviroLabel, bool instant);
    void ShowEnvironmentOf(std::string_view levelName, bool instant);  // the one before it is played
    void StopCurrentEnvironmentChange();                               // it stays as far as it has come
    LevelMenuEnvironment* GetEnvironment(std::string_view name) const;
    void OnChapterChanged(Asset<Sprite> picture);  // behind all environments

    Ref<LocationMarker> selectedLocationMarker;
    bool chapterPanelClicked = false;  // the selection stays while the bar is made for another episode

    std::vector<Ref<LevelMenuEnvironment>> enviroments;
    float enviromentFadeTime = 3;  // seconds, also of the wheel's turn
    Ref<Image> mapBackground;

    static void Describe(Class<MapManager>& table);

protected:
    void OnCreated() override;

private:
    std::vector<LocationMarker*> Markers();
    std::string LocationOf(std::string_view levelName);
    static MarkerFacts FactsOf(const LocationMarker& marker);
    void Judge(LocationMarker& marker, const MarkerFacts& facts);
    void Select(LocationMarker* marker);
    void StartFirstLevel(const LocationMarker& marker);

    void OnNavBarPageChanged();
    void DiscoverLocation();

    void InitEnviroment();

    Ref<LocationMarker> _nextLocationMarker;  // reached, and waiting to be discovered
};
