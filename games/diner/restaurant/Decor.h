// What moves in the restaurant without being played with: the counter's doors, seagulls, a sign on the floor.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace diner {

class CounterDoor : public engine::Component {
public:
    void Created() override { closedAt = object->position; }
    engine::Tween SetOpen(bool open);

private:
    engine::Vector closedAt;
    bool isOpen = false;
    engine::Tween sliding;
};

class Seagull : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Across the screen from the right, leaving its mark on the way.
    engine::Task<> FlyOver(engine::Vector table);

private:
    engine::Template<> poo;
    engine::Sprite landed;
};

class WetFloor : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    std::vector<engine::Sprite> sprites;
};

}
