/*
 * Reads a controller file into the parameters, layers, states, tracks and transitions that
 * animators play. The json is mapped onto plain file structures, then ControllerReader works
 * through them from the outside in. Names of parameters and states become indexes on the way, so
 * parameters must be known before conditions, and a layer's state names before its transitions. A
 * mistake is reported and usually costs only the piece it is in, while reading goes on.
 */
#include "engine/animators/AnimatorController.h"

#include "engine/animators/Axes.h"
#include "engine/data/SyntaxReader.h"

namespace {

using Controller = AnimatorController;
using Compare = bool (*)(double, double);

constexpr std::string_view END = "end";

// Lambdas without captures become plain function pointers, so a stored condition carries its
// comparison and needs no lookup by sign later.
constexpr std::pair<std::string_view, Compare> COMPARISONS[] = {
    {"==", [](double a, double b) { return a == b; }}, {"!=", [](double a, double b) { return a != b; }},
    {"<", [](double a, double b) { return a < b; }},   {"<=", [](double a, double b) { return a <= b; }},
    {">", [](double a, double b) { return a > b; }},   {">=", [](double a, double b) { return a >= b; }},
};

Compare FindComparison(std::string_view sign) {
    const auto found = std::ranges::find(COMPARISONS, sign, &std::pair<std::string_view, Compare>::first);
    return found != std::end(COMPARISONS) ? found->second : nullptr;
}

// The file as it is written. What has a syntax of its own stays `Json`, which knows its line.
struct StateFile {
    static void Describe(Class<StateFile>& table) {
        table.Field<&StateFile::length>();
        table.Field<&StateFile::loop>();
        table.Field<&StateFile::speed>();
        table.Field<&StateFile::speedBy>();
        table.Field<&StateFile::ease>();
        table.Field<&StateFile::tracks>();
        table.Field<&StateFile::events>();
        table.Field<&StateFile::on>();
    }

    // Optional, to tell a missing length, which follows the last key or event, from a given one
    // that may be too short.
    std::optional<float> length;
    bool loop = false;
    float speed = 1;
    Ease ease = Ease::Linear;
    Json speedBy, tracks, on;
    std::vector<Json> events;
};

struct LayerFile {
    static void Describe(Class<LayerFile>& table) {
        table.Field<&LayerFile::states>();
        table.Field<&LayerFile::fromOthers>();
        table.Field<&LayerFile::fromAll>();
    }

    Json states, fromOthers, fromAll;
};

struct ControllerFile : LayerFile {
    static void Describe(Class<ControllerFile>& table) {
        table.Base<LayerFile>();
        table.Field<&ControllerFile::triggers>();
        table.Field<&ControllerFile::flags>();
        table.Field<&ControllerFile::integers>();
        table.Field<&ControllerFile::numbers>();
        table.Field<&ControllerFile::layers>();
    }

    std::vector<std::string> triggers;
    // A map hands out its entries sorted by name, so flags, integers and numbers get their indexes
    // in that order, while triggers keep the order of their list.
    std::map<std::string, bool> flags;
    std::map<std::string, int> integers;
    std::map<std::string, float> numbers;
    std::vector<LayerFile> layers;
};

class ControllerReader : public SyntaxReader {
public:
    explicit ControllerReader(Controller& controller) : SyntaxReader(controller.source), _controller(controller) {}

    void Read(const Json& json) {
        auto file = As<ControllerFile>(json);
        for (const std::string& name : file.triggers) AddParameter({name, ParameterKind::Trigger}, json);
        // Multiplying by 1. makes a double, as braces do not accept a bool or an int variable for
        // one. A float widens by itself.
        for (const auto& [name, value] : file.flags) AddParameter({name, ParameterKind::Flag, 1. * value}, json);
        for (const auto& [name, value] : file.integers) AddParameter({name, ParameterKind::Integer, 1. * value}, json);
        for (const auto& [name, value] : file.numbers) AddParameter({name, ParameterKind::Number, value}, json);
        // The file itself is the first layer if it has states of its own. Without a list of layers
        // it is read in either case, so that a file with neither gets the message about missing
        // states.
        if (file.layers.empty() || !file.states.IsNull()) ReadLayer(file, json);
        for (const LayerFile& layer : file.layers) ReadLayer(layer, json);
    }

private:
    void AddParameter(Controller::Parameter parameter, const Json& at) {
        // The four kinds share one set of names: a flag called like a trigger is reported and
        // dropped.
        if (parameter.name == END || _controller.FindParameter(parameter.name))
            return Error(at, Concat("the name ", Quoted(parameter.name), " is taken"));
        _controller.parameters.push_back(std::move(parameter));
    }

