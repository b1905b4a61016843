#pragma once

#include "data/profile/LevelData.h"
#include "engine/drive/Sight.h"
#include "level/LevelManager.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "map/overview/Route.h"
#include "support/InterfaceTest.h"

// The real map with the fixed story, for a player whose progress the test makes up.
class MapTest : public InterfaceTest {
protected:
    using State = LocationMarker::State;
    static constexpr float SEQUENCE_SECONDS = 5;  // the score, a page turn and an unlocking

    MapTest() { LayOver(FIXED_STORY); }
    void SetUp() override {}

    static PlayerProfile::LevelData& Saved(std::string_view id) { return *M::PP()->GetLevelData(id); }
    static NavbarPopup& Bar() { return *M::UI()->navbarPopup; }
    State MarkerState(int location) { return At<LocationMarker>(Concat("Marker", location)).state; }
    static bool IsSeen(std::string_view path) { return !Sight().Named(path).empty(); }

    // All levels before it are won, and their unlocking has been seen.
    static void ComeTo(std::string_view level, int stars = 1) {
        for (const std::string& id : Route::Levels()) {
            M::PP()->SetCurrentLevel(id);
            M::PP()->EnterEpisodeOf(id);
            Saved(id).unlockAnimationPlayed = true;
            M::PP()->DiscoverLocation(PlayerProfile::GetLocationNameFromLevelName(id));
            if (id == level) return;
            Saved(id).completed = true;
            std::fill_n(Saved(id).stars.begin(), stars, 0);
        }
    }

    void ShowMap() {
        Play(ContentType::MapMenu);
        Settle();
    }

    // As if it had been won with one more star, and its summary left.
    void ComeBackFrom(const std::string& level) {
        const int star = PlayerProfile::GetDifficultyFromStars(&Saved(level));
        Saved(level).stars.at(star) = 0;
        Saved(level).completed = true;
        M::PP()->CompleteLevel(level, false);
        M::LM()->levelId = level;
        LevelManager::currentLevelScoreAnimationData = {.seenSummary = true};
        LevelManager::currentLevelScoreAnimationData.AnimateStarByIndex(star);
        M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay);
        AwaitContent(ContentType::MapMenu);
        Step(2);
    }
};
