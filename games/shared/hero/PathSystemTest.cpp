/*
 * Moves a hero between the nodes A, B and C in simulated time and checks when and where he
 * arrives. The fixture loads the scene, gives the hero to the controller and appends the name of
 * each reached node to one string. The tests then trigger an action, play on, and compare that
 * string, the hero's place and the sounds played.
 */
#include "games/shared/hero/PathSystem.h"
#include "engine/figures/Figure.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;
using enum PsTransitionActionType;

namespace {

struct Paths : SharedScene {
    Paths() {
        // The path of Up goes 1 unit up and 3 across, so at speed 2 it takes 2 seconds.
        Load(R"({ "name": "Hero", "template": "hero/Hero" },
                { "name": "A", "at": [2, 0], "PsNodeBase": { "Type": "Start" } },
                { "name": "B", "at": [5, 1], "PsNodeBase": { "AtionType": "Sleep" } },
                { "name": "C", "at": [-1, 0], "PsNodeBase": {} },
                { "name": "Up", "PsTransition": { "actionType": "Jump", "startNodeBase": "../A", "endNodeBase": "../B", "Speed": 2,
                                                  "AudioPresetType": "Grass", "PathPoints": [[2, 0], [2, 1], [5, 1]] } },
                { "name": "Path", "PsControllerBase": { "Transitions": ["../Up"], "generatedSpeed": 3 } })");
        hero = Get<HeroController>("Hero");
        path = Get<PsControllerBase>("Path");
        path->Init(*hero, false);
        path->nodeReached.Subscribe(*path, [&](PsNodeBase& node) { reached += node.object->name; });
    }
    // Waits until the string differs from its copy, whichever node that is. With no arrival it
    // gives up after 10 seconds, and the caller's time check fails.
    float SecondsToArrive() {
        const double start = game.scope->GetClock().time;
        game.PlayUntil([&, before = reached] { return reached != before; }, 10);
        return float(game.scope->GetClock().time - start);
    }

    Ref<HeroController> hero;
    Ref<PsControllerBase> path;
    std::string reached;
};

}

TEST_F(Paths, AJumpWaitsForATapToPassAndRunsOnceHoweverOftenItIsStarted) {
    game.Tap(*hero->object);
    game.Play(1);
    game.Tap(*hero->object);
    path->SetTrigger(Jump);
    game.Play(0.5f);
    path->SetTrigger(Jump);
    Get<PsTransition>("Up").DoAction(0);
    EXPECT_NEAR(SecondsToArrive(), 0.5 + 0.2 + 2, 0.15);
    game.Play(5);
    EXPECT_EQ(reached, "B");
    EXPECT_EQ(hero->object->position, (Vector{5, 1}));
    EXPECT_EQ(hero->GetFigure().Playing(), "sleep");
    EXPECT_EQ(TimesPlayed("fx_gravik_jump"), 1);
}

TEST_F(Paths, ATestManagerPutsItsOwnHeroOnTheStart) {
    const Object& trial = Load(R"({ "TestManager": { "Gravik": "hero/Hero" } })");
    EXPECT_TRUE(path->hero->object->IsBelow(trial));
    EXPECT_EQ(path->hero->object->WorldPosition(), (Vector{2, 0}));
}

TEST_F(Paths, HeTurnsBeforeHeWalksBackAndAnArrivalMaySendHimOn) {
    int stops = 0;
    hero->OnStopedWalking.Subscribe(*hero, [&] { ++stops; });
    // From A to C is 3 units, 1 second at the generated speed of 3. From C to B is about 6.1, so 2
    // seconds.
    path->GenerateTransitions({Get<PsNodeBase>("A"), Get<PsNodeBase>("C"), Get<PsNodeBase>("B")}, Walk,
                              HeroAudioPresetType::Stone);
    // Triggers the next walk from within the report of the last arrival.
    path->nodeReached.Subscribe(*path, [&](PsNodeBase&) { path->SetTrigger(Walk); });
    path->SetTrigger(Walk);
    EXPECT_NEAR(SecondsToArrive(), 1.8 + 0.2 + 1, 0.1);
    EXPECT_LT(hero->object->scale.x, 0);
    game.Play(3);
    path->StopTrigger();
    const Vector stood = hero->object->position;
    game.Play(3);
    // B is missing because StopTrigger halts him on the way there, and he must still stand in the
    // same place 3 seconds later.
    EXPECT_EQ(std::tuple(reached, stops, hero->object->position), std::tuple("C", 2, stood));
    EXPECT_GT(hero->object->scale.x, 0);
    EXPECT_EQ(TimesPlayed("fx_gravik_stop_stone"), 2);
}
