/*
 * Plays a graph of states read from JSON: a state shows its clip on the object, and transitions
 * lead to the next state when their conditions hold. Animator is the component, and its Player,
 * made on first use, holds the graph, the state and the time. An update moves the time, shows the
 * tracks, calls the clip's events and then follows at most one transition. As these steps run game
 * code that may itself change the state, they compare a counter of changes and stop once they are
 * overtaken.
 */
#include "engine/animator/Animator.h"
#include "engine/animator/AnimatorGraph.h"
#include "engine/base/Log.h"
#include "engine/scene/Components.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scope.h"

namespace engine {

using Graph = AnimatorGraph;
using Kind = Graph::Parameter::Kind;

// Sixty sixtieths are a second.
static constexpr double nearly = 1e-4;

class Animator::Player {
public:
    struct Entry {
        const Graph::State* state = nullptr;
        // Where to begin, as a share of the state's length, and the seconds until it has its full
        // weight.
        float share = 0, fade = 0;
    };

    explicit Player(Animator& animator);
    double& Parameter(std::string_view name, Kind kind, const char* what);
    const Graph::State* FindState(std::string_view name) const;

    void Enter(Entry entry);
    void EnterFirst();
    void Advance(float seconds);
    void Reset();

    Graph graph;
    // Points into `graph`. Null before the first entry, after a reset and while a state is being
    // left.
    const Graph::State* state = nullptr;
    double time = 0; // in the state, in seconds of its clip

private:
    // Calls and tracks run game code, which may change the state or end the animator: the rest is then left undone.
    bool Interrupted(int since) const { return changes != since || !animator.Running(); }
    void CallAll(const std::vector<Graph::Call>& calls);
    void CallEvents(double from, double to);
    void Show();
    bool Ready(const Graph::Transition& transition, double before) const;
    void FollowTransitions(double before);
    void Complain(const std::string& what) const;

