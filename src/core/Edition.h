#pragma once

#include <span>
#include <string_view>

// One executable holds both editions; `--edition` chooses. Each has a store of its own, because a slot that is read
// under the other edition loses the levels that this one does not list.
struct Edition {
    static const Edition& Chosen();
    static std::span<const Edition> All();

    std::string_view name;
    std::string_view configScene;
    std::string_view storeFile;  // in the data folder
};
