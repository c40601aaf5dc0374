/*
 * Drives the play-time timer through taps, drags and played time in a test scene whose clock the
 * tests set. Each Session stands for one run of the app, and ends when the object does. The
 * TestDataFolder stands outside the sessions, so a later run finds what an earlier one saved.
 * Checks look at the views, at the controller's countdown, and at the events and pauses that the
 * session has collected since before the timer was started.
 */
#include "app/accounts/AccountsComponents.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/accounts/timer/MinutesScroller.h"
#include "app/accounts/timer/TimerInitializer.h"
#include "app/accounts/timer/TimerViews.h"
#include "app/data/testing/TestDataFolder.h"
#include "common/CommonComponents.h"
#include "engine/TestScene.h"
#include "engine/storage/Preferences.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

// One run of the app, so many seconds after ten o'clock.
struct Session : TestScene {
    // Both subscriptions come before Initialize, so that nothing raised during the start is
    // missed. The gate answers at once from the parent flag, which a test may switch between taps.
    explicit Session(double secondsAfterTen) {
        DateTime::SetNow(DateTime::From(2026, 5, 1, 10)->AddSeconds(secondsAfterTen));
        App().resources.SearchFirst("app/resources");
        common::AddCommonComponents(components);
        AddAccountsComponents(components);
        ActivityBlockerAnalyticsEvents::TimerEvent.Subscribe(timer, [this](auto& all) { events.push_back(Json(all).Compact()); });
        // IsBlocked is asked during the call, which shows that the state has already changed when
        // listeners hear of it.
        timer.PauseChanged.Subscribe(timer, [this](bool paused) { pauses.emplace_back(paused, timer.IsBlocked()); });
        timer.Initialize([this](auto closed, auto passed, auto&) { parent ? passed() : closed(); });
        timer.ShowTimerWidget(nullptr);
        Play(0.5f);
    }
    // Takes the set time back, so that it does not carry over into the next test.
    ~Session() { DateTime::SetNow({}); }

    TimerController& Controller() { return *Find<TimerController>(); }
    void TapOn(std::string_view path) {
        Tap(*Controller().object->At(path));
        Play(0.5f);
    }

    TimerInitializer timer;
    bool parent = true;
    std::vector<std::string> events;
    std::vector<std::pair<bool, bool>> pauses; // as told, and what IsBlocked said then
};

}

TEST(Timer, AParentSetsItItBlocksPlayAndOnlyAParentLiftsIt) {
    const TestDataFolder folder;
    Session app(0);
    app.TapOn("Plate/Clock");
    EXPECT_FALSE(app.Find<TimerPlateView>());
    const Ref<MinutesScroller> wheel = app.Find<MinutesScroller>();
    EXPECT_EQ(wheel->Value(), 20);
    const Vector middle = app.ScreenPointOf(*wheel->object);
    // Six drags one way are more than the wheel needs to get from 20 to its end. The two seconds
    // after them let it come to rest, at 1 and not beyond.
    for (int i = 0; i < 6; ++i) app.Drag(middle + Vector{0, 130}, middle - Vector{0, 130}, 0.15f);
    app.Play(2);
    EXPECT_EQ(wheel->Value(), 1);
    // The kind is tapped before the item, because an item's click looks itself up in the kind
    // chosen by then.
    app.TapOn("Widget/Settings/Card/Next/Kinds/2");
    app.TapOn("Widget/Settings/Card/Next/Items/3");
    app.TapOn("Widget/Settings/Card/StartPart/Start");
    app.TapOn("Widget/Settings/Card/Close");
    EXPECT_TRUE(app.Find<TimerPlateView>());
    EXPECT_THAT(app.events,
                ElementsAre(R"({"Action":"Start","State":"Off"})", testing::HasSubstr(R"("SettingsSlotName":"Читать")"),
                            R"({"Action":"Close","State":"On"})"));

    // One minute was set, and the taps on Start and Close played half a second each. So 58 more
    // seconds make about 59, just short of the end, and the next 2 pass it.
    app.Play(58);
    EXPECT_FALSE(app.timer.IsBlocked());
    app.Play(2);
    app.parent = false;
    app.TapOn("Widget/TimeIsOver/Close");
    EXPECT_TRUE(app.Find<TimeIsOverPanel>());
    app.parent = true;
    app.TapOn("Widget/TimeIsOver/Close");
    EXPECT_FALSE(app.Find<TimeIsOverPanel>());
    // Exactly one pause and one release: the tap that the gate refused has told listeners nothing.
    EXPECT_THAT(app.pauses, ElementsAre(std::pair(true, true), std::pair(false, false)));
    EXPECT_FALSE(Preferences::HasKey("timer_record_minutes"));
}

TEST(Timer, ASecondClickTakesNothingBack) {
    const TestDataFolder folder;
    Session app(0);
    app.TapOn("Plate/Clock");
    for (const auto& [button, on] : {std::pair{"StartPart/Start", true}, {"CancelPart/Cancel", false}}) {
        // The place is noted once, before the first click. That click swaps the Start and Cancel
        // parts, so the other three hit whatever now lies at the same spot, and must not undo it.
        const Vector place = app.ScreenPointOf(*app.Controller().object->At("Widget/Settings/Card")->At(button));
        for (int clicks = 0; clicks < 4; ++clicks) {
            app.Tap(place);
            app.Play(0.5f);
            EXPECT_EQ(app.Controller().Time().IsActive(), on) << button;
        }
    }
}

TEST(Timer, CountsOnWhileTheAppIsClosed) {
    const TestDataFolder folder;
    // The temporary session ends with the statement, so this run closes right after the start.
    Session(0).Controller().Start(5);
    // Of 300 seconds 180 have passed, which leaves 120. The margin of 1 takes in the half second
    // that each session plays at its start.
    EXPECT_NEAR(Session(180).Controller().Time().TimeLeft(), 120, 1);
    // The clock now stands 9000 seconds before ten. Without a limit the time left would be about
    // 9300 seconds instead of 300.
    EXPECT_NEAR(Session(-9000).Controller().Time().TimeLeft(), 300, 1) << "a clock that was set back gives no more than was set";
    {
        // 301 seconds are just past the five minutes, so this run starts blocked. The braces end
        // it before the next run begins.
        Session late(301);
        EXPECT_TRUE(late.timer.IsBlocked());
        EXPECT_TRUE(late.Find<TimeIsOverPanel>());
        EXPECT_FALSE(late.Find<TimerPlateView>());
        late.Controller().Cancel();
    }
    EXPECT_FALSE(Session(302).Controller().Time().IsActive());
}
