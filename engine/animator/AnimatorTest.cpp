/*
 * Runs the Animator in a small test scene and checks what can be seen from outside: the states
 * entered, the operations called, the values written and the faults reported. Each test loads a
 * graph as JSON text into a fresh object, drives it by parameters, calls and played time, and
 * compares the outcome. Most scenarios are tables of cases, where a script or a reaction stands
 * beside its expected result.
 */
#include "engine/animator/Animator.h"
#include "engine/TestScene.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace AnimatorTests {

// Records the calls that an animator makes on its object, as one growing text. A test can also
// hook `react` to interfere from inside such a call.
struct Listener : Component {
    void Settings(SettingList& list) override {
        list.Operation("Note", [this](const Json& what) {
            // Noted before reacting, so the note is kept even if the reaction destroys the
            // animator or switches the object off.
            notes += what.AsText();
            if (react) react(std::string(what.AsText()));
        });
    }
    std::string notes;
    std::function<void(const std::string&)> react;
};

// Holds one scene with one animated object. The constructor registers Listener because the JSON in
// Load names it as a component.
struct AnimatorTest : testing::Test {
    AnimatorTest() { game.components.Add<Listener>(); }
    // `graph` is pasted in as raw JSON, so it may be a graph in place or a quoted path. The child
    // "Arm" is there for tracks to aim at, and the Listener sits beside the Animator because
    // operations are looked up on the animator's own object.
    void Load(const std::string& graph) {
        if (top) top->Destroy();
        top = game.Load(R"({"AnimatorTests::Listener": {}, "Animator": {"graph": )" + graph +
                        R"(}, "children": [{"name": "Arm", "SpriteRenderer": {}}]})");
        animator = top->Get<Animator>();
        listener = top->Get<Listener>();
    }

    TestScene game;
    Ref<Object> top;
    Ref<Animator> animator;
    Ref<Listener> listener;
};

// "Over" has no clip and no way out. "Jump" and "Hit" return to "Idle" without a condition, so
// they leave after one length, 0.5 and 1 second.
const char* const hero = R"({
    "bools": {"Walk": false}, "triggers": ["Jump", "Hit"], "floats": {"Pace": 1}, "ints": {"Lives": 3},
    "clips": {"Idle": {"length": 1, "loop": true}, "Walk": {"length": 1, "loop": true}, "Jump": {"length": 0.5}, "Hit": {"length": 1}},
    "start": "Idle",
    "states": {
        "Idle": {"transitions": [{"to": "Jump", "when": "Jump"}, {"to": "Walk", "when": ["Walk", "Pace > 0.1"]}]},
        "Walk": {"speedFactor": "Pace", "transitions": [{"to": "Idle", "when": "!Walk", "exitTime": 1}]},
        "Jump": {"transitions": [{"to": "Idle"}]},
        "Hit": {"transitions": [{"to": "Idle"}]},
        "Over": {}},
    "anyState": [{"to": "Over", "when": "Lives <= 0"}, {"to": "Hit", "when": "Hit"}]})";

