/*
 * Loads small widget scenes from JSON text, calls the widgets as a game would, lets played time
 * pass and checks what can then be seen. Pictures and texts are read back as one joined string, so
 * that a single comparison covers content, order and mirroring or visibility. The tests build
 * their own scenes, and timings are chosen to fall within a fade or after it.
 */
#include "common/log/LogRecorder.h"
#include "common/widgets/FadableText.h"
#include "common/widgets/InfoPanelView.h"
#include "common/widgets/UIOrientation.h"
#include "common/widgets/WidgetScene.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Screen.h"
#include "engine/text/Text.h"

using namespace common;
using namespace engine;

namespace {

// Their names in the order of the tree; a mirrored one with a minus.
std::string Pictures(const WidgetScene& game) {
    std::string names;
    for (const Ref<Image>& image : game.FindAll<Image>())
        names += (image->object->scale.x < 0 ? "-" : "") + image->sprite.Name() + " ";
    return names;
}

std::string VisibleTexts(const WidgetScene& game) {
    std::string all;
    // A text counts once its alpha is above zero, so in the middle of a crossfade both are in the
    // string.
    for (const Ref<Text>& text : game.FindAll<Text>())
        if (text->color.a > 0) all += text->text;
    return all;
}

constexpr const char* twoTexts = R"({ "uses": "common", "CrossfadeTextGroup": { "_texts": ["A", "B"] }, "children": [
    { "name": "A", "Text": { "color": "#00000000" }, "FadableText": { "_text": "." } },
    { "name": "B", "Text": { "color": "#00000000" }, "FadableText": { "_text": "." } } ] })";

}

TEST(FadableText, FadesOutBeforeItChanges) {
    WidgetScene game;
    auto& text = game.Load(twoTexts)->At("A")->Get<FadableText>();
    text.ShowText("one");
    game.Play(0.5f);
    // Asking again for the text that is already up must start no new fade: a tenth of a second
    // later it is still fully opaque.
    text.ShowText("one");
    game.Play(0.1f);
    EXPECT_EQ(game.Find<Text>()->color.a, 1);
    text.ShowText("two");
    // After 0.3 seconds the old text is still there, fading; by 0.4 the new one has taken its
    // place.
    game.Play(0.3f);
    EXPECT_EQ(VisibleTexts(game), "one");
    game.Play(0.1f);
    EXPECT_EQ(VisibleTexts(game), "two");
}

TEST(CrossfadeTextGroup, EndsOnTheLastTextHoweverQuicklyTheyCome) {
    WidgetScene game;
    auto& group = game.Load(twoTexts)->Get<CrossfadeTextGroup>();
    for (const char* text : {"one", "two", "one"}) group.SetText(text);
    game.Play(0.5f);
    EXPECT_EQ(VisibleTexts(game), "one");
    group.SetText("two");
    game.Play(0.2f);
    // Halfway through, A already shows "two" while B still shows "one".
    EXPECT_EQ(VisibleTexts(game), "twoone");
    group.SetText("");
    game.Play(0.5f);
    EXPECT_EQ(VisibleTexts(game), "");
}

TEST(ImageRoundrobin, TakesSpritesInTurnThenMirrorsThemAcrossScenes) {
    WidgetScene game;
    for (int scene = 0; scene < 5; ++scene)
        game.Load(R"({ "Image": {}, "common::ImageRoundrobin": {
            "_robinGroupKey": "test", "_image": ".", "_spriteVariants": ["widgets/heart", "widgets/star"] } })");
    // Two sprites give a cycle of four turns: 0 and 1 plain, 2 and 3 mirrored, and turn 4 is the
    // plain heart again.
    EXPECT_EQ(Pictures(game), "heart star -heart -star heart ");
}

TEST(ImageRoundrobin, MayBeginBeforeTheFirstTurn) {
    WidgetScene game;
    for (int scene = 0; scene < 2; ++scene)
        game.Load(R"({ "Image": {}, "common::ImageRoundrobin": { "_robinGroupKey": "before", "_image": ".", "_iterationId": -1,
            "_spriteVariants": ["widgets/heart", "widgets/star", "widgets/star-empty"] } })");
    // Turn -1 wraps round to the last of the three sprites, unmirrored, and turn 0 follows with
    // the first.
    EXPECT_EQ(Pictures(game), "star-empty heart ");
}

TEST(InfoPanelView, IsUnseenUntilShown) {
    WidgetScene game;
    auto& panel = game.Load(R"({ "template": "widgets/InfoPanel" })")->Get<InfoPanelView>();
    panel.Init(2, 3);
    EXPECT_EQ(game.Get<Screen>().List().Count(), 0u);
    panel.Show();
    // Two hearts and three markers make five.
    EXPECT_GE(game.Get<Screen>().List().Count(), 5u);
}

TEST(InfoPanelView, HeartsOnlyGoOutAndMarkersFollowTheProgress) {
    WidgetScene game;
    LogRecorder log;
    auto& panel = game.Load(R"({ "template": "widgets/InfoPanel" })")->Get<InfoPanelView>();
    panel.Init(2, 3);
    EXPECT_EQ(Pictures(game), "heart heart star-empty star-empty star-empty ");
    // One life puts out a heart, and going back to 2 does not light it again. Progress may fall: 3
    // lights three stars and 2 takes one back.
    for (const int lives : {1, 2, 3, -1}) panel.OnCountLivesChanged(lives);
    for (const int progress : {3, 2, 4, -1}) panel.OnProgressChanged(progress);
    EXPECT_EQ(Pictures(game), "heart heart-empty star star star-empty ");
    // The values out of range are 3 and -1 lives and 4 and -1 progress; they are logged and change
    // no picture.
    EXPECT_EQ(log.Count("[InfoPanelView."), 4);
    EXPECT_EQ(log.Count("new count of lives >  _maxNumberOfLives! 3 > 2"), 1);
}

TEST(UIOrientation, ComparesItsOwnSpellingAndFallsBackToVertical) {
    const UIOrientation misspelt("Horizontal");
    // The capital letter is enough to make it a different orientation, though the argument of
    // Equals may be in capitals, as "VERTICAL" below.
    EXPECT_FALSE(misspelt.IsHorizontal());
    EXPECT_FALSE(misspelt.Equals("horizontal"));
    EXPECT_EQ(misspelt.Other(), UIOrientation::Vertical);
    EXPECT_TRUE(UIOrientation::Vertical.Equals("VERTICAL"));
    EXPECT_TRUE(UIOrientation::Vertical.Other().IsHorizontal());
    EXPECT_TRUE(UIOrientation().Equals(std::nullopt));
    EXPECT_TRUE(UIOrientation(ScreenOrientation::LandscapeRight).IsHorizontal());
    EXPECT_EQ(UIOrientation(ScreenOrientation::AutoRotation).ToString(), "vertical");
}
