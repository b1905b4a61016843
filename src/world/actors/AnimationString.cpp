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
    parsed.name = params.at("animation");
    if (const auto skeleton = value("skl")) parsed.facing = FacingNamed(*skeleton, params.contains("flp"));
    parsed.skin = value("skn");
    parsed.slot = value("slt");
    parsed.attachment = value("atc");
    parsed.dontLoop = params.contains("dlp");
    parsed.speed = ParseFloat(value("spd").value_or(""));
    return parsed;
}

Facing AnimationString::FacingNamed(std::string_view name, bool flip) {
    if (EqualsIgnoringCase(name, "w")) return {SkeletonType::E, true};
    return {ParseEnum<SkeletonType>(name, EqualsIgnoringCase).value_or(SkeletonType::Default), flip};
}
