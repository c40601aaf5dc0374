/*
 * Tests of scene objects: the order of their callbacks, what becomes of references, events and
 * copies when objects go away, and how files, templates and scene loads turn into objects or
 * complaints. Tests with the fixture start with a fresh TestScene and an empty story; components
 * write lines into the story as they are called, and the test compares them in order. Faults
 * gather in the game until TakeFaults hands them over.
 */
#include "engine/TestScene.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"
#include "engine/touch/Input.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

NAMED_ENUM(Mood, Calm, Merry);

struct Seat {
    void Settings(SettingList& list) { list("who", who)("mood", mood); }
    Ref<Object> who;
    Mood mood = Mood::Calm;
};

// Global, so that lambdas and components local to a test can write to it too. It outlives each
// test, so the fixture clears it.
std::vector<std::string> story;

// Tells the story of its own life under its object's name, and runs a test's own code at its
// update and its end. These two hooks are no settings, so a file can't give them.
struct Probe : Component {
    void Settings(SettingList& list) override {
        list("seats", seats)("partner", partner)("count", count)("nest", nest)("shy", shy);
        list.Operation("Count", [this] { ++count; });
    }
    void Created() override {
        Tell("created");
        if (shy) object->Destroy();
    }
    void Enabled() override { Tell("enabled"); }
    void Started() override { Tell("started"); }
    void Update() override {
        if (onUpdate) onUpdate();
    }
    void Disabled() override { Tell("disabled"); }
    void Destroyed() override {
        Tell("destroyed");
        if (onDestroyed) onDestroyed();
    }
    void Hear() { ++count; }
    void Tell(const char* what) const { story.push_back(object->name + " " + what); }

    Event<> rung;
    std::function<void()> onUpdate, onDestroyed;
    std::vector<Seat> seats;
    Ref<Probe> partner;
    Template<Probe> nest;
    int count = 0;
    bool shy = false;
};

struct Unmakeable : Component {
    Unmakeable() { throw std::runtime_error("cannot be made"); }
};

struct Objects : testing::Test {
    Objects() {
        story.clear();
        // Without this, a file that names "Probe" gets "no such component". Make needs no such
        // entry, as AFrameHasItsOrder shows with a component that is never added.
        game.components.Add<Probe>();
    }
    TestScene game;
};

}

TEST_F(Objects, CallbacksFollowTheFile) {
    const auto scene = game.Load(R"({ "children": [
        { "name": "A", "Probe": {}, "children": [{ "name": "Hidden", "active": false, "Probe": {} }] },
        { "name": "B", "Probe": { "enabled": false } }] })");
    game.Frame();
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("A created", "B created", "A enabled", "A started"));
    EXPECT_EQ(game.FindAll<Probe>().size(), 2u);
    EXPECT_EQ(game.FindAll<Probe>(Search::All).size(), 3u);

    // Hidden is created and enabled by SetActive itself, but no frame follows before A goes
    // inactive, so it is never started. The parent is disabled before the child. B was never
    // enabled, so it ends without being told of a disabling.
    scene->At("A/Hidden")->SetActive(true);
    scene->At("A")->SetActive(false);
    scene->At("B")->Get<Probe>().Destroy();
    EXPECT_FALSE(scene->At("B")->Find<Probe>());
    game.Frame();
    EXPECT_THAT(story, ElementsAre("Hidden created", "Hidden enabled", "A disabled", "Hidden disabled", "B destroyed"));
}

TEST_F(Objects, AFrameHasItsOrder) {
    struct Everything : Component {
        void PhysicsStep() override { story.push_back("physics"); }
        void Update() override { story.push_back("update"); }
        void LateUpdate() override { story.push_back("late"); }
        Task<> Wait() {
            co_await NextFrame();
            story.push_back("wait");
            co_await EndOfFrame();
            story.push_back("end");
        }
    };
    struct Turns : System {
        using System::System;
        void FindOverlaps() override { story.push_back("overlaps"); }
        void DeliverInput() override { story.push_back("input"); }
        void Draw() override { story.push_back("draw"); }
    };
    game.scope->Get<Turns>();
    auto& one = game.Make<Everything>();
    CallAfter(one, 0, [] { story.push_back("tween"); });
    // Runs up to its first co_await right here. NextFrame resumes it within the coming frame,
    // after the updates and before the tweens, and EndOfFrame after drawing, so one frame tells
    // both lines.
    one.Wait();
    game.Engine::Frame(0.02f);
    EXPECT_THAT(story, ElementsAre("physics", "overlaps", "input", "update", "wait", "tween", "late", "draw", "end"));
}

