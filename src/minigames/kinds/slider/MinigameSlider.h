#pragma once

#include "level/Minigame.h"
#include "minigames/kinds/slider/SlideFloor.h"

class CrushableObject;

// Slide a thing over a slippery floor: a push sends it on until something stops it. It has to come to the target, and
// starts over when it leaves the floor.
class MinigameSlider : public Minigame {
public:
    void OnStart() override;
    void OnMinigameRestart() override;
    void OnUpMiniGame() override { Push(SliderDirection::Up); }
    void OnDownMiniGame() override { Push(SliderDirection::Down); }
    void OnLeftMiniGame() override { Push(SliderDirection::Left); }
    void OnRightMiniGame() override { Push(SliderDirection::Right); }
    void OnButtonUp(MinigameElementButton* floor) override;  // pushes towards the pointer

    void ResetAllCrushableObjects();  // for `onRestart`, where what is crushed shall not stay so

    const SlideFloor& Floor() const { return _floor; }  // as it is now
    SlideCell Cell() const { return _cell; }
    bool IsMoving() const { return _sliding.IsRunning(); }

    // The floor as in `SlideFloor`, around the object that holds it. Its obstacles are copies of the templates.
    std::vector<std::string> floor;
    Vec2 cellSize{1, 1};
    Ref<Object> slider, target;
    std::vector<Ref<Object>> stoneTemplates;  // used by turns
    Ref<CrushableObject> crushableTemplate;
    int crushesCanTake = 3;
    bool enableWalls = true;  // else what leaves the floor is lost
    float speed = 5;          // units a second

    SceneEvent<Object*> onSliderMove, onSliderBump;  // with the slider
    SceneEvent<Object*> onCrushableCrush;            // with the obstacle

    static void Describe(Class<MinigameSlider>& table);

private:
    struct Crushable {
        SlideCell cell;
        Ref<CrushableObject> obstacle;
    };

    void LayFloor();
    void Push(SliderDirection direction);
    Routine Travel(Slide slide, SliderDirection direction);
    Routine MoveTo(Vec3 place);
    void SetRolling(bool rolling) const;
    void Bump(SlideCell obstacle);
    Vec3 PlaceOf(SlideCell cell, float depth) const;

    SlideFloor _floor;
    SlideCell _cell;  // of the slider
    std::vector<Crushable> _crushables;
    bool _isLaid = false, _isHome = false;
    RoutineHandle _sliding;
};
