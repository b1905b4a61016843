/*
 * Splits a text such as "wave(skl=w, skn=winter)" into its name and options, leaving unset what
 * the text does not give.
 */
#include "world/actors/AnimationString.h"

#include "core/C.h"
#include "engine/base/Enum.h"
#include "engine/base/Strings.h"

AnimationString AnimationString::Parse(std::string_view text) {
    const C::TimelineParams params = C::GetTimelineParams(text, "animation");
    const auto value = [&](std::string_view key) {
        const auto found = params.find(key);
        return found != params.end() ? std::optional(found->second) : std::nullopt;
    };

    AnimationString parsed;
    // Relies on the name being filed under the key passed above; without it, at would throw.
    parsed.name = params.at("animation");
    if (const auto skeleton = value(C::SKELETON_ID))
        parsed.facing = FacingNamed(*skeleton, params.contains(C::FLIP_ID));
    parsed.skin = value(C::SKIN_ID);
    parsed.slot = value(C::SLOT_ID);
    parsed.attachment = value(C::ATTACHMENT_ID);
    parsed.dontLoop = params.contains(C::DONT_LOOP_ID);
    parsed.speed = ParseFloat(value(C::SPEED_ID).value_or(""));
    return parsed;
}

Facing AnimationString::FacingNamed(std::string_view name, bool flip) {
    // West has no type of its own, so it is caught before the enum is parsed, and is mirrored
    // whatever flip says.
    if (EqualsIgnoringCase(name, "w")) return {SkeletonType::E, true};
    return {ParseEnum<SkeletonType>(name, EqualsIgnoringCase).value_or(SkeletonType::Default), flip};
}
