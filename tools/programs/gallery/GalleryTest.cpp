/*
 * Opens each exhibit in turn, plays and drags on it for a moment and checks that it draws
 * something. A separate test goes through the menu, and ends an exhibit once by button and once by
 * key.
 */
#include "tools/programs/gallery/Gallery.h"
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"
#include "engine/drawing/Screen.h"
#include "engine/touch/Input.h"
#include "tools/programs/gallery/Menu.h"

using namespace engine;

class Exhibit : public testing::TestWithParam<std::string> {};

TEST_P(Exhibit, PlaysWithoutFaultsAndShowsSomething) {
    TestLog log;
    Rehearsal game({.screenSize = {320, 180}});
    gallery::Open(game, GetParam());
    game.Play(0.5f);
    game.Drag({120, 80}, {200, 100});
    game.Root().FindBelow<gallery::Menu>()->object->SetActive(false); // its button alone would pass for a picture
    const Pixels picture = game.Get<Screen>().Capture();
    // Counts the different byte values in the whole picture. A screen of one plain colour has at
    // most 4, so more than 20 needs real content.
    EXPECT_GT(std::set(picture.rgba.begin(), picture.rgba.end()).size(), 20u);
}

INSTANTIATE_TEST_SUITE_P(Gallery, Exhibit, testing::ValuesIn(gallery::Exhibits()));

TEST(Menu, ATileOpensItsExhibitAndButtonOrEscapeEndIt) {
    TestLog log;
    Rehearsal game;
    gallery::Open(game);
    Object& menu = *game.Root().FindBelow<gallery::Menu>()->object;
    const Object& tile = *menu.At("Page/Content/Tiles/canvas");
    // An open exhibit has a scope of its own, so the count goes up by one and comes back when it
    // ends.
    const std::size_t scopes = game.Scopes().size();
    for (const bool byKey : {false, true}) {
        game.Tap(tile);
        EXPECT_EQ(game.Scopes().size(), scopes + 1);
        if (byKey) game.Get<Input>().PressKey(Key::Back);
        else game.Tap(*menu.At("Back"));
        game.Frame();
        EXPECT_EQ(game.Scopes().size(), scopes);
    }
    // The back key that ended the exhibit must not also quit the program.
    EXPECT_FALSE(game.Quitting());
}
