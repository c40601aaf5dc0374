/*
 * Plays the window manager in a test game and checks the order of opening and closing,
 * orientation, blocked input, translation, links and the start screen. Pages write what happens to
 * them into the shared story and count the taps on their Help element. Provider maps the test
 * types to templates, and the Windows fixture adds it to the manager and clears the story before
 * each test.
 */
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/start/ISupportMessenger.h"
#include "app/ui/start/StartScreenController.h"
#include "app/ui/testing/TestUI.h"
#include "common/services/ILocalizer.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Mixer.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::ElementsAre;

namespace window_test {

std::vector<std::string> story;

struct Page : UIWindowBase {
    void RegisterElements() override {
        story.push_back("register " + Name());
        RegisterVisualElement("Help", [this] { ++taps; });
        RegisterElementWithHyperlinks("Terms");
    }
    void WillDestroy() override { story.push_back("close " + Name()); }
    // Only notes the flag. A tap that arrived would still be counted, so a missing count means
    // that the touch did not reach the page.
    void SetInputBlocked(bool now) override { blocked = now; }

    int taps = 0;
    bool blocked = false;
};
struct UprightPage : Page {};
struct Popup : Page {};

struct Provider : UIWindowProvider {
    std::string ResolveWindowPath(const std::type_info& type, bool, bool vertical) override {
        // Without a horizontal template, the manager's search goes on to the vertical one and
        // turns the device.
        if (type == typeid(UprightPage)) return vertical ? "upright" : "";
        return type == typeid(Page) ? "page" : type == typeid(Popup) ? "popup" : "";
    }
};

struct Shouting : common::ILocalizer {
    // Other keys give an empty text, which leaves their labels unchanged.
    std::string Localize(const std::string& key) override { return key == "help" ? "HELP!" : ""; }
};

struct Chat : ISupportMessenger {
    Task<> Open(std::string) override {
        // Thrown by the call itself, not by the task, and before the chat counts as open.
        if (fails) throw std::runtime_error("no page");
        open = true;
        return Ready();
    }
    bool IsOpen() const override { return open; }

    bool fails = false, open = false;
};

struct Windows : TestUI {
    Windows() {
        story.clear();
        game.scope->resources.SearchFirst("app/ui/test-resources");
        game.components.Add<Page, UprightPage, Popup>();
        // Added last, so the providers that the scene lists are asked first.
        windows.AddProvider(windows.object->Add("Tests").Add<Provider>());
    }
    bool Answers(Page& page) {
        const int before = page.taps;
        // A closed window lives until the next frame, so a popup closed just before could
        // otherwise still take the tap.
        game.Frame();
        game.Tap(page.UIDocument().Named<Object>("Help"));
        return page.taps > before;
    }
};

}

using namespace window_test;

TEST_F(Windows, ANewWindowIsReadyBeforeTheOldOneClosesAndThatLastsOneMoreFrame) {
    const Ref<Page> first = windows.Show<Page>();
    const Ref<Page> pushed = windows.Push<Page>();
    EXPECT_EQ(windows.GetWindow<Page>(), first);
    story.clear();
    windows.Show<UprightPage>();
    // The new page registers first; then the two old ones close, the oldest first.
    EXPECT_THAT(story, ElementsAre("register upright", "close page", "close page"));
    // WillDestroy has run, but the objects are destroyed a frame later, and only then do the
    // references turn false.
    EXPECT_TRUE(first && pushed);
    game.Play(0.2f);
    EXPECT_FALSE(first || pushed);
    EXPECT_TRUE(windows.IsVertical());
    EXPECT_EQ(game.screenSize, (Vector{720, 1280}));

    // No provider has a template for the base type. The error comes before the old windows are
    // closed, so the upright page is still there.
    EXPECT_THROW(windows.Show<UIWindowBase>(), std::runtime_error);
    EXPECT_TRUE(windows.GetWindow<UprightPage>());
}

TEST_F(Windows, ALayoutForBothWaysTurnsWithTheDevice) {
    const Ref<Page> page = windows.Show<Page>();
    // Turns the device without the manager. Page has the same template for both orientations, so
    // its canvas follows the screen.
    DeviceScreenHelper::RotateToPortrait();
    game.Play(0.2f);
    EXPECT_EQ(page->object->Get<Rect>().Size(), (Vector{720, 1280}));
}

