/*
 * Draws what stands on a map page from the saved progress. Configure sets up a letter's flower,
 * small letter, trophy and stars in one go, and the flags it leaves, locked and played, are what
 * the map reads afterwards. An end piece gets its look from SetType, and the chest's opening scene
 * finishes in that same call.
 */
#include "games/alphabet/map/MapItem.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/Idling.h"

using namespace engine;

namespace alphabet {

void Flower::Settings(SettingList& list) {
    list("rim", rim)("petals", petals)("core", core)("symbol", symbol)("openCore", openCore)("budCore", budCore);
}

void Flower::Show(const Glyph& glyph, Color color, bool open) {
    const Color white = Color::Hex(0xFFFFFF);
    rim->shown = open;
    // A bud's petals go 48% of the way to white: a channel of 0 becomes about 122, one of 255
    // stays.
    petals->color = Between(color, white, open ? 0 : 0.48f);
    core->sprite = open ? openCore : budCore;
    symbol->sprite = open ? glyph.rimmed : glyph.plain;
    symbol->color = Between(color, white, open ? 0 : 0.25f);
    symbol->object->scale = Vector::Both(glyph.ScaleFor({1.45f, 1.5f}, 1.25f));
}

void MapItem::Settings(SettingList& list) {
    list("face", face)("trophy", trophy)("stars", stars)("gravikAnchor", gravikAnchor);
    list("smallLetter", smallLetter)("smallStar", smallStar);
}

void MapItem::Configure(int level) {
    GameSettings& game = GameSettings::Of(*this);
    const std::string& letter = game.config.levels[level].Letter();
    levelIdx = level;
    locked = level > game.progress->maxLevelIdx;
    played = game.progress->Played(letter);

    const Color color = game.ColorOf(letter);
    face->Show(game.Shape(letter, Capitalization::Capital), color, !locked);
    const bool small = game.progress->IsPlayedSmallLetter(letter);
    smallLetter->object->SetActive(played && !locked);
    smallLetter->Show(game.Shape(letter, Capitalization::Small), color, true);
    smallLetter->object->Get<shared::Idling>().SetEnabled(!small);
    smallStar->SetActive(small);
    if (played && !locked) trophy->sprite = game.TrophyOf(letter);
    for (int i = 0; i < std::ssize(stars); ++i) {
        stars[i]->Parent()->SetActive(!locked);
        // With 2 stars earned, stars 0 and 1 show; the empty ones that hold them depend on the
        // lock alone.
        stars[i]->SetActive(i < game.progress->Stars(letter));
    }
}

void MapItem::OnTap() {
    // A quick second tap would otherwise leave two tweens writing the same scale and position.
    squash.Stop();
    squash = AnimateShare(*this, 0.3f, Ease::Linear, [this](float share) {
        // The swing goes from 0 to 1 and back: halfway the face is 1.1 wide, 0.9 high and 0.3 up,
        // and it ends in its resting shape.
        const float swing = std::sin(share * pi);
        face->object->scale = {1 + 0.1f * swing, 1 - 0.1f * swing};
        face->object->position.y = 0.3f * swing;
    });
}

Task<> MapItem::Bloom() {
    GameSettings& game = GameSettings::Of(*this);
    const std::string& letter = game.config.levels[levelIdx].Letter();
    const Glyph& glyph = game.Shape(letter, Capitalization::Capital);
    // Configure has already opened the flower, so it is closed again first.
    face->Show(glyph, game.ColorOf(letter), false);
    co_await Seconds(1.4);
    face->Show(glyph, game.ColorOf(letter), true);
    face->object->PunchScale({0.35f, 0.35f}, 0.9f, 2);
    object->Add(GetScope().LoadTemplate("effects/Sparkles"));
    shared::Sounds::Of(*this).Play("star");
}

bool MapItem::TapsSmallLetter(Vector at) const {
    const Object& small = *smallLetter->object;
    // A hidden small letter still has a position, so its active state is checked first.
    return small.ActiveSelf() && Distance(at, small.WorldPosition()) < Distance(at, object->WorldPosition());
}

void MapObject::Settings(SettingList& list) {
    list("chest", chest)("portal", portal)("scroll", scroll)("glitter", glitter);
}

void MapObject::SetType(MapObjectType newType) {
    type = newType;
    chest->object->SetActive(type == MapObjectType::Chest || type == MapObjectType::Treasure);
    glitter->SetActive(type == MapObjectType::Treasure);
    if (type == MapObjectType::Treasure) chest->Play("Open");
    if (type == MapObjectType::Chest) chest->Loop("Idle"); // the page before may have opened it
    portal->SetActive(type == MapObjectType::PortalStart || type == MapObjectType::PortalEnd);
}

void MapObject::OnTap() {
    // A rattle in progress plays to its end instead of starting over.
    if (chest->Playing() == "Tap") return;
    chest->PlayThenLoop("Tap", "Idle");
}

Task<> MapObject::TransformToEndPortalAnimated() {
    chest->Play("Open");
    co_await Seconds(1);
    scroll->SetActive(true);
    co_await scroll->ScaleTo({0.15f, 0.4f}, 0.3f, Ease::OutBack);
    // Runs alongside the flight below; both last 0.7 seconds.
    scroll->ScaleTo({0.3f, 1}, 0.7f);
    co_await scroll->MoveInWorldTo({}, 0.7f);
    co_await scroll->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
    co_await Seconds(1.1);
    scroll->MoveTo({}, 0.4f, Ease::InQuad);
    co_await scroll->ScaleTo({}, 0.4f, Ease::InQuad);
    SetType(MapObjectType::PortalEnd);
    // The exchange sets the scale to zero and hands back the full one as the goal, so the portal
    // grows from nothing to its own size.
    portal->ScaleTo(std::exchange(portal->scale, {}), 0.5f, Ease::OutBack);
}

}
