// Shows a glyph or a coloured shape: in a bubble, and on both sides of a platform.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/words/ReadingLevel.h"

namespace engine {
class SpriteRenderer;
class Text;
}

namespace shared {

class ReadingFace : public engine::Component {
public:
    // Of the shapes that it can show.
    static std::vector<int> ShapeIds(const engine::Owner& owner);

    void Settings(engine::SettingList& list) override;
    void Show(const ReadingBubbleInfo& info);

    engine::Ref<engine::Text> text;
    engine::Ref<engine::SpriteRenderer> shapeIcon;
};

}
