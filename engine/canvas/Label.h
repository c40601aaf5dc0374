// A text in a rectangle, which layouts can ask for its size.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/text/Text.h"
#include "engine/touch/Touch.h"

namespace engine {

class Label : public Text, public Content, public Touchable {
public:
    Label();

    // With the id of a <link>. Links take touches while anybody listens here.
    Event<const std::string&> linkClicked;

    Edges padding;
    bool takesTouches = false;

    void Settings(SettingList& list) override;
    void Created() override { rect = Rect::Of(*object); }
    Box TextBox() const override { return rect ? padding.Inside(rect->Area()) : Box{}; }
    float Wanted(Axis axis) override;

    bool TakesTouches() const override { return takesTouches || linkClicked.HasSubscribers(); }
    bool Contains(Vector at) const override;
    bool Pressed(Touch& touch) override;
    void Clicked(Touch& touch) override;

private:
    struct Measured {
        std::string text;
        TextStyle style;
        float width = -1;
        Vector size;
    };

    Ref<Rect> rect;
    Measured measured[2]; // for each axis; measuring is dear, and asked for in every frame
};

}
