/*
 * Feeds drags, presses and frame times to the window helpers and compares what they report with
 * the expected calls.
 */
#include "app/ui/windows/WindowUtilities.h"
#include "engine/TestScene.h"
#include "engine/touch/Input.h"

using namespace app;
using namespace engine;

TEST(SwipeListener, TellsOneDirectionUnlessFingersDisagree) {
    TestScene game;
    auto& swipes = game.Make<SwipeListener>();
    std::string heard;
    swipes.OnSwipeLeft.Subscribe(swipes, [&] { heard += "left "; });
    swipes.OnSwipeRight.Subscribe(swipes, [&] { heard += "right "; });
    swipes.OnSwipeUp.Subscribe(swipes, [&] { heard += "up "; });
    const Vector start{400, 300};
    // The first way goes left and the last goes up. The diagonal has no leading direction and the
    // step of 3 is too short, so both must stay silent.
    for (const Vector way : {Vector{-90, 10}, {64, 64}, {3, 0}, {0, 90}}) {
        game.Drag(start, start + way, 4.f / 60);
        game.Frame();
    }
    for (const int finger : {0, 1}) game.Press(start, finger);
    game.Get<Input>().Move(0, start - Vector{50, 0});
    game.Move(start + Vector{50, 0}, 1);
    EXPECT_EQ(heard, "left up ");
}

TEST(WindowTimers, IdlenessRepeatsUntilAPressAndATimeOutComesOnce) {
    TestScene game;
    int idles = 0, timeouts = 0;
    InputIdleNotifier idle(1, 3, [&] { ++idles; });
    TimeoutHandler timeout(1, [&] { ++timeouts; });
    // The idle calls come at 1.01 and, three updates later, at 4.04. The press must then wipe the
    // 1.01 gathered since, because 1.01 + 2.5 would pass 3 and make a third call.
    for (int second = 0; second < 5; ++second) idle.Update(1.01f), timeout.Update(1.01f);
    game.Press({1, 1});
    idle.Update(2.5f);
    EXPECT_EQ(std::pair(idles, timeouts), std::pair(2, 1));
}

TEST(RichTextGradient, BlendsFromLetterToLetter) {
    // Cyrillic letters take two bytes each in UTF-8, so tags set byte by byte would tear them
    // apart.
    EXPECT_EQ(RichTextGradient::Paint({"#FF0000", "#0000FF"}, "мама"),
              "<color=#FF0000>м</color><color=#800080>а</color><color=#0000FF>м</color><color=#0000FF>а</color>");
}
