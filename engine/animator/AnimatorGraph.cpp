/*
 * Builds the animator's graph from its JSON node and answers whether a transition's conditions
 * hold. Names in the file become plain pointers into the graph's own maps, which works because a
 * std::map never moves its elements while others are added. That forces the order in Read:
 * parameters first, then clips, then the names of the states, and last the states' contents and
 * transitions, which may point to any of them. A name that isn't found is reported on its node,
 * and the part that needed it is dropped or left null.
 */
#include "engine/animator/AnimatorGraph.h"
#include "engine/base/Strings.h"
#include <sstream>

namespace engine {
namespace {

using Graph = AnimatorGraph;
using Kind = Graph::Parameter::Kind;

// A part of the file that is read later, when all that it may name is known.
struct Later {
    // A key that the file leaves out never fills `node`, so it reads as an empty list and callers
    // need no check of their own.
    std::vector<Node> Items() const { return node ? node->Items() : std::vector<Node>(); }
    std::vector<std::pair<std::string, Node>> Members() const { return node ? node->Members() : decltype(Members())(); }
    std::shared_ptr<const Node> node;
};

// Only keeps a copy of the node, so the enclosing SettingList can accept the key now while its
// content is interpreted afterwards.
void Read(Later& later, const Node& from) {
    later.node = std::make_shared<Node>(from);
}

// The pointer refers to the entry inside `table`, so it is good only as long as the table lives
// and keeps the entry. Callers must handle null; the complaint has been made by then.
template <class Table>
typename Table::mapped_type* Named(Table& table, const std::string& name, const char* what, const Node& in) {
    const auto at = table.find(name);
    if (at != table.end()) return &at->second;
    in.Complain("no " + std::string(what) + " '" + name + "'");
    return nullptr;
}

// Asks every component on the object to list its settings afresh, so an operation counts if at
// least one of them offers it.
bool HasOperation(const Object& object, std::string_view name) {
    return std::ranges::any_of(object.FindAll<Component>(), [&](const Ref<Component>& one) {
        SettingList list;
        one->Settings(list);
        return list.HasOperation(name);
    });
}

// "Name" or ["Name", argument]; in a clip [time, "Name"] or [time, "Name", argument].
std::vector<Graph::Call> ReadCalls(const Later& from, bool timed) {
    std::vector<Graph::Call> calls;
    for (const Node& item : from.Items()) {
        // A bare "Name" is treated as a list of one part. The operation stands at index 0, or at 1
        // behind the time, with at most one argument after it: timed, [0.5, "Note", "e"] has 3
        // parts, the most that `name + 2` allows.
        const std::vector<Node> parts = item.value.IsList() ? item.Items() : std::vector{item};
        const std::size_t name = timed ? 1 : 0;
        if (parts.size() <= name || parts.size() > name + 2) {
            item.Expected(timed ? "[time, operation] or [time, operation, argument]" : "an operation or [operation, argument]");
            continue;
        }
        Graph::Call call;
        if (timed) Read(call.time, parts[0]);
        Read(call.operation, parts[name]);
        if (parts.size() > name + 1) call.argument = parts.back().value;
        if (HasOperation(*item.reading.object, call.operation)) calls.push_back(std::move(call));
        else item.Complain("no operation '" + call.operation + "'");
    }
    // Stable, so calls with equal times keep the file's order. Untimed calls all have time 0 and
    // therefore stay as written.
    std::ranges::stable_sort(calls, {}, &Graph::Call::time);
    return calls;
}

void ReadClip(Graph::Clip& clip, const Node& from) {
    std::optional<float> length;
    Later tracks, events;
    SettingList()("length", length)("loop", clip.loop)("tracks", tracks)("events", events).Read(from);
    for (const auto& [target, keys] : tracks.Members())
        if (auto track = Track::Read(*from.reading.object, target, keys)) clip.tracks.push_back(std::move(track));
    clip.events = ReadCalls(events, true);

    // The events are sorted by now, so the last one is the latest.
    const float lastEvent = clip.events.empty() ? 0 : clip.events.back().time;
    clip.length = lastEvent;
    for (const auto& track : clip.tracks) clip.length = std::max(clip.length, track->Length());
    // A length given in the file wins, even over later keys. Otherwise the clip lasts until its
    // latest key or event: keys up to 1 and 1.5 with an event at 0.5 give 1.5.
    clip.length = length.value_or(clip.length);
    if (lastEvent > clip.length) from.Complain("has an event after its end");
}

// "Walk", "!Walk" or "Speed > 0.5".
std::optional<Graph::Condition> ReadCondition(Graph& graph, const Node& from) {
    std::string text;
    Read(text, from);
    // The search starts at index 1 so that a leading "!" is taken as negation and not as the start
    // of a comparison.
    const std::size_t sign = text.find_first_of("<>=!", 1);
    const bool negated = text.starts_with('!');
    const std::string name = TrimEnd(text.substr(negated, sign - negated), " ");
    // Without a comparison the text tests against 0: "Walk" means value != 0 and "!Walk" means
    // value == 0.
    Graph::Condition condition{Named(graph.parameters, name, "parameter", from), negated ? "==" : "!="};
    if (!condition.parameter) return std::nullopt;
    if (sign == text.npos) return condition;

    std::istringstream rest(text.substr(sign));
    // The comparison is read up to the next space, so "N >1" fails where "N > 1" passes. Requiring
    // the end of the text rejects anything after the number.
    const bool read = rest >> condition.comparison >> condition.number && rest.eof();
    static const std::vector<std::string> comparisons{"<", "<=", ">", ">=", "==", "!="};
    // Float parameters hold a float widened to double. Rounding the number the same way keeps
    // "Pace > 0.1" false when Pace is 0.1f, which as a double is slightly more than 0.1.
    if (condition.parameter->kind == Kind::Float) condition.number = float(condition.number);
    if (read && !negated && std::ranges::count(comparisons, condition.comparison)) return condition;
    from.Expected("like \"Walk\", \"!Walk\" or \"Speed > 0.5\"");
    return std::nullopt;
}

std::vector<Graph::Transition> ReadTransitions(Graph& graph, const Later& from) {
    std::vector<Graph::Transition> transitions;
    for (const Node& item : from.Items()) {
        Graph::Transition transition;
        std::string to;
        Later when;
        SettingList()("to", to)("when", when)("exitTime", transition.exitTime)("fade", transition.fade).Read(item);
        transition.to = Named(graph.states, to, "state", item);
        const std::vector<Node> conditions = when.node && when.node->value.IsText() ? std::vector{*when.node} : when.Items();
        for (const Node& one : conditions)
            if (const auto condition = ReadCondition(graph, one)) transition.conditions.push_back(*condition);
        // With neither conditions nor an exit time, the state is left after one length of its
        // clip.
        if (conditions.empty() && !transition.exitTime) transition.exitTime = 1;
        // One unreadable condition drops the whole transition; kept with the remaining ones, it
        // would fire too easily.
        if (transition.to && transition.conditions.size() == conditions.size()) transitions.push_back(std::move(transition));
    }
    return transitions;
}

void ReadState(Graph& graph, Graph::State& state, const Node& from) {
    std::optional<std::string> clip, speedFactor;
    Later enter, exit, transitions;
    SettingList list;
    list("clip", clip)("speed", state.speed)("speedFactor", speedFactor);
    list("enter", enter)("exit", exit)("transitions", transitions);
    list.Read(from);
    // Without "clip" the state keeps the clip that shares its name, if there is one.
    if (clip) {
        state.clipName = *clip;
        state.clip = Named(graph.clips, *clip, "clip", from);
    }
    if (speedFactor) state.speedFactor = Named(graph.parameters, *speedFactor, "parameter", from);
    state.enter = ReadCalls(enter, false);
    state.exit = ReadCalls(exit, false);
    state.transitions = ReadTransitions(graph, transitions);
}

template <class T> void AddParameters(Graph& graph, Kind kind, const std::map<std::string, T>& values) {
    for (const auto& [name, value] : values) graph.parameters[name] = {kind, double(value), double(value)};
}

}

// Equality is settled first: "<=", ">=" and "==" all end in "=". For unequal values the first
// character decides, so value 3 against "<= 0" looks for ">" and fails, and "==" matches neither
// sign.
bool AnimatorGraph::Condition::Holds() const {
    const double value = parameter->value;
    if (comparison == "!=") return value != number;
    if (value == number) return comparison.ends_with('=');
    return comparison.starts_with(value < number ? '<' : '>');
}

bool AnimatorGraph::Transition::UsesTrigger() const {
    return std::ranges::any_of(conditions, [](const Condition& one) { return one.parameter->kind == Kind::Trigger; });
}

void Read(AnimatorGraph& graph, const Node& from) {
    std::map<std::string, bool> bools;
    std::map<std::string, float> floats;
    std::map<std::string, int> ints;
    std::vector<std::string> triggers;
    std::optional<std::string> start;
    Later clips, states, anyState;
    SettingList list;
    list("bools", bools)("floats", floats)("ints", ints)("triggers", triggers);
    list("clips", clips)("states", states)("anyState", anyState)("start", start);
    list.Read(from);

    AddParameters(graph, Kind::Bool, bools);
    AddParameters(graph, Kind::Float, floats);
    AddParameters(graph, Kind::Int, ints);
    for (const std::string& name : triggers) graph.parameters[name] = {Kind::Trigger};
    // Each clip also gets a state of its own name, so it can be played or be the goal of a
    // transition without an entry under "states".
    for (const auto& [name, clip] : clips.Members()) {
        ReadClip(graph.clips[name], clip);
        graph.states[name] = {.name = name, .clipName = name, .clip = &graph.clips[name]};
    }
    // All names are entered before any state is read, so a transition may lead to a state that
    // stands later in the file.
    for (const auto& [name, state] : states.Members()) graph.states[name].name = name;
    for (const auto& [name, state] : states.Members()) ReadState(graph, graph.states[name], state);
    graph.anyState = ReadTransitions(graph, anyState);
    if (start) graph.start = Named(graph.states, *start, "state", from);
}

}
