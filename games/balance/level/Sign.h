// The board above a platform, which shows what that still needs. It grows with its content.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "games/balance/rules/LevelInfo.h"
#include "games/shared/lessons/InputElements.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"
#include "games/shared/scenery/Dots.h"

namespace balance {

class Sign : public shared::InteractableObject {
public:
    void Settings(engine::SettingList& list) override;
    void Interact() override;

    // Empty but for a smile.
    void SetContentEmpty();
    void SetContentShapes(const ObjectInfo& shape, int count);
    // The shape in white, and its colour beside it.
    void SetContentAttribute(const ObjectInfo& shape);
    // As dots, unless they would be more than `maxDots`.
    void SetContentNumber(int value, int maxDots);

    engine::Ref<shared::TutorialVisualHighlight> highlight;

private:
    enum class Size { Small, Medium, Big };
    void Clear(Size size);

    engine::Ref<engine::SpriteRenderer> board, glow, paint, smile;
    std::vector<engine::Ref<engine::SpriteRenderer>> shapes;
    engine::Ref<engine::Text> number;
    engine::Ref<shared::Dots> dots;
    std::vector<float> widths; // of the three boards
    float shapePitch = 1;
};

}
