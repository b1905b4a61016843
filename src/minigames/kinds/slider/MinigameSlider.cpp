/*
 * Moves the slider over a map of cells. Pads and pointer both end in Push, which lets SlideFloor
 * work out the whole slide in advance; Travel then plays it and acts on how it ended. The text in
 * floor stays as it is, while _floor is the working copy from which crushed obstacles are cleared.
 * _cell is the resting place and changes after the movement, so a new push is refused while one is
 * running.
 */
#include "minigames/kinds/slider/MinigameSlider.h"

#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/slider/CrushableObject.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameSlider>;

namespace {

constexpr float SLIDER_DEPTH = -1, OBSTACLE_DEPTH = -.5f;

// The slider is drawn as it goes to the right.
float AngleOf(SliderDirection direction) {
    // The order is that of SliderDirection: Up, Down, Left, Right, so Left gives 180. Both have to
    // change together.
    constexpr float ANGLES[] = {90, 270, 180, 0};
    return ANGLES[static_cast<int>(direction)];
}

}  // namespace

void MinigameSlider::Describe(Class<MinigameSlider>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameSlider::floor>();
    table.Field<&MinigameSlider::cellSize>();
    table.Field<&MinigameSlider::slider>();
    table.Field<&MinigameSlider::target>();
    table.Field<&MinigameSlider::stoneTemplates>();
    table.Field<&MinigameSlider::crushableTemplate>();
    table.Field<&MinigameSlider::crushesCanTake>();
    table.Field<&MinigameSlider::enableWalls>();
    table.Field<&MinigameSlider::speed>();
    table.Field<&MinigameSlider::onSliderMove>();
    table.Field<&MinigameSlider::onSliderBump>();
    table.Field<&MinigameSlider::onCrushableCrush>();
    table.Operation("ResetAllCrushableObjects", &MinigameSlider::ResetAllCrushableObjects);
}

void MinigameSlider::OnStart() {
    Minigame::OnStart();
    if (!IsActive()) return;
    TogglePads({MinigamePad::Restart, MinigamePad::Up, MinigamePad::Down, MinigamePad::Left, MinigamePad::Right}, true);
    // The obstacles are copied once and kept for later starts. This comes before the reset, which
    // goes through the _crushables that LayFloor fills.
    if (!std::exchange(_isLaid, true)) LayFloor();
    ResetAllCrushableObjects();
    // Has to be cleared before the restart, which returns at once while it is set.
    _isHome = false;
    OnMinigameRestart();
}

void MinigameSlider::ResetAllCrushableObjects() {
    // Copying the text again brings back the crushables that Bump cleared, but also the walls, so
    // these are taken out anew.
    _floor = SlideFloor(floor);
    if (!enableWalls) _floor.ClearAll(SlideFloor::WALL);
    for (const Crushable& crushable : _crushables) crushable.obstacle->Init(crushesCanTake);
}

Vec3 MinigameSlider::PlaceOf(SlideCell cell, float depth) const {
    // The floor is centred on the origin: of 5 columns, column 0 lies at -2 cells and column 4 at
    // 2. Lines count downwards while y grows upwards, so the line is subtracted.
    const float right = cell.column - (_floor.Columns() - 1) / 2.f, up = (_floor.Lines() - 1) / 2.f - cell.line;
    return {right * cellSize.x, up * cellSize.y, depth};
}

void MinigameSlider::LayFloor() {
    std::erase(stoneTemplates, nullptr);
    _floor = SlideFloor(floor);
    size_t stones = 0;
    for (SlideCell cell; cell.line < _floor.Lines(); ++cell.line) {
        for (cell.column = 0; cell.column < _floor.Columns(); ++cell.column) {
            Object* obstacle = nullptr;
            if (_floor.At(cell) == SlideFloor::STONE && !stoneTemplates.empty()) {
                obstacle = stoneTemplates[stones++ % stoneTemplates.size()]->Copy(slider->Parent());
            } else if (_floor.At(cell) == SlideFloor::CRUSHABLE) {
                obstacle = crushableTemplate->object->Copy(slider->Parent());
                _crushables.push_back({cell, obstacle->Get<CrushableObject>()});
            } else {
                continue;
            }
            obstacle->SetLocalPosition(PlaceOf(cell, OBSTACLE_DEPTH + cell.line * -.01f));
            obstacle->SetActive(true);
        }
    }
    target->SetLocalPosition(PlaceOf(_floor.Find(SlideFloor::TARGET), 0));
}

