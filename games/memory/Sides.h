// What lies beside the cards: the mascot, who watches, and the animals that were found.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace memory {

class Sides : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Both round the middle. All that is there moves along.
    void LayOut(engine::Vector cards, engine::Vector view);
    void Empty() { animals.clear(); }
    // A found animal flies to its place, and stays there.
    engine::Task<> TakeIn(engine::Object& animal, float seconds);
    void Rejoice();

private:
    engine::Vector PlaceOf(std::size_t animal) const;

    engine::Ref<engine::Figure> mascot;
    std::vector<engine::Ref<engine::Object>> animals;
    engine::Vector corner; // the lower right one
    float animalSize = 1;
    int columns = 1;
};

}
