/*
 * Loads small pages from local servers into a real web view and judges the outcome from outside:
 * by the messages a page sends, the colours on the desktop, the requests the servers saw and the
 * page processes still running. Pages work in their own time, so tests wait through Until, which
 * plays the game until a condition holds, before they check what must be so. The fixture gathers
 * messages in heard and counts finished loads; tests clear or compare these to tell new events
 * from old ones.
 */
#include "webkit/WebKitView.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/web/WebView.h"
#include "webkit/testing/TestDisplay.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// The order of the members matters: display must exist before game, and view is made inside game.
// The constructor's body runs after all of them, so heard and loads are ready when it subscribes.
struct RealView : testing::Test {
    RealView() {
        view.messageCame.Subscribe(view, [this](const std::string& text) { heard.push_back(text); });
        view.loaded.Subscribe(view, [this](const std::string&) { ++loads; });
        view.SetVisible(true);
    }
    bool Until(const std::function<bool()>& condition) { return game.WaitUntil(condition, 180); }
    // Compares whole messages, so "cookies: " is not found in "cookies: key=k".
    bool Hears(const std::string& text) {
        return Until([&] { return std::ranges::count(heard, text) > 0; });
    }

    // True if the game got the click, false if it went elsewhere, as to the page. The game plays
    // on between the pointer's move and the press, so that the view can follow the pointer first.
    bool FeelsClick(int x, int y) {
        display.PointAt(x, y);
        game.Play(0.2f);
        return display.GameFeelsClick();
    }

    // Red, and 100 pixels wide and high round the point (100, 100). It can be touched from 20 pixels beside it.
    Object& KeepButtonOnTop() {
        // The red spans 50 to 150 both ways and the touch area 30 to 170. So (160, 160) looks like
        // the page but belongs to the button, and (200, 200) is outside both.
        Object& button = *game.Load(R"({"Canvas": {}, "children": [{"name": "Back", "Rect": {"anchor": "TopLeft", "pivot": 0.5,
            "size": 100, "offset": [100, -100]}, "Image": {"color": "#FF0000"}, "TouchArea": {"size": 140},
            "Button": {}}]})")
                              ->At("Back");
        view.onTop = button.Get<Rect>();
        return button;
    }

    void SetUp() override {
        if (!webkit::SandboxWorks()) GTEST_SKIP() << "pages cannot run here: their sandbox does not start";
    }

    webkit::TestDisplay display;
    devserver::DevServer own, foreign;
    // Named localhost so that a script can tell this site from our own by its host name.
    const std::string foreignSite = Format("http://localhost:{0}", foreign.Port());
    TestScene game;
    WebView& view = WebView::AddTo(game.top->Add("Page"));
    std::vector<std::string> heard;
    int loads = 0;
};

// All that a document can try in order to be heard, and to overhear.
const std::string intruder = R"(<script>
    const report = text => fetch("/report?" + text);
    const tries = [() => CindralOutgoing("intruder"), () => top.CindralOutgoing("intruder"),
                   () => dispatchEvent(new CustomEvent("to-app", {detail: "intruder"})),
                   () => webkit.messageHandlers.app.postMessage(new URL(document.referrer).origin + " intruder")];
    for (const attempt of tries) try { attempt(); } catch {}
    window.tell = () => report("overheard");
    report("tried").then(() => location.hash && setTimeout(() => location = location.hash.slice(1), 1000));
</script>)";

}

// The intruder runs twice: first in a frame inside our page, then as the main document. Neither
// time may it send a message or receive what is evaluated for our page.
TEST_F(RealView, TalksOnlyWithItsMainFrameAtItsOwnOrigin) {
    foreign.Serve("/a.html", intruder);
    foreign.Serve("/report", "");
    own.Serve(
        "/a.html",
        Format(
            R"(<meta charset="utf-8"><script>window.tell = CindralOutgoing; tell("hello ёж")</script><iframe src="{0}/a.html"></iframe>)",
            foreignSite));
    own.Serve("/back.html", "<script>CindralOutgoing('back')</script>");
    view.Load({own.Url("/a.html")});
    ASSERT_TRUE(Until([&] { return loads == 1 && foreign.Count("/report") == 1; }));

    // The part after # is the way back: the intruder cuts off the # and goes there a second after
    // its report, which leaves the loop below time to catch it in the main frame.
    view.Evaluate(Format("tell('bye'); location = '{0}/a.html#{1}'", foreignSite, own.Url("/back.html")));
    // Some of these set out for our page, and arrive at the other.
    ASSERT_TRUE(Until([&] {
        // The document that runs this checks its own host, so ours does nothing. In the foreign
        // one, tell() would report "overheard" and raise the count of reports.
        view.Evaluate("if (location.hostname == 'localhost') tell()");
        return std::ranges::count(heard, "back") > 0;
    }));
    // Exact in order and number, so a single "intruder" from any of its four tries fails here.
    EXPECT_THAT(heard, ElementsAre("hello ёж", "bye", "back"));
    // One "tried" from the frame and one from the main document; a third report would mean that it
    // overheard.
    EXPECT_EQ(foreign.Count("/report"), 2);
}