TEST_F(Objects, ReferencesReadNoneAtOnceAndFailuresEndOnlyTheCall) {
    auto &parent = game.Make<Probe>(), &next = game.Make<Probe>();
    const Ref<Probe> child = parent.object->Add("Child").Add<Probe>();
    // Destroying the parent empties references to its child at once, so child->Hear() fails. That
    // ends this update alone: next still gets its own in the same frame.
    parent.onUpdate = [&] {
        parent.object->Destroy();
        child->Hear();
    };
    child->onUpdate = [] { ADD_FAILURE() << "a destroyed child got a frame"; };
    next.onUpdate = [&] { next.Hear(); };
    game.Frame();
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("no Probe here")));
    EXPECT_EQ(next.count, 1);
    for (int i = 0; i < 10; ++i) game.Make<Probe>(); // these use the same life cells again
    EXPECT_FALSE(child);
}

TEST_F(Objects, FarewellsMayDestroyAndCreate) {
    auto &parent = game.Make<Probe>("Parent"), &other = game.Make<Probe>("Other");
    auto& child = parent.object->Add("Child").Add<Probe>();
    // This farewell adds to a parent that is to go as well, and moves Other beneath it. Stillborn
    // goes without ever being created, Other goes with its new parent, and New lives on as the one
    // child left under top.
    child.onDestroyed = [&] {
        parent.object->Add("Stillborn").Add<Probe>();
        other.object->SetParent(*parent.object);
        game.Make<Probe>("New");
    };
    child.object->Destroy();
    parent.object->Destroy();
    game.Frame();
    for (const char* line : {"Parent destroyed", "Child destroyed", "Other destroyed", "New created"})
        EXPECT_EQ(std::ranges::count(story, line), 1) << line;
    EXPECT_EQ(std::ranges::count(story, "Stillborn created"), 0);
    EXPECT_EQ(game.top->AllChildren().size(), 1u);
}

// The first Raise walks four handlers: bell's own, removed, destroyed and kept. Bell's changes the
// list and raises again; that inner walk sees kept and added, which gives bell 1 and added 1. The
// outer walk goes on over the old list: removed still hears it (1), destroyed no longer does (0),
// kept brings bell to 2, and added isn't in it.
TEST_F(Objects, EventsWalkTheListAsItWas) {
    auto &bell = game.Make<Probe>(), &removed = game.Make<Probe>(), &destroyed = game.Make<Probe>(), &added = game.Make<Probe>();
    bell.rung.Subscribe(bell, [&] {
        // Must come before the inner Raise, which would otherwise call this handler again without
        // end. It leaves kept alone, as that one was subscribed without an owner.
        bell.rung.Unsubscribe(bell);
        bell.rung.Unsubscribe(removed);
        destroyed.object->Destroy();
        bell.rung.Subscribe(added, &Probe::Hear);
        bell.rung.Raise();
    });
    bell.rung.Subscribe(removed, &Probe::Hear);
    bell.rung.Subscribe(destroyed, &Probe::Hear);
    Subscription kept = bell.rung.Subscribe([&] { bell.Hear(); });
    bell.rung.Raise();
    EXPECT_THAT((std::array{removed.count, destroyed.count, added.count, bell.count}), ElementsAre(1, 0, 1, 2));
    kept.End();
    bell.rung.Raise();
    EXPECT_THAT((std::array{removed.count, destroyed.count, added.count, bell.count}), ElementsAre(1, 0, 2, 2));
}

TEST_F(Objects, CopiesPointIntoTheCopy) {
    const auto scene = game.Load(R"({ "children": [{ "name": "Out" },
        { "name": "A", "Probe": { "partner": "B", "nest": "Nest", "seats": [{ "who": "B", "mood": "Merry" }, { "who": "/Out" }] },
          "children": [{ "name": "B", "Probe": {} }] }] })");
    auto& original = scene->At("A")->Get<Probe>();
    auto& copy = original.object->Add(Template<Probe>{original}, Vector{1, 2});
    EXPECT_EQ(copy.object->name, "A(Clone)");
    EXPECT_EQ(copy.object->position, (Vector{1, 2}));
    // "B" lies within what is copied, so the copy's partner is the copy's own B. "/Out" lies
    // outside, so original and copy point at the same object.
    EXPECT_EQ(copy.partner->object, copy.object->At("B"));
    EXPECT_EQ(copy.seats[0].who, copy.object->At("B"));
    EXPECT_EQ(copy.seats[0].mood, Mood::Merry);
    EXPECT_EQ(copy.seats[1].who, scene->At("Out"));

    EXPECT_EQ(std::ranges::count(story, "Nest created"), 0);
    auto& nest = scene->Add(copy.nest);
    EXPECT_EQ(nest.partner->partner, &nest);
    EXPECT_TRUE(nest.object->Call("Count"));
    EXPECT_EQ(nest.count, 2);

    // A change to the template's original goes into the next copy, whose probe then destroys its
    // object in Created. Add still returns a reference that can be asked whether it is Alive.
    copy.nest.original->shy = true;
    EXPECT_FALSE(scene->Add(copy.nest).Alive());
}

