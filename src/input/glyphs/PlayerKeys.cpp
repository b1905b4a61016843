/*
 * Puts one player's pictures on named child objects, each time the component is enabled and each
 * time the controls change. It goes to the getter itself, since `SpriteFor` yields nothing while
 * no controller is in use.
 */
#include "input/glyphs/PlayerKeys.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/widgets/Image.h"
#include "input/glyphs/PlatformImageGetter.h"

template class Registered<PlayerKeys>;

namespace {

using enum PlatfromControllerButton;
constexpr std::pair<const char*, PlatfromControllerButton> PICTURES[] = {
    {"Left", Left}, {"Up", Up}, {"Right", Right}, {"Down", Down}, {"Confirm", ActionRight}};

}  // namespace

void PlayerKeys::Describe(Class<PlayerKeys>& table) { table.Field<&PlayerKeys::player>(); }

void PlayerKeys::OnFirstFrame() { M::EM()->ControlsUpdated.Subscribe(this, &PlayerKeys::Refresh); }

void PlayerKeys::Refresh() {
    const PlatformImageGetter* const getter = M::CFG() ? M::CFG()->platformImageGetter.Get() : nullptr;
    // Without a getter the pictures stay as they were; they are not cleared.
    if (!getter) return;
    for (const auto& [name, button] : PICTURES) {
        const Object* const place = object->FindDescendant(name);
        // A child that is missing or has no image is skipped, so a layout may leave some out.
        if (Image* const picture = place ? place->Get<Image>() : nullptr)
            picture->sprite = getter->GetSprite(button, player, Input::OwnLabelsOf(player));
    }
}
