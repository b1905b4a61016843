#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "input/ClickCallback.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/HackNSlashOperative.h"
#include "minigames/kinds/hacknslash/HackNSlashRoom.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<MinigameHackNSlash>;

namespace {

constexpr Vec3 ABOVE_HEAD{0, 2.35f, -1};

}  // namespace

void MinigameHackNSlash::Describe(Class<MinigameHackNSlash>& table) {
    table.Base<StoryMinigame>();
    table.Field<&MinigameHackNSlash::floor>();
    table.Field<&MinigameHackNSlash::healthDisplay>();
    table.Field<&MinigameHackNSlash::wayOn>();
    table.Field<&MinigameHackNSlash::hearts>();
    table.Field<&MinigameHackNSlash::cameraSpeed>();
}

void MinigameHackNSlash::Prepare(const MinigameSetup& setup) {
    std::erase(hearts, nullptr);
    CollectRooms();
    InitOperative(setup);
    ListenToTaps();
    _currentRoom = 0;
    _cameraLocked = true;
    _complete = false;
    StoryMinigame::Prepare(setup);
}

void MinigameHackNSlash::CollectRooms() {
    const auto rooms = object->FindAllBelow<HackNSlashRoom>(Reach::Everything);
    const auto enemies = object->FindAllBelow<HackNSlashEnemy>(Reach::Everything);
    _rooms.assign(rooms.begin(), rooms.end());
    _enemies.assign(enemies.begin(), enemies.end());
    for (HackNSlashRoom* room : rooms) room->Init(this);
}

void MinigameHackNSlash::InitOperative(const MinigameSetup& setup) {
    operative = setup.actors.empty() ? nullptr : setup.actors.front()->GetOrAdd<HackNSlashOperative>();
    if (operative) return operative->Init(this);
    if (!setup.timelineEvent) return;
    if (setup.timelineEvent->row.actors.empty()) {
        setup.timelineEvent->Error("Minigame Hack N Slash has to have defined operative", object->name);
    } else {
        setup.timelineEvent->Error("Minigame Hack N Slash operative has to be spawned",
                                   setup.timelineEvent->row.actors.front());
    }
}

void MinigameHackNSlash::ListenToTaps() {
    const auto listen = [this](const Object& touched, auto act) {
        ClickCallback* const taps = touched.Get<ClickCallback>();
        if (!taps) return;
        taps->RemoveAction(ActionButtonEventType::ButtonDown, this);
        taps->AddAction(ActionButtonEventType::ButtonDown, this, act);
    };
    if (floor) {
        listen(*floor, [this] {
            const Vec2 tap = Needed(floor->Get<ClickCallback>()).eventPosition;
            if (operative) operative->GoTo(Camera::Main()->ScreenToWorld(tap));
        });
    }
    for (HackNSlashEnemy* enemy : _enemies)
        listen(*enemy->object, [this, enemy] {
            if (operative) operative->GoFor(enemy);
        });
}

// Without somebody to fight, or anything to fight for, it would never end.
void MinigameHackNSlash::OnStart() {
    Minigame::OnStart();
    if (!operative || _rooms.empty()) return OnMinigameFinish(false);
    CurrentRoom()->Unlock();
    CurrentRoom()->Activate();
    operative->Activate();
    _start = operative->object->Position();
    ShowHealth();
    ShowWayOn(false);
}

HackNSlashRoom* MinigameHackNSlash::CurrentRoom() const {
    return _currentRoom < _rooms.size() ? _rooms[_currentRoom].Get() : nullptr;
}

std::vector<HackNSlashEnemy*> MinigameHackNSlash::ActiveEnemies() const {
    std::vector<HackNSlashEnemy*> active;
    for (HackNSlashEnemy* enemy : _enemies)
        if (enemy && enemy->IsActive()) active.push_back(enemy);
    return active;
}

void MinigameHackNSlash::OnUpdate(float deltaTime) {
    Minigame::OnUpdate(deltaTime);
    if (_complete || !operative || deltaTime <= 0) return;
    operative->Step(deltaTime);
    if (operative->object->Position() != _start) M::UI()->storyTextPopup->CloseIfListed();
    for (HackNSlashEnemy* enemy : ActiveEnemies()) enemy->Step(deltaTime);
    if (healthDisplay) healthDisplay->SetPosition(operative->object->Position() + ABOVE_HEAD);
    if (!operative->IsActive()) return;
    if (!_cameraLocked) MoveCamera(deltaTime);
    HandleRoomActivation();
    if (HackNSlashRoom* const room = CurrentRoom()) room->HandleWaves();
}

// The view follows an operative who walks on, towards the next room.
void MinigameHackNSlash::MoveCamera(float deltaTime) const {
    CameraManager& camera = *M::CM();
    if (operative->object->Position().x <= camera.MainCamera()->object->Position().x) return;
    const Vec2 way = (CurrentRoom()->object->Position() - _rooms[_currentRoom - 1]->object->Position()).XY();
    camera.MoveSceneCamera(camera.scenePosition + way.Normalized() * cameraSpeed * deltaTime, camera.sceneScale, 0);
}

void MinigameHackNSlash::HandleRoomActivation() {
    HackNSlashRoom* const room = CurrentRoom();
    if (!room || room->IsActive()) return;
    if ((room->object->Position().XY() - M::CM()->scenePosition).Length() > room->activationDistance) return;
    LockCamera();
    room->Activate();
}

void MinigameHackNSlash::ShowWayOn(bool shown) const {
    if (wayOn) wayOn->SetActive(shown);
}

void MinigameHackNSlash::LockCamera() {
    _cameraLocked = true;
    ShowWayOn(false);
    M::CM()->MoveSceneCamera(CurrentRoom()->object->Position().XY(), M::CM()->sceneScale, 1);
}

void MinigameHackNSlash::OnRoomComplete() {
    ++_currentRoom;
    if (HackNSlashRoom* const next = CurrentRoom()) {
        _cameraLocked = false;
        operative->Activate();  // a moment to get her breath back
        ShowHealth();
        ShowWayOn(true);
        return next->Unlock();
    }
    _complete = true;
    operative->Celebrate();
    StartRoutine(OnMinigameFinishWithDelay());  // the last to be beaten still have to get away
}

bool MinigameHackNSlash::IsFloor(Vec2 place) const {
    const Rect view = Camera::Main()->View();
    return view.Contains(place) &&
           std::ranges::none_of(_rooms, [=](const HackNSlashRoom* room) { return room && room->Blocks(place); });
}

void MinigameHackNSlash::ShowHealth() const {
    for (size_t heart = 0; heart < hearts.size(); ++heart)
        hearts[heart]->SetActive(operative->HealthLeft() > static_cast<float>(heart));
}

// The level is loaded again, and goes on where this part of it began.
void MinigameHackNSlash::AskForAnotherTry() const {
    for (HackNSlashEnemy* enemy : ActiveEnemies()) enemy->Deactivate();
    const auto again = [] {
        const Timeline* const script = M::LM()->currentTimeline;
        M::MM()->ReplayContent(script ? script->type : TimelineType::None);
    };
    const auto leave = [] { M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay); };
    M::UI()->confirmationPopup->Open(again, leave, "ui_level_failed", text.empty() ? "ui_try_again" : text, "ui_yes",
                                     "ui_no");
    M::UI()->confirmationPopup->BeginAtYes();
}

void MinigameHackNSlash::OnMinigameFinish(bool wasInterrupted) {
    _complete = true;
    if (operative) operative->Deactivate();
    Minigame::OnMinigameFinish(wasInterrupted);
}
