// A farm animal, in the pen or in the trailer: one body in its colour, under one of the shared heads.
#pragma once
#include "engine/scene/Object.h"

namespace tractor {

class Animal : public engine::Component {
public:
    void Become(const std::string& id);
    void Board();
    void EatFood() { PlayOnce("2_eat"); }

private:
    void PlayOnce(std::string_view animation);
};

}
