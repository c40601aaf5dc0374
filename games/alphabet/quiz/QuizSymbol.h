// A letter of the quiz: a floating stone, the gap in the word, or a fixed letter of it.
#pragma once
#include "engine/drawing/SpriteRenderer.h"

namespace alphabet {

enum class QuizSymbolState { Floating, Gap, Constant };

class QuizSymbol : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // It fades in where it stands.
    void Configure(std::string letter, QuizSymbolState as);
    // In the line of a word.
    float Width() const;
    // The stone glides into the gap, and becomes a letter of the word.
    engine::Task<> SettleIn(engine::Ref<QuizSymbol> gap);
    void ReturnToOrigin();
    void DisappearAnimated();

    std::string letterID;
    QuizSymbolState state = QuizSymbolState::Constant;

private:
    engine::Tween FadeTo(float alpha, float seconds);

    engine::Ref<engine::SpriteRenderer> picture, stone, slot;
    engine::Ref<engine::Object> bounceContainer;
    engine::Vector origin;
    engine::Color inkInLine; // the letter's own, on the dark stone of the word
    float inLine = 0;        // the picture's height when the letter stands on the word's baseline
};

}
