/*
 * Reads a rig from JSON, onto an empty rig or onto a copy of the one given by `from`. Structs with
 * a Describe table receive the plain fields, then RigReader resolves names to indexes and puts the
 * results into the Rig. Bones come before slots, and both before animations, because the later
 * ones refer to the earlier by index. For the same reason an inherited element is replaced in
 * place. Draw order and bounds are worked out last, and a mistake is reported while reading goes
 * on with the rest.
 */
#include <numeric>

#include "engine/data/SyntaxReader.h"
#include "engine/graphics/CutOut.h"
#include "engine/skeletons/Rig.h"

namespace {

// A file counts like the drawing that its numbers are read from: y downwards, turns clockwise.
struct Property {
    std::string_view name;
    // Also serves as the identity of a property: two tracks are for the same one when these
    // pointers are equal.
    float Rig::Pose::*member;
    float sign;
};
// Each number is multiplied by its sign on reading, so a y of 10 is stored as -10 and a rotation
// of 30 as -30.
constexpr Property PROPERTIES[] = {
    {"x", &Rig::Pose::x, 1},         {"y", &Rig::Pose::y, -1},          {"rotation", &Rig::Pose::rotation, -1},
    {"width", &Rig::Pose::width, 1}, {"height", &Rig::Pose::height, 1},
};

// The file as it is written. What has an order or a syntax of its own stays `Json`, which knows its line.
struct RigFile {
    static void Describe(Class<RigFile>& table) {
        table.Field<&RigFile::from>();
        table.Field<&RigFile::drawing>();
        table.Field<&RigFile::blend>();
        table.Field<&RigFile::bones>();
        table.Field<&RigFile::slots>();
        table.Field<&RigFile::wardrobe>();
        table.Field<&RigFile::skins>();
        table.Field<&RigFile::animations>();
    }

    Asset<Rig> from, wardrobe;
    Asset<CutOut> drawing;
    // Optional, so that a file which leaves it out keeps the inherited value.
    std::optional<float> blend;
    Json bones, slots, skins, animations;
};

struct BoneFile {
    static void Describe(Class<BoneFile>& table) {
        table.Field<&BoneFile::parent>();
        table.Field<&BoneFile::pivot>();
        table.Field<&BoneFile::rest>();
    }

    // The parent stays Json so that null can mean "not given", which keeps an inherited parent.
    Json parent, rest;
    std::optional<Vec2> pivot;
};

struct SlotFile {
    static void Describe(Class<SlotFile>& table) {
        table.Field<&SlotFile::bone>();
        table.Field<&SlotFile::attachments>();
        table.Field<&SlotFile::hidden>();
    }

    // Must stay the first member, since ReadSlot's short form fills it by position from a plain
    // text.
    std::string bone;
    std::vector<std::string> attachments;
    bool hidden = false;
};

struct SkinFile {
    static void Describe(Class<SkinFile>& table) {
        table.Field<&SkinFile::fills>();
        table.Field<&SkinFile::strokes>();
        table.Field<&SkinFile::drawing>();
    }

    std::map<std::string, std::string> fills, strokes;
    Asset<CutOut> drawing;
};

struct AnimationFile {
    static void Describe(Class<AnimationFile>& table) {
        table.Field<&AnimationFile::from>();
        table.Field<&AnimationFile::duration>();
        table.Field<&AnimationFile::tracks>();
    }

    Json from, tracks;
    std::optional<float> duration;
};

struct TrackFile {
    static void Describe(Class<TrackFile>& table) {
        table.Field<&TrackFile::keys>();
        table.Field<&TrackFile::like>();
        table.Field<&TrackFile::every>();
        table.Field<&TrackFile::late>();
    }

