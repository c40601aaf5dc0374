#include "games/memory/Sides.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace memory {

static constexpr Vector mascotSize{3, 3.9f};
static constexpr float pictureSize = 2; // of an animal's head at scale 1

void Sides::Settings(SettingList& list) {
    list("mascot", mascot);
}

void Sides::LayOut(Vector cards, Vector view) {
    const float beside = (view.x - cards.x) / 2, below = (view.y - cards.y) / 2;
    const float scale = std::clamp(std::max(beside / mascotSize.x, below / mascotSize.y), 0.4f, 0.85f);
    mascot->object->scale = Vector::Both(scale);
    mascot->object->position = view / -2 + Vector{mascotSize.x / 2 + 0.35f, 0.2f} * Vector{scale, 1};

    corner = {view.x / 2 - 0.15f, view.y / -2 + 0.15f};
    const bool lowStrip = below > beside;
    animalSize = lowStrip ? std::min(below, 1.3f) : std::clamp(beside / 2, 0.8f, 1.3f);
    columns = std::max(1, int((lowStrip ? view.x / 2 : beside) / animalSize));
    for (std::size_t i = 0; i < animals.size(); ++i) {
        if (!animals[i]) continue;
        animals[i]->StopTweens();
        animals[i]->position = PlaceOf(i);
        animals[i]->scale = Vector::Both(animalSize / pictureSize);
    }
}

Vector Sides::PlaceOf(std::size_t animal) const {
    const auto column = float(animal % columns), row = float(animal / columns);
    return corner + Vector{-column - 0.5f, row * 0.9f + 0.5f} * animalSize;
}

Task<> Sides::TakeIn(Object& animal, float seconds) {
    animals.push_back(animal);
    animal.DestroyChildren(); // the rays behind it
    animal.ScaleTo(Vector::Both(animalSize / pictureSize), seconds, Ease::InOutQuad);
    return AsTask(*this, animal.JumpTo(PlaceOf(animals.size() - 1), 1, seconds));
}

void Sides::Rejoice() {
    mascot->PlayThenLoop("joy", "idle");
    for (std::size_t i = 0; i < animals.size(); ++i)
        if (animals[i]) animals[i]->PunchPosition({0, 0.4f}, 0.8f, 1.5f);
}

}
