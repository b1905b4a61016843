/*
 * Lets the player carry gears to pins and then tests the whole train when play is pressed. A press
 * sets `_carried`, each update moves that gear with the pointer, and the release either puts it on
 * a pin in reach or sends it back. Play collects the mounted gears, has GearTrain work out their
 * turns, and either makes them strain or sets `_engineStarted`. From then on gears can't be
 * lifted, restart is ignored, and each update turns them all.
 */
#include "minigames/kinds/gears/MinigameGears.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/gears/Gear.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameGears>;

void MinigameGears::TargetPosition::Describe(Class<TargetPosition>& table) {
    table.Field<&TargetPosition::pin>();
    table.Field<&TargetPosition::targetGear>();
}

void MinigameGears::Describe(Class<MinigameGears>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameGears::gears>();
    table.Field<&MinigameGears::fixedGears>();
    table.Field<&MinigameGears::gearTargetPositions>();
    table.Field<&MinigameGears::gearsRotationAngle>();
    table.Field<&MinigameGears::scaleToIncrease>();
    table.Field<&MinigameGears::ChangeObjScaleInGame>();
    table.Field<&MinigameGears::onGearRotateEvent>();
}

void MinigameGears::OnStart() {
    std::erase(gears, nullptr);
    // TargetNear and Put use the pin without a check, so targets without one are dropped before
    // play.
    std::erase_if(gearTargetPositions, [](const TargetPosition& target) { return !target.pin; });
    LetLoose();
    Minigame::OnStart();
    if (IsActive()) TogglePads({MinigamePad::Restart, MinigamePad::Play}, true);
}

void MinigameGears::OnMinigameRestart() {
    if (_engineStarted) return;
    LetLoose();
    Minigame::OnMinigameRestart();
}

void MinigameGears::LetLoose() {
    _carried = nullptr;
    _engineStarted = false;
    for (Gear* gear : gears) gear->RestartGear();
    // RestartGear clears the gear's own flags but knows nothing of pins, so the pins have to be
    // freed here too.
    for (TargetPosition& target : gearTargetPositions) target.sittingGear = nullptr;
}

void MinigameGears::OnButtonDown(MinigameElementButton* button) {
    auto* const gear = dynamic_cast<Gear*>(button);
    if (!gear || _engineStarted || gear->gearIsLocked || std::ranges::count(fixedGears, gear, &Ref<Gear>::Get)) return;
    // The gear gives up its pin as soon as it is lifted; otherwise the pin would stay taken and
    // refuse even this gear.
    for (TargetPosition& target : gearTargetPositions)
        if (target.sittingGear == gear) target.sittingGear = nullptr;
    // A gear caught on its way back would otherwise be pulled from the pointer by its return.
    Tweens::Stop(gear->object);
    gear->isPlaced = false;
    _carried = gear;
    // The distance from the gear's centre to the pointer is kept, so the gear doesn't jump to
    // centre itself under the pointer.
    _grip = minigamePopup->PointerPosition() - gear->object->Position().XY();
    Carry();
    onClickEvent.Raise(gear->object);
    PlayMinigameSound(MinigameSoundMarker::gearPlacePickup);
}

// It follows the pointer wherever that goes, and not only while it is above the gear.
void MinigameGears::OnUpdate(float deltaTime) {
    Minigame::OnUpdate(deltaTime);
    if (_carried) Carry();
    if (!_engineStarted) return;
    const Cog driver = gears.at(0)->AsCog();
    for (Gear* gear : gears) {
        // Speed goes inversely with the outline, so that the rims move equally fast: at 40 degrees
        // a second and a driver of outline 2, a gear of outline 1 turns 80. The outline is a
        // divisor, so each gear needs a circle collider with a radius.
        const float turn = gearsRotationAngle * Time::Delta() * driver.outline / gear->AsCog().outline;
        gear->TurnBy(gear->rotationState == RotationState::RightRotation ? -turn : turn);
    }
}

void MinigameGears::Carry() {
    constexpr float IN_FRONT = -4;
    // The depth is for carrying alone; Put and ReturnToStart each set a depth of their own again.
    _carried->object->SetPosition({minigamePopup->PointerPosition() - _grip, IN_FRONT});
    const float scale = ChangeObjScaleInGame && TargetNear(*_carried) ? 1 : scaleToIncrease;
    _carried->object->SetScale({scale, scale});
}