// The played times are chosen around the ends of clips. Walk, left at 1.3 rounds, must wait for
// the end of round 2: 0.6 more makes 1.9 and it stays, 0.8 makes 2.1 and it goes. With Pace 2 and
// speed 2, 0.3 seconds make 1.2 rounds, while either factor alone would make only 0.6. Disabled
// for 2 seconds, Hit has lasted 0.5 + 0.4 = 0.9 and is not over.
TEST_F(AnimatorTest, GoesFromStateToState) {
    const auto set = [&](const char* trigger) { animator->SetTrigger(trigger); };
    const auto walk = [&](bool on) { animator->SetBool("Walk", on); };
    const auto play = [&](float seconds) { game.Play(seconds); };
    const struct {
        const char* name;
        std::function<void()> script;
        const char* entered;
    } cases[] = {
        {"a trigger is used once", [&] { set("Jump"), play(3); }, "Idle Jump Idle "},
        {"a trigger is held", [&] { set("Hit"), set("Jump"), play(3); }, "Idle Hit Idle Jump Idle "},
        {"a trigger is taken back", [&] { set("Jump"), animator->ResetTrigger("Jump"), play(1); }, "Idle "},
        {"all conditions count", [&] { walk(true), animator->SetFloat("Pace", 0.1f), play(1); }, "Idle "},
        {"a loop finishes its round", [&] { walk(true), play(1.3f), walk(false), play(0.6f); }, "Idle Walk "},
        {"and is then left", [&] { walk(true), play(1.3f), walk(false), play(0.8f); }, "Idle Walk Idle "},
        {"speeds multiply",
         [&] { walk(true), animator->SetFloat("Pace", 2), animator->speed = 2, play(0.1f), walk(false), play(0.2f); },
         "Idle Walk Idle "},
        {"any state, once", [&] { animator->SetInt("Lives", 0), play(1); }, "Idle Over "},
        {"any state, anew by a trigger", [&] { set("Hit"), play(0.8f), set("Hit"), play(0.8f); }, "Idle Hit Hit "},
        {"played from a share", [&] { animator->Play("Hit", 0.9f), play(0.15f); }, "Hit Idle "},
        {"no fade into itself", [&] { play(0.1f), animator->CrossFade("Idle", 1); }, "Idle "},
        {"disabled, it waits",
         [&] { set("Hit"), play(0.5f), animator->SetEnabled(false), play(2), animator->SetEnabled(true), play(0.4f); },
         "Idle Hit "},
        {"inactive, it forgets", [&] { walk(true), play(0.5f), top->SetActive(false), top->SetActive(true), play(1); },
         "Idle Walk Idle "},
        {"played while inactive", [&] { top->SetActive(false), animator->Play("Jump"), top->SetActive(true), play(0.2f); },
         "Jump "},
        {"time stands still", [&] { animator->Play("Jump"), game.scope->GetClock().scale = 0, play(2); }, "Jump "},
    };
    for (const auto& one : cases) {
        Load(hero);
        std::string entered;
        // Subscribed between loading and the script, since the expected texts include the start
        // state and states played at once. `entered` is declared first and so outlives the
        // subscription.
        const Subscription noting = animator->stateEntered.Subscribe([&](const std::string& name) { entered += name + " "; });
        one.script();
        EXPECT_EQ(entered, one.entered) << one.name;
    }
}

// The clip gives no length, so its last event makes it 0.5 seconds long, and leaving at 1.6 rounds
// falls at 0.8 seconds. One round and the events at 0 and 0.25 of the next fit before that:
// "<bmebm>B". The events stand unsorted in the file on purpose.
TEST_F(AnimatorTest, CallsComeOnceAndInOrder) {
    const std::string graph = R"({"start": "A",
        "clips": {"A": {"loop": true, "events": [[0.5, "Note", "e"], [0, "Note", "b"], [0.25, "Note", "m"]]}},
        "states": {"A": {"enter": [["Note", "<"]], "exit": [["Note", ">"]], "transitions": [{"to": "B", "exitTime": 1.6}]},
                   "B": {"enter": [["Note", "B"]]}, "C": {"enter": [["Note", "C"]]}}})";
    // The reactions interrupt the animator in the midst of its calls. Played from "e", C drops the
    // rest of A's events but not its exit call; played from ">", it takes the place of B. Going
    // inactive or being destroyed ends the calls with no exit call. At speed 200 a frame spans
    // several rounds, and each round's events must still come in order.
    const struct {
        const char* at;
        std::function<void()> react;
        const char* notes;
    } cases[] = {
        {"", {}, "<bmebm>B"},
        {"e", [&] { animator->Play("C"); }, "<bme>C"},
        {">", [&] { animator->Play("C"); }, "<bmebm>C"},
        {"e", [&] { top->SetActive(false); }, "<bme"},
        {"<", [&] { animator->Destroy(); }, "<"},
        {"b", [&] { animator->speed = 200; }, "<bmebmebmebmebmebmebm>B"},
    };
    for (const auto& one : cases) {
        Load(graph);
        // Set after Load, which makes a new listener each time.
        listener->react = [&](const std::string& note) {
            if (note == one.at) one.react();
        };
        game.Play(2);
        EXPECT_EQ(listener->notes, one.notes);
    }
}

