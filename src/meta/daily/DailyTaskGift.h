#pragma once

#include "engine/scene/Component.h"

class Animator;
class Button;
struct PlayerReward;

// A present for tasks that are done. It wobbles once it can be opened, and bursts open when it is pressed.
class DailyTaskGift : public Component {
public:
    using Claim = std::function<std::vector<PlayerReward>()>;  // grants what is inside, and saves

    void Lock();
    void Unlock(Claim claim);

    Ref<Button> button;
    Ref<Animator> animator;

    static void Describe(Class<DailyTaskGift>& table);

protected:
    void OnFirstFrame() override;

private:
    void Open();

    Claim _claim;
};
