#include "games/tractor/Progress.h"

using namespace engine;

namespace tractor {

void TutorialFlags::Describe(JsonMembers& members) {
    for (auto& [station, flag] : flags) members(station, flag);
}

bool& TutorialFlags::operator[](std::string_view station) {
    for (auto& [name, flag] : flags)
        if (name == station) return flag;
    throw std::out_of_range("no tutorial " + std::string(station));
}

void TractorProgressData::Describe(JsonMembers& members) {
    members("LastLevelId", LastLevelId);
    members("StartTutorial", StartTutorial);
    members("Tutorials", Tutorials);
}

}
