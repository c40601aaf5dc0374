// The gallery: a wall of frames, one for each picture, from which the child picks the next.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/dots/Database.h"
#include "games/dots/UserProgress.h"

namespace engine {
class Figure;
}
namespace shared {
class LevelStrip;
}

namespace dots {

enum class CatalogSlotState { None, Completed, Opened, Locked };

class CatalogSlot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    CatalogSlotState State() const { return state; }
    // A locked one that opens shows that.
    void UpdateState(CatalogSlotState now);
    void Highlight();

    engine::Ref<engine::SpriteRenderer> image;

private:
    engine::Ref<engine::Figure> frame;
    engine::Template<> sparkles;
    float OpenedSlotShakePeriod = 2;

    CatalogSlotState state = CatalogSlotState::None;
    float sinceShake = 0;
};

// Slots are counted like the database's pictures.
class Catalog : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void SpawnSlots(const Database& database);
    // Without `opening`, only what is completed changes: the next frame is unlocked before the child's eyes later.
    void InitializeSlots(const UserProgress& progress, bool opening = true);
    void MoveTo(int index);
    CatalogSlot& Slot(int index) const { return *slots.at(index); }
    // Goes on when a slot that is not locked has answered a tap.
    engine::Task<int> Choose();

private:
    engine::Ref<shared::LevelStrip> strip;
    engine::Template<CatalogSlot> slotTemplate;
    float clickDuration = 0.4f;

    std::vector<std::string> names;
    std::vector<engine::Ref<CatalogSlot>> slots;
};

}
