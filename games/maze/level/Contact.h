// Something that acts when the swimmer comes near it. The swimmer asks at every step, also while it rests.
#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Settings.h"

namespace maze {

class PlayerCharacter;

class Contact : public engine::Component {
public:
    void Settings(engine::SettingList& list) override { list("reach", reach); }

    bool Reaches(engine::Vector swimmer) const { return touchable && Distance(object->position, swimmer) < reach; }
    virtual void Meet(PlayerCharacter& player) = 0;

    float reach = 0.75f; // between the two middles
    bool touchable = true;
};

}
