#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <variant>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

class Json;
class Object;

struct AnyAsset {
    const std::type_info* type = nullptr;
    std::shared_ptr<void> asset;
};

// What a field gives and takes, and an operation is called with, when either is reached by its name.
// A text also stands for the member of an enumeration, a colour ("#rrggbb") and the path of an asset.
using Value = std::variant<std::monostate, bool, double, std::string, Vec2, Vec3, Color, Ref<Object>, AnyAsset>;

// Flags, numbers and texts as they are; a list of two, three or four numbers as Vec2, Vec3 or Color; else nothing.
Value ValueOf(const Json& json);
