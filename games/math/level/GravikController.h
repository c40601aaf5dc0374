// The mascot beside the frame, who has a word or a nod for every answer.
#pragma once
#include "engine/scene/Object.h"

namespace math {

class GravikController : public engine::Component {
public:
    void SetNegativeReaction();
    void SetPositiveReaction() { React("Track-yes"); }
    void SetHintReaction() { React("Track-hint"); }
    void StartCelebrate();

private:
    void React(const char* animation);
};

}