// The last key of "Arm:active" makes Wave 1.5 seconds long, though its other tracks end by 1.
TEST_F(AnimatorTest, ClipsSetValuesAndLetGoAtTheirEnd) {
    Load(R"({"start": "Wave", "clips": {
        "Wave": {"tracks": {
            "at": [[0, [0, 0]], [1, [4, 2]]],
            "Arm:rotation": [[0, 0], [1, 80, "InQuad"]],
            "Arm:scale.y": [[0, 3], [0.5, 5], [1, 3]],
            "Arm:SpriteRenderer.color": [[0, "#000000"], [1, "#FF0000"]],
            "Arm:SpriteRenderer.sprite": [[0, null], [0.5, "white"]],
            "Arm:active": [[0, true], [1.5, false]]}},
        "Rest": {"tracks": {"at.x": [[0, 0]]}}}})");
    Object& arm = *top->At("Arm");
    const auto& picture = arm.Get<SpriteRenderer>();
    EXPECT_EQ(animator->ClipLength("Wave"), 1.5f);
    game.Play(0.25f);
    EXPECT_FALSE(picture.sprite);
    game.Play(0.25f);
    EXPECT_TRUE(picture.sprite);
    // Half a second in, the position is halfway to (4, 2). The rotation is eased by InQuad: 0.5
    // squared is 0.25, and 0.25 of 80 is 20.
    EXPECT_NEAR(Distance(top->position, {2, 1}), 0, 0.001f);
    EXPECT_NEAR(arm.rotation, 20, 0.01f);
    EXPECT_NEAR(Distance(arm.scale, {1, 5}), 0, 0.001f);
    EXPECT_NEAR(picture.color.r, 0.5f, 0.001f);
    game.Play(1);
    EXPECT_FALSE(arm.Active());
    EXPECT_EQ(top->position, (Vector{4, 2}));

    // Wave is over and must not write any more, so the 8 survives the next frame. The fade then
    // starts from it: a quarter of the way from 8 to 0 is 6, where a Wave still holding 4 would
    // give 3.
    top->position.x = 8;
    game.Play(0.1f);
    animator->CrossFade("Rest", 1);
    game.Play(0.25f);
    EXPECT_NEAR(top->position.x, 6, 0.001f);
    game.Play(1);
    // Rest animates only x, so y keeps the 2 that Wave left.
    EXPECT_EQ(top->position, (Vector{0, 2}));

    // Tracks whose object is gone must be skipped while the others go on. Half of 1.5 seconds is
    // 0.75, which puts x at 3, and it is checked without playing a frame.
    arm.Destroy();
    game.Frame();
    animator->Play("Wave", 0.5f);
    EXPECT_NEAR(top->position.x, 3, 0.001f);
}

// Each graph has one mistake and must give exactly one fault, so an error may not cause further
// complaints.
TEST_F(AnimatorTest, WrongNamesAreFaults) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("Nowhere")", "no animator file \"Nowhere\""},
        {R"({"start": "Idel"})", "no state 'Idel'"},
        {R"({"states": {"A": {"clip": "B"}}})", "'states.A': no clip 'B'"},
        {R"({"states": {"A": {"transitions": [{"to": "B"}]}}})", "no state 'B'"},
        {R"({"states": {"A": {"exit": ["Nope"]}}})", "no operation 'Nope'"},
        {R"({"states": {"A": {}}, "anyState": [{"to": "A", "when": "!Go"}]})", "no parameter 'Go'"},
        {R"({"ints": {"N": 0}, "states": {"A": {}}, "anyState": [{"to": "A", "when": "N => 1"}]})", "must be like"},
        {R"({"clips": {"A": {"lop": true}}})", "no setting 'clips.A.lop'"},
        {R"({"clips": {"A": {"length": 1, "events": [[2, "Note"]]}}})", "after its end"},
        {R"({"clips": {"A": {"tracks": {"Leg:at": [[0, 0]]}}}})", "no object 'Leg'"},
        {R"({"clips": {"A": {"tracks": {"Arm:Label.size": [[0, 0]]}}}})", "no Label on 'Arm'"},
        {R"({"clips": {"A": {"tracks": {"Arm:SpriteRenderer.color.x": [[0, 0]]}}}})", "no value 'color.x'"},
        {R"({"clips": {"A": {"tracks": {"z": [[1, 0], [0, 0]]}}}})", "comes before"},
    };
    for (const auto& [graph, fault] : cases) {
        Load(graph);
        // The graph is read at its first use, so some time has to pass before the fault appears.
        game.Play(0.1f);
        EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr(fault)));
    }
    Load(hero);
    // "Jump" exists, but as a trigger; the setters check the kind as well as the name.
    animator->SetBool("Jump", true);
    animator->Play("Fly");
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("no bool 'Jump'"), HasSubstr("no state 'Fly'")));
}

}
