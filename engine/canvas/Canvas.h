// The top of a tree of rectangles. Sprites, figures, particles and colliders may stand among them. Disabled, it hides them all.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/drawing/Drawable.h"

namespace engine {

class Camera;

// Screen lies over all cameras. Camera fills a camera's view at the object's depth. World is placed like any object.
NAMED_ENUM(CanvasMode, Screen, Camera, World);
// How the reference size meets the screen: all of it is seen, it covers the screen, one side is exact, or halfway between both.
NAMED_ENUM(CanvasMatch, Fit, Cover, Width, Height, Halfway);

class Canvas final : public Component {
public:
    CanvasMode mode = CanvasMode::Screen;
    Ref<Camera> camera; // none: the main one
    Vector reference{1280, 720};
    CanvasMatch match = CanvasMatch::Fit;
    bool turnsWithScreen = false; // the reference's longer side lies along the screen's
    SortingLayer sortingLayer;
    int order = 0;
    bool grouped = true; // false, off the overlay: its parts are sorted one by one among all else in the world

    void Settings(SettingList& list) override;
    void Created() override { Fit(); }
    void Disabled() override { Fit(); }

    // Takes the place and size that its mode asks for. Arranging does this.
    void Fit();

private:
    float PixelsPerUnit(Vector screen) const;
    void Cover(Vector centre, Vector size, float degrees);

    Ref<Rect> rect;
    Ref<Group> group;
};

}
