/*
 * Dresses a quiz letter for its state and animates its changes. Configure has to come first,
 * because it stores the place to which ReturnToOrigin goes back, and the height and ink with which
 * SettleIn turns a stone into a letter of the word. SettleIn also destroys the gap it fills.
 */
#include "games/alphabet/quiz/QuizSymbol.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"

using namespace engine;

namespace alphabet {

void QuizSymbol::Settings(SettingList& list) {
    list("picture", picture)("stone", stone)("slot", slot)("bounceContainer", bounceContainer);
}

void QuizSymbol::Configure(std::string letter, QuizSymbolState as) {
    letterID = std::move(letter);
    state = as;
    // Read once, so the object must already stand in its place when Configure is called.
    origin = object->position;
    GameSettings& game = GameSettings::Of(*this);
    const Glyph& glyph = game.Shape(letterID);
    const float middleOfLine = game.capitalization == Capitalization::Small ? 0.33f : 0.5f;
    // Puts the baselines of all glyphs at the same height. With scale 1, a baseline of -0.3 and
    // capitals, the picture moves to -0.2 and its baseline to -0.5.
    inLine = (-glyph.baseline - middleOfLine) * picture->object->scale.y;
    picture->sprite = glyph.rimmed;
    picture->shown = state != QuizSymbolState::Gap;
    stone->color = game.ColorOf(letterID);
    inkInLine = Between(stone->color, Color::Hex(0xFFFFFF), 0.3f);
    if (state == QuizSymbolState::Constant) picture->color = inkInLine;
    slot->shown = state == QuizSymbolState::Gap;
    stone->shown = state == QuizSymbolState::Floating;
    if (state == QuizSymbolState::Floating) {
        object->Get<Group>().order += 10;
        // The random start keeps the stones from bobbing in step.
        bounceContainer->MoveTo({0, 0.2f}, 1, Ease::InOutSine).PingPong().Times(forEver).StartAt(Random(0, 2));
    } else picture->object->position.y = inLine;
    FadeTo(1, 1);
}

float QuizSymbol::Width() const {
    return state == QuizSymbolState::Gap ? slot->Bounds().Size().x : picture->Bounds().Size().x * picture->object->scale.x;
}

Task<> QuizSymbol::SettleIn(Ref<QuizSymbol> gap) {
    // Set before the first wait, so a gliding stone no longer counts as floating.
    state = QuizSymbolState::Constant;
    bounceContainer->StopTweens();
    bounceContainer->MoveTo({}, 0.5f, Ease::InOutQuad);
    picture->object->MoveTo({0, inLine}, 0.5f, Ease::InQuad);
    picture->ColorTo(inkInLine, 0.8f);
    object->StopTweens();
    object->ScaleTo({1, 1}, 0.5f, Ease::InQuad);
    co_await object->MoveTo(gap->object->position, 0.5f, Ease::InQuad);
    gap->object->Destroy();
    stone->FadeTo(0, 0.5f);
}

void QuizSymbol::ReturnToOrigin() {
    object->StopTweens();
    object->ScaleTo({1, 1}, 0.5f, Ease::InQuad);
    object->MoveTo(origin, 0.5f, Ease::InQuad);
}

void QuizSymbol::DisappearAnimated() {
    object->MoveTo(object->position + Vector{0, state == QuizSymbolState::Floating ? 2.f : -2.f}, 1);
    FadeTo(0, 1).OnComplete([this] { object->Destroy(); });
}

Tween QuizSymbol::FadeTo(float alpha, float seconds) {
    // A running fade would compete with the new one. Stopped at alpha 0.5, the symbol fades on
    // from 0.5.
    StopTweens();
    return Animate(*this, object->Get<Opacity>().alpha, alpha, seconds, Ease::Linear);
}

}
