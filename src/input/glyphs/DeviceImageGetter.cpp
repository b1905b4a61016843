/*
 * Finds the picture for what a player presses. For a controller the button leads straight to a
 * sprite. For the keyboard the button is first turned into an action and a direction, then into
 * the key bound to these for that player, then into that key's sprite. An action without a key, or
 * a key without a picture, gives null.
 */
#include "input/glyphs/DeviceImageGetter.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Bindings.h"
#include "engine/input/Input.h"

template class Registered<DeviceImageGetter>;

namespace {

struct Deed {
    std::string_view action;
    float direction = 1;
};

// By `PlatfromControllerButton`.
constexpr Deed DEEDS[] = {
    {},
    {"Move Horizontal", -1},
    {"Move Vertical"},
    {"Move Horizontal"},
    {"Move Vertical", -1},
    {"Action Left"},
    {"Action Up"},
    {"Action Right"},
    {"Action Down"},
    {"Activate Map"},
    {"Show Cursor"},
    {"Pause"},
};

template <class K>
Asset<Sprite> Find(const std::map<K, Asset<Sprite>>& sprites, K wanted) {
    const auto found = sprites.find(wanted);
    return found == sprites.end() ? nullptr : found->second;
}

}  // namespace

void DeviceImageGetter::Describe(Class<DeviceImageGetter>& table) {
    table.Field<&DeviceImageGetter::lettered>();
    table.Field<&DeviceImageGetter::shaped>();
    table.Field<&DeviceImageGetter::keys>();
}

Asset<Sprite> DeviceImageGetter::GetSprite(PlatfromControllerButton button, int playerId,
                                           std::optional<ButtonLabels> controller) const {
    if (button == PlatfromControllerButton::None) return nullptr;
    // The enum value is the index, so the rows must stay in the enum's order.
    const Deed& deed = DEEDS[static_cast<int>(button)];
    if (!controller) {
        const auto key = KeyFor(playerId, deed.action, deed.direction);
        return key ? Find(keys, *key) : nullptr;
    }
    // The fallback goes button by button: `shaped` may hold just the pictures that differ from the
    // lettered ones.
    const bool isShaped = controller == ButtonLabels::Shapes && shaped.contains(button);
    return Find(isShaped ? shaped : lettered, button);
}
