#include "engine/Components.h"
#include "engine/Settings.h"

using namespace engine;

namespace gallery {

// Swings its object to and fro round where it stands, and turns it.
class Sway : public Component {
public:
    void Settings(SettingList& list) override {
        list("by", by);
        list("seconds", seconds);
        list("phase", phase);
        list("spin", spin);
    }
    void Created() override { middle = object->position; }
    void Update() override {
        age += FrameTime();
        const Vector turns = Vector::Both(age) / seconds + phase;
        object->position = middle + by * Vector{std::sin(turns.x * 2 * pi), std::sin(turns.y * 2 * pi)};
        object->rotation += spin * FrameTime();
    }

private:
    Vector by, seconds{4, 4}, phase;
    float spin = 0;

    Vector middle;
    float age = 0;
};

void AddDrawingExhibits(Components& components) {
    components.Add<Sway>();
}

}
