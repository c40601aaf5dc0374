// A cell of the grid: an arm carries its cover away to show the animal, and brings it back.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Sprite;
class TouchArea;
}

namespace memory {

class GameSettings;
struct AnimalData;

class MatchCell : public engine::Component {
public:
    engine::Event<MatchCell&> tapped;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    engine::Task<> setup(bool closed);
    void setBackground(engine::Object& spot) { cellBackground = spot; }
    void setAnimalData(const AnimalData& data);
    void setInteractable(bool on) { interactable = on; }
    void onTap();
    void setOpened(bool open);
    void setShaking(bool shake);
    engine::Task<> setMatched();
    void animateFailedMatch();
    // The animal is back on its spot and hops there.
    engine::Task<> Cheer(float delay);

    bool isMatch(const MatchCell& other) const;
    bool CanBeTapped() const { return interactable && !isOpen; }
    const engine::Sprite& Animal() const;
    engine::Object& Spot() const { return *cellBackground; }
    // Of its touch area, at scale 1.
    engine::Vector Size() const;

private:
    engine::Task<> Open();
    engine::Task<> Close();
    engine::Tween moveArmIn();
    void moveArmOut();
    engine::Vector getOutsidePosition() const;
    void rotateArm();

    engine::Ref<engine::Object> animal, stone, arm;
    engine::Ref<engine::TouchArea> explicitCollider;
    float ANIMAL_POPOUT_TIME = 1;
    int flyingOrder = 0;

    engine::Ref<GameSettings> settings;
    engine::Ref<engine::Object> cellBackground;
    engine::Tween shaking;
    bool isOpen = false, isShaking = false, interactable = true;
    bool initialOpen = true; // the first opening or closing is always shown
};

// On the cell's touch area. The press counts, not the release: small fingers slip.
class MatchCellMouseCollider : public engine::Component, public engine::Touchable {
public:
    bool Pressed(engine::Touch&) override;
};

}
