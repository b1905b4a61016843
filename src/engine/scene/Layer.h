#pragma once

#include <cstdint>
#include <initializer_list>

// Cameras and queries choose objects by their layer.
enum class Layer { Default = 0, UI = 5, Minigame = 9, StoryPopup = 10, Accessors = 12 };

// A set of layers; in a file, a list of their names.
struct LayerMask {
    constexpr LayerMask() = default;  // all
    constexpr LayerMask(std::initializer_list<Layer> layers) : bits(0) {
        for (const Layer layer : layers) bits |= Bit(layer);
    }

    constexpr bool Has(Layer layer) const { return bits & Bit(layer); }
    constexpr LayerMask Without(Layer layer) const {
        LayerMask rest;
        rest.bits = bits & ~Bit(layer);
        return rest;
    }
    static constexpr uint32_t Bit(Layer layer) { return 1u << static_cast<int>(layer); }
    bool operator==(const LayerMask&) const = default;

    uint32_t bits = ~0u;
};
