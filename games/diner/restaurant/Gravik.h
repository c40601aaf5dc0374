// The mascot behind the counter, who eats whatever it is given.
#pragma once
#include "engine/scene/Object.h"

namespace diner {

class Gravik : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    bool Reaches(engine::Vector worldPoint) const { return area.Contains(object->ToLocal(worldPoint)); }
    engine::Task<> Eat(engine::Ref<engine::Object> dish);
    // Opens the restaurant.
    void Launch();

private:
    engine::Box area;
    engine::Vector pathEat1, pathEat2; // before its nose, and its mouth
};

}
