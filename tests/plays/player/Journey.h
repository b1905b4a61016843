#pragma once

#include <iostream>

#include "engine/drive/Driver.h"
#include "plays/player/Player.h"
#include "support/GameTest.h"

// A new player's way through the campaign, by taps alone. The test only looks at the game's state.
class Journey : public GameTest {
protected:
    enum class Effort { None, ForOneStar, Full };
    enum class Ending { Summary, Failure, Map };

    Journey();
    ~Journey() override;

    void ArriveAtTheMap(std::string_view edition);  // from the first start
    void ReturnToTheMap();                          // after a restart
    void OpenPlace(const std::string& level);
    void OpenBriefing(const std::string& level);
    void Enter(const std::string& level);
    Ending PlayOut(Effort effort);
    // Back to the map, or after the last level through the ending to the main menu.
    bool Win(const std::string& level, Effort effort = Effort::Full);  // false: free-to-play wants the crown, too
    void LeaveSummary();
    void BuyUpgrades(const std::string& level);  // of its place, as far as the coins go
    void PassScenesUntil(ContentType content);
    void OpenEpisode(const std::string& episode);  // free-to-play: by hand, with the present for the last

    void Drive(std::initializer_list<std::string> lines);
    void RestOnTheMap();  // whenever it has come back
    void TakePresents();
    void FollowHints();

    static const Object* Seen(std::string_view pathEnd);  // none when it is not on the screen
    static bool Sees(std::string_view pathEnd) { return Seen(pathEnd) != nullptr; }
    static int Stars(const std::string& level);

    Pace pace = EXPERT;
    bool readsScenes = false;  // else skips them

private:
    static std::string UpgradeWorthBuying(const std::string& level);
    void PassScene(int frame);

    Driver _driver{std::cout, folder.path, nullptr};
};
