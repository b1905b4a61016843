/*
 * Answers lookups by name with list indexes and cuts out a skin's sprites on demand. Prepare keeps
 * its result in the skin, laid out by slot and attachment, so the indexes that the Find methods
 * give fit the parts too.
 */
#include "engine/skeletons/Rig.h"

#include "engine/graphics/CutOut.h"

namespace {

int IndexOf(const auto& list, std::string_view name, auto nameOf) {
    const auto found = std::ranges::find(list, name, nameOf);
    return found != list.end() ? found - list.begin() : Rig::NONE;
}

}  // namespace

// The end of a round belongs to that round, so that an animation which stops there holds its last keys.
float Rig::Timing::Local(double time) const {
    if (period <= 0) return 0;
    const double local = time - delay - std::floor((time - delay) / period) * period;
    // With period 2 and delay 0.5, time 2.5 gives 2 and not 0, while 0.5 itself gives 0; an
    // earlier 0.25 wraps back to 1.75.
    return local == 0 && time > delay ? period : local;
}

const Rig::Animation* Rig::FindAnimation(std::string_view wanted) const {
    const int index = IndexOf(animations, wanted, &Animation::name);
    return index != NONE ? &animations[index] : nullptr;
}

int Rig::FindBone(std::string_view wanted) const { return IndexOf(bones, wanted, &Bone::name); }
int Rig::FindSlot(std::string_view wanted) const { return IndexOf(slots, wanted, &Slot::name); }
int Rig::FindSkin(std::string_view wanted) const { return IndexOf(skins, wanted, &Skin::name); }

int Rig::FindAttachment(int slot, std::string_view wanted) const {
    return slot != NONE ? IndexOf(slots[slot].attachments, wanted, std::identity{}) : NONE;
}

const Rig::Skin& Rig::Prepare(int index) {
    Skin& skin = skins[index];
    if (!skin.parts.empty()) return skin;
    for (const Slot& slot : slots) {
        auto& parts = skin.parts.emplace_back();
        for (const std::string& group : slot.attachments) {
            auto part = skin.drawing ? skin.drawing->Part(group, skin.palette) : nullptr;
            // An empty part is pushed too, or the later indexes would slip.
            parts.push_back(part || !drawing ? part : drawing->Part(group, skin.palette));
        }
    }
    return skin;
}
