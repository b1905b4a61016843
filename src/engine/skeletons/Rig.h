#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/resources/Resources.h"
#include "engine/tweens/Curve.h"

class CutOut;
class Sprite;

// The bones, slots, skins and animations of a "*.rig.json" file; docs/animation.md tells its form.
// Lengths are reference pixels from the drawing's origin; unlike in the file, y is up and turns go counter-clockwise.
struct Rig {
    static constexpr std::string_view ENDINGS[] = {".rig.json"};
    static Asset<Rig> Load(AssetFile file);

    static constexpr int NONE = -1;

    // How far a bone is from where it is drawn.
    struct Pose {
        float x = 0, y = 0, rotation = 0, width = 1, height = 1;
    };

    struct Bone {
        std::string name;
        int parent = NONE;  // comes earlier in the list
        Vec2 pivot;
        Pose rest;  // lies under every animation
    };

    // A place on a bone that shows one of its attachments, each a group of the drawing.
    struct Slot {
        std::string name;
        int bone = 0;
        std::vector<std::string> attachments;
        int setup = 0;  // the attachment it shows at first, or NONE
    };

    struct Skin {
        std::string name;
        std::string palette;    // style rules
        Asset<CutOut> drawing;  // its groups stand in for those of the rig's drawing; may be none
        std::vector<std::vector<Asset<Sprite>>> parts;  // by slot and attachment; see `Prepare`
    };

    // When a track repeats, and how late it is.
    struct Timing {
        float Local(double time) const;

        float period = 0;
        float delay = 0;
    };
    struct BoneTrack {
        int bone;
        float Pose::*property;
        Timing timing;
        Curve curve;
    };
    struct SlotTrack {
        struct Key {
            float time;
            std::optional<int> attachment;  // none: what the slot shows without this animation
        };

        int slot;
        Timing timing;
        std::vector<Key> keys;
    };
    struct Animation {
        std::string name;
        float duration = 0;
        std::vector<BoneTrack> bones;
        std::vector<SlotTrack> slots;
    };

    // By exact name; none, or NONE, when it is not there.
    const Animation* FindAnimation(std::string_view name) const;
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindAttachment(int slot, std::string_view name) const;
    int FindSkin(std::string_view name) const;

    // Cuts out the parts of a skin, the first time it is asked for. A part that no drawing has is none.
    const Skin& Prepare(int skin);

    std::string name;
    Asset<CutOut> drawing;  // none in a rig that only others build on
    float blend = 0;        // seconds in which an animation takes over from the pose before it
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<int> drawOrder;  // of the slots, from back to front
    std::vector<Skin> skins;     // the first is "default"
    std::vector<Animation> animations;
    Rect bounds;  // of the default skin, as it is drawn
};
