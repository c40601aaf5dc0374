// The real program in a real window, started and ended as a family does.
#include "app/root/testing/RealProgram.h"
#include "app/root/testing/TestApp.h"
#include "app/root/testing/TestDesktop.h"
#include "webkit/WebKitView.h"

using Program = app::RealProgram;

TEST(Program, OpensAPageComesBackAndEndsWell) {
    const app::TestDataFolder data;
    app::TestApp::SkipOnboarding();
    const app::TestDesktop desktop;
    // The count runs on over all starts of the program, so each later call asks for one more.
    const auto showsCatalog = [](int times) {
        return Program::Until([&] { return Program::Count("= mvu.Model+OnCatalog") >= times; });
    };

    Program program;
    ASSERT_TRUE(showsCatalog(1));
    EXPECT_TRUE(Program(R"(gravik://open?run_game={"gameId":"bubbles"})").EndsWell()); // it hands the link over
    if (webkit::SandboxWorks()) {
        ASSERT_TRUE(Program::Until([] { return Program::Count("= mvu.Model+WebGlGameSession") > 0; }));
        // While the game is open, each try clicks back and yields false, so a click that came too
        // early is followed by another.
        ASSERT_TRUE(Program::Until([&] { return !Program::IsIn("WebGlGameSession") || (desktop.ClickBack(), false); }));
    }
    // Also expected without a sandbox, where the link opens no game to wait for.
    ASSERT_TRUE(showsCatalog(2));
    // The first run is ended by Terminate, the second by closing its window.
    program.Terminate();
    EXPECT_TRUE(program.EndsWell());

    Program again;
    ASSERT_TRUE(showsCatalog(3));
    EXPECT_TRUE(desktop.ShowsIcon());
    desktop.CloseWindow();
    EXPECT_TRUE(again.EndsWell());
    EXPECT_EQ(Program::Count("Fault: "), 0) << Program::Log();
}
