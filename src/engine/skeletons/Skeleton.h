#pragma once

#include <deque>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/skeletons/Rig.h"

class Painter;
struct Paint;

// An animation that a skeleton plays, or will play.
struct SkeletonEntry {
    const Rig::Animation* animation = nullptr;  // valid for as long as the rig
    bool loop = false;
    float speed = 1;
    double time = 0;  // seconds of the animation, over all rounds
};

// Plays the animations of a rig, one at a time. A `SkeletonRenderer` or a `SkeletonGraphic` on the same object shows
// it, and goes on showing the pose while this is disabled.
class Skeleton : public Component {
public:
    using Entry = SkeletonEntry;

    const Asset<Rig>& GetRig() const { return _rig; }
    void SetRig(Asset<Rig> rig);  // and reinitialises
    void Reinitialize();          // no entries, setup pose; the skin and the subscribers stay

    // Both answer false, and change nothing, when the rig lacks the animation.
    bool Play(std::string_view name, bool looped = true, float entrySpeed = 1);   // at once, in place of all entries
    bool Queue(std::string_view name, bool looped = true, float entrySpeed = 1);  // when the last entry's round ends
    void Clear();                                                                 // the pose stays

    // One that does not loop stays current at its end, and holds its last pose.
    Entry* Current() { return _entries.empty() ? nullptr : &_entries.front(); }
    std::string_view CurrentName() const;  // empty without an entry

    void Update(float seconds);  // the frame does this while the component is enabled; `speed` applies
    void SetToSetupPose();       // bones and attachments

    // A skin that the rig lacks shows as "default", until a rig comes that has it.
    const std::string& GetSkin() const { return _skinName; }
    void SetSkin(std::string name);

    // An empty name shows nothing. False, and no change, when the skin has no such attachment in that slot.
    bool HasAttachment(std::string_view slot, std::string_view attachment) const;
    bool SetAttachment(std::string_view slot, std::string_view attachment);
    std::string_view ShownIn(std::string_view slot) const;

    // The pose, in reference pixels from the origin.
    Rect PixelBounds() const;
    std::optional<Affine> BoneMatrix(std::string_view bone) const;  // from the bone's pivot
    void Draw(Painter& painter, const Affine& pixelsToWorld, const Paint& paint) const;

    // Where the pivot of a bone is in the world; the object's own place when there is no such bone.
    Vec3 BonePosition(std::string_view bone) const;

    Event<const Entry&> started;    // queued ones when they begin
    Event<const Entry&> completed;  // at the end of each round

    std::string animation;  // played when the component is created
    bool loop = true;       // of that animation
    float speed = 1;
    bool realTime = false;

    static void StepAll();
    static void Describe(Class<Skeleton>& table);

protected:
    void OnCreated() override;

private:
    struct SlotState {
        int worn;                  // by the setup pose or by code
        std::optional<int> keyed;  // by the animation, which goes first
    };

    void Begin();
    void ShowPose();
    std::vector<Rig::Pose> Poses() const;
    const std::vector<Affine>& Matrices() const;
    const Sprite* PartOf(int slot, int attachment) const;  // none for one that the skin lacks
    int Shown(int slot) const;

    Asset<Rig> _rig;
    std::string _skinName = "default";
    const Rig::Skin* _skin = nullptr;
    std::deque<Entry> _entries;      // the first plays
    int _changes = 0;                // lets an update notice that a subscriber has changed the entries
    Entry _posed;                    // the moment that the bones show; without an animation, the setup pose
    std::vector<Rig::Pose> _before;  // by bone, where the animation took over; empty when it began from the setup pose
    float _sinceBefore = 0;          // seconds
    std::vector<SlotState> _slots;
    mutable std::vector<Affine> _matrices;  // by bone, from the drawing to the pose; empty until someone looks
};