    // Must stay the first member: ReadTrack's short form puts a bare value here.
    Json keys;
    std::string like;
    std::optional<float> every;
    // A share of the period, not seconds: .25 with a period of 2 gives a delay of .5.
    float late = 0;
};

// Replaces the element that `same` finds, or else adds one.
template <class T>
void Put(std::vector<T>& list, T element, auto same) {
    // Replacing in place keeps the element's index, by which other parts of the rig refer to it.
    const auto found = std::ranges::find_if(list, same);
    (found != list.end() ? *found : list.emplace_back()) = std::move(element);
}

template <class T>
void PutByName(std::vector<T>& list, const T& element) {
    Put(list, element, [&](const T& other) { return other.name == element.name; });
}

void Stretch(Rig::Animation& animation, float duration) {
    // A new animation still has a duration of 0 and no tracks; the factor 1 avoids a division by
    // zero.
    const float factor = animation.duration > 0 ? duration / animation.duration : 1;
    const auto stretch = [&](Rig::Timing& timing, auto& keys) {
        // A period that equals the whole duration is set to the new one outright, so that rounding
        // cannot part them. Going from 2 to 3 seconds, a period of 2 becomes exactly 3, one of 1
        // becomes 1.5, and a delay of .5 becomes .75.
        timing = {timing.period == animation.duration ? duration : timing.period * factor, timing.delay * factor};
        for (auto& key : keys) key.time *= factor;
    };
    for (Rig::BoneTrack& track : animation.bones) stretch(track.timing, track.curve.keys);
    for (Rig::SlotTrack& track : animation.slots) stretch(track.timing, track.keys);
    // Set last, because `stretch` compares with the old duration.
    animation.duration = duration;
}

class RigReader : public SyntaxReader {
public:
    RigReader(Rig& rig, std::string source) : SyntaxReader(std::move(source)), _rig(rig) {}

    void Read(const Json& json) {
        const auto file = As<RigFile>(json);
        // Copies the whole base rig, so what follows changes this rig and not the shared asset.
        if (file.from) _rig = *file.from;
        if (file.drawing) _rig.drawing = file.drawing;
        _rig.blend = file.blend.value_or(_rig.blend);
        // Skin 0 must exist from here on: TakeLooks copies its drawing and Measure prepares it.
        if (_rig.skins.empty()) _rig.skins.push_back({"default"});
        // Comes before the file's own skins, so that these replace looks of the same name.
        if (file.wardrobe) TakeLooks(*file.wardrobe);
        // Copied parts are indexed by slot and attachment, and would not fit once the file changes
        // slots or drawings.
        for (Rig::Skin& skin : _rig.skins) skin.parts.clear();

        for (const auto& [name, value] : Entries(file.bones)) ReadBone(name, value);
        for (const auto& [name, value] : Entries(file.slots)) ReadSlot(name, value);
        for (const auto& [name, value] : Entries(file.skins)) ReadSkin(name, value);
        for (const auto& [name, value] : Entries(file.animations)) ReadAnimation(name, value);
        if (file.drawing) CheckGroups(*file.drawing, json["drawing"]);
        OrderSlots();
        Measure();
    }

private:
    // They only have other colours, and keep what the default skin draws, such as things that are held.
    void TakeLooks(const Rig& wardrobe) {
        // A copy, since adding looks can move the skins to other memory.
        const Rig::Skin usual = _rig.skins.front();
        for (Rig::Skin look : wardrobe.skins) {
            if (look.name == usual.name) continue;
            look.drawing = usual.drawing;
            PutByName(_rig.skins, look);
        }
    }

    // NONE, after a message, when the list has nothing of that name.
    int Need(const auto& list, std::string_view kind, std::string_view name, const Json& at) {
        // Works on any list whose elements have a `name`, PROPERTIES included, and the index
        // counts within that list. The names are also needed for the suggestion.
        std::vector<std::string_view> names;
        for (const auto& element : list) names.push_back(element.name);
        const auto found = std::ranges::find(names, name);
        if (found != names.end()) return found - names.begin();
        Refuse(at, "there is no ", kind, " ", Quoted(name), Suggestion(name, names));
        return Rig::NONE;
    }

