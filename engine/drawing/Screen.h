// What the cameras and the overlay show: `Engine::Current().Get<Screen>()`. It makes pixels only when it is asked for them.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/Changes.h"
#include "engine/drawing/DrawList.h"

namespace engine {

class Renderer;
class RenderTexture;
class Surroundings;
class Texture;

class Screen : public System {
public:
    explicit Screen(Scope& scope);
    ~Screen() override;

    // In every frame, and whenever the list is asked for: after the objects are gathered, before they are placed.
    Event<> arranging;
    // Only when pixels are made, after arranging: the time to fill render textures that follow what is shown.
    Event<> rendering;
    // Set by a window: every frame is then drawn straight into it, and this is called.
    std::function<void()> show;

    // The running ones, in the order in which they draw.
    std::vector<Ref<Camera>> Cameras() const;
    // Of those that draw on the screen, and last the overlay's.
    std::vector<View> Views() const;
    // Arranged, placed and sorted as things stand now.
    const DrawList& List();

    // These draw things as they stand now.
    RenderTexture& Render();
    Pixels Capture();
    // With what lies round the screen in a taller window.
    Pixels CaptureWindow();
    Result<> Save(const std::filesystem::path& png) { return Capture().Save(png); }
    Color ColorAt(Vector screenPoint) { return Capture().At(screenPoint); }

    void Draw() override;
    // The next one is drawn whole, since the window has lost what it held.
    void ForgetFrame() { holdsFrame = false; }
    void FrameEnded() override;
    // Opens the graphics context, if no window has.
    Renderer& GetRenderer();

private:
    friend Camera;
    void Enlist(Camera& camera);
    void Gather();
    void Arrange();
    void Take(bool inAHurry);
    void FollowChanges();
    void DrawInto(const Texture& screen, const Box& part);
    RenderTexture& Canvas();
    void Surround(const Texture& window);

    std::vector<Ref<Camera>> cameras;
    DrawList list;
    std::uint64_t gatheredVersion = 0;
    bool isArranging = false;
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<RenderTexture> canvas;
    std::unique_ptr<Surroundings> surroundings;
    Changes changes;
    double slowOnesAreDue = 0;
    std::vector<Color> backgrounds;
    bool holdsFrame = false, wasBand = false; // whether what is drawn into still holds the frame before
};

}
