#pragma once

// For a scene that was opened by itself: the game's first scene takes its place.
namespace FirstScene {

void Load();  // does nothing while that is under way, as the first scene may be such a one by mistake

}  // namespace FirstScene
