#pragma once

#include "engine/scene/Component.h"

class Animator;

// The badge on a button behind which something new waits.
class Notification : public Component {
public:
    void StartNotification() { Show(true); }
    void StopNotification() { Show(false); }

    Ref<Object> labelObject;  // either may be none
    Ref<Animator> animator;

    static void Describe(Class<Notification>& table);

private:
    void Show(bool shown);
};
