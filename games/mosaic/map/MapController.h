// The strip of levels. It keeps no progress of its own.
#pragma once
#include "games/mosaic/Database.h"
#include "games/mosaic/map/MapSlot.h"

namespace shared {
class LevelStrip;
}

namespace mosaic {

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override { FitContent(); }

    // `seen` is what States gave when the child left the map; empty at first.
    void SpawnSlots(const Names& figures, const std::vector<SlotState>& seen);
    void Show(const std::vector<SlotState>& states);
    std::vector<SlotState> States() const;
    void Shine(const std::string& figure);
    void MoveTo(int slot);

    // A slot that is open or completed.
    engine::Task<int> Choose();
    engine::Tween PlayClick(int slot) { return slots[slot]->PlayClick(); }

private:
    void FitContent();

    engine::Ref<shared::LevelStrip> strip;
    engine::Template<MapSlot> slotTemplate;
    float minAspectScale = 0.9f, maxAspectScale = 0.95f; // of the content, on a narrow and on a wide screen
    std::vector<engine::Ref<MapSlot>> slots;
};

}