// What is crushed stays so, unless the scene binds `ResetAllCrushableObjects` to it.
void MinigameSlider::OnMinigameRestart() {
    if (_isHome) return;
    // A slide still under way would go on moving the slider after it is put back.
    _sliding.Stop();
    _cell = _floor.Find(SlideFloor::START);
    slider->SetLocalPosition(PlaceOf(_cell, SLIDER_DEPTH));
    slider->SetRotation(0);
    slider->SetScale({});
    Tweens::Scale(slider, {1, 1}, {.seconds = .3f, .ease = Ease::OutBack});
    SetRolling(false);
    Minigame::OnMinigameRestart();
}

void MinigameSlider::OnButtonUp(MinigameElementButton* floor) {
    if (!floor) return;
    const Vec2 way = minigamePopup->PointerPosition() - slider->Position().XY();
    // The longer part of the way decides: (3, -2) pushes right and (1, -2) down. Equal parts count
    // as up or down.
    if (std::abs(way.x) > std::abs(way.y)) return Push(way.x > 0 ? SliderDirection::Right : SliderDirection::Left);
    Push(way.y > 0 ? SliderDirection::Up : SliderDirection::Down);
}

void MinigameSlider::Push(SliderDirection direction) {
    if (IsMoving() || _isHome) return;
    slider->SetRotation(AngleOf(direction));
    onClickEvent.Raise(object);
    _sliding = StartRoutine(Travel(_floor.Push(_cell, direction), direction));
}

Routine MinigameSlider::Travel(Slide slide, SliderDirection direction) {
    PlayMinigameSound(MinigameSoundMarker::sliderSlide);
    // The obstacle is right beside the slider, so it only nudges 12% of the way towards it. Bump
    // is not called, so pushing from rest against a crushable does not wear it down.
    if (slide.end == Slide::End::Stopped && slide.cell == _cell) {
        const Vec3 way = PlaceOf(slide.obstacle, 0) - PlaceOf(_cell, 0);
        Tweens::PunchPosition(slider, way.XY() * .12f, {.seconds = .25f});
        co_return;
    }

    onSliderMove.Raise(slider);
    SetRolling(true);
    const bool isLost = slide.end == Slide::End::Lost;
    // For a lost slide, the obstacle is the first cell off the floor, and the goal is one further:
    // leaving 5 columns to the right, these are columns 5 and 6.
    const SlideCell goal = isLost ? Neighbour(slide.obstacle, direction) : slide.cell;  // well out of the picture
    co_await MoveTo(PlaceOf(goal, SLIDER_DEPTH));
    SetRolling(false);
    if (isLost) {
        OnMinigameRestart();
        co_return;
    }

    _cell = slide.cell;
    if (slide.end == Slide::End::Stopped) {
        Bump(slide.obstacle);
    } else {
        _isHome = true;
        PlayMinigameSound(MinigameSoundMarker::sliderTargetHit);
        StartRoutine(OnMinigameFinishWithDelay());
    }
}

void MinigameSlider::SetRolling(bool rolling) const {
    if (auto* animator = slider->FindBelow<Animator>()) animator->SetFlag("rolling", rolling);
}

Routine MinigameSlider::MoveTo(Vec3 place) {
    // Ends on exact equality, so it relies on MoveTowards landing on the place and not stepping
    // past it.
    while (slider->LocalPosition() != place) {
        slider->SetLocalPosition(MoveTowards(slider->LocalPosition(), place, speed * Time::Delta()));
        co_await NextFrame();
    }
}

void MinigameSlider::Bump(SlideCell obstacle) {
    PlayMinigameSound(MinigameSoundMarker::sliderObstacleHit);
    onSliderBump.Raise(slider);
    const auto hit = std::ranges::find(_crushables, obstacle, &Crushable::cell);
    if (hit == _crushables.end()) return;
    hit->obstacle->Crush();
    onCrushableCrush.Raise(hit->obstacle->object);
    // With crushesCanTake at 3, the third knock still stops the slider, but frees the cell for the
    // next push.
    if (hit->obstacle->IsGone()) _floor.Clear(obstacle);
}
