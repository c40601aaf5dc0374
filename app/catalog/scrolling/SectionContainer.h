// One section of the strip. Its body swells while it is the current one; the room for that is kept free, so nothing else moves.
#pragma once
#include "engine/canvas/Rect.h"

namespace app::catalog {

class SectionContainer : public engine::Component, public engine::Content {
public:
    void Settings(engine::SettingList& list) override;
    float Wanted(engine::Axis axis) override;

    engine::Object& Body() const { return *_body->object; }
    // Of the body at rest, from the strip's left end.
    float Left() const;
    float Width() const { return _body->Size().x; }

    // A bank in the sea, for tiles to stand on.
    void ShowGround() { _ground->SetActive(true); }
    void SetSelected(bool value);
    // It stays large, whichever section is the current one.
    void Highlight();

    std::string SectionName;
    int Index = 0;
    bool Reverse = false; // its stacks stand from right to left

private:
    engine::Ref<engine::Rect> _body;
    engine::Ref<engine::Object> _ground;
    float _scaleFactor = 1.1f, _duration = 1;
    float _margin = 0; // on either side, for the ground

    bool _selected = false, highlighted = false;
    engine::Tween _tween;
};

}
