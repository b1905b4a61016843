#pragma once

#include "engine/scene/Component.h"

class Animator;
class Button;

// A present for tasks that are done. It wobbles once it can be opened, and bursts open when it is pressed.
class DailyTaskGift : public Component {
public:
    void Lock();
    void Unlock();

    Ref<Button> button;
    Ref<Animator> animator;

    static void Describe(Class<DailyTaskGift>& table);

protected:
    void OnFirstFrame() override;

private:
    void Open();
};
