#pragma once

#include <string>
#include <string_view>

// How much of an episode the player holds.
struct EpisodeCounts {
    struct Count {
        bool IsComplete() const { return max > 0 && held >= max; }
        float Fraction() const { return max > 0 ? static_cast<float>(held) / max : 0; }
        std::string Text() const;  // "4/18"

        int held = 0, max = 0;
    };

    static EpisodeCounts Of(std::string_view episodeId);  // levels that the save lacks do not count

    Count stars;
    Count crowns;  // side objectives
};
