#pragma once

#include "level/Minigame.h"

class GunScript;
class ObjectClockWiseRotator;
class ObjectHolder;
class ObjectToCreate;
class Text;

// Things are tossed from the middle into holders that circle around it: hold to aim, let go to toss. A full holder
// counts for the first goal that it meets, and is emptied.
class MinigameAim : public Minigame {
public:
    void Prepare(const MinigameSetup& setup) override;
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnMinigameRestart() override;
    void OnMinigameFinish(bool wasInterrupted) override;
    void OnButtonDown(MinigameElementButton* button) override;  // a press on a button is no shot

    void ToggleShotsLeftObjectActivity(bool show) const;
    std::vector<Ref<Object>> RandomlyPickObjectsToShoot(int maxAmmountOfObjects) const;  // some, and none twice

    std::vector<Ref<Object>> objectsToShoot;               // what the next thing is drawn from
    std::vector<Ref<ObjectToCreate>> whatToCreateObjects;  // the goals
    std::vector<Ref<ObjectHolder>> slotsHolders;
    Ref<GunScript> gunScript;
    Ref<ObjectClockWiseRotator> baseCircle;
    bool rotateBaseCircle = true, rotateObjectHolders = false;
    bool showRecipe = true;    // what has been caught is seen in the holders
    float angleToIncreas = 0;  // degrees a second, by which each full holder quickens the base
    float speedOfBullets = 8;  // units a second
    float timer = 0;           // seconds until the gun is first loaded again; later it is so at once

    bool limitedShots = false;
    int availableShotsCount = 0;
    Ref<Text> shotsLeftText;         // may be none
    std::string title, description;  // of the question when the shots have run out

    SceneEvent<> gunShotEvent;

    static void Describe(Class<MinigameAim>& table);

private:
    void InitializeMinigame();
    void FillTheQueue();
    void LoadNext();
    void AimAt(Vec2 point);
    void StopAiming();
    void ShootGun();
    void Shoot();
    void SetHoldersCatch(bool catches) const;
    void CheckIfReachesTheGoal(ObjectHolder& holder);
    void OnGotGoalEvent();
    void CheckCurrentBullets();
    void OutOfBulletsEvent();
    void EndAttempt();
    void ShowShotsLeft() const;

    static constexpr size_t QUEUE_LENGTH = 3;
    static constexpr float AFTER_RESTART_DELAY = 1;  // seconds, in which a release is not yet meant as a shot

    std::vector<int> _queue;  // indices of `objectsToShoot`
    int _currentShotCount = 0;
    int _objsToMakeCounter = 0;
    float _afterRestartDelay = 0, _untilReload = 0;
    bool _isPressed = false;  // in this frame
    bool _readyToShoot = false;
    bool _completed = false;  // the attempt is over, won or not
    bool _listens = false;
};
