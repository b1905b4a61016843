#pragma once

#include <optional>

#include "world/actors/Actor.h"

// What an actor is told to play: "name(key=value, key)".
struct AnimationString {
    static AnimationString Parse(std::string_view text);
    static Facing FacingNamed(std::string_view name, bool flip);  // "n", "e", "s", "w", "sit", "boat"; else the default

    std::string name;
    std::optional<Facing> facing;           // "skl", mirrored by "flp"
    std::optional<std::string> skin;        // "skn"
    std::optional<std::string> slot;        // "slt"; alone, it takes off all that was put on
    std::optional<std::string> attachment;  // "atc", for that slot
    bool dontLoop = false;                  // "dlp", at the end of a sequence
    std::optional<float> speed;             // "spd", units a second of a walk in a scene
};
