// Small behaviours of what stands round the tiles.
#pragma once
#include "app/catalog/scrolling/CatalogScrollRect.h"
#include "common/scene/Aspects.h"
#include "engine/canvas/Image.h"

namespace app::catalog {

// The picture that the image on its object shows in winter.
class WinterLook : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void PutOn();

private:
    engine::Sprite sprite;
    std::optional<engine::Color> color;
};

// A layer that moves by a share of the way that a point has come, and so seems far away or near.
class ParallaxController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Shows it at this height, and counts the way from now.
    void Startup(float yPos);

private:
    engine::Ref<engine::Object> targetPoint;
    float horizontalCoefficient = 0, verticalCoefficient = 0;
    bool freezeX = false, freezeY = false;
    // It comes no further to that side of the point than it stood at first.
    bool startXMin = false, startXMax = false, startYMin = false, startYMax = false;

    std::optional<engine::Vector> startPosition;
    engine::Vector startOffset;
};

// On the strip. It pales if it is sent far again and again, or its bright and dark tiles would be flashing light.
class RushFade : public engine::Opacity, public engine::TouchFilter {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;
    bool CanBeTouched() const override { return alpha > 0.5f; } // no game opens that can't be seen

private:
    engine::Ref<CatalogScrollRect> scroll;
    float last = 0, rush = 0; // where it was, and which way it was sent
    float speed = 0;          // in screens a second
    float sent = 0;           // how often of late
    bool driven = false;
};

// Moves a tiled image sideways for ever, by itself and along with the strip: waves, clouds, far hills.
class Drift : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

private:
    engine::Ref<engine::Rect> strip;
    float share = 0; // of the strip's way
    float speed = 0; // units a second

    double way = 0;
    float last = 0;
};

class SimpleRotation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override { object->rotation = std::fmod(object->rotation + degreesPerSecond * FrameTime(), 360.f); }

private:
    float degreesPerSecond = 0;
};

// Gives an element its place for the shape of the screen.
class UIElementPositionController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Ref<engine::Rect> _element;
    std::vector<common::RectData> _rectDatas;
};

// On a narrow screen, moves its targets aside.
class GravikScaler : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    std::vector<engine::Ref<engine::Object>> _targets;
};

// The mushroom at the strip's end.
class MushroomController : public engine::Component {
public:
    void Started() override { object->position.x = 130; }
};

}
