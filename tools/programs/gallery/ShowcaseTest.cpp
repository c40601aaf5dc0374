/*
 * Opens the gallery's showcase exhibits in a rehearsed game and presses their buttons. The first
 * test clicks through every button of three exhibits in two languages and judges by the recorded
 * log lines. The second taps six screens open and closed one by one and judges by what is left in
 * the scene.
 */
#include "tools/programs/gallery/Showcase.h"
#include "app/ui/screens/BaseScreen.h"
#include "app/ui/windows/DisposableUIAnimation.h"
#include "common/log/LogRecorder.h"
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"
#include "engine/canvas/Button.h"
#include "tools/programs/gallery/Gallery.h"

using namespace engine;

TEST(Showcase, EveryScreenAndWindowOpensInBothLanguagesWithAllItsTexts) {
    TestLog log;
    const common::LogRecorder lines;
    for (const char* exhibit : {"screens", "screen-parts", "windows"})
        for (const char* language : {"Russian", "English"}) {
            Rehearsal game;
            gallery::Open(game, exhibit);
            game.Frame();
            Object& showcase = *game.Root().FindBelow<gallery::Showcase>()->object;
            showcase.Call(language);
            for (Object* button : showcase.At("Host/Page/Buttons")->Children()) {
                button->Get<Button>().Click();
                game.Play(0.3f);
            }
            game.Play(4);
        }
    // The recorder is made before the loops, so one count covers all six passes, three exhibits in
    // two languages.
    for (const char* trouble : {"doesn't contain key", "Failed to", "but fail"}) EXPECT_EQ(lines.Count(trouble), 0) << trouble;
}

TEST(Showcase, EveryKindOfScreenComesToRestInSightAndLeavesNothingBehind) {
    TestLog log;
    Rehearsal game;
    gallery::Open(game, "screen-parts");
    game.Frame();
    Object& showcase = *game.Root().FindBelow<gallery::Showcase>()->object;
    for (const std::string title : {"From the left", "From the right", "Flash", "Story", "Keyboard", "Portrait"}) {
        game.Tap(*showcase.At("Host/Page/Buttons/" + title));
        game.Play(1.5f);
        const Ref<app::BaseScreen> screen = showcase.FindBelow<app::BaseScreen>();
        ASSERT_TRUE(screen && screen->IsShowed()) << title;
        game.Tap(*screen->object->At("Card/Close"));
        game.Play(1.5f);
        // The Ref was taken while the screen was up, so it must read as empty by now, a second and
        // a half after the tap on Close.
        EXPECT_FALSE(screen || game.Root().FindBelow<app::DisposableUIAnimation>()) << title;
    }
}
