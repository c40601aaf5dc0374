#include "games/alphabet/map/MapItem.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"

using namespace engine;

namespace alphabet {

void MapItem::Settings(SettingList& list) {
    list("face", face)("spriteLocked", spriteLocked)("spriteUnlocked", spriteUnlocked);
    list("symbol", symbol)("trophy", trophy)("stars", stars)("gravikAnchor", gravikAnchor);
}

void MapItem::Configure(int level) {
    GameSettings& game = GameSettings::Of(*this);
    const std::string& letter = game.config.levels[level].Letter();
    levelIdx = level;
    locked = level > game.progress->maxLevelIdx;
    played = game.progress->Played(letter);

    const Glyph& glyph = game.Shape(letter, Capitalization::Capital);
    symbol->sprite = glyph.plain;
    symbol->object->scale = Vector::Both(glyph.ScaleFor({1.6f, 1.7f}, 1.25f));
    symbol->color = Color::Hex(locked ? 0xA26D3A : 0x851200);
    spriteLocked->SetActive(locked);
    spriteUnlocked->SetActive(!locked);
    if (played && !locked) trophy->sprite = game.TrophyOf(letter);
    for (int i = 0; i < std::ssize(stars); ++i) {
        stars[i]->Parent()->SetActive(!locked);
        stars[i]->SetActive(i < game.progress->Stars(letter));
    }
}

void MapItem::OnTap() {
    squash.Stop();
    squash = AnimateShare(*this, 0.3f, Ease::Linear, [this](float share) {
        const float swing = std::sin(share * pi);
        face->scale = {1 + 0.1f * swing, 1 - 0.1f * swing};
        face->position.y = 0.3f * swing;
    });
}

void MapObject::Settings(SettingList& list) {
    list("chest", chest)("portal", portal)("scroll", scroll);
}

void MapObject::SetType(MapObjectType newType) {
    type = newType;
    chest->object->SetActive(type == MapObjectType::Chest);
    portal->SetActive(type == MapObjectType::PortalStart || type == MapObjectType::PortalEnd);
}

void MapObject::OnTap() {
    if (chest->Playing() == "Tap") return;
    chest->PlayThenLoop("Tap", "Idle");
}

Task<> MapObject::TransformToEndPortalAnimated() {
    chest->Play("Open");
    co_await Seconds(1);
    scroll->SetActive(true);
    co_await scroll->ScaleTo({0.15f, 0.4f}, 0.3f, Ease::OutBack);
    scroll->ScaleTo({0.3f, 1}, 0.7f);
    co_await scroll->MoveInWorldTo({}, 0.7f);
    co_await scroll->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
    co_await Seconds(1.1);
    scroll->MoveTo({}, 0.4f, Ease::InQuad);
    co_await scroll->ScaleTo({}, 0.4f, Ease::InQuad);
    SetType(MapObjectType::PortalEnd);
    portal->ScaleTo(std::exchange(portal->scale, {}), 0.5f, Ease::OutBack);
}

}