// Cookies belong to a host and not to a port, so a request to another port of the same host could
// carry ours. The page tries a socket, a fetch, a redirect and a change of address, and none may
// even reach the other server.
TEST_F(RealView, KeepsItsCookieFromScriptsAndFromOtherPorts) {
    own.Handle("/bounce", [&](auto&) { return devserver::Answer{.status = 302, .headers = {{"Location", foreign.Url("/b")}}}; });
    // Doubled braces are Format's way to write single ones. The last message is sent from a timer
    // of this page, so it comes only if the page was not left for the other address.
    own.Serve("/a.html", Format(R"(<script>
        const asks = url => fetch(url, {{mode: "no-cors", credentials: "include"}});
        try {{ new WebSocket("{0}".replace("http", "ws")); }} catch {{}}
        Promise.allSettled([asks("/asked"), asks("/bounce"), asks("{0}")]).then(() => {{
            location = "{0}"; setTimeout(() => CindralOutgoing("cookies: " + document.cookie), 500); }})</script>)",
                                foreign.Url("/a.html")));
    view.Load({own.Url("/a.html"), {{"X-Mine", "1"}}, {{"key", "k"}}});
    // Nothing follows the colon: the script sees no cookie, though the server is sent one below.
    ASSERT_TRUE(Hears("cookies: "));
    EXPECT_EQ(own.Requests("/a.html").at(0).headers.Find("X-Mine"), "1");
    EXPECT_EQ(own.Requests("/asked").at(0).headers.Find("Cookie"), "key=k");
    for (const auto& asked : foreign.Requests()) ADD_FAILURE() << asked.path << " " << asked.headers.Find("Cookie").value_or("");
}

TEST_F(RealView, MayBeLeftAtAnyMomentOfItsLoading) {
    own.Serve("/a.html", "<p>Here for a moment");
    // Zero frames destroys the view right after Load; the others catch it at later steps of
    // starting up.
    for (const int frames : {0, 1, 2, 3, 4, 5, 7, 10}) {
        WebView& brief = WebView::AddTo(game.top->Add("Brief"));
        brief.Load({.url = own.Url("/a.html"), .cookies = {{"key", "k"}, {"more", "m"}}});
        for (int frame = 0; frame < frames; ++frame) game.Frame();
        brief.object->Destroy();
        game.Frame();
    }
    // The fixture's own view loads nothing in this test, so not one page process may remain.
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));
}

TEST_F(RealView, APageThatIsMissingOrUnreachableFails) {
    std::vector<std::string> failures;
    view.loadFailed.Subscribe(view, [&](const std::string& why) { failures.push_back(why); });
    // The answer has a body that could be shown, yet its status must make it a failure.
    own.Serve("/gone.html", "not here", 404);
    view.Load({own.Url("/gone.html")});
    ASSERT_TRUE(Until([&] { return failures.size() == 1; }));
    foreign.Stop();
    view.Load({foreign.Url("/a.html")});
    ASSERT_TRUE(Until([&] { return failures.size() == 2; }));
    // Checked before link.html is asked for, because that page itself does load.
    EXPECT_EQ(loads, 0);

    // A chat is closed by following a link, and must be without a network too.
    std::vector<std::string> started;
    view.loadStarted.Subscribe(view, [&](const std::string& address) { started.push_back(address); });
    own.Serve("/link.html", Format("<script>setTimeout(() => location = '{0}', 100)</script>", foreign.Url("/end.html")));
    view.Load({own.Url("/link.html")});
    ASSERT_TRUE(Until([&] { return failures.size() == 3; }));
    // The address must be announced although nothing answers there, since the announcement is what
    // closes the chat.
    EXPECT_THAT(started, testing::Contains(foreign.Url("/end.html")));
}

