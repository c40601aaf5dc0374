/*
 * Builds a row of icons from the characters, shows or shrinks it one by one, and recolours those
 * whose character has been found. The progress bar adds the lost game, in which the thief takes
 * the icons out of the row. Both work on the same list, which keeps naming the icons wherever they
 * hang, so the next Load also removes the stolen ones.
 */
#include "games/seek/level/Icons.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/seek/Sound.h"
#include "games/seek/level/Character.h"
#include "games/seek/level/GravikController.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace seek {

static constexpr float iconStep = 0.3f, stealStep = 0.25f;

void CharacterIconsDisplayer::Settings(SettingList& list) {
    list("iconTemplate", iconTemplate)("row", row)("spacing", spacing)("showsAllAsFound", showsAllAsFound);
}

void CharacterIconsDisplayer::Load(const std::vector<Ref<Character>>& characters) {
    for (const Icon& icon : std::exchange(icons, {})) icon.object->Destroy();
    for (const Ref<Character>& character : characters) {
        // Centred on the row: three icons stand at -1, 0 and 1 times the spacing, four at -1.5,
        // -0.5, 0.5 and 1.5.
        const float place = float(icons.size()) - float(characters.size() - 1) / 2;
        Object& icon = row->Add(iconTemplate, Vector{place * spacing, 0});
        // No size yet, until SetShown lets it grow.
        icon.scale = {};
        Paint(icons.emplace_back(icon, character), showsAllAsFound);
    }
}

void CharacterIconsDisplayer::Paint(Icon& icon, bool found) {
    icon.found = found;
    for (const char* name : {"Found", "Hidden"}) icon.object->At(name)->Get<SpriteRenderer>().sprite = icon.character->icon;
    icon.object->At("Found")->SetActive(found);
    icon.object->At("Hidden")->SetActive(!found);
}

Task<> CharacterIconsDisplayer::SetShown(bool shown) {
    // A copy, since Load may replace the list during the waits.
    for (const Icon& icon : std::vector(icons)) {
        icon.object->ScaleTo(Vector::Both(shown), iconStep, shown ? Ease::OutBack : Ease::InBack);
        if (shown) PlaySound(*this, icon.found ? "icon_found" : "icon_hidden");
        co_await Seconds(iconStep);
    }
}

void CharacterIconsDisplayer::ShowFinds() {
    for (Icon& icon : icons) {
        // Skipping the painted ones gives each icon its punch and sound once. The character's
        // state has to be set before this call.
        if (icon.found || icon.character->CurrentState() != SearchState::Found) continue;
        Paint(icon, true);
        icon.object->PunchScale({0.5f, 0.5f}, 0.6f, 1.5f);
        PlaySound(*this, "icon_found");
    }
}

void LevelProgressBar::Settings(SettingList& list) {
    CharacterIconsDisplayer::Settings(list);
    list("thief", thief)("hands", hands)("gravik", gravik);
}

Task<> LevelProgressBar::PlayLose() {
    // Remembered before he moves, as the way back ends here.
    const Vector hiddenSpot = thief->position;
    thief->SetActive(true);
    PlaySound(*this, "kovinks_location_spider_down");
    co_await thief->MoveTo(icons.empty() ? Vector{} : icons.front().object->position, 1, Ease::OutBack);

    gravik->Flip();
    gravik->Play("nuvi_spider");
    PlaySound(*this, "kovinks_location_spider_icon_steal");
    // Speaks on during the theft, and is awaited further down so that the restart doesn't talk
    // over it.
    const Task<> told = kit::GameUtils::RandomBool() ? PlayVoice(*this, "kovinks_level_spider_down")
                                                     : PlayVoice(*this, "kovinks_level_spider_steal", 2);
    co_await Steal();

    PlaySound(*this, "kovinks_location_spider_steal_hide");
    gravik->Play("nuvi_detect");
    co_await thief->MoveTo(hiddenSpot, 1, Ease::InBack);
    co_await told;

    PlaySound(*this, "kovinks_location_level_restart");
    gravik->Flip();
    thief->SetActive(false);
}

Task<> LevelProgressBar::Steal() {
    for (const Icon& icon : std::vector(icons)) {
        co_await thief->MoveTo(icon.object->position, stealStep);
        // From here the icon's position counts within the hands, so the small random offsets pile
        // the loot up loosely.
        icon.object->SetParent(*hands);
        // Not awaited: the thief is off to the next icon while this one settles.
        icon.object->MoveTo({Random(-0.4f, 0.4f), Random(-0.15f, 0.15f)}, stealStep);
    }
}

}
