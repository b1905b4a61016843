/*
 * Turns animation strings into what an actor's skeleton plays. A single animation goes through
 * Play, which sets the rig and skin first, because names are looked up in the rig that is shown,
 * and then dresses the figure and starts it. A sequence is queued on the skeleton entry by entry,
 * unless the object has an Animator. GetAnimation settles the names for both, and ReportMissing
 * records those that the rig lacks.
 */
#include "world/actors/Actor.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/animators/Animator.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "engine/skeletons/Skeleton.h"
#include "presentation/audio/AudioManager.h"
#include "world/actors/AnimationString.h"

void Actor::PlayAnimation(std::string_view animationString, bool loop, float timescale, bool force) {
    Play(AnimationString::Parse(animationString), loop, timescale, force);
}

void Actor::PlayAnimation(Facing facing, std::string_view animationString, bool loop, float timescale, bool force) {
    AnimationString asked = AnimationString::Parse(animationString);
    if (!asked.facing) asked.facing = facing;
    Play(asked, loop, timescale, force);
}

void Actor::Play(const AnimationString& asked, bool loop, float timescale, bool force) {
    if (!skeletonAnimation) return;
    if (asked.facing) SetSkeleton(*asked.facing);
    if (asked.skin) SetSkin(*asked.skin);

    std::string name = GetAnimation(asked.name);
    // "wave_fast" is tried again as "wave". Without a "_" the whole name is looked up once more,
    // and is missing again.
    if (name.empty()) name = GetAnimation(asked.name.substr(0, asked.name.find('_')));
    if (name.empty()) return ReportMissing(asked.name);

    // Another skeleton begins without an animation, so this one is running on the same.
    if (!force && name == skeletonAnimation->CurrentName()) {
        // A running animation can be made to loop here, but not to stop looping. The new timescale
        // and attachments are not applied on this path.
        skeletonAnimation->Current()->loop |= loop;
        return;
    }
    skeletonAnimation->SetToSetupPose();
    // Follows the reset of the pose, so that what is put on is set last before the animation
    // starts.
    Dress(asked);
    skeletonAnimation->Play(name, loop, timescale);
}

float Actor::PlaySequence(const std::vector<std::string>& animationStrings, bool loopLastAnimation) {
    if (animationStrings.empty()) return 0;
    // An animator takes precedence over a skeleton. Of "sit" and "wave" it gets only "wave", and
    // the result is 0 seconds.
    if (Animator* animator = object->Get<Animator>()) {
        animator->SetTrigger(animationStrings.back());
        if (const auto audio = M::AM()) audio->OnPlayAnimationSoundDelegate(animationStrings.back(), *object);
        return 0;
    }
    if (skeletonAnimation) return PlaySkeletonSequence(animationStrings, loopLastAnimation);
    DebugManager::PromptWarning(Concat("Actor: ", object->name, " has neither an animator nor a skeleton"));
    return 0;
}

// Each entry's skeleton is shown when it is queued, so all of a sequence name the same. An entry that the rig lacks
// plays as the rest animation, and is passed over when even that is missing.
float Actor::PlaySkeletonSequence(const std::vector<std::string>& animationStrings, bool loopLastAnimation) {
    skeletonAnimation->Reinitialize();
    float duration = 0;
    for (const std::string& entry : animationStrings) {
        const AnimationString asked = AnimationString::Parse(entry);
        // Unlike in Play, an entry without a facing goes to the default skeleton instead of
        // keeping the present one.
        SetSkeleton(asked.facing.value_or(Facing{}));
        if (asked.skin) SetSkin(*asked.skin);

        // Cleared for each entry, so after the loop it tells only about the last one.
        missingAnimation.clear();
        std::string name = GetAnimation(asked.name);
        if (name.empty()) {
            ReportMissing(asked.name);
            name = GetAnimation(REST_ANIMATION);
        }
        // Once an animation is current, the slots of later entries are not put on.
        if (!skeletonAnimation->Current()) Dress(asked);
        // The addresses are compared, not the texts: of "wave" and "wave" only the second loops.
        skeletonAnimation->Queue(name, loopLastAnimation && &entry == &animationStrings.back() && !asked.dontLoop);
        // Lengths of 1.5 and 2 seconds give 3.5. A looping last entry counts once.
        duration += GetAnimationDuration(name);
    }
    return duration;
}

void Actor::ClearAnimation() {
    SetSkeleton(Facing{});
    if (skeletonAnimation) skeletonAnimation->Clear();
}

void Actor::Dress(const AnimationString& asked) {
    // A slot without an attachment undresses the figure; the loop below then puts back what it
    // wears.
    if (asked.slot && !asked.attachment) skeletonAnimation->Reinitialize();
    if (asked.slot && asked.attachment && !Attach(*asked.slot, *asked.attachment)) {
        DebugManager::LogTimelineWarning(
            Concat(object->name, " has no attachment ", Quoted(*asked.attachment), " for the slot "), *asked.slot);
    }
    // What is worn comes last, and so wins over an attachment asked for in the same slot.
    for (const std::string& worn : animationAttachments) Attach(worn, worn);
}

bool Actor::Attach(const std::string& slot, const std::string& attachment) {
    // The outline's result is dropped, so a rig without outline slots still counts as dressed.
    skeletonAnimation->SetAttachment(slot + "_outline", attachment + "_outline");
    return skeletonAnimation->SetAttachment(slot, attachment);
}

void Actor::ReportMissing(const std::string& name) {
    missingAnimation = name;
    if (const auto events = M::EM()) events->OnAnimationMissing(this, name);
    DebugManager::Log(Concat("Missing animation - ", object->name, ": ", name));
}

std::string Actor::GetAnimation(std::string_view name) const {
    const Rig* const rig = skeletonAnimation ? skeletonAnimation->GetRig().get() : nullptr;
    if (!rig || !rig->FindAnimation(name)) return {};
    // The sorted list is read from its end: with "hat" and "tray" worn, "walk" tries "walk_tray"
    // before "walk_hat". The plain name must exist as well, or no variant is tried.
    for (auto worn = animationAttachments.rbegin(); worn != animationAttachments.rend(); ++worn)
        if (std::string variant = Concat(name, '_', *worn); rig->FindAnimation(variant)) return variant;
    return std::string(name);
}

float Actor::GetAnimationDuration(std::string_view name) const {
    const std::string found = GetAnimation(name);
    // A name that was found implies a skeleton with a rig, so neither is checked again. The length
    // may be that of a worn variant.
    return found.empty() ? 0 : skeletonAnimation->GetRig()->FindAnimation(found)->duration;
}

std::string Actor::GetCurrentAnimationName() const {
    return skeletonAnimation ? std::string(skeletonAnimation->CurrentName()) : "";
}

void Actor::SetCurrentAnimationTimescale(float timescale) {
    if (skeletonAnimation && skeletonAnimation->Current()) skeletonAnimation->Current()->speed = timescale;
}
