#include "tools/programs/gallery/Gallery.h"
#include "engine/Rehearsal.h"
#include "engine/TestLog.h"
#include "engine/drawing/Screen.h"

using namespace engine;

class Exhibit : public testing::TestWithParam<std::string> {};

TEST_P(Exhibit, PlaysWithoutFaultsAndShowsSomething) {
    TestLog log;
    Rehearsal game({.screenSize = {320, 180}});
    gallery::Open(game, GetParam());
    game.Play(0.5f);
    game.Drag({120, 80}, {200, 100});
    const Pixels picture = game.Get<Screen>().Capture();
    EXPECT_GT(std::set(picture.rgba.begin(), picture.rgba.end()).size(), 20u);
}

INSTANTIATE_TEST_SUITE_P(Gallery, Exhibit, testing::ValuesIn(gallery::Exhibits()));
