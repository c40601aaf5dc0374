// One value of an object or a component over the time of a clip.
#pragma once
#include <memory>
#include <string_view>

namespace engine {

class Node;
class Object;

class Track {
public:
    // `target` is "Arm/Hand:rotation" or "SpriteRenderer.color.a", seen from `top`. None, and a fault, if there is no such thing.
    static std::unique_ptr<Track> Read(Object& top, std::string_view target, const Node& keys);
    virtual ~Track() = default;

    // The time of its last key.
    virtual float Length() const = 0;
    // Notes the present value, for fading from it.
    virtual void Begin() = 0;
    // Weight 0 shows the noted value, 1 the track's own.
    virtual void Show(float time, float weight) = 0;
};

}
