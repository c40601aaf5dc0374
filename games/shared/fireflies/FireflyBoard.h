// A picture of slots and lines, and the fireflies that are to light it.
#pragma once
#include "games/shared/fireflies/ConstuctorConfig.h"
#include "games/shared/fireflies/Firefly.h"
#include "games/shared/fireflies/FireflyLine.h"

namespace engine {
class SpriteRenderer;
}

namespace shared {

// The seat of one firefly. A slot of a mixed colour has two.
class FireflySlot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

private:
    friend class FireflyBoard;
    engine::Ref<engine::Object> visuals;
    engine::Ref<engine::SpriteRenderer> petals, colorSprite;
    int part = 0; // of the board
};

class FireflyBoard : public engine::Component {
public:
    // One slot of the file has all its fireflies.
    engine::Event<> partLit;

    void Settings(engine::SettingList& list) override;
    void Update() override;

    void Build(const ConstuctorConfig& config);
    // It waits where it was made, until it is sent home.
    Firefly& Hatch(const std::string& colorName);

    // The nearest that the colour fits, within a small finger's reach; else the nearest of all.
    engine::Ref<FireflySlot> FreeSlotAt(engine::Vector place, const std::string& colorName) const;
    std::vector<engine::Ref<FireflySlot>> FreeSlotsFor(const std::string& colorName) const;
    // Where a hint leads it: the nearest that takes it, however far.
    engine::Ref<FireflySlot> NearestSlotFor(const Firefly& fly) const;
    bool Takes(const FireflySlot& slot, const std::string& colorName) const;
    // Of a slot that takes it.
    void Place(Firefly& fly, FireflySlot& slot);
    // Whoever is held is let go.
    void EndDrags();

    int LitParts() const;
    int UnlitParts() const { return int(parts.size()) - LitParts(); }
    const std::vector<engine::Ref<Firefly>>& Flies() const { return flies; }
    std::vector<engine::Ref<FireflyLine>> Lines() const { return origin->FindAllBelow<FireflyLine>(); }

    engine::Ref<engine::Object> origin; // the picture's middle, and the parent of its slots and lines

private:
    struct Part {
        ConstuctorConfig::Slot slot;
        std::vector<std::string> wants; // still
        std::vector<engine::Ref<FireflyLine>> lines;
        engine::Ref<engine::Object> pair; // of a mixed colour
    };

    engine::Vector PlaceOf(engine::Vector picturePoint) const;
    void AddSeats(int part);

    engine::Template<Firefly> flyTemplate;
    engine::Template<FireflySlot> slotTemplate;
    engine::Template<FireflyLine> lineTemplate;
    engine::Template<> pairTemplate; // lies behind the two seats of a mixed colour, until both are taken
    engine::Ref<engine::Object> flyOrigin;
    std::vector<engine::Vector> homePoints; // in the world
    float scale = 0.075f;                   // the world's units for one of the picture
    float connectionDistance = 0.85f;
    float seatSpacing = 1.05f;

    std::vector<Part> parts;
    std::vector<engine::Ref<FireflySlot>> freeSlots;
    std::vector<engine::Ref<Firefly>> flies;
};

}
