// A neon sign: its picture is the lit tube, over a dark one. It stutters into life, and flickers now and then.
#pragma once
#include "engine/scene/Object.h"

namespace diner {

class Neon : public engine::Component {
public:
    void Created() override { Glow(0); }
    engine::Task<> TurnOn();

private:
    void Glow(float alpha);
};

}
