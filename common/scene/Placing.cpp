#include "common/scene/Placing.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "engine/drawing/Camera.h"

using namespace engine;

namespace common {

void SetParent(Object& object, Object& parent, Vector position, bool isLocalPosition) {
    object.SetParent(parent);
    if (isLocalPosition) object.position = position;
    else object.SetWorldPosition(position);
}

Vector Clamp(Vector position, const Box& rect) {
    return {std::max(rect.min.x, std::min(position.x, rect.max.x)), std::max(rect.min.y, std::min(position.y, rect.max.y))};
}

bool InView(const Ref<Camera>& camera, const Object& target) {
    if (!camera) return false;
    const View view = camera->GetView();
    const float depth = target.World().z;
    const Vector at = view.WorldToViewport(target.WorldPosition(), depth);
    return depth > view.z && at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1;
}

std::string GetHierarchy(Ref<Object> item) {
    if (!item) return "unknown_Hierarchy. exception: the object is gone";
    std::string names = item->name;
    const Object* scene = &item->Scene();
    for (const Object* at = item.Get(); at != scene && at->Parent() && at->Parent() != scene;) {
        at = at->Parent();
        names = at->name + "|" + names;
    }
    return names;
}

void LogNotCloned(std::exception_ptr error) {
    const Exception failure = Exception::From(error);
    LogWarning("[Extensions.Clone] " + failure.ToString() + " message " + failure.Message());
}

}
