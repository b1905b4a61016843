#pragma once

#include <functional>
#include <typeindex>

class Minigame;

// How the player wins minigames. Each kind has a file in `puzzles/` with one object, which makes itself known:
//
//     const Puzzle<MinigameClickButton> LETTER([](MinigameClickButton& letter) {
//         Finger::Tap(*letter.object->FindBelow<MinigameElementButton>()->object);
//     });
//
// It is asked about every half second, looks at the minigame, and makes at most one gesture of `Finger`, or none while
// there is something to wait for.
template <class Kind>
class Puzzle {
public:
    Puzzle(void (*look)(Kind&));
};

namespace Puzzles {

bool Play();  // before every frame: false when no minigame runs, and nothing is handed over that waits to be taken

using Look = std::function<void(Minigame&)>;
void Add(std::type_index kind, Look look);

}  // namespace Puzzles

template <class Kind>
Puzzle<Kind>::Puzzle(void (*look)(Kind&)) {
    Puzzles::Add(typeid(Kind), [look](Minigame& game) { look(static_cast<Kind&>(game)); });
}
