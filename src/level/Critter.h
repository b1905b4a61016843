#pragma once

#include "engine/scene/Component.h"

// A hiding place from which the critter peeks out. Its object has the collider that is tapped, and an animator whose
// clips call the last three operations; without an animator it shows and hides at once.
class Critter : public Component {
public:
    void Init();
    void Show(bool show, bool animate, bool instantShow);  // an instant show overrides `showBlocked`

    bool CanBeCaught() const;  // no more once he has been

    void OnShowAnimationStart();
    void OnHideAnimationEnd();
    void TurnOffInput();

    bool visible = false;
    bool showBlocked = false;

    Ref<Object> critter, hole;
    bool showHole = true;

    static void Describe(Class<Critter>& table);

private:
    void SetOut(bool out);
};
