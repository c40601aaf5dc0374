/*
 * Shows groups of stickers and waits for the button that tells their total. Each subclass's
 * CreateRound turns its config into groups and button values for Ask, which gathers all the
 * stickers into one list. The length of that list is the right answer, and ShowHint counts the
 * same list aloud.
 */
#include "games/math/level/StickerGames.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace math {

static std::vector<int> ButtonValues(const std::string& text) {
    std::vector<int> values;
    // The text "4-2-5" gives 4, 2 and 5; a piece that is no number gives 0.
    for (const std::string& piece : Split(text, "-")) values.push_back(ParseInt(piece).value_or(0));
    return values;
}

void StickerGame::Settings(SettingList& list) {
    MathGame::Settings(list);
    list("stickerBases", stickerBases)("startPhrase", startPhrase);
}

Task<> StickerGame::Play() {
    // Lives as long as this Play does, so the game hears the frame's buttons only during its own
    // stage.
    const Subscription listening = frame->buttonPressed.Subscribe([this](FrameButton& button) { OnTap(button); });
    Greet(startPhrase);
    co_await MathGame::Play();
}

void StickerGame::Ask(const std::vector<Group>& groups, const std::vector<int>& buttons) {
    // LoadStickers appends, so stickers left from the last round would raise the right answer.
    stickers.clear();
    // `at` throws if the scene has set fewer bases than there are groups.
    for (std::size_t i = 0; i < groups.size(); ++i) LoadStickers(groups[i], *stickerBases.at(i));
    frame->ConfigureButtons(buttons,
                            groups.size() > 1 ? std::optional(ProblemData{groups[0].count, groups[1].count}) : std::nullopt);
}

void StickerGame::LoadStickers(const Group& group, Object& parent) {
    const std::vector<std::string> names = Split(group.sprites, ",");
    parent.DestroyChildren();
    const Object& tiles = parent.Add(GetScope().LoadTemplate(Resource("MathGame/Tiles/Tiles-" + std::to_string(group.count))));
    // The number of stickers comes from the tiles in the template, and the names are repeated as
    // needed: two names over five tiles go first, second, first, second, first.
    for (std::size_t i = 0; const Ref<SpriteRenderer>& sticker : tiles.FindAllBelow<SpriteRenderer>()) {
        sticker->sprite = Sprite::Load(GetScope().resources, Resource("MathGame/Stickers/" + names[i++ % names.size()]));
        sticker->object->scale = {};
        sticker->object->ScaleTo({1, 1}, 0.35f, Ease::OutBack);
        stickers.push_back(sticker->object);
    }
}

void StickerGame::OnTap(FrameButton& button) {
    if (!TakesAnswers()) return;
    // Both groups are in the list, so tiles for 2 and 3 make 5 the right button.
    const bool right = button.Value() == int(stickers.size());
    CountAnswer(right);
    button.ShowAnswer(right);
    shared::Sounds::Of(*this).Play(right ? "rightReaction" : "wrongReaction");
    if (!right) return;
    for (const Ref<Object>& sticker : stickers) sticker->ScaleTo({}, 0.5f, Ease::InBack);
    SayNumber(button.Value());
    WinRound();
}

Task<> StickerGame::ShowHint() {
    // Each sticker takes a second, and its number is spoken when it is at its largest. No answer
    // can change the list meanwhile, as OnTap ignores taps during a hint.
    for (int counted = 0; const Ref<Object> sticker : stickers) {
        co_await sticker->ScaleTo({1.2f, 1.2f}, 0.5f, Ease::InExpo);
        SayNumber(++counted);
        co_await sticker->ScaleTo({1, 1}, 0.5f, Ease::InExpo);
    }
}

void CountingGame::CreateRound(int round) {
    const Stage2Config& config = context->Config.stage2Configs[round];
    // The first value is also the number of stickers to show, and so the right answer: "4-2-5"
    // shows the tiles for 4.
    const std::vector<int> buttons = ButtonValues(config.buttons);
    Ask({{buttons.front(), config.sprite}}, buttons);
}

void AdditionGame::CreateRound(int round) {
    const Stage3Config& config = context->Config.stage3Configs[round];
    Ask({{config.sum1, config.sprite1}, {config.sum2, config.sprite2}}, ButtonValues(config.buttons));
}

}
