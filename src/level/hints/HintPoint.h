#pragma once

#include "engine/scene/Component.h"

// The spot at which the hint pointer stands for an object, in place of just above it.
class HintPoint : public Component {
public:
    void Register();

    Ref<Object> targetGameObject;

    static void Describe(Class<HintPoint>& table);

protected:
    void OnFrame() override;

private:
    int _registeredFor = 0;  // the advisor's round
};
