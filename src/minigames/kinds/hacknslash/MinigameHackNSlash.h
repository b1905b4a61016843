#pragma once

#include "minigames/kinds/StoryMinigame.h"

class HackNSlashEnemy;
class HackNSlashOperative;
class HackNSlashRoom;

// A fight in the place itself, from room to room. The row that starts it names the operative who fights.
//
// Enemies carry a `ClickCallback` and so does the floor, for players who tap.
class MinigameHackNSlash : public StoryMinigame {
public:
    MinigameHackNSlash() { minigameWithoutPopup = true; }

    void Prepare(const MinigameSetup& setup) override;
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnMinigameFinish(bool wasInterrupted) override;

    // For the rooms and those who fight in them.
    void OnRoomComplete();
    void AskForAnotherTry() const;
    void ShowHealth() const;
    bool IsFloor(Vec2 place) const;  // for the operative, who never leaves the view
    std::vector<HackNSlashEnemy*> ActiveEnemies() const;

    Ref<HackNSlashOperative> operative;

    Ref<Object> floor;                // a tap on it sends the operative there; it and the next two may be none
    Ref<Object> healthDisplay;        // follows the operative
    Ref<Object> wayOn;                // shown while the next room waits
    std::vector<Ref<Object>> hearts;  // one for each point of health that is left
    float cameraSpeed = 5;            // units a second, between rooms

    static void Describe(Class<MinigameHackNSlash>& table);

private:
    void CollectRooms();
    void InitOperative(const MinigameSetup& setup);
    void ListenToTaps();
    void MoveCamera(float deltaTime) const;
    void HandleRoomActivation();
    void LockCamera();
    void ShowWayOn(bool shown) const;
    HackNSlashRoom* CurrentRoom() const;

    std::vector<Ref<HackNSlashRoom>> _rooms;  // in the order in which they are played
    std::vector<Ref<HackNSlashEnemy>> _enemies;
    size_t _currentRoom = 0;
    Vec3 _start;  // where the operative stands until the player has found the keys
    bool _cameraLocked = true;
    bool _complete = false;
};
