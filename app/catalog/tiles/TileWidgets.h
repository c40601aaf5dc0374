// The small parts of a tile.
#pragma once
#include "engine/canvas/Image.h"

namespace engine {
class Label;
class Panel;
}

namespace app::catalog {

// Fills its rectangle with the middle of its sprite, so that one picture serves big and small tiles. Without one it is not seen.
class TilePicture : public engine::Image {
public:
    void Draw(engine::Painter& painter) const override;
    float Wanted(engine::Axis) override { return 0; }
};

class DownloadBar : public engine::Component {
public:
    static constexpr float ANIM_DELTA_DURATION = 0.7f;

    void Settings(engine::SettingList& list) override;
    void Reset();
    // From 0 to 1.
    void SetValue(float progress);
    void EnableBar(bool enabled) { _barImage->shown = enabled; }

private:
    engine::Ref<engine::Image> _barImage;
    engine::Tween _tween;
};

enum class ShadingState { Enabled, Disabled, Blinking };

// Darkens a tile whose game cannot start yet.
class Shading : public engine::Component {
public:
    static constexpr float ALPHA_START = 0.47f, ALPHA_END = 0.24f, BLINK_DURATION = 0.7f;

    void Settings(engine::SettingList& list) override;
    void SetState(ShadingState state);

private:
    engine::Ref<engine::Drawable> _shading;
    ShadingState _state = ShadingState::Disabled;
    engine::Tween _tween;
};

// A coloured chip with a word. Tiles show none today.
class TagView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Setup(const std::string& label, const std::string& color);

private:
    engine::Ref<engine::Panel> _tagBackground;
    engine::Ref<engine::Label> _labelView;
};

}