    void ReadBone(const std::string& name, const Json& json) {
        const auto file = As<BoneFile>(json);
        const int known = _rig.FindBone(name);
        // Starts from the inherited bone, if there is one, so fields that the file leaves out keep
        // their values.
        Rig::Bone bone = known != Rig::NONE ? _rig.bones[known] : Rig::Bone{name};
        if (file.pivot) bone.pivot = *file.pivot * Vec2{1, -1};
        for (const auto& [key, value] : Entries(file.rest)) {
            const int index = Need(PROPERTIES, "property", key, value);
            if (index != Rig::NONE) bone.rest.*PROPERTIES[index].member = PROPERTIES[index].sign * As<float>(value);
        }
        // A new bone is not in the list yet, so it can name neither itself nor a later one as its
        // parent.
        if (!file.parent.IsNull()) bone.parent = Need(_rig.bones, "earlier bone", file.parent.AsText(), json);
        // An inherited bone keeps its place, so its new parent must have a lower index: bone 2 may
        // hang on 0 or 1, but not on 2 or 5. On a mistake the inherited bone stays unchanged.
        if (known != Rig::NONE && bone.parent >= known) return Error(json, "a parent must come before its child");
        PutByName(_rig.bones, bone);
    }

    // Attachments are only ever added, since inherited animations know them by number.
    void ReadSlot(const std::string& name, const Json& json) {
        auto file = json.IsText() ? SlotFile{json.AsText()} : As<SlotFile>(json);
        const int known = _rig.FindSlot(name);
        Rig::Slot slot = known != Rig::NONE ? _rig.slots[known] : Rig::Slot{name};
        // A new slot must name a bone; an inherited one keeps its own unless the file gives
        // another.
        if (known == Rig::NONE || !file.bone.empty()) slot.bone = Need(_rig.bones, "bone", file.bone, json);
        if (slot.bone == Rig::NONE) return;
        if (known == Rig::NONE && file.attachments.empty()) file.attachments = {name};
        for (const std::string& group : file.attachments)
            Put(slot.attachments, group, std::bind_front(std::equal_to{}, group));
        // The attachment listed first is the one shown at rest, wherever it stands in the merged
        // list. With "a" and "b" inherited, listing "c" and "b" gives "a", "b", "c" and a setup of
        // 2.
        if (!file.attachments.empty())
            slot.setup = std::ranges::find(slot.attachments, file.attachments[0]) - slot.attachments.begin();
        // Wins over the attachments just listed. An inherited hidden slot gets a setup again only
        // when the file lists attachments.
        if (file.hidden) slot.setup = Rig::NONE;
        PutByName(_rig.slots, slot);
    }

    void ReadSkin(const std::string& name, const Json& json) {
        const auto file = As<SkinFile>(json);
        // Starts empty, so a skin of a known name is replaced as a whole and not merged with the
        // inherited one.
        Rig::Skin skin{.name = name, .drawing = file.drawing};
        // Builds style rules as text: "hair" with the colour "red" gives
        // ".hair{fill:red;stop-color:red}". The stop colour lets gradients follow the fill.
        for (const auto& [style, color] : file.fills)
            skin.palette += Concat(".", style, "{fill:", color, ";stop-color:", color, "}");
        for (const auto& [style, color] : file.strokes) skin.palette += Concat(".", style, "{stroke:", color, "}");
        if (file.drawing) CheckGroups(*file.drawing, json["drawing"]);
        PutByName(_rig.skins, skin);
    }

    void ReadAnimation(const std::string& name, const Json& json) {
        const auto file = As<AnimationFile>(json);
        Rig::Animation animation;
        if (!file.from.IsNull()) {
            // The base may be inherited or stand earlier in this file, and may even bear the same
            // name, as the result is put in place only at the end.
            const int base = Need(_rig.animations, "earlier animation", file.from.AsText(), file.from);
            if (base == Rig::NONE) return;
            animation = _rig.animations[base];
        }
        animation.name = name;
        // Done before the tracks are read, so inherited keys are scaled while this file's keys
        // already count in the new duration.
        if (file.duration) Stretch(animation, *file.duration);
        if (animation.duration <= 0) return Error(json, "an animation needs a \"duration\" above 0");
        for (const auto& [target, value] : Entries(file.tracks)) ReadTrack(target, value, animation);
        PutByName(_rig.animations, animation);
    }

