/*
 * Builds a strip with an item for each letter of the alphabet, scrolls it to a given one and waits
 * for a choice. Items are added in alphabet order, so the strip's index, the position in items and
 * the returned number mean the same letter.
 */
#include "games/alphabet/map/StandaloneMapController.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"
#include "games/alphabet/GameSettings.h"
#include "games/alphabet/parts/Developer.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace alphabet {

// The letter that a finger holds is dragged to the middle.
static void CentreFingers() {
    // The fingers are moved in screen coordinates, so the world's origin is converted first.
    Input& input = Engine::Current().Get<Input>();
    for (const Finger& finger : input.Fingers()) input.Move(finger.id, Camera::Main()->WorldToScreen({}));
}

void StandaloneMapController::Settings(SettingList& list) {
    list("strip", strip)("title", title)("item", itemTemplate);
}

Task<int> StandaloneMapController::Choose(std::string heading, int firstShown) {
    GameSettings& game = GameSettings::Of(*this);
    title->text = std::move(heading);
    std::vector<Ref<Object>> items;
    for (const std::string& letter : game.config.alphabet) {
        const std::size_t index = items.size();
        Object& item = *items.emplace_back(strip->Add(itemTemplate));
        const Glyph& glyph = game.Shape(letter, Capitalization::Capital);
        SpriteRenderer& symbol = item.At("Letter")->Get<SpriteRenderer>();
        symbol.sprite = glyph.rimmed;
        symbol.color = game.ColorOf(letter);
        symbol.object->scale = Vector::Both(glyph.ScaleFor({3.5f, 3.7f}, 2.7f));
        // An item has two places for a trophy: even indices fill Trophy1, odd ones Trophy2.
        item.At(index % 2 ? "Trophy2" : "Trophy1")->Get<SpriteRenderer>().sprite = game.TrophyOf(letter);
    }
    // The jump needs the items in place, so it comes after the loop.
    strip->JumpTo(firstShown);
    OnDeveloperKey(*this, 'X', CentreFingers);

    const int chosen = co_await strip->Choose();
    items[chosen]->PunchScale({0.12f, 0.12f}, 0.4f, 1);
    shared::Sounds::Of(*this).Play("unlockedLevelTap");
    co_return chosen;
}

}