TEST_F(Objects, ATemplateInAFileCanBeChangedInPlace) {
    const auto scene = game.Load(R"({ "children": [
        { "name": "Mine", "template": "Nest", "Probe": { "count": 7 }, "children": [{ "name": "Egg", "at": [3, 0] }] }] })");
    const auto& nest = scene->At("Mine")->Get<Probe>();
    EXPECT_EQ(nest.count, 7);
    EXPECT_EQ(nest.partner->partner.Get(), &nest);
    // One child, not two: Egg is found by its name among those that Nest brought along, and is
    // moved to 3. Its world x is 6, so the placement that comes from Nest still counts.
    EXPECT_EQ(nest.object->Children().size(), 1u);
    EXPECT_EQ(nest.partner->object->WorldPosition(), (Vector{6, 0}));
}

TEST(ParseColor, ReadsTheNotationsOfHtml) {
    // In the short forms each digit is doubled, and a fourth one is the alpha: "#F803" reads as FF
    // 88 00 with 33, which is 51 / 255 = 0.2. So "#FF80" isn't a shortened "#FF8000" but FF FF 88
    // with alpha 0.
    const std::pair<const char*, std::optional<Color>> cases[] = {{"#FF8000", Color::Hex(0xFF8000)},
                                                                  {"#ff800033", Color::Hex(0xFF8000, 0.2f)},
                                                                  {"#F80", Color::Hex(0xFF8800)},
                                                                  {"#F803", Color::Hex(0xFF8800, 0.2f)},
                                                                  {"Red", Color::Hex(0xFF0000)},
                                                                  {"#FF80", Color::Hex(0xFFFF88, 0)},
                                                                  {"#FF800", std::nullopt},
                                                                  {"#GG8000", std::nullopt},
                                                                  {"FF8000", std::nullopt},
                                                                  {"reddish", std::nullopt},
                                                                  {"", std::nullopt}};
    for (const auto& [text, color] : cases) EXPECT_EQ(ParseColor(text), color) << text;
}

TEST_F(Objects, WrongFilesSayWhere) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("Probe": { "cuont": 1 })", "Inline: Game/Loop: Probe: no setting 'cuont'"},
        {R"("Probe": { "count": "x" })", R"(Inline: Game/Loop: Probe: 'count' must be a whole number, not "x")"},
        {R"("Probe": { "seats": [{ "mood": "Sad" }] })", "'seats[0].mood' must be one of Calm, Merry"},
        {R"("Probe": { "partner": "Nobody" })", "'partner': no object 'Nobody'"},
        {R"("Probe": { "partner": ".." })", "'partner': no Probe on '..'"},
        {R"("Probe": { "nest": "Nowhere" })", "'nest': no template 'Nowhere'"},
        {R"("Prboe": {})", "Inline: Game/Loop: Prboe: no such component"},
        {R"("postion": [0, 0])", "Inline: Game/Loop: no setting 'postion'"},
        {R"("template": "Loop")", "contains itself"},
        {R"("Probe": {)", "Inline: "},
    };
    for (const auto& [text, complaint] : cases) {
        game.Load(std::string(R"({ "children": [{ "name": "Game", "children": [{ "name": "Loop", )") + text + "}] }] }");
        EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr(complaint))) << text;
    }
}

