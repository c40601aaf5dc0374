// Covers the whole screen between two scenes: a circle that closes on a point, a plain fade, or both.
// It needs no camera and no picture: `"Iris": { "closed": true }` on an object of its own. While it covers, it takes all touches,
// and what a game's iris uncovers takes clicks as TouchLock::Settle tells.
#pragma once
#include "engine/drawing/Drawable.h"

namespace common {

NAMED_ENUM(IrisLook, Circle, Fade, Both);

class Iris : public engine::Drawable {
public:
    Iris();

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Draw(engine::Painter& painter) const override;
    bool TakesTouches() const override { return closed; }
    engine::Box Bounds() const override;

    // Round a point of the world, as the main camera sees it now, or else round the screen's middle.
    // A new call takes over from where the last one has come to; co_await of the last one then gives false.
    engine::Task<> Close(std::optional<engine::Vector> centre = {});
    engine::Task<> Open(std::optional<engine::Vector> centre = {});
    // At once.
    void SetClosed(bool value);
    // From the call of Close on, until that of Open.
    bool Closed() const { return closed; }
    bool HidesAll() const { return cover >= 1; }

    IrisLook look = IrisLook::Circle;
    float closeTime = 0.4f, openTime = 0.4f;
    engine::Ease ease = engine::Ease::OutQuad;

private:
    void SettleIn(float seconds);
    engine::Task<> Move(bool close, float seconds, std::optional<engine::Vector> centre);

    bool closed = false;
    float cover = 0;                   // from 0, open, to 1
    engine::Vector middle{0.5f, 0.5f}; // in shares of the screen
    engine::Tween moving;
};

}
