/*
 * Animates the houses and the things between them. What a house plays depends on its former state
 * as well as the new one, so skipping a state on the way changes what is seen.
 */
#include "games/blocks/map/MapSlot.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace blocks {

void MapJumpObject::Settings(SettingList& list) {
    list("landing", landing);
}

void MapJumpObject::Bounce() {
    Figure& figure = object->Get<Figure>();
    for (const std::string style : {"rope", "shard", "plank"}) {
        // A skin with none of these prefixes plays nothing.
        if (!figure.Skins().front().starts_with(style)) continue;
        figure.PlayThenLoop(style + "_tap", style + "_idle");
    }
}

void MapSlot::Settings(SettingList& list) {
    list("house", house)("glow", glow)("area", area)("heroPlace", heroPlace)("jumps", jumps);
    list("clickAnimDuration", clickAnimDuration);
}

void MapSlot::UpdateState(CatalogSlotState now) {
    using enum CatalogSlotState;
    // When level 3 is won, slot 3 goes from Opened to Completed and dances, while slot 4 goes from
    // Locked to Opened and bounces. Coming from None, both would play their idle loops.
    const CatalogSlotState before = std::exchange(state, now);
    if (before == Opened && now == Opened) return;
    glow->SetActive(now == Opened);
    house->Reset();
    if (now == Locked) house->Loop("skvor_locked");
    else if (now == Opened) house->Loop(before == Locked ? "skvor_bounce" : "skvor_start_idle");
    else house->Loop(before == Opened ? "skvor_dance" : "skvor_idle");
}

Tween MapSlot::PlayClick() {
    // The last punch is finished first, or a quick second tap would start from a house still out
    // of scale.
    click.Complete();
    return click = house->object->PunchScale({0.2f, 0.2f}, clickAnimDuration, 1);
}

void MapSegment::Settings(SettingList& list) {
    list("delimiterAnchor", delimiterAnchor);
}

}
