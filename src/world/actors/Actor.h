#pragma once

#include <map>
#include <string_view>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "world/paths/Dir.h"

class Movement;
class PathWalker;
class Skeleton;
class Sprite;
class SpriteRenderer;
struct AnimationString;
struct Rig;
struct SkeletonEntry;

enum class SkeletonType { S, E, N, Sit, Boat, Default };

// A skeleton, and whether it is mirrored.
struct Facing {
    SkeletonType type = SkeletonType::Default;
    bool flip = false;
};

// An animated character, with a rig for each way it can face. West is the east rig, mirrored. It is told what to do by
// animation strings, "wave(skl=w, skn=winter)"; see `AnimationString`.
class Actor : public Component {
public:
    static constexpr auto REST_ANIMATION = "ambient";

    // Once for each actor. The generic name finds what it still wears from an earlier scene.
    void Init(std::string_view initAnimationName, std::string_view initGenericName);
    bool IsInitialized() const { return _initialized; }

    // An animation that is running on the same skeleton goes on undisturbed, unless it is forced. One that the rig
    // lacks falls back to its name before the first "_". The facing yields to a "skl" in the string.
    void PlayAnimation(std::string_view animationString, bool loop = true, float timescale = 1, bool force = false);
    void PlayAnimation(Facing facing, std::string_view animationString, bool loop = true, float timescale = 1,
                       bool force = false);
    float PlaySequence(const std::vector<std::string>& animationStrings, bool loopLastAnimation);  // its seconds
    void ClearAnimation();

    // Of the skeleton that is shown: the name, or its variant for something worn ("walk_tray"); empty when it lacks it.
    std::string GetAnimation(std::string_view name) const;
    float GetAnimationDuration(std::string_view name) const;  // 0 when it lacks it
    std::string GetCurrentAnimationName() const;
    void SetCurrentAnimationTimescale(float timescale);

    // A type without a rig of its own shows the default one.
    void SetSkeleton(SkeletonType type, bool flip);
    void SetSkeleton(Facing facing) { SetSkeleton(facing.type, facing.flip); }
    SkeletonType GetCurrentSkeletonType() const;
    Asset<Rig> GetSkeletonDataAsset(SkeletonType type) const;
    static Facing DirectionToSkeletonType(Dir direction);

    void SetSkin(std::string name);
    void ToggleAnimationAttachment(const std::string& attachment);
    void SetAnimationAttachment(const std::string& attachment);  // shows from the next animation on
    void ResetAnimationAttachment(const std::string& attachment);

    void EnableSitLegs(Vec3 seatPosition);
    bool IsSitting() const { return _sitting; }
    bool IsWalking() const;

    Asset<Sprite> GetSpeechVisualsSprite(std::string_view name) const;

    void OnAnimationEnded(const SkeletonEntry& entry);  // tells the game; skeletons do not call it
    void OnPause();
    void OnResume();
    void SetPathWalker(PathWalker* walker);

    virtual void Idle();
    virtual void OnUpdate();  // by the current gameplay: the walker, then the movement

    std::map<SkeletonType, Asset<Rig>> skeletons;
    Ref<Skeleton> skeletonAnimation;  // found by `Init`, unless the template names it
    Ref<SpriteRenderer> sitLegs;      // shown while seated, at the depth of the seat

    std::vector<std::string> animationAttachments;  // what it wears, sorted; each names a slot and its attachment
    std::string missingAnimation;                   // the last that was asked for in vain

    static void Describe(Class<Actor>& table);

private:
    void Play(const AnimationString& asked, bool loop, float timescale, bool force);
    float PlaySkeletonSequence(const std::vector<std::string>& animationStrings, bool loopLastAnimation);
    void Dress(const AnimationString& asked);
    bool Attach(const std::string& slot, const std::string& attachment);
    void ReportMissing(const std::string& name);
    void OnAnimationStarted(const SkeletonEntry& entry);

    bool _initialized = false;
    bool _sitting = false;
    Ref<Movement> _movement;
    Ref<PathWalker> _pathWalker;
};
