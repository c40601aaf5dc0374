/*
 * Plays the rating flow through simulated touches and checks what comes out of it. The fixture
 * writes the posted stars, the opened pages and the end of the flow into one list, story, so a
 * single comparison covers content, order and count. Tap plays on for a while after touching,
 * which lets one step give way to the next. The last test drives a star row alone.
 */
#include "app/ui/rating/RateAppController.h"
#include "app/device/UrlOpener.h"
#include "app/ui/rating/RateAppScreens.h"
#include "app/ui/testing/TestUI.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"
#include "engine/touch/Input.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::ElementsAre;

struct Rating : TestUI {
    Rating() {
        RateAppController::AnalyticsRatingPosted.Subscribe(*game.scope, [this](int stars) { story.push_back(ToText(stars)); });
        rating.ScreensClosed.Subscribe(*game.scope, [this] { story.push_back("closed"); });
        UrlOpener::SetOpener([this](const std::string& url) { return story.push_back(url), Result<>{}; });
        rating.ShowRateAppScreen();
        // The second call meets the open screen and has to do nothing.
        rating.ShowRateAppScreen();
        game.Play(0.6f);
    }
    // The opener is set statically and holds this fixture, so it must not outlive it.
    ~Rating() override { UrlOpener::SetOpener({}); }

    Object& Part(const std::string& path) {
        // The newest step is the last child; the one before it may still be hiding.
        return *game.Find<RateAppContainerScreen>()->object->At("Steps")->Children().back()->At("Card/" + path);
    }
    void Tap(const std::string& path) {
        game.Tap(Part(path));
        game.Play(0.6f);
    }

    RateAppController& rating =
        game.Load(R"({"app::RateAppController": {"_googlePlayUrl": "https://store.example/"}})")->Get<RateAppController>();
    std::vector<std::string> story;
};

TEST_F(Rating, FewerThanFiveStarsAreReportedOnceWithoutTheStore) {
    game.Drag(game.ScreenPointOf(Part("Stars/3")), game.ScreenPointOf(Part("Title"))); // let go beside the row
    EXPECT_TRUE(Part("Stars/3").Get<ToggleStar>().IsLit() && game.Find<RateAppStartScreen>()->IsShowed());
    game.Drag(game.ScreenPointOf(Part("Stars/2")), game.ScreenPointOf(Part("Stars/4")));
    game.Play(0.6f);
    // Does not wait, so that the next tap can meet a step that is already closing. The 4 must
    // still be posted once.
    game.Tap(Part("Post"));
    Tap("Post");
    EXPECT_TRUE(game.Find<RateAppNotificationPopup>());
    game.Play(4);
    EXPECT_THAT(story, ElementsAre("4", "closed"));
    EXPECT_FALSE(game.Find<BaseScreen>());
}

TEST_F(Rating, FiveStarsOpenTheStoreAndAreThankedForOnce) {
    Tap("Stars/5");
    Tap("Field");
    game.Get<Input>().Type("Супер");
    Tap("Post");
    Tap("Others/Later");
    // Five Cyrillic letters are ten bytes in UTF-8, so this shows that characters are counted, and
    // that Later brings the text back.
    EXPECT_EQ(Part("Counter").Get<Label>().text, "5 / 100");
    Tap("Post");
    Tap("Ok");
    game.SetFocus(false);
    game.SetFocus(true);
    game.Play(4);
    EXPECT_THAT(story, ElementsAre("5", "https://store.example/", "closed"));
}

TEST_F(Rating, TheFieldStaysAboveTheKeyboardAndClosingReportsNothing) {
    Tap("Write");
    const float resting = Part("Post").WorldPosition().y;
    Tap("Field");
    // With a resting height of 300 the keyboard is 280, 400 and 0 high, and the button is expected
    // at 300, 400 and 300.
    for (const float keyboard : {resting - 20, resting + 100, 0.f}) {
        game.Get<Display>().keyboardHeight = keyboard;
        game.Play(1.5f);
        EXPECT_NEAR(Part("Post").WorldPosition().y, std::max(keyboard, resting), 1);
    }
    Tap("Close");
    EXPECT_THAT(story, ElementsAre("closed"));
}

TEST_F(TestUI, StarsCallTheOperationThatTheirFileNames) {
    struct Listener : Component {
        void Settings(SettingList& list) override {
            list.Operation("Rated", [this](const Json& stars) { heard += stars.Compact(); });
        }
        std::string heard;
    };
    const Ref<Object> row = game.Load(R"({ "template": "Screens/Rating/Stars", "app::ToggleStarGroup": { "calls": "Rated" } })");
    const Listener& listener = row->Add<Listener>();
    row->Get<ToggleStarGroup>().StartTriggering(3);
    row->Get<ToggleStarGroup>().StopTriggering();
    EXPECT_EQ(listener.heard, "3");
}