void MinigameGears::OnButtonUp(MinigameElementButton*) {
    // Taken out first, so that the gear no longer follows the pointer, whatever becomes of it
    // below.
    const Ref<Gear> gear = std::exchange(_carried, nullptr);
    if (!gear) return;
    gear->object->SetScale({1, 1});
    if (TargetPosition* const target = TargetNear(*gear)) return Put(*gear, *target);
    gear->ReturnToStart();
}

MinigameGears::TargetPosition* MinigameGears::TargetNear(const Gear& gear) {
    const Vec2 place = gear.object->Position().XY();
    const auto near = std::ranges::find_if(gearTargetPositions, [=](const TargetPosition& target) {
        const Vec2 way = target.pin->Position().XY() - place;
        // The reach is a square around the pin: an offset of .5 on both axes is still caught, one
        // of .6 on a single axis is not. Where squares overlap, the earlier target in the list
        // wins.
        return std::abs(way.x) <= CATCH && std::abs(way.y) <= CATCH;
    });
    return near == gearTargetPositions.end() ? nullptr : &*near;
}

void MinigameGears::Put(Gear& gear, TargetPosition& target) {
    // The gear has to be on the pin before the test, because FitsBesideOthers measures from where
    // it stands. If it is refused, its way back starts from the pin.
    gear.object->SetPosition(target.pin->Position());
    if (target.sittingGear || !FitsBesideOthers(gear)) return gear.ReturnToStart();
    gear.object->SetRotation(target.pin->Rotation());
    gear.isPlaced = true;
    target.sittingGear = &gear;
    // A wrong gear may sit here too, but is not locked and can be lifted again.
    if (target.targetGear == &gear) gear.Lock();
    PlayMinigameSound(MinigameSoundMarker::gearPlacePickup);
}

bool MinigameGears::FitsBesideOthers(const Gear& gear) const {
    return std::ranges::none_of(
        MountedGears(), [&](const Gear* other) { return other != &gear && Collide(gear.AsCog(), other->AsCog()); });
}

bool MinigameGears::CorrectGearSize(const TargetPosition& target) const {
    // With no gear on the pin, or none that belongs there, there is nothing to compare and the
    // target passes.
    if (!target.sittingGear || !target.targetGear) return true;
    const Cog cog = target.sittingGear->AsCog();
    const bool isAlone = std::ranges::none_of(
        MountedGears(), [&](const Gear* other) { return other != target.sittingGear && Mesh(cog, other->AsCog()); });
    // The outlines must be exactly equal, with no tolerance.
    return isAlone || cog.outline == target.targetGear->AsCog().outline;
}

// Without those that lie about, in the order of `gears`.
std::vector<Ref<Gear>> MinigameGears::MountedGears() const {
    std::vector<Ref<Gear>> mounted;
    std::ranges::copy_if(gears, std::back_inserter(mounted), [this](const Ref<Gear>& gear) {
        return gear->isPlaced || std::ranges::count(fixedGears, gear.Get(), &Ref<Gear>::Get);
    });
    return mounted;
}

void MinigameGears::OnPlayButtonMinigame() {
    if (_engineStarted || _carried) return;
    // The order of `gears` is kept because Drive turns the cog at index 0. If the first gear is
    // not mounted, another takes that index, but then the sizes below differ and the works don't
    // start.
    const std::vector<Ref<Gear>> mounted = MountedGears();
    std::vector<Cog> cogs;
    for (const Gear* gear : mounted) cogs.push_back(gear->AsCog());
    const GearTrain train = GearTrain::Drive(cogs);
    for (size_t i = 0; i < mounted.size(); ++i) mounted[i]->rotationState = train.turns[i];

    // Each gear must be both mounted and reached by the turn; one left lying about is enough to
    // fail.
    const bool allTurn =
        mounted.size() == gears.size() && std::ranges::count(train.turns, RotationState::NotRotating) == 0;
    PlayMinigameSound(allTurn ? MinigameSoundMarker::gearRotation : MinigameSoundMarker::sliderObstacleHit);
    // Raised for a jammed train as well, provided the turn reaches all gears; the jam is dealt
    // with only afterwards.
    if (allTurn) onGearRotateEvent.Raise();
    if (!allTurn || train.jams) {
        // Gears that the turn didn't reach are NotRotating, and JammingAnimation leaves them
        // still.
        for (Gear* gear : mounted) gear->JammingAnimation();
        return;
    }
    _engineStarted = true;
    for (Gear* gear : gears) gear->Brighten();
    StartRoutine(OnMinigameFinishWithDelay());
}
