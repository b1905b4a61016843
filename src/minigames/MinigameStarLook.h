#pragma once

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Sprite;
struct AnimatorController;

// How the stars of a minigame's frame are drawn. What is none stays as the frame has it.
struct MinigameStarLook {
    Asset<Sprite> icon, background, frame;
    Asset<AnimatorController> animator;

    static void Describe(Class<MinigameStarLook>& table);
};
