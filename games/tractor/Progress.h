// What the host keeps for the tractor: the level, and which stations still explain themselves.
#pragma once
#include "kit/GameProgress.h"

namespace tractor {

// A flag that a stored record lacks stays true.
class TutorialFlags {
public:
    void Describe(engine::JsonMembers& members);
    bool& operator[](std::string_view station);

private:
    std::vector<std::pair<std::string, bool>> flags{{"Farm", true},   {"Washer", true}, {"Fuel", true},
                                                    {"Runner", true}, {"Color", true},  {"Wheels", true}};
};

struct TractorProgressData {
    void Describe(engine::JsonMembers& members);

    int LastLevelId = 0; // the number of finished levels
    bool StartTutorial = false;
    TutorialFlags Tutorials;
};

using TractorProgress = kit::GameProgress<TractorProgressData>;

}