    std::optional<int> FindParameter(std::string_view name, const Json& at) {
        if (const auto found = _controller.FindParameter(name)) return found;
        std::vector<std::string_view> names;
        for (const Controller::Parameter& parameter : _controller.parameters) names.push_back(parameter.name);
        Error(at, Concat("there is no parameter ", Quoted(name), Suggestion(name, names)));
        return {};
    }

    void ReadLayer(const LayerFile& file, const Json& at) {
        if (file.states.AsMap().empty()) return Error(at, "a layer needs \"states\" in { }");
        _stateNames.clear();
        // All names are gathered first, so that a transition may lead to a state further down. The
        // states are created below in the same order, which makes an index into _stateNames an
        // index into the layer.
        for (const auto& [name, json] : file.states.AsMap()) _stateNames.push_back(name);

        std::vector<Controller::Transition> common;
        ReadTransitions(file.fromOthers, common);
        // Must run before fromAll is read into the same list, or those transitions would lose
        // their reentry too.
        for (Controller::Transition& transition : common) transition.reenters = false;
        ReadTransitions(file.fromAll, common);

        Controller::States& states = _controller.layers.emplace_back();
        for (const auto& [name, json] : file.states.AsMap()) {
            Controller::State& state = states.emplace_back();
            state.name = name;
            // A copy for each state, to which ReadState appends the state's own transitions.
            // Reading the common ones once also reports a mistake in them once.
            state.transitions = common;
            ReadState(json, state);
        }
    }

    void ReadState(const Json& json, Controller::State& state) {
        const auto file = As<StateFile>(json);
        // ReadKey and ReadEvent raise this, so it is complete only after both loops below.
        _latest = 0;
        state.speed = file.speed;
        if (!file.speedBy.IsNull()) state.speedParameter = FindParameter(file.speedBy.AsText(), file.speedBy);
        for (const Json::Member& track : Entries(file.tracks)) ReadTrack(track, file, state);
        for (const Json& event : file.events) ReadEvent(event, state);
        std::ranges::stable_sort(state.events, {}, &Controller::Call::time);
        ReadTransitions(file.on, state.transitions);

        // With the last key at 0.8 and an event at 1.2 the length is 1.2. A given length of 2
        // extends it; one of 1 is reported and has no effect.
        state.length = std::max(_latest, file.length.value_or(0));
        state.loop = file.loop && state.length > 0;
        if (file.length && *file.length < _latest) Error(json["length"], "a key or an event lies beyond this length");
    }

    void ReadEvent(const Json& json, Controller::State& state) {
        const Json::List& parts = json.AsList();
        // The -1 stands in for a time that is not a number, so one test refuses that and a
        // negative time.
        if (parts.size() < 2 || parts.size() > 3 || parts[0].AsNumber(-1) < 0 || !parts[1].IsText())
            return Error(json, "expected [seconds, \"Operation\"] or [seconds, \"Operation\", argument]");
        state.events.push_back(
            {As<float>(parts[0]), parts[1].AsText(), parts.size() == 3 ? ValueOf(parts[2]) : Value{}, json.line});
        _latest = std::max(_latest, state.events.back().time);
    }

