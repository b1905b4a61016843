#include "engine/input/Bindings.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Strings.h"
#include "engine/input/Input.h"

size_t FirstBinding(std::string_view action) {
    const auto* row = std::ranges::find(BINDINGS, action, &ActionBinding::action);
    if (row == std::end(BINDINGS)) throw std::invalid_argument(Concat("there is no action ", Quoted(action)));
    return row - BINDINGS;
}

std::optional<Key> KeyFor(int player, std::string_view action, float direction) {
    if (CheckedPlayer(player) >= KEYBOARD_PLAYERS) return {};
    for (const ActionBinding& row : BINDINGS)
        if (row.action == action && row.direction == direction && row.keys[player]) return row.keys[player];
    return {};
}

int CheckedPlayer(int player) {
    if (player < 0 || player >= Input::PLAYER_COUNT) throw std::invalid_argument(Concat("there is no player ", player));
    return player;
}
