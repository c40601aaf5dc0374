// A picture on the screen, to be painted or as its copy on the map: lines, the colours under them, a face, and its dance.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/painting/picture/Drawing.h"
#include "games/painting/picture/EyesController.h"
#include "games/painting/picture/ImageDescription.h"

namespace engine {
class ParticleSystem;
}

namespace painting {

class ImageObject : public engine::Component {
public:
    struct Contour {
        int part = 0;
        ContourDescription description;
        const ContourArt* art = nullptr;
        engine::Ref<engine::SpriteRenderer> target, lines; // whoever uses the picture gives `target` its sprite
    };

    void Settings(engine::SettingList& list) override;
    void Update() override;
    void Init(const std::string& imageName);

    const std::string& Name() const { return name; }
    const std::vector<PartDescription>& Parts() const { return description.Parts; }
    // Of all parts, in their order.
    const std::vector<Contour>& Contours() const { return contours; }
    engine::Box BoundsOf(int part) const;
    EyesController& Eyes() const { return *eyes; }
    engine::Box EyesArea() const {
        return engine::Box::Around(face->object->position, face->object->scale * engine::Vector{2, 0.9f});
    }

    // That part, or all, in full; the others pale.
    void ShowOnly(std::optional<int> part, float seconds);
    void PlayPartComplete(int part);
    // Its dance, and its own show if it has one.
    void PlayComplete();
    void Dance(float speed);
    void StandStill();

private:
    void AddContour(int part, const ContourDescription& contour);
    void Pose(float strength);

    engine::Ref<engine::Object> body;
    engine::Ref<engine::SpriteRenderer> backdrop, details;
    engine::Ref<engine::Figure> face;
    engine::Ref<EyesController> eyes;
    engine::Template<engine::ParticleSystem> sparkles; // none: a part is completed without effect
    float sparklesScale = 0.65f, hiddenAlpha = 0.25f;

    std::string name;
    ImageDescription description;
    std::shared_ptr<const Drawing> drawing;
    std::vector<Contour> contours;
    std::optional<double> aliveFor; // seconds of its dance
};

}
