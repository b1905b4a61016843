#pragma once

#include "engine/base/Math.h"
#include "input/DoublePress.h"
#include "ui/Menu.h"

class BoosterObject;
class Button;
class HUD;
class Minigame;
class ObjectivesUI;
class Popup;
class StarReachedPopup;

// The menu over levels and cutscenes: the two HUDs, the objective panels, the booster, and the buttons of a scene.
class IngameMenu : public Menu {
public:
    void Init() override;
    void Disable(std::function<void()> onFinish = {}) override;
    bool IsLeftByBack() const override { return false; }  // there it reads a scene on
    bool Initialized() const { return _initialized; }

    // At the start of each part of a level. The HUD goes when the camera has reached a scene's view.
    void StartLevelCutscene(bool instant, bool showCutsceneUI, bool resetCamera);
    void StartGameCutscene(bool instant);
    void StartMysteryLocation(bool instant);
    void StartGameplay(bool instant);

    void SetVisibleHUD(bool visible);
    void SetVisibleObjective(bool visible);

    void RefreshBooster();
    void ShowBooster();  // in free-to-play, once one is unlocked for this kind of level
    void HideBooster();
    void OnMinigameStart(const Minigame& minigame);
    void OnMinigameSolved(const Minigame& minigame);  // its frame rejoices before the finish
    void OnMinigameFinish();

    // For the camera manager; in pixels of the canvas.
    void ShowHudVerticalLeft() { SetCurrentHUD(hudVertical); }
    void ShowHudHorrizontalBottom() { SetCurrentHUD(hudHorizontal); }
    void ResizeHUDs(Vec2 additionalSize);
    void SetObjectivesUIOffset(Vec2 offset);
    void SetObjectivesCutsceneUIOffset(Vec2 offset);
    void SetBoosterUIOffset(Vec2 offset);
    Vec2 GetHudVerticalSizeForScale() const;
    float GetHorrizontalHeight() const;  // y in the world, just inside the upper edge of the bottom HUD

    Ref<HUD> currentHUD;  // the one that fits the screen; never none after `Init`

    Ref<HUD> hudHorizontal, hudVertical;
    Ref<ObjectivesUI> objectives, ingameBriefing;  // of the side objective, and of the script's own
    Ref<BoosterObject> boosterObject;
    Ref<Button> skipButton, menuButton;
    Ref<Object> creditsParent;                                       // a script finds it by its tag, and adds the lines
    Ref<Popup> dayEndPopup, lastCustomerPopup, minigameFinishPopup;  // any may be none
    Ref<StarReachedPopup> starReachedPopup;                          // may be none
    std::vector<Ref<Object>> objectsToActivateOnSwitch;              // off from the start

    static void Describe(Class<IngameMenu>& table);

protected:
    void OnCreated() override;
    void InitCamera() override {}  // the level sees to it

private:
    void StartCutscene(bool instant, bool resetCamera);
    void SetCurrentHUD(HUD* hud);
    void ChooseBooster();
    void Skip();

    bool _hudVisible = false;
    bool _initialized = false;
    DoublePress _skip;
    double _deafUntil = 0;  // "Skip"; in real time
};
