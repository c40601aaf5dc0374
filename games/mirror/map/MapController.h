// The map: a gallery wall, with a lamp over the picture whose turn it is.
#pragma once
#include "engine/scene/Object.h"
#include "games/mirror/Records.h"

namespace shared {
class GridMap;
}

namespace mirror {

class ContentManager;
class LevelPoint;

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Startup(const ContentManager& content);
    void Show(int currentLevel);
    // The next tap on a level that is open, after the camera has flown into it.
    engine::Task<LevelPointCfg> Choose();
    bool IsLastLevel(int index) const { return index + 1 >= std::ssize(points); }

private:
    engine::Task<> UnlockShow(int index);
    bool IsOpen(int index) const;

    std::string mapConfigJson, icons; // a file, and the folder that has a picture for each location's key
    engine::Ref<shared::GridMap> strip;
    engine::Ref<engine::Object> light;
    engine::Template<LevelPoint> buttonPrototype;
    std::vector<engine::Template<>> decorations;

    std::vector<engine::Ref<LevelPoint>> points;
    engine::Task<> unlocking;
};

}
