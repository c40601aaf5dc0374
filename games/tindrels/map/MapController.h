// The town, with the broken devices of a stage on it.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/Touch.h"
#include "games/tindrels/Records.h"

namespace common {
class IdleTimer;
}
namespace shared {
class CameraPan;
class Hand;
}

namespace tindrels {

// A place for a device. Its object is named by the number of its slot.
class MapItemView : public engine::Component, public engine::Touchable {
public:
    engine::Event<> tapped;

    void Settings(engine::SettingList& list) override;
    void Released(engine::Touch& touch) override;

    // Silently if it is at once.
    engine::Task<> Show(MapObjectConfig shown, float delay);
    // It stands there without its trouble for a moment, and goes.
    engine::Task<> ShowRepaired(MapObjectConfig shown);
    void Clear();

    std::optional<MapObjectConfig> device; // while it is broken

private:
    void Dress(const MapObjectConfig& shown, bool broken);

    engine::Ref<engine::Object> icon, trouble;
    engine::Ref<engine::SpriteRenderer> picture;
    engine::Template<> sparkles;
};

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Says whether there is anything to play. `repaired` is the level that the child has just won.
    bool Initialize(const std::vector<MapObjectConfig>& devices, const PlayerProgressData& progress, std::optional<int> repaired);
    // Taps count only while somebody waits for this.
    engine::Task<MapObjectConfig> Choose();
    // The bare town.
    void Clear();

private:
    void Pick(MapItemView& item);
    engine::Task<> Welcome(engine::Ref<MapItemView> first, bool afterWin, bool taught);
    engine::Task<> PointAtDevice();
    void StopHints();

    engine::Ref<shared::CameraPan> pan;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    float glowUpDelay = 0.5f; // from one device to the next

    std::vector<engine::Ref<MapItemView>> items;
    std::optional<engine::Completion<MapObjectConfig>> choice;
    bool greeted = false, spokeAtLastReturn = false;
};

}
