#pragma once

#include <functional>

#include "engine/device/Duration.h"
#include "engine/scene/Component.h"

namespace Root {
class Text;
}

// Counts down by the second, also while the machine sleeps.
class UnlockTimer : public Component {
public:
    void Init(Duration timeSpan, std::function<void()> onFinishCount = {});  // in place of an earlier count

    Ref<Root::Text> label;

    static void Describe(Class<UnlockTimer>& table);

private:
    Routine Count(std::function<void()> onFinishCount);

    double _end = 0;
};