    void ReadTransitions(const Json& json, std::vector<Controller::Transition>& transitions) {
        // The key holds the conditions and the value the target: "open & stage >= 2" with "run" is
        // one transition with two conditions. If one part is wrong the whole transition is
        // dropped, since without that part it would apply too easily.
        for (const auto& [conditions, target] : Entries(json)) {
            Controller::Transition transition;
            const auto read = [&, &at = target](const std::string& text) {
                return ReadCondition(Trim(text), at, transition);
            };
            if (std::ranges::all_of(Split(conditions, '&'), read) && ReadTarget(target, transition))
                transitions.push_back(std::move(transition));
        }
    }

    bool ReadTarget(const Json& json, Controller::Transition& transition) {
        // Null is accepted as a target and leaves the transition's default in place.
        if (json.IsNull()) return true;
        const auto found = std::ranges::find(_stateNames, json.AsText());
        if (found == _stateNames.end())
            return Refuse(json, "there is no state ", Quoted(json.AsText()), Suggestion(json.AsText(), _stateNames));
        transition.to = found - _stateNames.begin();
        return true;
    }

    // "end", "name", "!name" or "name >= 2".
    bool ReadCondition(std::string_view text, const Json& at, Controller::Transition& transition) {
        if (text == END) return transition.atEnd = true;
        auto words = SplitWords(text);
        // The short forms are rewritten to three words: "!open" becomes open == 0 and "open"
        // becomes open != 0. "! open", with a space, has two words and is refused.
        if (words.size() == 1 && text.starts_with('!')) words = {words[0].substr(1), "==", "0"};
        if (words.size() == 1) words = {words[0], "!=", "0"};
        if (words.size() != 3 || !FindComparison(words[1]) || !ParseFloat(words[2]))
            return Refuse(at, Quoted(text), " is no condition like \"end\", \"open\", \"!open\" or \"stage >= 2\"");
        const auto parameter = FindParameter(words[0], at);
        if (parameter) transition.conditions.push_back({*parameter, FindComparison(words[1]), *ParseFloat(words[2])});
        return parameter.has_value();
    }

    void ReadTrack(const Json::Member& member, const StateFile& file, Controller::State& state) {
        Controller::Track track;
        track.name = member.key;
        track.line = member.value.line;
        // A bad track leaves before it takes an index, so the indexes run without gaps over all
        // layers up to trackCount, the size that AnimatedFields gives its links.
        if (!ReadTrackName(member.value, track) || !ReadKeys(member.value, file.ease, track)) return;
        // A curve is closed only in a looping state and when it ends on the value it began with.
        // Its keys cannot be empty here, since ReadKeys has succeeded and so stored at least one.
        for (Curve& curve : track.curves)
            curve.closed = file.loop && curve.keys.front().value == curve.keys.back().value;
        track.index = _controller.trackCount++;
        state.tracks.push_back(std::move(track));
    }

    // "+Path/To:Class.field.axis", of which only the field must be there.
    bool ReadTrackName(const Json& at, Controller::Track& track) {
        std::string_view name = track.name;
        if (name.starts_with('+') || name.starts_with('*')) {
            track.mode = name[0] == '+' ? Controller::Track::Mode::Added : Controller::Track::Mode::Multiplied;
            name.remove_prefix(1);
        }
        // The last colon divides the path from the rest. Without a colon the position is npos, and
        // adding 1 wraps around to 0, which keeps the whole name.
        const size_t colon = name.rfind(':');
        if (colon != name.npos) track.path = name.substr(0, colon);
        auto parts = Split(name.substr(colon + 1), '.');
        // The last part is tried as an axis only if something stands before it, so a field named
        // like an axis still works alone. "Class.field.x" leaves two parts, class and field.
        if (parts.size() > 1) track.axis = Axes::Named(parts.back());
        if (track.axis) parts.pop_back();
        if (parts.size() > 2) return Refuse(at, Quoted(track.name), " is no track like \"Path:Class.field.x\"");
        if (parts.size() == 2 && !(track.component = ClassInfo::Find(parts[0])))
            return Refuse(at, "there is no class ", Quoted(parts[0]));

        track.field = parts.back();
        // Without a class the field belongs to the object itself. The field name can be checked
        // now, the path only against a real object, in AnimatedFields.
        const ClassInfo& type = track.component ? *track.component : ClassOf<Object>();
        const auto fields = type.FieldNames();
        return std::ranges::count(fields, track.field) > 0 ||
               Refuse(at, type.name, " has no field ", Quoted(track.field), Suggestion(track.field, fields));
    }

