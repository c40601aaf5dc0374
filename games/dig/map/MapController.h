// The map: a row of sandcastles, and the dragon above the one whose turn it is.
#pragma once
#include "engine/scene/Object.h"

namespace shared {
struct CellGrid;
class GridMap;
struct StarProgress;
}

namespace dig {

class LevelPoint;

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Startup(const shared::CellGrid& grid);
    void Show(const shared::StarProgress& progress);
    // The next tap on a level that is open.
    engine::Task<int> Choose();

    bool IsLastLevel(int index) const { return index + 1 >= std::ssize(points); }
    bool HasPreview(int index) const;
    engine::Vector PlaceOf(int index) const;

private:
    bool IsOpen(int index) const;
    void OnTap(int index);

    engine::Ref<shared::GridMap> strip;
    engine::Ref<engine::Object> dragonDecoration;
    engine::Template<LevelPoint> buttonPrototype;
    std::vector<engine::Template<>> decorations;
    std::vector<std::string> decorationSkins;
    std::vector<engine::Ref<LevelPoint>> points;
};

}
