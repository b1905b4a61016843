#pragma once

#include "engine/resources/Resources.h"

// A film among the resources. Whether it can be played shows only when a player prepares it.
struct VideoClip {
    static constexpr std::string_view ENDINGS[] = {".mp4", ".webm", ".ogv", ".mkv", ".mov"};
    static Asset<VideoClip> Load(AssetFile file) { return std::make_shared<VideoClip>(VideoClip{std::move(file)}); }

    AssetFile file;
};
