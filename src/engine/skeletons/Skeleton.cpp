/*
 * Turns queued animations into bone matrices and sprites. Update moves the front entry's time on,
 * and ShowPose copies that entry into `_posed`, keys the slots and empties the matrix cache.
 * Bounds, bone queries and Draw read only `_posed` and the slots, not the queue, so a pose
 * outlives its entry. Entries, `_posed` and `_skin` point into the rig, so SetRig has to renew
 * them together. `_changes` tells a running Update that a subscriber has emptied the queue under
 * it.
 */
#include "engine/skeletons/Skeleton.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Roster.h"
#include "engine/skeletons/SkeletonGraphic.h"

namespace {

constexpr int MAX_ENDS = 256;  // in one update, however absurd the speed

Roster<Skeleton> skeletons;

}  // namespace

template class Registered<Skeleton>;

void Skeleton::Describe(Class<Skeleton>& table) {
    table.Field("rig", &Skeleton::GetRig, &Skeleton::SetRig);
    table.Field("skin", &Skeleton::GetSkin, &Skeleton::SetSkin);
    table.Field<&Skeleton::animation>();
    table.Field<&Skeleton::loop>();
    table.Field<&Skeleton::speed>();
    table.Field<&Skeleton::realTime>();
}

void Skeleton::OnCreated() {
    skeletons.Join(this);
    // Entries that code queued before this moment win over the `animation` field.
    if (_rig && _entries.empty() && !animation.empty() && !Play(animation, loop))
        Log::Error(Path(), ": the rig ", Quoted(_rig->name), " has no animation ", Quoted(animation));
}

void Skeleton::StepAll() {
    skeletons.ForEach([](Skeleton& one) { one.Update(one.realTime ? Time::RealDelta() : Time::Delta()); });
}

void Skeleton::SetRig(Asset<Rig> rig) {
    _rig = std::move(rig);
    SetSkin(_skinName);
    Reinitialize();
}

void Skeleton::Reinitialize() {
    Clear();
    SetToSetupPose();
}

bool Skeleton::Play(std::string_view name, bool looped, float entrySpeed) {
    if (!_rig || !_rig->FindAnimation(name)) return false;
    Clear();
    return Queue(name, looped, entrySpeed);
}

bool Skeleton::Queue(std::string_view name, bool looped, float entrySpeed) {
    const Rig::Animation* const found = _rig ? _rig->FindAnimation(name) : nullptr;
    if (!found) return false;
    _entries.push_back({found, looped, entrySpeed});
    if (_entries.size() == 1) Begin();
    return true;
}

void Skeleton::Clear() {
    _entries.clear();
    ++_changes;
}

std::string_view Skeleton::CurrentName() const {
    return _entries.empty() ? std::string_view{} : _entries.front().animation->name;
}

void Skeleton::Begin() {
    // Taken before ShowPose replaces `_posed` and before the clock restarts: a blend that
    // interrupts another then starts from the mixed pose, without a jump.
    if (_rig->blend > 0 && _posed.animation) _before = Poses();
    _sinceBefore = 0;
    ShowPose();
    const auto rig = _rig;  // the entry points into it, and a subscriber may exchange it
    started.Raise(Entry(_entries.front()));
}

void Skeleton::Update(float seconds) {
    const auto rig = _rig;
    const int changes = _changes;
    // Seconds after the skeleton's speed but before the entry's, so that what one entry leaves
    // over passes to the next at that one's own pace.
    double left = std::max(0.f, seconds * speed);
    _sinceBefore += left;
    for (int ends = 0; ends < MAX_ENDS && !_entries.empty() && _changes == changes && !IsDestroyed(); ++ends) {
        Entry& entry = _entries.front();
        const double duration = entry.animation->duration, pace = std::max(0.f, entry.speed);
        if (entry.loop || entry.time < duration) {
            // The end of the present round, counted over all rounds: with duration 1, time 0.75
            // gives 1 and time 1 gives 2. Half the tolerance absorbs rounding just below an end.
            const double end = (std::floor((entry.time + Time::TOLERANCE / 2) / duration) + 1) * duration;
            if (entry.time + left * pace < end - Time::TOLERANCE) {
                entry.time += left * pace;
                return ShowPose();
            }
            // With duration 1, time 0.75, pace 2 and 0.5 seconds left, the end takes 0.25 / 2 =
            // 0.125 seconds, and 0.375 go on into the next round.
            left = pace > 0 ? std::max(left - (end - entry.time) / pace, 0.0) : 0;
            entry.time = end;
            ShowPose();
            completed.Raise(Entry(entry));
            // After a Clear, `entry` dangles. Queue need not count as a change, since adding to
            // the end of a deque keeps references to its elements valid.
            if (_changes != changes) return;
        }
        // A loop gives way here too, at the end of a round, once another entry waits.
        if (_entries.size() > 1) {
            _entries.pop_front();
            Begin();
        } else if (!entry.loop) {
            return;
        }
    }
}

void Skeleton::ShowPose() {
    _posed = _entries.front();
    _matrices.clear();
    for (SlotState& slot : _slots) slot.keyed.reset();
    for (const Rig::SlotTrack& track : _posed.animation->slots) {
        const float time = track.timing.Local(_posed.time);
        // Keys must be in order of time. The last one at or before `time` holds: with keys at 0
        // and 0.5, time 0.5 takes the second. Before the first, `worn` shows.
        const auto next = std::ranges::upper_bound(track.keys, time, {}, &Rig::SlotTrack::Key::time);
        if (next != track.keys.begin()) _slots[track.slot].keyed = std::prev(next)->attachment;
    }
}

