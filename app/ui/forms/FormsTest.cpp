/*
 * Plays the form controls as a user would: OnCanvas loads a control from scene text, then the
 * tests drag or tap, let game time pass, and check what the control shows and which events it
 * raised. The validator and the interest helper are called directly, without a scene.
 */
#include "app/device/UrlOpener.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/controls/SlidingScrollRect.h"
#include "app/ui/forms/ChildInterestsHelper.h"
#include "app/ui/forms/UICalendar.h"
#include "app/ui/forms/UIDropList.h"
#include "app/ui/forms/Validator.h"
#include "app/ui/testing/TestUI.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::ElementsAre;

struct Forms : TestUI {
    // `element` is the JSON of one child, put below a fresh canvas. One frame is played, so the
    // control has started before a test touches it.
    template <class T> T& OnCanvas(const std::string& element) {
        T& made = *game.Load(R"({"uses": "app", "Canvas": {}, "children": [)" + element + "]}")->template FindBelow<T>();
        game.Frame();
        return made;
    }
    const Vector middle = game.screenSize / 2;
};

TEST_F(Forms, AShorterMonthTakesItsLastDay) {
    auto& calendar = OnCanvas<UICalendar>(R"({"template": "Screens/Parts/Calendar"})");
    calendar.Set(*DateTime::From(2023, 3, 31));
    game.Play(0.1f);
    const Vector month = calendar.object->At("Month")->WorldPosition();
    // Pulling the wheel down brings the item above, February, to the mark. 2023 is no leap year,
    // so day 31 becomes 28.
    game.Drag(month, month - Vector{0, 80}); // one item down
    game.Play(1);
    EXPECT_EQ(calendar.SelectedDate().ToString("yyyy-MM-dd"), "2023-02-28");
    const auto& days = calendar.object->At("Day")->Get<UIScrollSnap>().Elements();
    ASSERT_EQ(days.size(), 28u);
    EXPECT_NEAR(days.back()->object->WorldPosition().y, middle.y, 0.5f);
}

TEST_F(Forms, PagesTurnAtASwipeOrALongDragButNotBeyondTheEnds) {
    auto& pager = OnCanvas<SlidingScrollRect>(
        R"({"SlidingScrollRect": {"horizontal": true, "vertical": false, "_countScreens": 3, "_pointerClick": true},
        "children": [{"Rect": {"anchor": "Left", "size": [3840, 720]}}]})");
    std::vector<int> switches;
    pager.OnSwitchScreen.Subscribe(*game.scope, [&](int page) { switches.push_back(page); });
    // Pages are 1280 wide. The first swipe would go before page 0 and is held there; the second
    // turns to page 1. The slow drags are judged by distance: 300 pixels are 0.23 of a page and
    // fall back, 600 are 0.47 and turn to page 2.
    const struct {
        float way, seconds;
        int page;
    } drags[] = {{200, 0.1f, 0}, {-200, 0.1f, 1}, {-300, 2, 1}, {-600, 2, 2}};
    for (const auto& [way, seconds, page] : drags) {
        game.Drag(middle, middle + Vector{way, 0}, seconds);
        game.Play(1.5f);
        EXPECT_NEAR(pager.content->offset.x, -1280 * page, 0.01f) << way;
    }
    // On the last page the tap on the right half is ignored, and the one on the left goes back to
    // page 1.
    for (const float x : {1200, 50}) game.Tap({x, 300});
    EXPECT_THAT(switches, ElementsAre(1, 2, 1));
}

TEST_F(Forms, ADropListShowsItsValuesFromTheLastAndClosesOnOne) {
    auto& list = OnCanvas<UIDropList>(R"({"template": "Screens/Parts/DropList"})");
    std::string chosen;
    list.OnValueChange.Subscribe(*game.scope, [&](const std::string& value) { chosen = value; });
    list.Init(0, {"one", "two", "three"});
    game.Tap(middle);
    Object& open = *list.object->At("List");
    // Options are put in front one by one, so the first child is the last value.
    game.Tap(*open.Children().front());
    EXPECT_EQ(chosen, "three");
    EXPECT_FALSE(open.Active());
}

TEST_F(Forms, TheValidatorNamesWhatIsMissing) {
    using namespace Validator;
    EXPECT_TRUE(CheckEmail("a@b.c.d"));
    for (const char* bad : {"", "a@b", "@b.c", "a@b..c", "a@b.c.", "a@b@c.d"}) EXPECT_FALSE(CheckEmail(bad)) << bad;
    EXPECT_FALSE(CheckBirthDate(DateTime::Now().AddDays(-364)));
    // The check reads the clock after the test does, so exactly 365 days are enough.
    EXPECT_TRUE(CheckBirthDate(DateTime::Now().AddDays(-365)));
    // The first thing missing decides the message: here name and gender, though the birth date and
    // interests are missing too.
    EXPECT_EQ(CheckNameAgeAndGender("  ", false, false, 0).Why(), LocalizationUI::ValidatorIntroduceNameGanderError());
    EXPECT_EQ(CheckNameAgeAndGender("Ann", true, true, 0).Why(), LocalizationUI::InterestSlideScreenNoInteresError());
}

TEST_F(Forms, InterestsHaveNamesAndOnlyKnownOnesAreRead) {
    using namespace ChildInterestsHelper;
    EXPECT_THAT(GetLocalizationInterest(ChildInterests), testing::Not(testing::Contains("")));
    EXPECT_EQ(PrepareInterestsToPlayerPrefs(ExtractedInterestsFromPlayerPrefs("Music//Sport/Cooking/Music")), "Music/Sport");
}

TEST_F(Forms, ALinkOpensUnlessItIsLeftToTheListener) {
    std::vector<std::string> opened;
    UrlOpener::SetOpener([&](const std::string& url) { return opened.push_back(url), Result<>{}; });
    // The pieces stop inside the label's text; the common ending below closes the tag and the
    // JSON.
    for (const std::string label :
         {R"("app::OpenHyperlinks": { "_textMeshPro": "." }, "Label": { "text": "<link=https://a.example/>)",
          R"("app::HyperlinkedTextMeshPro": { "text": "<link=https://b.example/>)",
          R"("app::HyperlinkedTextMeshPro": { "_useExternOpenLink": true, "text": "<link=https://c.example/>)"}) {
        const Ref<Object> page = game.Load(R"({ "Canvas": {}, "children": [{ )" + label + R"(link</link>" } }] })");
        game.Frame();
        game.Tap(*page->Children().front());
        page->Destroy();
    }
    // The opener refers to the local list, so it must not outlive the test.
    UrlOpener::SetOpener({});
    EXPECT_EQ(opened, (std::vector<std::string>{"https://a.example/", "https://b.example/"}));
}
