#pragma once

#include "engine/scene/Component.h"

class ClickCallback;
class Minigame;

// A piece of a minigame that the player touches. It lies below the minigame's object.
class MinigameElement : public Component {
public:
    virtual void Init();       // at every start of the minigame
    virtual void OnClose() {}  // at every finish

    Ref<Minigame> minigame;
    Ref<ClickCallback> clickCallback;  // on its own object; may be none
};
