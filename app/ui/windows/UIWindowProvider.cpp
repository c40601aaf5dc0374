/*
 * Turns a window type and an orientation into a template name, and the template into a window.
 * GetWindow asks ResolveWindowPath for the name, announces the orientation and then loads and adds
 * the template. Derived providers supply further names by overriding ResolveWindowPath.
 */
#include "app/ui/windows/UIWindowProvider.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Scope.h"

using namespace engine;
using namespace common;

namespace app {

Ref<UIWindowBase> UIWindowProvider::GetWindow(const std::type_info& type, const UIOrientation& orientation) {
    const std::string name = ResolveWindowPath(type, orientation.IsHorizontal(), orientation == UIOrientation::Vertical);
    DebugTarv::Log(DebugTag::UI, Format("{0}: lookup result for window {1}, orientation: {2} = {3}", NameOf(Type().info),
                                        NameOf(type), orientation, name));
    // Returns before the orientation is announced, so asking in vain does not turn the device.
    if (name.empty()) return nullptr;
    // Comes before the window is made, so that the manager and its presenters already have the
    // orientation when it is laid out.
    if (RequireOrientation) RequireOrientation(orientation);
    const Ref<UIWindowBase> window = InstantiateWindowFromResources(name);
    // One layout for both ways keeps its size when the device turns under it.
    if (window && ResolveWindowPath(type, !orientation.IsHorizontal(), orientation.IsHorizontal()) == name)
        window->object->GetOrAdd<Canvas>().turnsWithScreen = true;
    return window;
}

std::string UIWindowProvider::ResolveWindowPath(const std::type_info& type, bool, bool) {
    // The disabler has one template for both orientations; an empty name means unknown.
    return type == typeid(InteractionDisabler) ? "interactionDisabler" : "";
}

Ref<UIWindowBase> UIWindowProvider::InstantiateWindowFromResources(const std::string& windowName) {
    const std::string path = "Windows/" + windowName;
    DebugTarv::Log(DebugTag::UI, Format("{0}: InstantiateWindowFromResources: {1}", NameOf(Type().info), path));
    const auto layout = GetScope().LoadTemplate<UIWindowBase>(path);
    if (!layout) return nullptr;
    UIWindowBase& window = object->Add(layout);
    // The window bears its template's name, by which it can later be closed.
    window.SetName(windowName);
    return window;
}

}
