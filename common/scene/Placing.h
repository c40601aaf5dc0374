// Small operations on objects and places.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Camera;
}

namespace common {

// Keeps the world's rotation and scale, then puts the object at the position.
void SetParent(engine::Object& object, engine::Object& parent, engine::Vector position, bool isLocalPosition = false);
engine::Vector Clamp(engine::Vector position, const engine::Box& rect);
// Whether the object stands before the camera and inside its view; the very edge does not count.
bool InView(const engine::Ref<engine::Camera>& camera, const engine::Object& target);
// "Canvas|Panel|Button"
std::string GetHierarchy(engine::Ref<engine::Object> item);

// A copy of the origin's whole object beside it, at the parent's origin and at scale 1.
template <class T> T& Clone(T& origin, bool setActive = true) {
    T& copy = origin.object->Parent()->Add(engine::Template<T>{origin}, engine::Vector{});
    copy.object->z = 0;
    copy.object->scale = {1, 1};
    copy.object->zScale = 1;
    copy.object->SetActive(setActive);
    return copy;
}

void LogNotCloned(std::exception_ptr error);

// The same for pools' generators: a failure is a warning and gives none.
template <class T> engine::Ref<T> TryClone(engine::Ref<T> origin, bool setActive = true) {
    try {
        return Clone(*origin, setActive);
    } catch (const std::exception&) {
        LogNotCloned(std::current_exception());
        return nullptr;
    }
}

}
