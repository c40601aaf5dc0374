#include "games/dots/FigurePart.h"
#include "common/scene/Placing.h"
#include "engine/physics/Shape.h"

using namespace engine;

namespace dots {

Mesh FillingOf(const std::vector<Vector>& outline, Vector textureSize) {
    Mesh mesh;
    for (const Piece& piece : ConvexPieces(outline)) {
        const int first = int(mesh.corners.size());
        for (const Vector at : piece.points)
            mesh.corners.push_back({at, common::Clamp(at / textureSize + Vector::Both(0.5f), wholePicture), {}});
        for (int last = first + 2; last < int(mesh.corners.size()); ++last)
            mesh.triangles.insert(mesh.triangles.end(), {first, last - 1, last});
    }
    return mesh;
}

void FigurePart::Settings(SettingList& list) {
    list("line", line)("filling", filling)("fadeShowDuration", fadeShowDuration);
}

void FigurePart::Build(const std::vector<Vector>& outline, const FigurePartParams& crayon) {
    line->color = crayon.LineColor;
    filling->color = crayon.FillingColor.WithAlpha(0);
    filling->mesh = FillingOf(outline, filling->sprite.Size());
}

void FigurePart::Join(Vector from, Vector to) {
    Stretch(from, to);
    common::Clone(*line);
    LetGo();
}

}
