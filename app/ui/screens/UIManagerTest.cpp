/*
 * Tests of the screen manager, run against real screen templates on a played clock. Each case
 * opens, closes, hides or rotates screens through the fixture, lets time pass with game.Play, and
 * then checks what the manager still knows, which references have gone empty, or the order of
 * entries in the story that the callbacks write. An empty Ref stands for a destroyed screen, so
 * the tests hold Refs rather than plain pointers.
 */
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/screens/ShowHideComponents.h"
#include "app/ui/testing/TestUI.h"
#include "common/log/LogRecorder.h"
#include "engine/device/Display.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using namespace ScreenNames;
using enum ScreenOrientation;
using testing::ElementsAre;

struct Screens : TestUI {
    Ref<BaseScreen> Open(const std::string& name) {
        const Ref<BaseScreen> screen = screens.SpawnScreen(name);
        screen->Show();
        return screen;
    }
    // Both callbacks note the orientation at the moment they run, not at the request, so an entry
    // such as "a done upright" proves that the turn had happened by then.
    void Rotate(const std::string& who, ScreenOrientation to) {
        const auto tell = [this, who](std::string what) {
            story.push_back(who + what + (DeviceScreenHelper::IsHorizontalOrientation() ? " lying" : " upright"));
        };
        screens.RotateScreen(to, [=] { tell(" done"); }, true, [=] { tell(" closed"); });
    }

    std::vector<std::string> story;
};

TEST_F(Screens, AllOfTheDatabaseShowAndCloseInBothLanguagesWithoutAMissingText) {
    const common::LogRecorder log;
    for (const char* name :
         {Message, OneButton, Consent, Update, LoadingBubble, ParentControl, Tutorial, VideoPlayer, Congratulation})
        EXPECT_TRUE(screens.Database().GetScreenInfoByName(name)) << name;
    for (const Language language : {Language::Eng, Language::Rus}) {
        LocalizationSystem::LoadExistingText(language);
        for (const ScreenInfo& info : screens.Database().Screens) {
            // Names from other folders are skipped, because their templates are not loaded in this
            // test.
            if (!info.Path.starts_with("Screens/") && !info.Path.starts_with("Win/")) continue; // a higher room's
            const Ref<BaseScreen> screen = Open(info.Name);
            game.Play(1.2f);
            screen->Close();
            // The Ref empties when the closed screen is destroyed, which must happen within a
            // second.
            EXPECT_TRUE(game.PlayUntil([&] { return !screen; }, 1)) << info.Name;
        }
    }
    EXPECT_EQ(log.Count("doesn't contain key"), 0);
    EXPECT_FALSE(screens.SpawnScreen("Nothing"));
}

TEST_F(Screens, StandartStacksAndTheOtherLayersHoldOne) {
    const Ref<BaseScreen> bubble = Open(LoadingBubble);
    // A second bubble pushes out the first at once, with no frame played between them; screens on
    // Standart pile up instead.
    Open(LoadingBubble);
    EXPECT_FALSE(bubble);
    const Ref<BaseScreen> lowest = Open(Update), middle = Open(Consent), top = Open(OneButton);
    EXPECT_TRUE(screens.CloseScreen(Consent));
    EXPECT_FALSE(screens.CloseScreen(Consent));
    EXPECT_EQ(screens.LastOpenScreen(), top);
    // Passes over OneButton, though it opened later, as that is on another layer. Consent is
    // already closed, so Update is the last one on Standart.
    EXPECT_TRUE(screens.CloseLastScreenByType(ScreenLayer::Standart));
    EXPECT_TRUE(lowest->IsClosing() && !top->IsClosing());
    EXPECT_TRUE(screens.CloseLastScreenByType());
    EXPECT_EQ(screens.LastOpenScreen()->ScreenName, LoadingBubble);

    // No frame is played after this: a restart has to destroy the screens at once, without their
    // hiding animations.
    common::RestartContainer::RestartAll();
    EXPECT_FALSE(lowest || middle || top || screens.LastOpenScreen());
}

TEST_F(Screens, TheManagerForgetsAScreenBeforeItHidesAndHidingEndsOnce) {
    for (const std::string name : {Update /* with a backdrop */, Message /* without */, LoadingBubble /* by clips */}) {
        story.clear();
        const Ref<BaseScreen> screen = Open(name);
        // LastOpenScreen must already be empty when HideBegin comes, which is why the entry reads
        // "forgotten".
        screen->HideBegin.Subscribe(*game.scope,
                                    [&](UIScreenBase&) { story.push_back(screens.LastOpenScreen() ? "known" : "forgotten"); });
        screen->HideEnd.Subscribe(*game.scope,
                                  [&](UIScreenBase& hidden) { story.push_back(hidden.Alive() ? "hidden" : "gone"); });
        game.Play(1);
        EXPECT_TRUE(screen->IsShowed());
        screen->Close();
        // Closing the first screen again must not take out this one, which has the same name but
        // is another object. The second Close must not add entries to the story either.
        const Ref<BaseScreen> namesake = Open(name);
        screen->Close();
        EXPECT_EQ(screens.LastOpenScreen(), namesake);
        namesake->ImmediatelyClose();
        game.Play(1);
        EXPECT_THAT(story, ElementsAre("forgotten", "hidden")) << name;
        EXPECT_FALSE(screen);
    }
}