TEST_F(Objects, TemplatesThatMultiplyEndWithAComplaint) {
    const TemporaryFolder folder;
    // Level0 to Level8 each hold the next level ten times, which would make 10^9 objects of
    // Level9. No file contains itself, so only the count of objects can stop this, and with a
    // single fault.
    for (int level = 0; level < 9; ++level) {
        const std::string next = R"({ "template": "Level)" + std::to_string(level + 1) + "\" }";
        std::string ten = next;
        for (int more = 0; more < 9; ++more) ten += ", " + next;
        ASSERT_TRUE(WriteFile(folder / ("Level" + std::to_string(level) + ".json"), "{ \"children\": [" + ten + "] }"));
    }
    ASSERT_TRUE(WriteFile(folder / "Level9.json", "{}"));
    game.scope->resources.SearchFirst(folder.Path());
    game.Load(R"({ "template": "Level0" })");
    EXPECT_THAT(game.TakeFaults(), ElementsAre(AllOf(HasSubstr("Level"), HasSubstr("too many objects"))));
}

TEST_F(Objects, ResourcesStayInTheirFolders) {
    Resources resources({"engine/test-resources"});
    EXPECT_TRUE(resources.Text("..\\test-resources\\Nest"));
    EXPECT_FALSE(resources.Text("Missing"));
    EXPECT_FALSE(resources.Text("../../packages"));
    // Joined to a folder, an absolute path replaces it, so the candidate is this very file. Even
    // where it exists, it is refused because it lies in none of the folders.
    EXPECT_FALSE(resources.Find("/etc/passwd", {""}));
}

TEST_F(Objects, ReparentingKeepsTheWorldPlacementAlsoUnderFlatAndMirroredParents) {
    Object &one = game.top->Add("One", {1, 2}), &parent = game.top->Add("Parent", {5, 0});
    one.rotation = 10;
    parent.rotation = 30;
    parent.scale = {-2, 2};
    parent.zScale = 0;
    const Vector before = one.ToWorld({1, 1});
    one.SetParent(parent);
    EXPECT_LT(Distance(one.ToWorld({1, 1}), before), 1e-4f);

    // With a scale of zero all local positions fall on one world point, so none can give {9, 9},
    // and the old position stays instead of becoming infinite or NaN.
    parent.scale = {};
    const Vector position = one.position;
    one.SetWorldPosition({9, 9});
    EXPECT_EQ(one.position, position);
    EXPECT_THROW(parent.SetParent(one), std::logic_error);
}

// One recursion per level could use up the stack here. Finding the world position, copying,
// deactivating and destroying must therefore go through the chain in loops.
TEST_F(Objects, DeepChainsNeedNoStack) {
    Object& top = game.top->Add("Top");
    Object* end = &top;
    for (int i = 0; i < 200000; ++i) end = &end->Add("Link", {1, 0});
    EXPECT_EQ(end->WorldPosition().x, 200000);
    game.top->Add(Template<>{top}).SetActive(false);
    game.top->DestroyChildren();
    game.Frame();
}

TEST_F(Objects, LoadsFinishInOrderAndTheOldSceneEndsFirst) {
    game.Make<Probe>("Old");
    game.Make<Probe>("Marked").object->KeepAcrossScenes();
    auto& leaving = game.Make<Probe>("Asker");
    game.Frame();
    const SceneLoad first = LoadScene(*game.scope, "FirstScene", {.held = true});
    // Its asker is destroyed below, before its turn comes, so it ends without a scene and destroys
    // none.
    const SceneLoad dropped = LoadScene(leaving, "FirstScene");
    game.loads.AddContentKey("second-key", "engine/test-resources", "SecondScene");
    const SceneLoad second = LoadScene(game.App(), "second-key", {.onTop = true});
    leaving.object->Destroy();
    // The held load blocks the queue: the second one stays undone through all these frames,
    // although it isn't held itself.
    game.Play(1);
    EXPECT_TRUE(first.Prepared());
    EXPECT_FALSE(second.Done());

    story.clear();
    first.Activate();
    EXPECT_EQ(game.Await<Ref<Object>>(second)->name, "SecondScene");
    EXPECT_THAT(story, ElementsAre("Old disabled", "Old destroyed", "First created", "First enabled", "First started",
                                   "Second created", "Second enabled", "Second started"));
    EXPECT_FALSE(game.Await<Ref<Object>>(dropped));
    EXPECT_EQ(game.FindAll<Probe>().size(), 3u);
}

TEST_F(Objects, AGamesLoadSparesTheHostsScenes) {
    const Ref<Object> hosts = game.App().AddEmptyScene("Host");
    const Ref<Object> loaded = game.Await<Ref<Object>>(LoadScene(*game.scope, "FirstScene"));
    EXPECT_FALSE(game.top);
    EXPECT_TRUE(hosts);
    game.App().resources.SearchFirst("engine/test-resources");
    game.Await<Ref<Object>>(LoadScene(game.App(), "SecondScene"));
    EXPECT_FALSE(hosts || loaded);
}