    // "bone.property", or the name of a slot.
    void ReadTrack(std::string_view target, const Json& json, Rig::Animation& animation) {
        const auto file = json.IsMap() ? As<TrackFile>(json) : TrackFile{json};
        const float period = file.every.value_or(animation.duration);
        if (period <= 0) return Error(json, "\"every\" must be above 0");
        const Rig::Timing timing{period, file.late * period};

        // The last dot divides, so a bone's name may hold dots: "arm.left.rotation" is the
        // rotation of "arm.left".
        const size_t dot = target.rfind('.');
        if (dot == target.npos) {
            Rig::SlotTrack track{Need(_rig.slots, "slot", target, json), timing};
            if (track.slot != Rig::NONE && ReadKeys(file.keys, track))
                Put(animation.slots, track, [&](const auto& other) { return other.slot == track.slot; });
            return;
        }
        // Both names are looked up before giving up, so that two mistakes are reported together.
        const int bone = Need(_rig.bones, "bone", target.substr(0, dot), json);
        const int property = Need(PROPERTIES, "property", target.substr(dot + 1), json);
        if (bone == Rig::NONE || property == Rig::NONE) return;
        Rig::BoneTrack track{bone, PROPERTIES[property].member, timing};
        // A track that fails to read is not put in, and an inherited one for the same bone and
        // property then stays.
        if (file.like.empty() ? ReadKeys(file.keys, PROPERTIES[property].sign, track)
                              : Imitate(file, json, animation, track))
            Put(animation.bones, track,
                [&](const auto& other) { return other.bone == bone && other.property == track.property; });
    }

    bool Imitate(const TrackFile& file, const Json& at, const Rig::Animation& animation, Rig::BoneTrack& track) {
        for (const Rig::BoneTrack& model : animation.bones) {
            // Searches the tracks that the animation has so far, inherited ones included, so the
            // model must come before its imitators.
            if (_rig.bones[model.bone].name != file.like || model.property != track.property) continue;
            track.curve = model.curve;
            // The period comes from the model, and `every` has no effect here. A model with a
            // period of 2 and a delay of .2, followed with `late` at .25, gives a delay of .7.
            track.timing = {model.timing.period, model.timing.delay + file.late * model.timing.period};
            return true;
        }
        return Refuse(at, "there is no earlier track of this property for ", Quoted(file.like));
    }

    // One number, numbers spread evenly over a round, or [[seconds, number], [seconds, number, "Ease"], …].
    bool ReadKeys(const Json& json, float sign, Rig::BoneTrack& track) {
        const Json::List keys = json.IsNumber() ? Json::List{json} : json.AsList();
        if (keys.empty()) return Refuse(json, "expected a number or a list of keys");
        Curve& curve = track.curve;
        curve.closed = std::ranges::all_of(keys, &Json::IsNumber);
        if (curve.closed) {
            // One key more than there are numbers: the last repeats the first at the end of the
            // period, which closes the round. With a period of 2, the numbers 0 and 10 give 0 at
            // 0, 10 at 1 and 0 at 2. A single number gives the same value at both ends.
            for (size_t i = 0; i <= keys.size(); ++i) {
                const float time = track.timing.period * (static_cast<float>(i) / keys.size());
                curve.keys.push_back({time, sign * As<float>(keys[i % keys.size()]), Ease::Smooth});
            }
            return true;
        }
        for (const Json& key : keys) {
            // Compared with the keys read so far, which keeps the curve in order of time.
            if (!IsTimedKey(key, curve.keys, track.timing)) return false;
            const Json::List& parts = key.AsList();
            const Ease ease = parts.size() > 2 ? As(parts[2], Ease::Smooth) : Ease::Smooth;
            curve.keys.push_back({As<float>(parts[0]), sign * As<float>(parts[1]), ease});
        }
        return true;
    }

