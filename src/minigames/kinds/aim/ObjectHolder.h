#pragma once

#include <functional>
#include <vector>

#include "engine/resources/Resources.h"
#include "minigames/MinigameElement.h"

class Collider;
class GunScript;
class ObjCell;
class Sprite;

// Catches what is tossed, until its slots are full.
class ObjectHolder : public MinigameElement {
public:
    using Pictures = std::vector<Asset<Sprite>>;

    // At the start of each attempt. `onFail` is called when the last shot has landed here and has not filled it.
    void Begin(GunScript& gun, std::function<void(ObjectHolder&)> onFull, std::function<void()> onFail);
    void ClearCells();
    void SetCatches(bool catches);
    void ToggleHolderChildren(bool show) const;  // whether it is seen what lies in it
    const Pictures& Contents() const { return _contents; }

    std::vector<Ref<ObjCell>> holdersChildren;  // its slots
    Pictures objCells;                          // what it holds at the start

    static void Describe(Class<ObjectHolder>& table);

protected:
    void OnCreated() override;

private:
    void Catch(Collider* thing);
    void PlaceObject(const ObjCell& shot);
    void AddItemToCells(const Asset<Sprite>& picture);

    Ref<GunScript> _gun;
    std::function<void(ObjectHolder&)> _onFull;
    std::function<void()> _onFail;
    Pictures _contents;
};
