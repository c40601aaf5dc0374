// Shows one contour of a picture: its lines, and the crayon that fills it when it is closed.
#pragma once
#include "engine/drawing/Line.h"
#include "engine/drawing/Mesh.h"
#include "games/dots/Database.h"

namespace dots {

// Covers the outline. The texture spans a rectangle of this size round 0,0.
engine::Mesh FillingOf(const std::vector<engine::Vector>& outline, engine::Vector textureSize);

class FigurePart : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Build(const std::vector<engine::Vector>& outline, const FigurePartParams& crayon);
    // The one line that follows the finger.
    void Stretch(engine::Vector from, engine::Vector finger) { line->points = {from, finger}; }
    void LetGo() { line->points.clear(); }
    void Join(engine::Vector from, engine::Vector to);
    engine::Tween Fill() { return filling->FadeTo(1, fadeShowDuration); }

private:
    engine::Ref<engine::LineRenderer> line;
    engine::Ref<engine::MeshRenderer> filling;
    float fadeShowDuration = 0.8f;
};

}
