/*
 * Loads, sends and takes back shots, with one pool for each template. `SetBullet` loads a
 * template's index, `Shoot` spends it, and the shot stays in `_inFlight` until `TakeBack` returns
 * it to its pool. The same index serves the pools, the pictures and the flights, so these must
 * keep the order of the templates.
 */
#include "minigames/kinds/aim/GunScript.h"

#include "engine/data/Class.h"
#include "minigames/kinds/aim/ObjCell.h"

template class Registered<GunScript>;

void GunScript::Describe(Class<GunScript>& table) {
    table.Field<&GunScript::bulletCell>();
    table.Field<&GunScript::sight>();
}

void GunScript::Init(const std::vector<Ref<Object>>& templates, float speedOfBullets, std::function<void()> onMiss) {
    _speed = speedOfBullets;
    _onMiss = std::move(onMiss);
    // A later call renews the speed and the callback but keeps the pools and pictures of the
    // first.
    if (!_pools.empty()) return;
    for (Object* original : templates) {
        _pools.emplace_back().Init(original, MOST_IN_FLIGHT, MADE_AT_ONCE, object->Parent());
        _pictures.push_back(Needed(original->Get<ObjCell>()).GetItemSprite());
    }
}

void GunScript::SetBullet(int templateIndex) {
    _loaded = templateIndex;
    bulletCell->SetCell(_pictures.at(templateIndex));
}

void GunScript::FaceMouse(Vec2 point) {
    const Vec2 way = point - object->Position().XY();
    // A sprite's up axis is its front, hence the 90 degrees: a point straight above gives 90 - 90
    // = 0. A point on the gun itself has no direction and leaves the rotation alone.
    if (way.Length() > 0) object->SetRotation(std::atan2(way.y, way.x) / RADIANS_PER_DEGREE - 90);
}

void GunScript::ShowSight(bool shown) {
    if (sight) sight->SetActive(shown);
}

void GunScript::Shoot(std::optional<int> shotsLeft) {
    // Must be loaded, as -1 is no index for a pool. The load is spent even if the pool has no shot
    // to give.
    const int templateIndex = std::exchange(_loaded, -1);
    bulletCell->RemoveSprite();
    BulletShot* const shot = _pools.at(templateIndex).GetFromPool();
    if (!shot) return;
    shot->speed = _speed;
    shot->currentShotCount = shotsLeft;
    shot->object->SetPosition(object->Position());
    shot->object->SetRotation(object->Rotation());
    _inFlight.push_back({shot, templateIndex});
}

void GunScript::OnUpdate() {
    // Goes over a copy, because `TakeBack` erases from the list and `_onMiss` may empty it. For a
    // shot that is already gone `TakeBack` gives false, so no second miss is reported.
    for (const Flight& flight : std::vector(_inFlight)) {
        flight.shot->OnUpdate();
        if (flight.shot->HasLeftTheView() && TakeBack(*flight.shot)) _onMiss();
    }
}

bool GunScript::TakeBack(BulletShot& shot) {
    const auto flight = std::ranges::find(_inFlight, &shot, [](const Flight& f) { return f.shot.Get(); });
    if (flight == _inFlight.end()) return false;
    _pools.at(flight->templateIndex).ReturnToPool(&shot);
    _inFlight.erase(flight);
    return true;
}

void GunScript::KillAllTheBullets() {
    while (!_inFlight.empty()) TakeBack(*_inFlight.back().shot);
}
