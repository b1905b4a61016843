#pragma once

// For a scene that was opened by itself: the game's first scene takes its place.
namespace FirstScene {

void Load();  // a second call meanwhile does nothing, or a first scene that asks for it by mistake would load forever

}  // namespace FirstScene
