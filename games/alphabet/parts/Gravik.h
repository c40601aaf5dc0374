// The mascot on a stage: it walks, jumps and cheers, with its sounds. Places are seen from its parent.
#pragma once
#include "engine/figures/Figure.h"

namespace alphabet {

class Gravik : public engine::Component {
public:
    engine::Task<> WalkTo(engine::Vector to, float seconds);
    // It lands after 1.2 seconds.
    engine::Task<> JumpTo(engine::Vector to, float height);
    void Cheer();
    // Once, and then it waits again.
    void Gesture(std::string_view animation);

    engine::Figure& Figure() const { return object->Get<engine::Figure>(); }
    void Created() override;

private:
    // While it waits it is never still for long.
    engine::Task<> Fidget();

    engine::Tween moving;
};

}
