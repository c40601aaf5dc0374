// The loupe, the ear trumpet or the light. It lies over the screen, follows the finger, and shows how near a find is.
#pragma once
#include "engine/touch/Touch.h"
#include "games/seek/LevelData.h"

namespace engine {
class Figure;
}

namespace seek {

class SearchToolPanel;

class SearchTool : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { dock = object->Parent(); }
    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return true; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    // The intensity runs from 0, a screen away, to 1. The angle is that from the hideout to the tool.
    void ShowHint(float intensity, float angle);
    void ShowNothingLeft();
    void Squash();
    // Flies home; the rest of the press counts for nothing.
    void PutBack();

    SearchType Kind() const { return kind; }
    bool Held() const { return bool(finger); }
    engine::Object& Dock() const { return *dock; }
    // In pixels of the screen.
    engine::Vector SearchPoint() const { return searchPoint->WorldPosition(); }
    float LensRadius() const { return lensRadius * searchPoint->WorldScale().x; }
    float HintScale() const { return targetScale; }

    float triggerDistance = 0.05f; // in shares of the screen

private:
    void Follow(const engine::Touch& touch);
    void Deselect();
    void Beep(const std::string& id);

    SearchType kind = SearchType::None;
    engine::Ref<SearchToolPanel> panel;
    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> searchPoint, scaler, active; // `active` is shown while it is held
    engine::Ref<engine::Object> scaleBone, rotationBone;
    float selectedScale = 2, lensRadius = 0;
    float rotationOffset = 0, maxHintAngle = 180;
    std::string slowSound, fastSound;

    engine::Ref<engine::Object> dock;
    std::optional<int> finger, spentFinger;
    float targetScale = 0, targetRotation = 0;
    std::string beeping;
    engine::Tween flight, sizing, squashing;
};

}
