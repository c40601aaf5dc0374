// Shows the world from its object's place. In perspective its object needs a z before what it shows, such as -10.
#pragma once
#include "engine/drawing/View.h"

namespace engine {

class RenderTexture;

class Camera : public Component {
public:
    // The first that draws on the screen, of the newest scope that has one; those tagged "MainCamera" go before others.
    static Ref<Camera> Main();

    void Settings(SettingList& list) override;
    void Enabled() override;

    View GetView() const;
    float Aspect() const;
    // In pixels: the screen's, or its render texture's.
    Vector TargetSize() const;
    // See View.
    Vector ScreenToWorld(Vector point, float depth = 0) const { return GetView().ScreenToWorld(point, depth); }
    Vector WorldToScreen(Vector point, float depth = 0) const { return GetView().WorldToScreen(point, depth); }
    Vector ViewportToWorld(Vector point, float depth = 0) const { return GetView().ViewportToWorld(point, depth); }
    Vector WorldToViewport(Vector point, float depth = 0) const { return GetView().WorldToViewport(point, depth); }
    Box WorldBounds(float depth = 0) const { return GetView().WorldBounds(depth); }
    // Whether any of its bounds is in view.
    bool Sees(const Drawable& drawable) const;

    float size = 5;              // half the height that it sees, if orthographic
    float sharpestSize = 0;      // zoomed in beyond this size, it enlarges pictures in place of having them made finer
    float fieldOfView = 0;       // degrees from bottom to top; 0 is orthographic
    std::optional<float> aspect; // in place of the screen's; the picture is then stretched
    int order = 0;               // the greater draws later
    LayerMask layers;
    LayerMask touchLayers; // of those that it shows, the ones that can be touched through it
    bool clears = true;    // false draws over what earlier cameras drew
    Color background{0, 0, 0, 1};
    std::shared_ptr<RenderTexture> target; // in place of the screen
};

// Tells when its object's first drawable comes into the view of a camera, and when it leaves it.
class VisibilityWatcher : public Component {
public:
    Event<Camera&> becameVisible, becameInvisible;

    void LateUpdate() override;
    void Disabled() override { seenBy.clear(); }
    bool Visible() const { return !seenBy.empty(); }

private:
    std::vector<Ref<Camera>> seenBy;
};

}
