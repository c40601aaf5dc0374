// The clips, states and parameters of one Animator, read from its file and bound to its objects.
#pragma once
#include "engine/animator/Track.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

// In a file the object that is animated is the reading's `object`.
struct AnimatorGraph {
    struct Parameter {
        enum class Kind { Bool, Trigger, Float, Int } kind;
        double first = 0, value = 0;
    };
    // Of an operation of the components on the animator's object.
    struct Call {
        std::string operation;
        Json argument;
        float time = 0;
    };
    struct Clip {
        float length = 0;
        bool loop = false;
        std::vector<std::unique_ptr<Track>> tracks;
        std::vector<Call> events; // in the order of time
    };
    struct Condition {
        bool Holds() const;
        Parameter* parameter;
        std::string comparison;
        double number = 0;
    };
    struct State;
    struct Transition {
        bool UsesTrigger() const;
        const State* to = nullptr;
        std::vector<Condition> conditions;
        std::optional<float> exitTime; // in lengths of the clip
        float fade = 0;                // seconds
    };
    struct State {
        float Length() const { return clip ? clip->length : 0; }
        bool Loops() const { return clip && clip->loop && clip->length > 0; }
        std::string name, clipName;
        const Clip* clip = nullptr;
        float speed = 1;
        const Parameter* speedFactor = nullptr;
        std::vector<Call> enter, exit;
        std::vector<Transition> transitions;
    };

    std::map<std::string, Parameter, std::less<>> parameters;
    std::map<std::string, Clip, std::less<>> clips;
    std::map<std::string, State, std::less<>> states;
    std::vector<Transition> anyState;
    const State* start = nullptr;
};

// Wrong names are reported as faults, and what has them is left out.
void Read(AnimatorGraph& graph, const Node& from);

}
