/*
 * Switches the objects of day and night, deals the swappable images their sprites and places the
 * hole in the veil. Set also puts the hole out, so a light spot has to be placed after it.
 */
#include "games/seek/level/DecorationsSwitcher.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include <random>

using namespace engine;

namespace seek {

void DecorationsSwitcher::Settings(SettingList& list) {
    list("day", day)("night", night)("swapSprites", swapSprites)("swappable", swappable)("veil", veil)("spotRadius", spotRadius);
}

void DecorationsSwitcher::Set(DecorationsStyle style, unsigned seed) {
    for (const Ref<Object>& one : day) one->SetActive(style == DecorationsStyle::Day);
    for (const Ref<Object>& one : night) one->SetActive(style == DecorationsStyle::Night);
    SetLightSpot(std::nullopt);
    // With fewer than two sprites, the remainder below would divide by zero.
    if (swapSprites.size() < 2) return;

    // Dealt from the top, and put back into the lower half: neighbours differ.
    std::mt19937 seeded(seed);
    std::vector<Sprite> deck = swapSprites;
    std::ranges::shuffle(deck, seeded);
    for (Object* image : swappable->Children()) {
        image->Get<SpriteRenderer>().sprite = deck.front();
        // Of five sprites, the one just dealt lands at index 4 or 3, so at least three others come
        // before it.
        std::rotate(deck.begin(), deck.begin() + 1, deck.end() - seeded() % (deck.size() / 2));
    }
}

void DecorationsSwitcher::SetLightSpot(std::optional<Vector> at) {
    // Without a spot the hole lies far off the screen.
    const Vector share = at ? *at / Engine::Current().screenSize : Vector{-9, -9};
    veil->values.Set("_Iris", {share.x, share.y, spotRadius, spotRadius / 2});
}

}
