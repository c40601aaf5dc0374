/*
 * Builds the picture from a config, hatches fireflies and keeps count of what each part still
 * wants. A seat knows its part by index, and the seats of one part share its list of wants: Place
 * takes a colour off that list, and when it runs empty the part's lines light up and partLit is
 * raised. Build should come before Hatch, as it shuffles the home points that Hatch deals out in
 * order.
 */
#include "games/shared/fireflies/FireflyBoard.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace shared {

// Finds the first want that is met; an empty one is met by any colour.
static auto FindWanted(auto& wants, const std::string& colorName) {
    return std::ranges::find_if(wants, [&](const std::string& wanted) { return wanted.empty() || wanted == colorName; });
}

void FireflySlot::Settings(SettingList& list) {
    list("visuals", visuals)("petals", petals)("colorSprite", colorSprite);
}

void FireflyBoard::Settings(SettingList& list) {
    list("fly", flyTemplate)("slot", slotTemplate)("line", lineTemplate)("pair", pairTemplate);
    list("origin", origin)("flyOrigin", flyOrigin)("homePoints", homePoints);
    list("scale", scale)("connectionDistance", connectionDistance)("seatSpacing", seatSpacing);
}

Vector FireflyBoard::PlaceOf(Vector picturePoint) const {
    // Moves the origin to the middle and turns y up: at a scale of 0.075, the picture's corner
    // (100, 0) lands at (3.75, 3.75).
    return Vector{picturePoint.x - 50, 50 - picturePoint.y} * scale;
}

void FireflyBoard::Build(const ConstuctorConfig& config) {
    Shuffle(homePoints);
    for (const ConstuctorConfig::Slot& slot : config.Slots) {
        parts.push_back({slot, slot.Wants()});
        // Seats get an index and not a reference, because parts may move in memory as the list
        // grows.
        AddSeats(int(parts.size()) - 1);
    }
    for (const ConstuctorConfig::Line& line : config.Lines) {
        FireflyLine& made = origin->Add(lineTemplate);
        made.Configure(PlaceOf(line.Position1), PlaceOf(line.Position2));
        // All slots are in place by now. Slots that share an id share the line, and a line whose
        // id no slot has stays unlit.
        for (Part& part : parts)
            if (part.slot.Id == line.Id) part.lines.push_back(made);
    }
}

void FireflyBoard::AddSeats(int part) {
    const ConstuctorConfig::Slot& slot = parts[part].slot;
    const int seats = int(parts[part].wants.size());
    const Vector middle = PlaceOf(slot.Position);
    if (seats > 1) parts[part].pair = origin->Add(pairTemplate, middle);
    for (int i = 0; i < seats; ++i) {
        // Centres the row: two seats stand 0.525 to the left and right of the middle, a single one
        // stands on it.
        FireflySlot& seat = origin->Add(slotTemplate, middle + Vector{seatSpacing * (float(i) - float(seats - 1) / 2), 0});
        seat.part = part;
        seat.petals->color = LightOf(slot.Color);
        seat.colorSprite->color = GetColorFromString(slot.Color);
        freeSlots.push_back(seat);
    }
}

Firefly& FireflyBoard::Hatch(const std::string& colorName) {
    Firefly& fly = flyOrigin->Add(flyTemplate);
    // The count is taken before the firefly is added, so each gets a home of its own until the
    // points run out; later ones share at random.
    fly.Configure(colorName, flies.size() < homePoints.size() ? homePoints[flies.size()] : Random(homePoints));
    flies.push_back(fly);
    return fly;
}

Ref<FireflySlot> FireflyBoard::FreeSlotAt(Vector place, const std::string& colorName) const {
    if (const Ref<FireflySlot> wanting = Nearest(FreeSlotsFor(colorName), place, connectionDistance)) return wanting;
    // This may be a slot that refuses the colour, so ask Takes before calling Place.
    return Nearest(freeSlots, place, connectionDistance);
}

std::vector<Ref<FireflySlot>> FireflyBoard::FreeSlotsFor(const std::string& colorName) const {
    std::vector<Ref<FireflySlot>> taking = freeSlots;
    std::erase_if(taking, [&](const Ref<FireflySlot>& slot) { return !Takes(*slot, colorName); });
    return taking;
}

Ref<FireflySlot> FireflyBoard::NearestSlotFor(const Firefly& fly) const {
    constexpr float anyDistance = 1000;
    return Nearest(FreeSlotsFor(fly.ColorName()), fly.object->WorldPosition(), anyDistance);
}

bool FireflyBoard::Takes(const FireflySlot& slot, const std::string& colorName) const {
    // The wants are the part's, not the seat's: once red sits in a violet slot, its other seat
    // takes only blue.
    const std::vector<std::string>& wants = parts[slot.part].wants;
    return FindWanted(wants, colorName) != wants.end();
}

void FireflyBoard::Place(Firefly& fly, FireflySlot& slot) {
    std::erase(freeSlots, Ref(slot));
    slot.visuals->SetActive(false);
    fly.ConnectToSlot(slot.object->WorldPosition());

    Part& part = parts[slot.part];
    // The colour must be wanted here, since erasing at end() is undefined.
    part.wants.erase(FindWanted(part.wants, fly.ColorName()));
    if (!part.wants.empty()) return;
    if (part.pair) part.pair->SetActive(false);
    // A single slot may take any colour, so its lines shine in that of the firefly; a double one
    // shows its mixture.
    for (const Ref<FireflyLine>& line : part.lines)
        line->LightUp(part.slot.Type == SlotType::Dubble ? part.slot.Color : fly.ColorName());
    // Raised last, so that LitParts already counts this part when listeners ask. The firefly
    // itself may still be on its way.
    partLit.Raise();
}

void FireflyBoard::EndDrags() {
    for (const Ref<Firefly>& fly : flies)
        if (fly->State() == FlyState::Drag) fly->FlyHome();
}

void FireflyBoard::Update() {
    for (const Ref<Firefly>& fly : flies) {
        // Stays infinite if no other is Neutral, which gives the firefly its widest reach.
        float toNext = INFINITY;
        for (const Ref<Firefly>& other : flies)
            if (other != fly && other->State() == FlyState::Neutral)
                toNext = std::min(toNext, Distance(fly->object->WorldPosition(), other->object->WorldPosition()));
        fly->SetRoom(toNext);
    }
}

int FireflyBoard::LitParts() const {
    return int(std::ranges::count_if(parts, [](const Part& part) { return part.wants.empty(); }));
}

}
