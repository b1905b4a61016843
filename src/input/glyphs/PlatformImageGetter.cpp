/*
 * Asks the configuration's getter for a button's picture, passing on the labels of the player's
 * controller, and gives null without a configuration, a getter or controller play.
 */
#include "input/glyphs/PlatformImageGetter.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "input/InputManager.h"

Asset<Sprite> PlatformImageGetter::SpriteFor(PlatfromControllerButton button, int playerId) {
    const PlatformImageGetter* const getter = M::CFG() ? M::CFG()->platformImageGetter.Get() : nullptr;
    return getter && InputManager::UsesController() ? getter->GetSprite(button, playerId, Input::LabelsOf(playerId))
                                                    : nullptr;
}
