#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "engine/data/Value.h"

// A number, a vector or a colour as a row of numbers, so that one kind of track serves them all.
struct Axes {
    static Axes Of(const Value& value) {
        if (const auto* number = std::get_if<double>(&value)) return {{static_cast<float>(*number)}, 1};
        if (const auto* v = std::get_if<Vec2>(&value)) return {{v->x, v->y}, 2};
        if (const auto* v = std::get_if<Vec3>(&value)) return {{v->x, v->y, v->z}, 3};
        if (const auto* c = std::get_if<Color>(&value)) return {{c->r, c->g, c->b, c->a}, 4};
        return {};
    }

    static std::optional<int> Named(std::string_view name) {
        for (const std::string_view letters : {"xyz", "rgba"})
            if (name.size() == 1 && letters.find(name) != letters.npos) return letters.find(name);
        return {};
    }

    Value ToValue() const {
        const auto [a, b, c, d] = values;
        if (count == 1) return a;
        if (count == 2) return Vec2{a, b};
        if (count == 3) return Vec3{a, b, c};
        return Color{a, b, c, d};
    }

    std::array<float, 4> values = {};
    int count = 0;  // 0 for any other kind of value
};
