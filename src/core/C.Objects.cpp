/*
 * Names scene objects by their ids and tests which corners of a rectangle lie in view.
 * `CustomizeName` adds the id that `GetDecustomizedName` takes off again. Both visibility tests
 * reduce the four flags of `GetCornersVisibility` to one answer.
 */
#include "core/C.h"

#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"

namespace C {

std::string GetID(const Entity& entity) { return ToText(entity.Id()); }

void CustomizeName(Object& object, std::string_view name) {
    // An empty name keeps the present one: "Cup" with the id 7 becomes "Cup7".
    object.name = Concat(name.empty() ? object.name : name, GetID(object));
}

std::string GetDecustomizedName(const Object& object) {
    const std::string id = GetID(object);
    // A name that does not end with the id is returned whole, even if it holds the same digits
    // elsewhere.
    return object.name.ends_with(id) ? ReplaceAll(object.name, id, "") : object.name;
}

// Without an underscore `find` gives npos, and `substr` then takes the whole name.
std::string GetActorTemplateName(std::string_view name) { return std::string(name.substr(0, name.find('_'))); }

std::string GetLocationNumber(std::string_view levelID) {
    return PlayerProfile::GetLocationTwoDigitNumberFromName(PlayerProfile::GetLocationNameFromLevelName(levelID));
}

void DestroyChildrenInParent(Object& parent) { parent.DestroyChildren(); }

std::array<bool, 4> GetCornersVisibility(const Object& rectangle, const Camera& camera, const Object* container) {
    const auto onScreen = [&](Vec3 corner) { return camera.WorldToScreen(corner.XY()); };
    Rect area{{0, 0}, Screen::Size()};
    // Corners 0 and 2 are bottom left and top right, which span the area as long as the container
    // is not rotated on the screen.
    if (container) area = {onScreen(container->WorldCorners()[0]), onScreen(container->WorldCorners()[2])};

    std::array<bool, 4> visible;
    std::ranges::transform(rectangle.WorldCorners(), visible.begin(),
                           [&](Vec3 corner) { return area.Contains(onScreen(corner)); });
    return visible;
}

bool IsFullyVisibleFrom(const Object& rectangle, const Camera& camera, const Object* container) {
    return std::ranges::all_of(GetCornersVisibility(rectangle, camera, container), std::identity());
}

bool IsVisibleFrom(const Object& rectangle, const Camera& camera, const Object* container) {
    // One corner inside is enough, so a rectangle partly off the screen can pass here and fail
    // `IsFullyVisibleFrom`.
    return std::ranges::any_of(GetCornersVisibility(rectangle, camera, container), std::identity());
}

}  // namespace C
