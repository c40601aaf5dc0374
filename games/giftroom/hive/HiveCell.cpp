/*
 * Dresses a cell as a shadow, a still firefly or the chosen one, and answers its taps. Tap leaves
 * the state alone, so the caller decides what a tap leads to.
 */
#include "games/giftroom/hive/HiveCell.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace giftroom {

void HiveCell::Settings(SettingList& list) {
    list("figure", figure)("silhouette", silhouette)("selectedBackground", selectedBackground)("sparkles", sparkles);
}

void HiveCell::Show(const ScriptableFly& fly, HiveCellState shown) {
    state = shown;
    figure->SetSkins({fly.name});
    silhouette->SetSkins({fly.name, "dark"});
    figure->shown = state != HiveCellState::Locked;
    figure->speed = state == HiveCellState::Unlocked ? 0 : 1; // so that the chosen one stands out
    silhouette->shown = state == HiveCellState::Locked;
    selectedBackground->SetActive(state == HiveCellState::Selected);
}

void HiveCell::Open() {
    state = HiveCellState::Unlocked;
    silhouette->shown = false;
    figure->shown = true;
    // Show gave the locked figure speed 1, so it can move here, until the next Show stills it.
    figure->PlayThenLoop("Tap", "Idle");
    object->Add(sparkles);
    Sounds::Of(*this).Play("Firefly_Voice");
}

Tween HiveCell::Tap() {
    const bool locked = state == HiveCellState::Locked;
    Sounds::Of(*this).Play(locked ? "Wrong_Cell" : "dzin1");
    // An unlocked figure stands at speed 0, and its tap would not be seen.
    figure->speed = 1;
    if (!locked) figure->PlayThenLoop("Tap", "Idle");
    punch.Stop();
    // A punch stopped half-way leaves an odd size, from which the next would start.
    object->scale = {1, 1};
    return punch = object->PunchScale({0.1f, 0.1f}, locked ? 0.2f : 0.5f);
}

}
