/*
 * Plays parsed options on a Rehearsal and checks what comes out: the frames and points at which
 * fingers change, the files and their pixels, the wait for workers, and the option lists that are
 * refused.
 */
#include "tools/programs/viewer/Shoot.h"
#include "engine/base/TestLog.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Panel.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include "engine/touch/Input.h"
#include <future>
#include <gtest/gtest.h>

using namespace engine;
using viewer::Shoot;

namespace {

// Each step starts its worker only after the answer to the one before, so the work becomes pending
// again and again.
Task<> WorkInSteps(int steps) {
    while (steps-- > 0) co_await OnWorker([] {});
}

}

TEST(Shoot, PlaysFingersFromTheTopLeftAndWritesAFileForEachMoment) {
    const TemporaryFolder folder;
    // The later moment is given first, as the order must not matter.
    const auto shoot = Shoot::Parse({folder / "a.png", "--size", "200x100", "--at", "2", "--at", "0.5", "--touch",
                                     "0.25:0.1,0.25", "--drag", "1:0,0-0.5,1:0.5"});
    ASSERT_TRUE(shoot) << shoot.Why();
    Rehearsal game({.screenSize = shoot->size});
    std::vector<std::string> seen;
    game.Get<Input>().fingerChanged.Subscribe(game.App(), [&](const Finger& finger) {
        if (finger.phase == FingerPhase::Moved) return;
        seen.push_back(testing::PrintToString(std::tuple(game.App().GetClock().frame, finger.at.x, finger.at.y)));
    });
    ASSERT_TRUE(shoot->Play(game));
    // At 60 frames a second, 0.25 s is frame 15. The touch lasts 0.05 s, so its last move is in
    // frame 18 and its release in 19. The drag likewise runs from 60 to 90 and lets go in 91. A
    // quarter from the top of 100 is y 75.
    EXPECT_EQ(seen, (std::vector<std::string>{"(15, 20, 75)", "(19, 20, 75)", "(60, 0, 100)", "(91, 100, 0)"}));
    EXPECT_TRUE(exists(folder / "a-0.5.png"));
    EXPECT_TRUE(exists(folder / "a-2.png"));
}

TEST(Shoot, TapsByNamePausesAndPutsAllMomentsOnASheet) {
    const TemporaryFolder folder;
    const auto shoot = Shoot::Parse({folder / "a.png", "--sheet", "--size", "40x20", "--at", "0.1", "--at", "1", "--tap",
                                     "0.2:Canvas/Red", "--tap", "0.4:ed", "--pause", "0.5"});
    ASSERT_TRUE(shoot) << shoot.Why();
    TestLog log;
    Rehearsal game({.screenSize = shoot->size});
    // The suffix "(Clone)" is there to show that "Canvas/Red" finds the object without it.
    Object& red = game.App().AddEmptyScene("Scene").Add("Canvas").Add<Canvas>().object->Add("Red(Clone)");
    Panel& panel = red.Add<Panel>();
    panel.fill = {1, 0, 0};
    red.Add<Button>().clicked.Subscribe(panel, [&] { panel.fill = {0, 1, 0}; });
    ASSERT_TRUE(shoot->Play(game));
    const Pixels sheet = *Pixels::Decode(*ReadFile(folder / "a.png"));
    EXPECT_EQ(sheet.At({20, 10}), (Color{1, 0, 0}));
    // The second picture begins at 44, after 40 pixels and a gap of 4, so x 64 is its middle. By
    // then the tap has turned the panel green.
    EXPECT_EQ(sheet.At({64, 10}), (Color{0, 1, 0}));
    // A single --pause is never undone.
    EXPECT_TRUE(game.Paused());
    EXPECT_EQ(log.TakeFaults().size(), 1u); // nothing is called "ed"
}

TEST(Shoot, LetsWorkersFinishBetweenFramesButNotForEver) {
    const TemporaryFolder folder;
    Shoot shoot = *Shoot::Parse({folder / "a.png", "--size", "20x10", "--at", "0.1"});
    TestLog log;
    Rehearsal game({.screenSize = shoot.size});
    // Fifty steps cannot be over in the six frames up to 0.1 s unless frames wait for them.
    const Task<> work = WorkInSteps(50);
    ASSERT_TRUE(shoot.Play(game));
    EXPECT_TRUE(work.Succeeded());

    // It never gets a value. Its destruction makes the future ready, which lets the worker go, and
    // it is destroyed before the game because it is declared after it.
    std::promise<void> untilTheTestEnds;
    StartOnWorker([over = untilTheTestEnds.get_future().share()] { over.wait(); });
    shoot.moments = {1};
    shoot.patience = std::chrono::milliseconds(10);
    ASSERT_TRUE(shoot.Play(game));
    // Many frames are played up to 1 s, but only the first may wait and warn.
    EXPECT_EQ(log.Logged("may differ from run to run"), 1);
}

TEST(Shoot, RefusesWhatItDoesNotUnderstand) {
    // In turn: no file, two files, no value, a missing comma, a drag without its duration, no
    // width, and an unknown option.
    const std::vector<std::vector<std::string>> wrong{{},
                                                      {"a.png", "b.png"},
                                                      {"a.png", "--at"},
                                                      {"a.png", "--touch", "1:0.5"},
                                                      {"a.png", "--drag", "1:0,0-1,1"},
                                                      {"a.png", "--size", "0x10"},
                                                      {"a.png", "--zoom", "2"}};
    for (const auto& words : wrong) EXPECT_FALSE(Shoot::Parse(words)) << testing::PrintToString(words);
}