TEST_F(Objects, ALoadGivesItsOwnContentOrNone) {
    const auto load = [&](const std::string& key, const std::string& text) {
        const TemporaryFolder folder;
        EXPECT_TRUE(WriteFile(folder.Path() / "Scene.json", text));
        // The keys all lead to a file called Scene, and its folder is gone once this returns. A
        // later load must read its own file and not get the earlier one, kept under the same path.
        game.loads.AddContentKey(key, folder.Path(), "Scene");
        return game.Await<Ref<Object>>(LoadScene(*game.scope, key, {.onTop = true}));
    };
    EXPECT_EQ(load("map", R"({ "tag": "map" })")->tag, "map");
    EXPECT_EQ(load("level", R"({ "tag": "level" })")->tag, "level");
    game.components.Add<Unmakeable>();
    EXPECT_FALSE(load("broken", "{ \"" + FullNameOf(typeid(Unmakeable)) + "\": {} }"));
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("cannot be made")));

    game.scope->End();
    // The ended scope was given on purpose, so the asker's own doesn't take its place. The load
    // gives none, and that is no fault.
    EXPECT_FALSE(game.Await<Ref<Object>>(LoadScene(game.App(), "SecondScene", {.scope = game.scope})));
    EXPECT_TRUE(game.TakeFaults().empty());
}

TEST_F(Objects, WhatAGameSwitchedEndsWithIt) {
    Event<> classWide;
    float appValue = 0;
    Animate(game.App(), appValue, 1, 0.5f);
    classWide.Subscribe(*game.scope, [] { ADD_FAILURE() << "an ended game was called"; });
    game.Make<Probe>().object->KeepAcrossScenes();
    game.scope->GetClock().scale = 0;
    game.scope->frameRate = 30;
    game.scope->multiTouch = false;
    game.scope->StopAllTweens();
    game.Press({1, 1}, 0);
    // Dropped while the game wants no multi-touch. After End the same press counts as a second
    // finger.
    game.Press({2, 2}, 1);
    game.Play(1);
    EXPECT_EQ(game.Get<Input>().Fingers().size(), 1u);
    EXPECT_EQ(game.FrameRate(), 30);
    EXPECT_EQ(appValue, 1);

    game.scope->End();
    classWide.Raise();
    game.Press({2, 2}, 1);
    EXPECT_EQ(game.Get<Input>().Fingers().size(), 2u);
    EXPECT_EQ(game.FrameRate(), 60);
    EXPECT_EQ(story.back(), "Probe destroyed");
}

namespace {

// The first three handlers follow searches that find nothing: a path, a component below, a step in
// an empty list. Such a failure ends the handler but not the component, which still gets its later
// callbacks.
struct Seeker : Component {
    void Created() override { object->At("Arm/Hand")->Destroy(); }
    void Enabled() override { object->FindBelow<Probe>()->Destroy(); }
    void Started() override { InTurn(*this, std::vector<Vector>{}, 3); }
    void Update() override { story.push_back("updated"); }
};

}

TEST_F(Objects, FollowingAVainSearchEndsOneHandlerAndNamesFileAndObject) {
    game.components.Add<Seeker>();
    game.Load(R"({"children": [{"name": "Kid", "Seeker": {}}]})");
    game.Frame();
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("no object 'Arm/Hand' at Inline: Kid"),
                                               HasSubstr("no Probe at Inline: Kid"), HasSubstr("no Vector at Inline: Kid")));
    EXPECT_THAT(story, ElementsAre("updated"));
}

namespace one {
struct Twin : Component {};
namespace {
// From outside, one::Twin still means the outer type, so the test reaches this one through
// OtherTwin. FullNameOf gives both the same name.
struct Twin : Component {};
using OtherTwin = Twin;
}
}

namespace two {
struct Twin : Component {};
}

TEST_F(Objects, ANameThatMeansTwoComponentsIsAFault) {
    game.components.Add<one::Twin, one::Twin, two::Twin>();
    EXPECT_TRUE(game.TakeFaults().empty());
    game.components.Add<one::OtherTwin>();
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("two components are called one::Twin")));
    game.Load(R"({"uses": ["one", "two"], "Twin": {}})");
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("say which: one::Twin or two::Twin")));
}