TEST_F(RealView, WhatIsKeptOnTopIsSeenAndTouchedWhateverThePageDoes) {
    Object& button = KeepButtonOnTop();
    own.Serve("/a.html", R"(<body style="background: #00f"><script>
        document.body.innerHTML = "<div style='position: fixed; inset: 0; background: #0f0; z-index: 2147483647'>";
        for (const kind of ["pointerdown", "pointermove"]) addEventListener(kind, () => CindralOutgoing(kind));</script>)");
    view.Load({own.Url("/a.html")});
    // Green is the script's layer over the blue body, so the page has already put its topmost
    // element up.
    ASSERT_TRUE(Until([&] { return display.ColorAt(640, 360) == 0x00ff00; }));
    EXPECT_TRUE(Until([&] { return display.ColorAt(100, 100) == 0xff0000; }));
    EXPECT_FALSE(FeelsClick(200, 200));
    ASSERT_TRUE(Hears("pointerdown"));
    // Forgets the press at (200, 200), so that one heard later can only come from the clicks on
    // the button.
    heard.clear();
    EXPECT_TRUE(FeelsClick(100, 100));
    EXPECT_TRUE(FeelsClick(160, 160));
    EXPECT_EQ(display.ColorAt(160, 160), 0x00ff00);
    // A message takes time to arrive, so its absence means something only after a wait. Moves may
    // still be heard; presses may not.
    game.Play(0.3f);
    EXPECT_THAT(heard, testing::Not(testing::Contains("pointerdown")));

    // Once the button is hidden, its place must go back to the page, for the eye and for the
    // finger.
    button.SetActive(false);
    EXPECT_TRUE(Until([&] { return display.ColorAt(100, 100) == 0x00ff00; }));
    EXPECT_FALSE(FeelsClick(100, 100));
}

// Each field makes the browser show something of its own: a list, a calendar, a complaint, a file
// chooser or a long tooltip. The field ends at y = 40, so what opens below it would cover the
// button.
TEST_F(RealView, NoBubbleOfThePageLiesOverWhatIsKeptOnTop) {
    KeepButtonOnTop();
    for (const char* field :
         {"<input id=field list=all><datalist id=all><option>a<option>b<option>c<option>d</datalist>",
          "<input id=field type=date onclick='this.showPicker()'>",
          "<form><input id=field required></form><script>setInterval(() => field.reportValidity(), 300)</script>",
          "<input id=field type=file>",
          "<div id=field></div><script>field.title = 'Once upon a time '.repeat(400)</script>"}) {
        SCOPED_TRACE(field);
        own.Serve("/a.html",
                  std::string("<body style='background: #0f0'><style>#field { position: fixed; left: 0; top: 0; width: 200px; "
                              "height: 40px; margin: 0 }</style>") +
                      field);
        view.Load({own.Url("/a.html")});
        // The page before was green too, so the colour alone could be the old one's; the count of
        // loads tells them apart.
        ASSERT_TRUE(Until([&, before = loads] { return loads > before && display.ColorAt(640, 360) == 0x00ff00; }));
        // (180, 20) is inside the field, which is 200 by 40, but outside the button's touch area,
        // which ends at 170 and begins at 30.
        EXPECT_FALSE(FeelsClick(180, 20));
        display.PointAt(170, 25);
        // Bubbles may come late or come again, as the complaint does every 300 milliseconds, so
        // one look would not be enough.
        for (int moment = 0; moment < 10; ++moment) {
            game.Play(0.2f);
            EXPECT_EQ(display.ColorAt(100, 70), 0xff0000u);
            EXPECT_EQ(display.Windows(), 1);
        }
        EXPECT_TRUE(FeelsClick(100, 70));
    }
}

// Each would be a window of its own, in front of the app or in its place. The last ones need a finger.
TEST_F(RealView, OpensNoDialogWhateverThePageAsksFor) {
    // A browser would usually ask for a name and password here. The script must get the plain 401
    // instead.
    own.Handle("/secret", [](auto&) {
        return devserver::Answer{.status = 401, .headers = {{"WWW-Authenticate", R"(Basic realm="x")"}}};
    });
    // The unseen file input covers the whole page, so one click asks for a file, the full screen
    // and the pointer together.
    own.Serve(
        "/a.html",
        R"(<body style="background: #0f0"><input type="file" style="position: fixed; inset: 0; width: 100%; height: 100%; opacity: 0">
        <script>
        const tell = text => CindralOutgoing(text);
        onload = async () => {
            print();
            alert("alert");
            tell([confirm("confirm"), prompt("prompt"), open("/a.html")].join());
            tell("authentication " + (await fetch("/secret")).status);
            tell("notification " + await Notification.requestPermission());
            navigator.geolocation.getCurrentPosition(() => {}, () => tell("no position"));
        };
        onclick = () => {
            document.body.requestFullscreen();
            document.body.requestPointerLock();
            tell("clicked");
        };</script>)");
    view.Load({own.Url("/a.html")});
    // confirm gives false, while prompt and open give null, which join writes as nothing:
    // "false,,". Hearing it also shows that print and alert did not hold the script up.
    for (const char* answer : {"false,,", "authentication 401", "notification denied", "no position"})
        ASSERT_TRUE(Hears(answer)) << answer;
    ASSERT_TRUE(Until([&] { return display.ColorAt(640, 360) == 0x00ff00; }));
    // The second click shows that the first left the page in place and still able to feel the
    // pointer.
    for (int click = 1; click <= 2; ++click) {
        EXPECT_FALSE(FeelsClick(100, 100));
        ASSERT_TRUE(Until([&] { return std::ranges::count(heard, "clicked") == click; }));
        game.Play(1);
        EXPECT_EQ(display.Windows(), 1);
    }
}

