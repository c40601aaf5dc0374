// Bands along many points: a line that is given, and the trail that an object leaves.
#pragma once
#include "engine/drawing/Drawable.h"
#include <span>

namespace engine {

// How a band looks from its first point to its last.
struct Stroke {
    void Settings(SettingList& list);
    void Paint(Painter& painter, std::span<const Vector> points, const Placement& placement = {}, bool closed = false) const;

    float width = 0.1f;
    std::optional<float> endWidth;
    Color startColor, endColor;
    Sprite sprite;         // its left at the first point; without one the band is plain, with smooth edges
    float tileLength = 0;  // the sprite repeats after so many units; 0 stretches it
    bool roundEnds = true; // of a plain band
};

class LineRenderer : public Drawable {
public:
    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override;
    Box Bounds() const override;

    std::vector<Vector> points;
    bool inWorld = false; // otherwise they are the object's own
    bool closed = false;
    Stroke stroke;
};

// Its stroke starts at the object and ends where that was some time ago.
class TrailRenderer : public Drawable {
public:
    void Settings(SettingList& list) override;
    void LateUpdate() override;
    void Disabled() override { Clear(); }
    void Draw(Painter& painter) const override;
    Box Bounds() const override;

    // After a jump that is to leave no trace.
    void Clear();
    // In the world, the newest first.
    const std::vector<Vector>& Points() const { return points; }

    float seconds = 0.5f;
    float step = 0.1f; // the least distance between two points
    bool emitting = true;
    Stroke stroke;

private:
    void Follow(double now);
    void Shorten(double oldest);

    std::vector<Vector> points;
    std::vector<double> times;
};

}
