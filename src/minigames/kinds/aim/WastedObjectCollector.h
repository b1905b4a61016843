#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"

class ObjCell;

// Shows what has missed, thing by thing, and warns of every further miss once that many are not allowed.
class WastedObjectCollector : public Component {
public:
    void Init(std::function<void()> onWarning, int allowedMisses);
    void AddWastedObject(const ObjCell& missed);

    std::vector<Ref<ObjCell>> wastedObjects;  // the slots, one for each miss that is allowed

    static void Describe(Class<WastedObjectCollector>& table);

private:
    std::function<void()> _warningAction;
    int _allowedMisses = 0, _warningCount = 0;
};