TEST_F(RealView, LeavesTheAppTimeHoweverMuchAPageSendsAndEndsOneThatNeverStops) {
    bool ended = false;
    view.died.Subscribe(view, [&] { ended = true; });
    // Makes the app slow: at a millisecond for each message it cannot keep up with a page that
    // sends them by the thousand.
    view.messageCame.Subscribe(view, [](const std::string&) { std::this_thread::sleep_for(std::chrono::milliseconds(1)); });
    own.Serve("/a.html", "<script>setInterval(() => { for (let i = 0; i < 1000; ++i) CindralOutgoing(i); }, 1)</script>");
    view.Load({own.Url("/a.html")});
    std::size_t most = 0;
    // Takes the growth of heard since the last check: sizes of 0, 7 and 15 give 7 and 8, and most
    // keeps 8.
    EXPECT_TRUE(Until([&, before = std::size_t(0)]() mutable {
        most = std::max(most, heard.size() - std::exchange(before, heard.size()));
        return ended;
    }));
    EXPECT_LT(most, 10u); // in one frame
}

TEST_F(RealView, EndsAPageWhoseBlobsFillTheMemory) {
    webkit::mostMegabytes = 400; // WebKit has its own limit from before
    bool ended = false;
    view.died.Subscribe(view, [&] { ended = true; });
    // Up to 40 blobs of 20 megabytes make 800, twice the limit set above. The array holds on to
    // them, so none can be collected.
    own.Serve("/a.html", R"(<script>
        const all = [], data = new Uint8Array(20_000_000).fill(7);
        setInterval(() => all.length < 40 && all.push(new Blob([data])), 10);</script>)");
    view.Load({own.Url("/a.html")});
    EXPECT_TRUE(Until([&] { return ended; }));
}

TEST_F(RealView, ShowsTheGameWhereThePageIsSeeThrough) {
    game.top->Add("Camera").Add<Camera>().background = Color(1, 0, 0);
    own.Serve("/a.html", "<p>A title, and nothing else");
    view.Load({own.Url("/a.html")});
    // The camera's red is there before the page is, so the colour counts only once the load has
    // finished.
    EXPECT_TRUE(Until([&] { return loads == 1 && display.ColorAt(640, 360) == 0xff0000; }));
}

TEST_F(RealView, IsNotResizedWhileTheScreenIsTurnedForAnother) {
    own.Serve("/a.html", "<body style='background: #0f0'><script>onresize = () => CindralOutgoing('resized')</script>");
    view.Load({own.Url("/a.html")});
    const auto seen = [&] { return display.ColorAt(640, 360) == 0x00ff00; };
    ASSERT_TRUE(Until(seen));
    // Drops what the page may have said of its size while starting.
    heard.clear();
    // First upright with the page hidden, then back with it shown. The page must not notice either
    // turn.
    for (const bool back : {false, true}) {
        game.Get<Display>().Request(back ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
        view.SetVisible(back);
        game.Play(0.5f);
    }
    EXPECT_TRUE(Until(seen));
    EXPECT_THAT(heard, testing::IsEmpty());
}

TEST_F(RealView, FollowsTheScreenAndTakesItsProcessAlongEvenOutOfALoop) {
    own.Serve(
        "/a.html",
        "<body style='background: #0f0'><script>setInterval(() => CindralOutgoing(innerWidth + 'x' + innerHeight), 50)</script>");
    view.SetMargins({.top = 20});
    view.Load({own.Url("/a.html")});
    // 720 less the margin of 20.
    ASSERT_TRUE(Hears("1280x700"));
    game.Get<Display>().autoRotation.portrait = false;
    game.Get<Display>().FitInto({400, 600}); // in which the screen is a band
    ASSERT_TRUE(Hears("400x280"));
    // The page's 280 and the margin of 20 make a band 300 high. In the middle of 600 it spans 150
    // to 450, and the page 170 to 450; the points lie just inside and outside those edges.
    EXPECT_TRUE(Until([&] { return display.ColorAt(200, 175) == 0x00ff00 && display.ColorAt(200, 440) == 0x00ff00; }));
    EXPECT_NE(display.ColorAt(200, 165), 0x00ff00);
    EXPECT_NE(display.ColorAt(200, 455), 0x00ff00);

    // After this the page can answer nothing, so its process cannot be expected to leave by
    // itself.
    view.Evaluate("CindralOutgoing('looping'); for (;;);");
    ASSERT_TRUE(Hears("looping"));
    // Without this, finding no process at the end would prove nothing.
    EXPECT_THAT(display.PageProcesses(), testing::Not(testing::IsEmpty()));
    view.object->Destroy();
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));
}