TEST_F(Windows, PopupsBlockTheWindowsUntilTheLastHasGone) {
    const Ref<Page> page = windows.Show<Page>();
    const Ref<Popup> lower = windows.Show<Popup>(), upper = windows.Show<Popup>();
    EXPECT_TRUE(Answers(*upper));
    // The manager looks for it among the ordinary windows, so nothing closes.
    windows.CloseWindow(upper); // not its presenter
    // Both popups bear this name and the oldest match is closed, so the lower one goes and the
    // upper one keeps the page blocked.
    windows.ClosePopup("popup");
    EXPECT_TRUE(page->blocked);
    EXPECT_FALSE(Answers(*page));
    EXPECT_TRUE(upper && !lower);
    windows.ClosePopup(upper);
    EXPECT_FALSE(page->blocked);
    EXPECT_TRUE(Answers(*page));
}

TEST_F(Windows, DisabledInteractionReachesNoWindowAndLeavesNoBlockBehind) {
    const Ref<Page> page = windows.Show<Page>();
    windows.SetInteractionDisabled(true);
    // If disablers piled up, the single call with false below would leave one behind.
    windows.SetInteractionDisabled(true);
    const Ref<Popup> later = windows.Show<Popup>();
    EXPECT_FALSE(Answers(*later));
    // The disabler is a popup too, so the page stays blocked until that has gone as well.
    windows.ClosePopup(later);
    windows.SetInteractionDisabled(false);
    EXPECT_FALSE(page->blocked);
    EXPECT_TRUE(Answers(*page));
}

TEST_F(Windows, TranslateTheirLabelsAndPassLinksOn) {
    // Set before Show, because a window gets its localizer when it is created.
    windows.SetLocalizer(std::make_shared<Shouting>());
    windows.SetHyperlinkHandler([](const std::string& id) { story.push_back(id); });
    const Document& document = windows.Show<Page>()->UIDocument();
    game.Frame();
    EXPECT_EQ(document.Named<Label>("Help").text, "HELP!");
    game.Tap(document.Named<Object>("Terms"));
    // The id went from the label through the window and the manager to the handler. The last entry
    // is checked because the page's registering comes before it.
    EXPECT_EQ(story.back(), "terms");
}

TEST_F(Windows, TheSplashStaysUsableAfterItsJingleAndSleepsOnlyWhileTheChatIsOpen) {
    std::function<void()> help;
    Ref<Page> splash;
    // Keeps the splash and its help callback, so that the test can ask for help directly.
    StartScreenController start(windows, {.showSplash =
                                              [&](common::IWindowManager& manager, float, std::function<void()> onHelp) {
                                                  splash = manager.Show<Page>();
                                                  help = onHelp;
                                              },
                                          .jingle = Language::Rus});
    start.ShowStartScreen();
    game.Play(3);
    EXPECT_FALSE(start.AnimationFinished());
    // Not finished after 3 seconds but finished after 3.2, so the end lies between them.
    game.Play(0.2f);
    EXPECT_TRUE(start.AnimationFinished());
    EXPECT_EQ(Mixer::Current().TimesPlayed("jingle-ru"), 1);

    Chat chat;
    // Opening the chat throws, and the splash must still answer afterwards.
    chat.fails = true;
    help();
    EXPECT_TRUE(Answers(*splash));
    chat.fails = false;
    help();
    EXPECT_FALSE(Answers(*splash));
    chat.open = false;
    // Gives the controller a frame to notice that the chat has closed.
    game.Frame();
    EXPECT_TRUE(Answers(*splash));
}

TEST_F(Windows, ASplashThatFailsStillLetsTheStartGoOn) {
    // Showing the base type throws inside the callback; the start must still finish within 4
    // seconds.
    StartScreenController start(windows,
                                {.showSplash = [](common::IWindowManager& manager, auto...) { manager.Show<UIWindowBase>(); }});
    start.ShowStartScreen();
    EXPECT_TRUE(game.PlayUntil([&] { return start.AnimationFinished(); }, 4));
}
