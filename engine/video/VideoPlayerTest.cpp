/*
 * Plays a film in a test scene and judges the player by what comes out: the colour of a pixel, the
 * loudness of the mixer, the time of the AudioSource. The fixture makes the player on a canvas,
 * and each test opens a file before it plays.
 */
#include "engine/video/VideoPlayer.h"
#include "engine/TestScene.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Screen.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;

// The film shows red, green and blue for two seconds each, under a white bar, with a steady tone.
struct Video : testing::Test {
    Video() { game.screenSize = {128, 72}; }
    // One letter for each channel above half: white gives "rgb", black an empty text. As y grows
    // upwards, {64, 68} lies in the bar and the default point below it.
    std::string Seen(Vector at = {64, 20}) {
        const Color color = game.Get<Screen>().ColorAt(at);
        return std::string(color.r > 0.5f ? "r" : "") + (color.g > 0.5f ? "g" : "") + (color.b > 0.5f ? "b" : "");
    }

    TestScene game;
    VideoPlayer& player = game.Make<Canvas>().object->Add("Film").Add<VideoPlayer>();
    const std::filesystem::path film = PackagedRoot() / "engine/video/test-resources/colours.webm";
};

TEST_F(Video, FollowsTheGamesClockWithItsSoundAndSeeksEitherWay) {
    int ends = 0;
    player.ended.Subscribe(*game.scope, [&] { ++ends; });
    ASSERT_TRUE(game.Await(player.Open(film)));
    EXPECT_NEAR(player.Length(), 6, 0.05f);
    EXPECT_EQ(Seen(), "r");
    EXPECT_EQ(Seen({64, 68}), "rgb");

    player.Play();
    game.Play(2.5f);
    EXPECT_EQ(Seen(), "g");
    EXPECT_GT(Mixer::Current().Loudness(), 0.01f);
    // Three more seconds would reach 5.5, which is blue, if the film did not stand with the clock.
    game.scope->GetClock().scale = 0;
    game.Play(3);
    EXPECT_EQ(Seen(), "g");
    EXPECT_TRUE(Mixer::Current().Sounding().empty());
    game.scope->GetClock().scale = 1;

    // Forward, back and forward again, to moments at or just before a change of colour. The
    // picture must be right at once, the sound after one frame.
    for (const auto& [moment, colour] : {std::pair{4.0f, "b"}, {1.9f, "r"}, {3.9f, "g"}}) {
        player.Seek(moment);
        EXPECT_EQ(Seen(), colour) << moment;
        game.Frame();
        EXPECT_NEAR(player.object->Get<AudioSource>().Time(), moment, 0.1f);
    }
    game.Play(4);
    EXPECT_EQ(std::tuple(Seen(), ends, player.Playing()), std::tuple("b", 1, false));
    player.Play();
    EXPECT_EQ(Seen(), "r");
}

TEST_F(Video, WhatIsNoVideoFailsAndHalfOfOnePlaysToTheEnd) {
    const TemporaryFolder folder;
    const std::string bytes = *ReadFile(film);
    ASSERT_TRUE(WriteFile(folder / "half.webm", bytes.substr(0, bytes.size() / 2)));
    ASSERT_TRUE(WriteFile(folder / "whole.webm", bytes));
    // A playlist in FFmpeg's own format. It must fail although the film it names lies beside it.
    ASSERT_TRUE(WriteFile(folder / "list.webm", "ffconcat version 1.0\nfile whole.webm\n"));
    for (const char* name : {"missing.webm", "list.webm"}) EXPECT_FALSE(game.Await(player.Open(folder / name))) << name;

    ASSERT_TRUE(game.Await(player.Open(folder / "half.webm")));
    player.Play();
    // Seven seconds are more than the whole film lasts.
    EXPECT_TRUE(game.PlayUntil([&] { return !player.Playing(); }, 7));
    EXPECT_NE(Seen(), "");
}
