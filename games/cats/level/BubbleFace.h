// Shows a bubble's content: on the bubble itself, and in the cloud of a cat that wants it.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Text.h"

namespace cats {

struct CatsBubbleInfo;

class BubbleFace : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Show(const CatsBubbleInfo& info);

private:
    struct CatsShapeInfo {
        void Settings(engine::SettingList& list);

        int ShapeId = 0;
        engine::Sprite sprite;
        float angle = 0; // with the clock
    };

    engine::Ref<engine::SpriteRenderer> back, picture;
    engine::Ref<engine::Text> text;
    std::vector<CatsShapeInfo> shapes;
    std::vector<engine::Sprite> points; // one dot, two dots, …
    bool showsAnyColor = true;          // false: only if the colour is what matters, and else `plain`
    engine::Color plain;
};

}