    // [[seconds, value], [seconds, value, "Ease"], …], or one value for the whole clip.
    bool ReadKeys(const Json& json, Ease ease, Controller::Track& track) {
        // [1, 2] starts with a number, so it is one value at time 0. [[0, 1], [1, 2]] starts with
        // a list, so it is two keys.
        if (json.AsList().empty() || !json.AsList()[0].IsList()) return ReadKey(0, json, ease, track);
        double previous = 0;
        for (const Json& key : json.AsList()) {
            const Json::List& parts = key.AsList();
            // Equal times are allowed: 0, 0.5, 0.5 passes, while 0.5 followed by 0.4 does not.
            if (parts.size() < 2 || parts.size() > 3 || parts[0].AsNumber(-1) < previous)
                return Refuse(key, "expected [seconds, value] or [seconds, value, \"Ease\"], in order of time");
            previous = parts[0].AsNumber();
            if (!ReadKey(previous, parts[1], parts.size() == 3 ? As(parts[2], ease) : ease, track)) return false;
        }
        return true;
    }

    bool ReadKey(float time, const Json& json, Ease ease, Controller::Track& track) {
        Value value = ValueOf(json);
        // A text that reads as a colour becomes one and can glide; other text stays text and
        // switches.
        if (Color color; json.IsText() && Assign(color, value)) value = color;
        const Axes axes = Axes::Of(value);
        // An axis or a sign in the track's name needs arithmetic, so text is refused there, and a
        // track for one axis takes single numbers only.
        const bool mustGlide = track.axis || track.mode != Controller::Track::Mode::Absolute;
        if (std::holds_alternative<std::monostate>(value) || (mustGlide && axes.count == 0) ||
            (track.axis && axes.count > 1))
            return Refuse(json, "this value does not suit the track ", Quoted(track.name));

        // The first key decides: a curve for each axis of its value, or none, which makes this a
        // track of switches.
        if (track.curves.empty() && track.switches.empty()) track.curves.resize(axes.count);
        // Among vectors, one number stands for all axes.
        if (track.curves.size() == 1 && axes.count > 1) track.curves.resize(axes.count, Curve(track.curves[0]));
        // A single number suits any count of curves; otherwise the counts must agree. Switches and
        // curves cannot be mixed in one track.
        if (track.curves.empty() ? axes.count > 0 : axes.count != 1 && axes.count != std::ssize(track.curves))
            return Refuse(json, "the keys of ", Quoted(track.name), " are not all of one kind");

        if (axes.count == 0) track.switches.push_back({time, std::move(value)});
        for (size_t i = 0; i < track.curves.size(); ++i)
            track.curves[i].keys.push_back({time, axes.values[axes.count == 1 ? 0 : i], ease});
        _latest = std::max(_latest, time);
        return true;
    }

    Controller& _controller;
    std::vector<std::string_view> _stateNames;  // of the layer being read
    float _latest = 0;                          // the last key or event of the state being read
};

}  // namespace

Asset<AnimatorController> AnimatorController::Load(AssetFile file) {
    auto controller = std::make_shared<AnimatorController>();
    controller->source = file.source;
    ControllerReader reader(*controller);
    const auto json = reader.Parse(file.bytes);
    // Null comes only from json that cannot be parsed. Mistakes found by Read are reported and
    // leave a controller with what could be read.
    if (!json) return nullptr;
    reader.Read(*json);
    return controller;
}

// The index is a position in parameters, and an animator's own values are stored under the same
// one.
std::optional<int> AnimatorController::FindParameter(std::string_view name) const {
    const auto found = std::ranges::find(parameters, name, &Parameter::name);
    return found != parameters.end() ? std::optional<int>(found - parameters.begin()) : std::nullopt;
}
