// Draws the part of a track that is in view: rocks, the trestle before them, and the rails on top.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Sprite.h"
#include "games/alphabet/minecart/Track.h"

namespace alphabet {

// Sleepers and rail along any line; the rail's upper edge lies on it.
void PaintRails(engine::Painter& painter, const std::vector<engine::Vector>& line);

class TrackView : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override { return camera->WorldBounds(); }

    // With level rails beyond both ends.
    void Show(const Track& track);

    std::vector<engine::Sprite> pillars; // stand below the rails, in turn
    engine::Color beams;                 // of the trestle

private:
    std::vector<PathSegment> segments;
    engine::Ref<engine::Camera> camera;
};

}
