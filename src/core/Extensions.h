#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "presentation/feedback/FlyingObject.h"

class Camera;
class FadeGroup;
class ScrollView;
class Slider;
class Sprite;
class TextInput;
class Toggle;

// Small operations on rectangles, controls and lists that all parts of the game share.
namespace Extensions {

constexpr float DegToRad = RADIANS_PER_DEGREE;

// Geometry. Turns are counter-clockwise.
Vec2 Rotate(Vec2 vector, float degrees);
Vec2 RotateRadians(Vec2 vector, float radians);
constexpr Vec2 getV3fromV2(Vec3 point) { return point.XY(); }
std::vector<Vec2> toVector2Array(std::span<const Vec3> points);
std::array<Vec2, 4> GetCorners(Rect box);  // top right, top left, bottom right, bottom left

// Pixels from the middle of the camera's picture; without a camera, of the main one's.
Vec2 WorldToCanvasCoords(const Camera* camera, Vec3 world);
constexpr Vec2 WorldSizeToCanvasSize(Vec2 size, float pixelsPerUnit) { return size * pixelsPerUnit; }

// Rectangles of the interface. Distances count inwards from the anchors.
void MatchOther(Object& rectangle, const Object& other);  // takes its place, scale, size and pivot
void SetLeft(Object& rectangle, float distance);
void SetRight(Object& rectangle, float distance);
void SetTop(Object& rectangle, float distance);
void SetBottom(Object& rectangle, float distance);
Rect TransformBoundsTo(const Object* source, const Object& target);  // in the target's space; all 0 without a source

// Against the screen, to which its left and bottom edges belong, and its right and top ones do not.
int CountCornersVisibleFrom(const Object& rectangle, const Camera& camera);
bool IsFullyVisibleFrom(const Object& rectangle, const Camera& camera);
bool IsVisibleFrom(const Object& rectangle, const Camera& camera);

// A distance as a share of the way that the content can go along an axis (0 is x); 0 when it just fits.
float NormalizeScrollDistance(const ScrollView& view, int axis, float distance);

// The normalized position that brings the target nearest to the middle. The caller applies it.
float ScrollToVerticalCeneter(ScrollView& view, const Object& target);
float ScrollToHorizontalCeneter(ScrollView& view, const Object& target);

// At once, and again two frames later if the layout has moved the content since.
Routine ScrollToNormalizedPositionHorizontal(Ref<ScrollView> view, float position);

// Flies copies of the template above the interface, and waits that much real time after each. Every one of them runs
// `onArrival` when it lands.
Routine PlayRewardAnimation(Ref<Object> flyingTemplate, int rewardsCount, float secondsBetween, Vec3 from, Vec3 to,
                            std::function<void()> onArrival, Asset<Sprite> sprite, bool scaleImage,
                            FlyingObject::FadeType fade);

// Without a word to the control's listeners.
void SetValue(Slider& slider, float value);
void SetValue(Toggle& toggle, bool on);
void SetValue(TextInput& input, std::string text);

void Show(FadeGroup& group);
void Hide(FadeGroup& group);

inline void ClearAllChildrens(Object& parent) { parent.DestroyChildren(); }
inline Object* FindObjectByName(const Object& area, std::string_view name) { return area.FindDescendant(name); }

// Of a list of components, the nearest in x and y; of equally near ones the first, of an empty list none.
template <class Pointer>
Pointer GetClosest(const Component& source, const std::vector<Pointer>& candidates) {
    const auto distance = [&](const Pointer& candidate) {
        if (!candidate) return INFINITY;
        const Vec2 way = (candidate->object->Position() - source.object->Position()).XY();
        return Dot(way, way);
    };
    return candidates.empty() ? Pointer() : *std::ranges::min_element(candidates, {}, distance);
}

// Throws for an empty list.
decltype(auto) Last(auto& list) { return list.at(list.size() - 1); }

// Whether two maps hold the same entries, in whatever order.
template <class Map>
bool Compare(const Map& a, const Map& b) {
    return std::is_permutation(a.begin(), a.end(), b.begin(), b.end());
}

void EnqueueRange(auto& queue, const auto& elements) {
    for (const auto& element : elements) queue.push(element);
}

// None when no class is chosen, or it is no `T`.
template <class T>
std::unique_ptr<T> CreateInstance(const ClassInfo* type) {
    return type ? type->Create<T>() : nullptr;
}

}  // namespace Extensions