TEST_F(Screens, AHiddenScreenComesBackWhenItIsOnTopAgain) {
    Open(Update)->Hide();
    screens.AddScreenToHideDictionary(Update, [&](BaseScreen& again) { story.push_back(again.ScreenName); });
    Open(Consent);
    game.Play(1);
    // Update is on top again with Consent gone, so its callback runs once and is handed the hidden
    // screen itself.
    screens.CloseScreen(Consent);
    EXPECT_THAT(story, ElementsAre(Update));
    screens.CloseScreen(Update);
    EXPECT_FALSE(screens.LastOpenScreen());
}

TEST_F(Screens, TheWaitingScreenStaysForItsLastRequester) {
    // Requesters are kept as a set, not counted: 1, 1, 2 leaves {1, 2}. A single hide for 1 leaves
    // {2}, the unknown 7 changes nothing, and hiding 2 empties the set and closes the screen.
    for (const int id : {1, 1, 2}) screens.ShowWaitingScreen(id);
    for (const int id : {1, 7}) screens.HideWaitingScreen(id);
    EXPECT_EQ(game.FindAll<BaseScreen>().size(), 1u);
    EXPECT_TRUE(screens.LastOpenScreen());
    screens.HideWaitingScreen(2);
    EXPECT_FALSE(screens.LastOpenScreen());
}

TEST_F(Screens, RotationsRunOneAfterAnother) {
    // The device is lying already, so both callbacks run inside the call, before any frame is
    // played.
    Rotate("now", LandscapeRight);
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("now done lying", "now closed lying"));
    Rotate("a", Portrait);
    // Asked for while "a" is still running, so "b" and "c" must wait: each "closed" has to come
    // before the next "done".
    Rotate("b", LandscapeLeft);
    Rotate("c", LandscapeLeft);
    game.Play(3);
    EXPECT_THAT(story, ElementsAre("a done upright", "a closed upright", "b done lying", "b closed lying", "c done lying",
                                   "c closed lying"));
    EXPECT_FALSE(game.Find<BaseScreen>());
    EXPECT_FALSE(windows.IsVertical());
}

TEST_F(Screens, ARotationEndsWhateverFailsButNotAcrossARestart) {
    // The display stays lying, yet both callbacks must come, so that whoever waits for the
    // rotation is not stuck.
    game.Get<Display>().refusesToTurn = true;
    Rotate("refused", Portrait);
    game.Play(6);
    game.Get<Display>().refusesToTurn = false;

    Rotate("uncovered", Portrait);
    // The cover is taken away in the middle of the turn; the rotation still has to finish and
    // report.
    screens.LastOpenScreen()->ImmediatelyClose();
    game.Play(1);

    Rotate("dropped", LandscapeLeft);
    Rotate("dropped too", Portrait);
    // Drops the running rotation and the queued one alike, so neither "dropped" entry may appear
    // in the story.
    screens.Restart();
    // With no template to load there is no cover, and the rotation must do without it.
    screens.Database().GetScreenInfoByName("UIScreenRotate")->Path = "Nowhere";
    Rotate("forced", LandscapeLeft);
    game.Play(6);
    EXPECT_THAT(story, ElementsAre("refused done lying", "refused closed lying", "uncovered done upright",
                                   "uncovered closed upright", "forced done lying", "forced closed lying"));
}

TEST_F(Screens, OneThatSurvivesHidingReportsEachHideOnce) {
    struct Lasting : BaseScreen {
        // Only raises the event, so the object outlives its hiding and can be shown again.
        void OnAnimationHideEnd(UIScreenBase& screen) override { RaiseHideEndEvent(screen); }
    };
    Lasting& screen = game.top->Add(game.scope->LoadTemplate("Screens/Parts/Popup")).Add<Lasting>();
    screen.Initialize("Lasting", ScreenLayer::Overlay);
    screen.HideEnd.Subscribe(*game.scope, [&](UIScreenBase& hidden) { story.push_back(hidden.ToString()); });
    // The story is not cleared between rounds: one entry after the first hide, two after the
    // second. A third would mean that a hide was reported twice.
    for (const std::size_t hides : {1, 2}) {
        screen.Show();
        screen.Hide();
        game.Play(1);
        EXPECT_EQ(story, std::vector<std::string>(hides, "Screen name = Lasting, ScreenLayer = Overlay"));
    }
}