void Skeleton::SetToSetupPose() {
    _posed = {};
    _before.clear();
    _matrices.clear();
    _slots.clear();
    if (!_rig) return;
    for (const Rig::Slot& slot : _rig->slots) _slots.push_back({slot.setup});
}

void Skeleton::SetSkin(std::string name) {
    _skinName = std::move(name);
    // NONE is -1, so an unknown name becomes 0, the default skin. Prepare must fill the parts
    // before PartOf indexes them.
    _skin = _rig ? &_rig->Prepare(std::max(_rig->FindSkin(_skinName), 0)) : nullptr;
}

bool Skeleton::HasAttachment(std::string_view slot, std::string_view attachment) const {
    return _rig && PartOf(_rig->FindSlot(slot), _rig->FindAttachment(_rig->FindSlot(slot), attachment));
}

bool Skeleton::SetAttachment(std::string_view slot, std::string_view attachment) {
    const int index = _rig ? _rig->FindSlot(slot) : Rig::NONE;
    if (index == Rig::NONE || (!attachment.empty() && !HasAttachment(slot, attachment))) return false;
    _slots[index].worn = _rig->FindAttachment(index, attachment);
    return true;
}

std::string_view Skeleton::ShownIn(std::string_view slot) const {
    const int index = _rig ? _rig->FindSlot(slot) : Rig::NONE;
    if (index == Rig::NONE || !PartOf(index, Shown(index))) return {};
    return _rig->slots[index].attachments[Shown(index)];
}

const Sprite* Skeleton::PartOf(int slot, int attachment) const {
    return attachment != Rig::NONE ? _skin->parts[slot][attachment].get() : nullptr;
}

// A shared animation may key an attachment that this figure lacks; the slot then keeps what it has.
int Skeleton::Shown(int slot) const {
    const auto [worn, keyed] = _slots[slot];
    return keyed && (*keyed == Rig::NONE || PartOf(slot, *keyed)) ? *keyed : worn;
}

std::vector<Rig::Pose> Skeleton::Poses() const {
    std::vector<Rig::Pose> poses(_rig->bones.size());
    if (!_posed.animation) return poses;
    for (const Rig::BoneTrack& track : _posed.animation->bones)
        poses[track.bone].*track.property = track.curve.At(track.timing.Local(_posed.time));
    if (_before.empty() || _sinceBefore >= _rig->blend) return poses;
    // After 0.1 of 0.2 seconds the share is 0.5, so a rotation going from 10 to 30 stands at 20.
    // Attachments do not blend; they switch at once.
    const float share = Eased(Ease::InOutSine, _sinceBefore / _rig->blend);
    for (size_t bone = 0; bone < poses.size(); ++bone) {
        for (const auto property :
             {&Rig::Pose::x, &Rig::Pose::y, &Rig::Pose::rotation, &Rig::Pose::width, &Rig::Pose::height})
            poses[bone].*property = Lerp(_before[bone].*property, poses[bone].*property, share);
    }
    return poses;
}

const std::vector<Affine>& Skeleton::Matrices() const {
    if (!_matrices.empty()) return _matrices;
    const std::vector<Rig::Pose> poses = Poses();
    for (const Rig::Bone& bone : _rig->bones) {
        const Rig::Pose &pose = poses[_matrices.size()], &rest = bone.rest;
        Affine local = Affine::Of(bone.pivot + Vec2{rest.x + pose.x, rest.y + pose.y}, rest.rotation + pose.rotation,
                                  {rest.width * pose.width, rest.height * pose.height});
        // Keeps the pivot in place while the bone turns: for pivot (10, 0) and a quarter turn,
        // Direction gives (0, 10), the origin becomes (10, -10), and the pivot lands on (10, 0)
        // again.
        local.origin -= local.Direction(bone.pivot);
        _matrices.push_back(bone.parent != Rig::NONE ? _matrices[bone.parent] * local : local);
    }
    return _matrices;
}

Rect Skeleton::PixelBounds() const {
    std::optional<Rect> all;
    for (size_t slot = 0; slot < _slots.size(); ++slot) {
        const Sprite* const part = PartOf(slot, Shown(slot));
        if (!part) continue;
        const Rect bounds = Matrices()[_rig->slots[slot].bone].Bounds(part->PixelBounds());
        // Grows from the first part, as an empty rectangle would pull the origin into the box.
        all = all.value_or(bounds).Including(bounds.min).Including(bounds.max);
    }
    return all.value_or(Rect{});
}

std::optional<Affine> Skeleton::BoneMatrix(std::string_view bone) const {
    const int index = _rig ? _rig->FindBone(bone) : Rig::NONE;
    if (index == Rig::NONE) return {};
    return Matrices()[index] * Affine{.origin = _rig->bones[index].pivot};
}

Vec3 Skeleton::BonePosition(std::string_view bone) const {
    // Has to match the scale at which the figure is drawn: a graphic takes a pixel as one unit of
    // its object.
    const float pixelsPerUnit = object->Get<SkeletonGraphic>() ? 1 : PIXELS_PER_UNIT;
    return object->ToWorld({BoneMatrix(bone).value_or(Affine{}).origin / pixelsPerUnit, 0});
}

void Skeleton::Draw(Painter& painter, const Affine& pixelsToWorld, const Paint& paint) const {
    if (!_rig) return;
    for (const int slot : _rig->drawOrder) {
        const Sprite* const part = PartOf(slot, Shown(slot));
        if (!part) continue;
        painter.SetTransform(pixelsToWorld * Matrices()[_rig->slots[slot].bone]);
        painter.Draw(*part, part->PixelBounds(), paint);
    }
}
