// The farm: an animal is put into the trailer, then the tractor is painted. A level's last farm first celebrates.
#pragma once
#include "games/tractor/stations/Station.h"

namespace tractor {

class FarmMiniGame : public Station {
public:
    FarmMiniGame() : Station("Farm") {}
    void Settings(engine::SettingList& list) override;
    void Initialize(TractorProgressData& data) override;
    engine::Task<> Play() override;

private:
    engine::Task<> Celebrate();
    engine::Task<> ChooseAnimal();
    Tool& Offer(int index, int count);
    void Load(int index);
    engine::Task<> ChooseColor();

    bool finish = false;
    std::vector<std::string> animals; // in the order in which they are offered
    int minAnimals = 2, minBuckets = 3;
    float setAnimalDistance = 2.6f;
    engine::Template<Tool> animalTemplate;
    engine::Template<> bucketTemplate;

    std::vector<engine::Ref<Tool>> pen;
    bool loaded = false, painted = false;
};

}