    // One attachment, or [[seconds, attachment], …]; "" shows nothing, and null gives the slot back.
    bool ReadKeys(const Json& json, Rig::SlotTrack& track) {
        const auto add = [&](float time, const Json& shown) {
            // An unknown name gives NONE, which is a mistake unless the text is empty, where it
            // means that nothing is shown. The empty optional is kept apart from NONE, since it
            // gives the slot back instead of hiding it.
            const int attachment = _rig.FindAttachment(track.slot, shown.AsText());
            track.keys.push_back({time, shown.IsNull() ? std::nullopt : std::optional(attachment)});
            return attachment != Rig::NONE || shown.IsNull() || (shown.IsText() && shown.AsText().empty()) ||
                   Refuse(shown, "this slot has no attachment ", Quoted(shown.AsText()));
        };
        if (!json.IsList()) return add(0, json);
        // Stops at the first bad key; the caller then drops the whole track, with the keys already
        // added.
        return std::ranges::all_of(json.AsList(), [&](const Json& key) {
            return IsTimedKey(key, track.keys, track.timing) && add(As<float>(key.AsList()[0]), key.AsList()[1]);
        });
    }

    bool IsTimedKey(const Json& key, const auto& earlier, Rig::Timing timing) {
        const Json::List& parts = key.AsList();
        // A key of the wrong length or without a number in front gets -1, which fails the test
        // below and shares its message.
        const float time = parts.size() == 2 || parts.size() == 3 ? parts[0].AsNumber(-1) : -1;
        // Equal times pass. With a period of 1 and the last key at .5, the times .5 and 1 are
        // taken, while .4 and 1.2 are refused.
        return (time >= (earlier.empty() ? 0 : earlier.back().time) && time <= timing.period) ||
               Refuse(key, "expected [seconds, value], in order of time and within the duration");
    }

    void CheckGroups(const CutOut& drawing, const Json& at) {
        for (const std::string& group : drawing.Groups()) {
            const auto holds = [&](const Rig::Slot& slot) { return std::ranges::count(slot.attachments, group) > 0; };
            // This reports and changes nothing, and it needs the slots to be complete, so drawings
            // are checked after these are read.
            if (std::ranges::none_of(_rig.slots, holds)) Refuse(at, "no slot holds the group ", Quoted(group));
        }
    }

    // A slot lies where the drawing has the earliest of its attachments; those that it lacks come on top.
    void OrderSlots() {
        const auto groups = _rig.drawing ? _rig.drawing->Groups() : std::vector<std::string>{};
        _rig.drawOrder.resize(_rig.slots.size());
        std::iota(_rig.drawOrder.begin(), _rig.drawOrder.end(), 0);
        // Sorts by the position that the search returns in `groups`; a slot without a match gets
        // the end and so comes last. For groups "leg", "body", "arm" and slots holding "arm",
        // "hat", "leg", the order is 2, 0, 1. Ties keep the order of the slots, as does a rig
        // without a drawing.
        std::ranges::stable_sort(_rig.drawOrder, {}, [&](int slot) {
            return std::ranges::find_first_of(groups, _rig.slots[slot].attachments);
        });
    }

    void Measure() {
        std::optional<Rect> all;
        // Prepare comes first, as the parts were cleared in Read. The bounds cover skin 0 with the
        // attachments shown at rest.
        const Rig::Skin& skin = _rig.Prepare(0);
        for (size_t slot = 0; slot < _rig.slots.size(); ++slot) {
            const int setup = _rig.slots[slot].setup;
            if (setup == Rig::NONE || !skin.parts[slot][setup]) continue;
            const Rect part = skin.parts[slot][setup]->PixelBounds();
            // The first part starts the rectangle. Starting from an empty one would draw the
            // origin in, even when all parts lie away from it.
            all = all.value_or(part).Including(part.min).Including(part.max);
        }
        _rig.bounds = all.value_or(Rect{});
    }

    Rig& _rig;
};

}  // namespace

Asset<Rig> Rig::Load(AssetFile file) {
    auto rig = std::make_shared<Rig>();
    RigReader reader(*rig, file.source);
    const auto json = reader.Parse(file.bytes);
    // Only a file that cannot be parsed gives null; after other mistakes the rig is returned with
    // what could be read.
    if (!json) return nullptr;
    reader.Read(*json);
    // Set after Read, which may overwrite the whole rig, name included, with a copy of its base.
    rig->name = file.Name();
    return rig;
}