    Animator& animator;
    // What to enter as soon as the animator runs; empty once that is done.
    std::optional<Entry> first;
    // Events up to this time have had their turn.
    double eventsFrom = 0;
    // The seconds that the fade takes, and those of it that have passed.
    float fade = 0, faded = 0;
    bool endShown = false;
    // Goes up with each entry and each reset, so a step that remembers it can tell that it was
    // overtaken.
    int changes = 0;
    double missing = 0; // stands in for a parameter
};

Animator::Player::Player(Animator& of) : animator(of) {
    if (const auto& file = animator.graph.content) {
        const Reading reading{animator.GetScope(), file->name, "Animator", animator.object, animator.object};
        Read(graph, Node{*file->json, reading, ""});
    }
    // Only noted here; EnterFirst begins it.
    first = {graph.start};
}

void Animator::Player::Complain(const std::string& what) const {
    const auto& file = animator.graph.content;
    Log(LogLevel::Fault, (file ? file->name + ": " : "") + animator.object->Path() + ": Animator: " + what);
}

// Gives a reference to read or write. A parameter of another kind counts as unknown, so SetFloat
// on an int is logged and changes nothing in the graph.
double& Animator::Player::Parameter(std::string_view name, Kind kind, const char* what) {
    const auto at = graph.parameters.find(name);
    if (at != graph.parameters.end() && at->second.kind == kind) return at->second.value;
    Complain("no " + std::string(what) + " '" + std::string(name) + "'");
    // Set to 0 each time, or a value written under one unknown name would be read under another.
    return missing = 0;
}

const Graph::State* Animator::Player::FindState(std::string_view name) const {
    const auto at = graph.states.find(name);
    if (at != graph.states.end()) return &at->second;
    Complain("no state '" + std::string(name) + "'");
    return nullptr;
}

// Leaves the present state and begins the new one: exit calls, stateExited, the first pose, enter
// calls, stateEntered. If one of these enters yet another state, that one wins and the rest is
// skipped.
void Animator::Player::Enter(Entry entry) {
    if (!entry.state) return;
    first = entry; // stays if it is off, or is switched off on the way
    if (!animator.Running()) return;
    const int change = ++changes;
    // Emptied before the exit calls, so that an Enter from within them does not leave the same
    // state twice.
    if (const Graph::State* left = std::exchange(state, nullptr)) {
        CallAll(left->exit);
        if (!animator.Ended()) animator.stateExited.Raise(left->name);
        if (Interrupted(change)) return;
    }
    first.reset();
    state = entry.state;
    time = entry.share * state->Length();
    // Slightly early, because CallEvents leaves out its lower bound and would miss an event at the
    // very start.
    eventsFrom = time - nearly;
    fade = entry.fade;
    faded = 0;
    endShown = false;
    if (state->clip)
        for (const auto& track : state->clip->tracks) track->Begin();
    Show();
    if (!Interrupted(change)) CallAll(entry.state->enter);
    if (!Interrupted(change)) animator.stateEntered.Raise(entry.state->name);
}

void Animator::Player::EnterFirst() {
    if (first) Enter(*first);
}

// Drops the state without exit calls or stateExited, and gives the parameters their first values.
void Animator::Player::Reset() {
    ++changes;
    state = nullptr;
    first = {graph.start};
    for (auto& [name, parameter] : graph.parameters) parameter.value = parameter.first;
}

void Animator::Player::CallAll(const std::vector<Graph::Call>& calls) {
    const int change = changes;
    for (const Graph::Call& call : calls)
        if (!Interrupted(change)) animator.object->Call(call.operation, call.argument);
}

// Calls the events after `from` and up to `to`, round by round in a loop. With a clip of 1 second
// and an event at 0.2, the span from 0.9 to 2.3 calls it for 1.2 and 2.2. A span that runs
// backwards calls none.
void Animator::Player::CallEvents(double from, double to) {
    if (!state->clip) return;
    const Graph::Clip& clip = *state->clip;
    const bool loops = state->Loops();
    const int change = changes;
    const auto roundAt = [&](double at) { return loops ? std::max(0L, long(at / clip.length)) : 0; };
    for (long round = roundAt(from); round <= roundAt(to); ++round)
        for (const Graph::Call& event : clip.events) {
            const double at = double(round) * clip.length + event.time;
            if (at > from && at <= to && !Interrupted(change)) animator.object->Call(event.operation, event.argument);
        }
}

// A clip that has ended lets go of its values.
void Animator::Player::Show() {
    if (!state->clip) return;
    const Graph::Clip& clip = *state->clip;
    const bool atEnd = !state->Loops() && time + nearly >= clip.length;
    if (atEnd && endShown) return;
    // Grows evenly through the fade: 0.1 of 0.4 seconds give 0.25. Without a fade it is 1, and
    // nothing is divided by zero.
    const float weight = faded + nearly < fade ? faded / fade : 1;
    // An ended clip is still shown while it fades in, and lets go only after its end was shown at
    // full weight.
    endShown = atEnd && weight == 1;
    const double rounds = state->Loops() ? std::floor((time + nearly) / clip.length) : 0;
    // In a loop the full rounds are taken off: 2.3 seconds of a 1-second clip show the pose at
    // 0.3.
    const float at = atEnd ? clip.length : float(time - rounds * clip.length);
    const int change = changes;
    for (const auto& track : clip.tracks)
        if (!Interrupted(change)) track->Show(at, weight);
}

void Animator::Player::Advance(float seconds) {
    EnterFirst();
    if (!animator.Running()) return;
    const int change = changes;
    const double before = time;
    if (state) {
        time += seconds * state->speed * (state->speedFactor ? state->speedFactor->value : 1);
        // Only backward play is held within the state. Forward time may pass the end, which exit
        // times above 1 rely on.
        if (time < before && !state->Loops()) time = std::clamp<double>(time, 0, state->Length());
        // A fade goes on also when the state plays backwards.
        faded += std::abs(seconds);
        Show();
        // eventsFrom moves on before the calls, so that spans join without a gap, and an event
        // that enters another state keeps the value set there.
        if (!Interrupted(change)) CallEvents(std::exchange(eventsFrom, time + nearly), time + nearly);
    }
    if (!Interrupted(change)) FollowTransitions(before);
}

bool Animator::Player::Ready(const Graph::Transition& transition, double before) const {
    if (!std::ranges::all_of(transition.conditions, &Graph::Condition::Holds)) return false;
    // Without an exit time the conditions alone decide.
    if (!transition.exitTime || !state) return true;
    const double length = state->Length(), due = *transition.exitTime * length - nearly;
    if (time < due) return false;
    // In a loop, an exit time of 2.5 waits for two and a half rounds and holds from then on.
    if (!state->Loops() || *transition.exitTime > 1) return true;
    // True only in the frame that passes the place. With a length of 2 and an exit time of 0.75,
    // it is due at 1.5, 3.5 and so on, so a frame from 3.4 to 3.6 may leave.
    return std::floor((time - due) / length) > std::floor((before - due) / length); // a loop is left only at that place
}

// Ways from any state come before the state's own, and in each list the first that is ready is
// taken.
void Animator::Player::FollowTransitions(double before) {
    const auto take = [&](const Graph::Transition& transition) {
        // Triggers are spent before Enter, so that one set by its exit or enter calls stays set
        // for a later frame.
        for (const Graph::Condition& condition : transition.conditions)
            if (condition.parameter->kind == Kind::Trigger) condition.parameter->value = 0;
        Enter({transition.to, 0, transition.fade});
    };
    // Without a trigger, a way from any state would begin its own state anew in every frame.
    for (const Graph::Transition& transition : graph.anyState)
        if ((transition.to != state || transition.UsesTrigger()) && Ready(transition, before)) return take(transition);
    if (!state) return;
    for (const Graph::Transition& transition : state->transitions)
        if (Ready(transition, before)) return take(transition);
}

void AddAnimatorComponents(Components& components) {
    components.Add<Animator>();
}

// The graph either stands in place as an object or is named by a text and loaded from the scope's
// resources.
void Read(AnimatorFile& file, const Node& from) {
    if (from.value.IsObject()) file.content = std::make_shared<JsonFile>(from.reading.file, std::make_shared<Json>(from.value));
    else file.content = from.reading.scope.resources.Load<JsonFile>(from.value.AsText());
    if (!file.content) from.Complain("no animator file " + from.value.Compact());
}

// Defined here, where Player is complete, because its unique_ptr could not delete it otherwise.
Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::Settings(SettingList& list) {
    list("graph", graph);
    list("speed", speed);
    list("unscaled", unscaled);
    list.Operation("SetTrigger", [this](const Json& name) { SetTrigger(name.AsText()); });
    list.Operation("PlayState", [this](const Json& name) { Play(name.AsText()); });
}

// Made on first use, so that parameters can be set before Started.
Animator::Player& Animator::GetPlayer() {
    if (!player) player = std::make_unique<Player>(*this);
    return *player;
}

void Animator::Started() {
    GetPlayer().EnterFirst();
}

void Animator::Update() {
    // Unscaled time leaves out the clock's scale, so the animation runs on while the game is
    // slowed or halted by it.
    GetPlayer().Advance(speed * (unscaled ? GetClock().unscaledFrameTime : FrameTime()));
}

// One that was switched on again late in the frame must not be drawn in its old pose.
void Animator::LateUpdate() {
    GetPlayer().EnterFirst();
}

void Animator::Disabled() {
    // Switching off the component alone keeps its state and parameters; only an inactive object
    // starts over.
    if (player && !object->Active()) player->Reset();
}

void Animator::SetBool(std::string_view name, bool value) {
    GetPlayer().Parameter(name, Kind::Bool, "bool") = value;
}

void Animator::SetFloat(std::string_view name, float value) {
    GetPlayer().Parameter(name, Kind::Float, "float") = value;
}

void Animator::SetInt(std::string_view name, int value) {
    GetPlayer().Parameter(name, Kind::Int, "int") = value;
}

float Animator::GetFloat(std::string_view name) {
    return float(GetPlayer().Parameter(name, Kind::Float, "float"));
}

void Animator::SetTrigger(std::string_view name) {
    // Stays set until a transition that asks for it is taken, or until ResetTrigger or a reset.
    GetPlayer().Parameter(name, Kind::Trigger, "trigger") = 1;
}

void Animator::ResetTrigger(std::string_view name) {
    GetPlayer().Parameter(name, Kind::Trigger, "trigger") = 0;
}

// Begins the state anew even if it is the present one. An unknown name is logged, and Enter
// ignores the null.
void Animator::Play(std::string_view state, float share) {
    GetPlayer().Enter({GetPlayer().FindState(state), share});
}

void Animator::CrossFade(std::string_view state, float seconds) {
    // The present state is not begun again. While the animator is off the wish is passed on
    // regardless, to replace whatever was noted for later.
    if (state != State() || !Running()) GetPlayer().Enter({GetPlayer().FindState(state), 0, seconds});
}

bool Animator::HasState(std::string_view name) {
    return GetPlayer().graph.states.contains(name);
}

std::string Animator::State() const {
    return player && player->state ? player->state->name : "";
}

std::string Animator::ClipName() const {
    return player && player->state ? player->state->clipName : "";
}

float Animator::StateLength() const {
    return player && player->state ? player->state->Length() : 0;
}

float Animator::StateShare() const {
    // Passes 1 as a loop goes on: 3 seconds in a state of 2 give 1.5. Without a state or a length
    // it is 1, as if all were over.
    return StateLength() > 0 ? float(player->time / StateLength()) : 1;
}

std::optional<float> Animator::ClipLength(std::string_view clip) {
    const auto& clips = GetPlayer().graph.clips;
    const auto at = clips.find(clip);
    return at == clips.end() ? std::nullopt : std::optional(at->second.length);
}

}
