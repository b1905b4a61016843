/*
 * Sets an actor up and holds the state that its animations draw on: the rig that is shown, its
 * mirroring and the sorted list of what it wears. Init finds the skeleton, shows the default rig,
 * restores what the actor wore and only then plays the first animation. Later calls to SetSkeleton
 * change the rig as the facing changes. OnUpdate does nothing until Init or SetPathWalker has
 * fetched a Movement.
 */
#include "world/actors/Actor.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/skeletons/Skeleton.h"
#include "level/LevelManager.h"
#include "presentation/audio/ClipSet.h"
#include "world/actors/ActorStateManager.h"
#include "world/actors/SpeechVisualizer.h"
#include "world/paths/Movement.h"
#include "world/paths/PathWalker.h"

template class Registered<Actor>;

void Actor::Describe(Class<Actor>& table) {
    table.Field<&Actor::skeletons>();
    table.Field<&Actor::skeletonAnimation>();
    table.Field<&Actor::sitLegs>();
}

void Actor::Init(std::string_view initAnimationName, std::string_view initGenericName) {
    // Remembers whether this is a repeat, so that a second call does not subscribe to the skeleton
    // again.
    const bool again = std::exchange(_initialized, true);
    if (const auto level = M::LM()) level->ActorNamesValidate(this);
    if (!skeletonAnimation) skeletonAnimation = object->FindBelow<Skeleton>();
    SetSkeleton(SkeletonType::Default, false);
    if (skeletonAnimation) {
        // SetSkeleton leaves the skeleton's own rig in place when the map offers none, so this
        // ends Init only when neither has one.
        if (!skeletonAnimation->GetRig())
            return DebugManager::PromptError(Concat("Actor: ", object->name, " has no Skeleton Data Asset assigned"));
        skeletonAnimation->Clear();
        if (!again) skeletonAnimation->started.Subscribe(this, &Actor::OnAnimationStarted);
    }

    const std::string worn = M::ActorStateManager()->GetActorsAnimationAttachment(std::string(initGenericName));
    // Must come before the first animation, which picks its variant and dresses the figure from
    // this list.
    if (!worn.empty()) SetAnimationAttachment(worn);
    if (ClipSet* sounds = object->Get<ClipSet>()) sounds->Init();
    PlayAnimation(initAnimationName.empty() ? REST_ANIMATION : initAnimationName);
    _movement = object->Get<Movement>();
}

void Actor::OnAnimationStarted(const SkeletonEntry& entry) {
    if (const auto events = M::EM()) events->OnAnimationStarted(this, &entry);
}

void Actor::OnAnimationEnded(const SkeletonEntry& entry) {
    if (const auto events = M::EM()) events->OnAnimationEnded(this, &entry);
}

void Actor::SetSkeleton(SkeletonType type, bool flip) {
    // The seated state follows the type that was asked for, even when the default rig has to stand
    // in for it.
    _sitting = type == SkeletonType::Sit;
    if (sitLegs) sitLegs->SetEnabled(_sitting);
    const Asset<Rig> rig = GetSkeletonDataAsset(type);
    if (!skeletonAnimation || !rig) return;

    Object& figure = *skeletonAnimation->object;
    const Vec2 scale = figure.Scale();
    // The mirroring is read back from the sign of the x scale. When rig and side both fit already,
    // the running animation is left alone.
    if (rig == skeletonAnimation->GetRig() && flip == (scale.x < 0)) return;
    // Only the sign changes: a scale of 0.5 becomes -0.5 when flipped, and stays -0.5 when flipped
    // again.
    figure.SetScale({std::copysign(scale.x, flip ? -1.f : 1.f), scale.y});
    skeletonAnimation->SetRig(rig);
}

SkeletonType Actor::GetCurrentSkeletonType() const {
    using enum SkeletonType;
    // When several types share one rig, the first in this order is given. Mirroring is not looked
    // at, so an actor facing west gives E.
    for (const SkeletonType type : {Boat, Sit, S, E, N}) {
        const auto own = skeletons.find(type);
        if (skeletonAnimation && own != skeletons.end() && own->second == skeletonAnimation->GetRig()) return type;
    }
    return Default;
}

Asset<Rig> Actor::GetSkeletonDataAsset(SkeletonType type) const {
    // A type that is listed with an empty rig counts as missing, and the default is tried next.
    for (const SkeletonType candidate : {type, SkeletonType::Default})
        if (const auto found = skeletons.find(candidate); found != skeletons.end() && found->second)
            return found->second;
    return nullptr;
}

Facing Actor::DirectionToSkeletonType(Dir direction) {
    if (IsHorizontal(direction)) return {SkeletonType::E, direction == Dir::W};
    return {direction == Dir::N ? SkeletonType::N : SkeletonType::S};
}

void Actor::SetSkin(std::string name) {
    if (skeletonAnimation) skeletonAnimation->SetSkin(std::move(name));
}

void Actor::ToggleAnimationAttachment(const std::string& attachment) {
    // The erase is also the test: if it removes nothing, the attachment was not worn and is put
    // on.
    if (std::erase(animationAttachments, attachment) == 0) SetAnimationAttachment(attachment);
}

void Actor::SetAnimationAttachment(const std::string& attachment) {
    // Finds the attachment itself or the place where it belongs, so none is listed twice: "mug"
    // goes between "hat" and "tray". This needs a sorted list, so whatever else adds to it must
    // keep the order.
    const auto place = std::ranges::lower_bound(animationAttachments, attachment);
    if (place == animationAttachments.end() || *place != attachment) animationAttachments.insert(place, attachment);
}

void Actor::ResetAnimationAttachment(const std::string& attachment) { std::erase(animationAttachments, attachment); }

void Actor::EnableSitLegs(Vec3 seatPosition) {
    if (!sitLegs) return;
    _sitting = true;
    // Only the depth comes from the seat; the legs keep their own x and y.
    sitLegs->object->SetPosition({sitLegs->object->Position().XY(), seatPosition.z});
}

bool Actor::IsWalking() const { return _movement && _movement->IsMoving(); }

Asset<Sprite> Actor::GetSpeechVisualsSprite(std::string_view name) const {
    const auto* pictures = object->Get<SpeechVisualizer>();
    return pictures ? pictures->GetSpeechVisualSprite(name) : nullptr;
}

void Actor::OnPause() {
    if (skeletonAnimation) skeletonAnimation->SetEnabled(false);
}

void Actor::OnResume() {
    if (skeletonAnimation) skeletonAnimation->SetEnabled(true);
}

void Actor::SetPathWalker(PathWalker* walker) {
    _pathWalker = walker;
    // Fetched again, so that a Movement added since Init is found.
    _movement = object->Get<Movement>();
}

void Actor::Idle() { PlayAnimation(Facing{}, REST_ANIMATION); }

void Actor::OnUpdate() {
    // With a walker set, nothing moves while that walker is inactive; without one, the movement
    // runs alone.
    if (!_movement || (_pathWalker && !_pathWalker->isActive)) return;
    if (_pathWalker) _pathWalker->OnUpdate();
    if (_movement) _movement->OnUpdate();  // the walker may have left for good
}
