/*
 * Taps the first button whose skin is the one now asked for, or waits when none has it.
 */
#include "minigames/kinds/qte/MinigameQTE.h"

#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "ui/widgets/Skinable.h"

const Puzzle<MinigameQTE> ROPE([](MinigameQTE& rope) {
    for (const Root::SkinableButton* button : rope.buttons)
        if (button->skinType == rope.rightButtonSkin) return Finger::Tap(*button->object);
});
