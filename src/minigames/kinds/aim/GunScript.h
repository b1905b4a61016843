#pragma once

#include <functional>
#include <vector>

#include "engine/resources/Resources.h"
#include "minigames/kinds/aim/BulletShot.h"

class ObjCell;
class Sprite;

// What the things are tossed from. It turns towards the pointer and shows what it is loaded with.
class GunScript : public Component {
public:
    // `templates` are the objects that it can be loaded with.
    void Init(const std::vector<Ref<Object>>& templates, float speedOfBullets, std::function<void()> onMiss);

    void SetBullet(int templateIndex);
    bool IsLoaded() const { return _loaded >= 0; }
    void FaceMouse(Vec2 point);
    void ShowSight(bool shown);
    void Shoot(std::optional<int> shotsLeft);  // sends nothing while too many are in flight
    void OnUpdate();                           // moves what is in flight, and takes back what has left the view
    bool TakeBack(BulletShot& shot);           // false when it was not in flight
    void KillAllTheBullets();

    Ref<ObjCell> bulletCell;
    Ref<Object> sight;  // shown while the player aims; may be none

    static void Describe(Class<GunScript>& table);

private:
    static constexpr int MOST_IN_FLIGHT = 10, MADE_AT_ONCE = 5;  // of each kind

    struct Flight {
        Ref<BulletShot> shot;
        int templateIndex = 0;
    };

    std::vector<BulletShotPool> _pools;  // by template
    std::vector<Asset<Sprite>> _pictures;
    std::vector<Flight> _inFlight;
    std::function<void()> _onMiss;
    float _speed = 0;
    int _loaded = -1;
};
