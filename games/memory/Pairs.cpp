#include "games/memory/Pairs.h"
#include "kit/GameUtils.h"
#include <set>

using namespace engine;
using namespace kit::GameUtils;

namespace memory {

std::vector<AnimalData> generateLevelAnimals(const GameSettings& settings, const LevelSettings& level) {
    const auto backgrounds = ArrayRandomize(RandomOf(settings.backgrounds, settings.backgrounds2));
    const auto pairCount = std::size_t(level.amount / 2);
    const bool enough = pairCount <= std::set(settings.textures.begin(), settings.textures.end()).size();

    std::vector<std::string> pairs;
    std::map<std::string, std::size_t> backgroundIndex; // by animal, so that cells which match always look alike
    for (const std::string& name : level.animals) {
        if (pairs.size() == pairCount) break;
        backgroundIndex[name] = 2 * pairs.size();
        pairs.push_back(name);
    }
    while (pairs.size() < pairCount) {
        const std::string& name = Random(settings.textures);
        if (enough && backgroundIndex.contains(name)) continue;
        backgroundIndex[name] = pairs.size();
        pairs.push_back(name);
    }

    std::vector<AnimalData> cells;
    for (const std::string& name : pairs) {
        AnimalData animal{settings.animalByName(name)};
        if (!backgrounds.empty())
            animal.background = settings.backgroundByName(backgrounds[backgroundIndex[name] % backgrounds.size()]);
        cells.insert(cells.end(), 2, animal);
    }
    return ArrayRandomize(std::move(cells));
}

}
