/*
 * Finds the edition that the `edition` option names; a name in no row gives the first row, which
 * therefore must stay the default.
 */
#include "core/Edition.h"

#include <algorithm>

#include "engine/app/Options.h"

namespace {

constexpr Edition EDITIONS[] = {
    {"premium", "config", "premium.store"},
    {"f2p", "config_f2p", "f2p.store"},
};

}  // namespace

const Edition& Edition::Chosen() {
    const auto found = std::ranges::find(EDITIONS, Options::Get("edition"), &Edition::name);
    return found != std::end(EDITIONS) ? *found : EDITIONS[0];
}

std::span<const Edition> Edition::All() { return EDITIONS; }
