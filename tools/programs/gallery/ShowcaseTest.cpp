#include "tools/programs/gallery/Showcase.h"
#include "common/log/LogRecorder.h"
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"
#include "engine/canvas/Button.h"
#include "tools/programs/gallery/Gallery.h"

using namespace engine;

TEST(Showcase, EveryScreenAndWindowOpensInBothLanguagesWithAllItsTexts) {
    TestLog log;
    const common::LogRecorder lines;
    for (const char* exhibit : {"screens", "windows"})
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
    for (const char* trouble : {"doesn't contain key", "Failed to", "but fail"}) EXPECT_EQ(lines.Count(trouble), 0) << trouble;
}
