// One letter to trace: it shows the stroke in play, lets a wand follow the finger, and has the hand show how it goes.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/alphabet/parts/LetterInk.h"
#include "games/alphabet/parts/Surface.h"
#include "games/alphabet/parts/Wand.h"
#include "games/alphabet/tracing/StrokeJudge.h"
#include "games/shared/hint/Hand.h"

namespace alphabet {

class TracingSymbol : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Goes on when the last stroke is accepted.
    engine::Task<> Trace(std::string letterId, engine::Ref<Wand> with, engine::Ref<Surface> surface,
                         engine::Ref<shared::Hand> hand);
    // It shrinks away, and has the wand's colour when it comes back.
    engine::Task<> AnimateCompletion();
    void AnimateToBackground(const engine::Object& anchor);

    const StrokeJudge& Judge() const { return *judge; }

private:
    void Lay(const Glyph& glyph);
    void ShowStroke();
    void OnBrush(engine::Vector finger, engine::Vector onStroke);
    void OnNode(int node, int touchedBefore);
    void OnConfirm();
    void OnCancel();
    void OnMistake();
    void Guide(shared::Hand& hand);
    std::string SoundOf(const char* what) const { return what + engine::NameOf(wand->element); }

    engine::Ref<engine::SpriteRenderer> picture;
    engine::Ref<LetterInk> ink;
    engine::Ref<engine::Object> markers, start, end, arrow, cursor;
    engine::Template<engine::SpriteRenderer> nodeTemplate;
    engine::Vector box; // that the letter fills

    std::optional<StrokeJudge> judge;
    engine::Ref<Wand> wand;
    engine::Sprite nodeSprite;
    std::vector<engine::Ref<engine::SpriteRenderer>> nodes;
    bool wandAtStart = false;
    float sinceBrush = 1, untilHint = 1.1f, untilMistakePhrase = 1; // seconds
};

}
