#pragma once

#include <optional>

#include "engine/animators/Animator.h"
#include "engine/tweens/Curve.h"

// The states, clips and transitions of a "*.controller.json" file; docs/animation.md tells its form.
struct AnimatorController {
    static constexpr std::string_view ENDINGS[] = {".controller.json"};
    static Asset<AnimatorController> Load(AssetFile file);

    struct Parameter {
        std::string name;
        ParameterKind kind;
        double initial = 0;
    };

    struct Condition {
        int parameter;
        bool (*compare)(double value, double operand);
        double operand = 0;
    };

    struct Transition {
        std::vector<Condition> conditions;
        bool atEnd = false;     // only at the end of the clip, or of a round
        bool reenters = true;   // also when its target is the state that plays
        std::optional<int> to;  // none: it takes its triggers and stays
    };

    // The keys of one field. Numbers, vectors and colours glide along curves; anything else switches.
    struct Track {
        enum class Mode { Absolute, Added, Multiplied };
        struct Switch {
            float time;
            Value value;
        };

        std::string name;  // as written
        int line = 0;
        int index = 0;  // among all tracks of the controller
        std::string path;
        const ClassInfo* component = nullptr;  // none: a field of the object
        std::string field;
        std::optional<int> axis;
        Mode mode = Mode::Absolute;
        std::vector<Curve> curves;  // one an axis
        std::vector<Switch> switches;
    };

    struct Call {
        float time = 0;
        std::string operation;
        Value argument;
        int line = 0;
    };

    struct State {
        std::string name;
        float length = 0;
        bool loop = false;
        float speed = 1;
        std::optional<int> speedParameter;
        std::vector<Track> tracks;
        std::vector<Call> events;             // in order of time
        std::vector<Transition> transitions;  // those from any state first
    };

    using States = std::vector<State>;  // at least one; the first is the default

    std::optional<int> FindParameter(std::string_view name) const;

    std::string source;
    std::vector<Parameter> parameters;
    std::vector<States> layers;
    int trackCount = 0;
};
