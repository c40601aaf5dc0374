/*
 * Sets up what stands beside the rails and answers the cart as it comes by. Furnish removes the
 * old objects and walks the track once, filling the maps by segment index and the list of waysides
 * still ahead. TakeCrystal and Pass work from these during the ride, so Furnish must come first.
 * Pass shortens the list as it greets, so each wayside answers once.
 */
#include "games/alphabet/minecart/Roadside.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"
#include "games/alphabet/map/MapItem.h"
#include "games/alphabet/minecart/Rollercoaster.h"

using namespace engine;

namespace alphabet {

static constexpr float upperCrystalHeight = 5.2f, lowerCrystalHeight = 1.9f;
static constexpr int segmentsBetweenLamps = 6;

void Roadside::Settings(SettingList& list) {
    list("crystal", crystalTemplate)("letter", letterTemplate)("obstacles", obstacleTemplates)("waysides", waysideTemplates);
    list("station", stationTemplate)("lamp", lampTemplate)("water", waterTemplate)("shore", shoreTemplate);
}

void Roadside::Furnish(const Track& track, const LevelConfig& ofLevel, Sprite crystal, std::vector<Sprite> waiting) {
    // Only the address is kept, so the config must outlive the furnished track; HangCrystal still
    // reads it later.
    level = &ofLevel;
    crystalSkin = std::move(crystal);
    friends = std::move(waiting);
    object->DestroyChildren();
    waysides.clear();
    waysideCounts.clear();
    // The second counter, hung, counts crystals and not segments, so letters and crystals
    // alternate however far apart they hang.
    for (int index = 0, hung = 0; index < std::ssize(track.path); ++index) {
        const PathSegment& segment = track.path[index];
        const Vector middle = segment.Middle();
        if (segment.obstacle != ObstacleType::None)
            obstacles[index] = object->Add(obstacleTemplates.at(NameOf(segment.obstacle)), middle);
        AddWaysides(segment);
        // Lamps fall on indexes 5, 11, 17 and so on, but not over water, over a gap or where a
        // wayside stands.
        if (segment.water) object->Add(waterTemplate, middle);
        else if (index % segmentsBetweenLamps == 5 && segment.wayside == WaysideType::None && segment.visible)
            object->Add(lampTemplate, middle);
        if (index > 0 && segment.water != track.path[index - 1].water) object->Add(shoreTemplate, segment.start);
        if (segment.crystal == CrystalType::None) continue;
        const float height = segment.crystal == CrystalType::Upper ? upperCrystalHeight : lowerCrystalHeight;
        // Raised by the hop, so that over a gap without a launcher a lower crystal hangs 1.9 + 1.6
        // = 3.5 above the middle.
        SpriteRenderer& picture = HangCrystal(*object, middle + Vector{0, height + track.HopAt(middle.x).value_or(0)}, hung);
        crystals[index] = {picture, IsLetter(hung++)};
    }
    AddStation(track.path.front().start + Vector{5.2f, 0});
    AddStation(track.path.back().start + Vector{5.5f, 0});
}

void Roadside::AddStation(Vector at) {
    GameSettings& game = GameSettings::Of(*this);
    waysides.push_back(object->Add(stationTemplate, at));
    Flower& flower = *waysides.back()->object->FindBelow<Flower>();
    flower.Show(game.Shape(level->Letter(), Capitalization::Capital), game.ColorOf(level->Letter()), true);
}

// Numbers each type on its own: the second word gets 1 even if three friends stand between.
// AddWaysides picks the friend or word by this number.
int Roadside::AddWayside(const std::string& type, Vector at) {
    waysides.push_back(object->Add(waysideTemplates.at(type), at));
    waysides.back()->Stand(waysideCounts[type]);
    return waysideCounts[type]++;
}

void Roadside::AddWaysides(const PathSegment& segment) {
    if (segment.launcher != Launcher::None) AddWayside(NameOf(segment.launcher), segment.Middle());
    if (segment.wayside == WaysideType::None) return;
    const auto number = std::size_t(AddWayside(NameOf(segment.wayside), segment.Middle()));
    Wayside& wayside = *waysides.back();
    const auto show = [&](const char* path, Sprite sprite) {
        wayside.object->At(path)->Get<SpriteRenderer>().sprite = std::move(sprite);
    };
    if (segment.wayside == WaysideType::Friend) show("Picture", InTurn(*this, friends, number));
    if (segment.wayside != WaysideType::Word) return;
    wayside.word = InTurn(*this, level->quiz_words, number).word;
    show("Board/Picture", GameSettings::Of(*this).WordPicture(wayside.word));
}

// Records nothing, so it can serve a parent other than the roadside; the caller keeps what was
// hung. The level must be set by then.
SpriteRenderer& Roadside::HangCrystal(Object& parent, Vector at, int number) const {
    SpriteRenderer& hung = parent.Add(IsLetter(number) ? letterTemplate : crystalTemplate, at);
    hung.sprite = crystalSkin;
    if (!IsLetter(number)) return hung;
    GameSettings& game = GameSettings::Of(*this);
    const Glyph& glyph = game.Shape(level->Letter());
    hung.sprite = glyph.rimmed;
    hung.color = game.ColorOf(level->Letter());
    hung.object->scale = Vector::Both(glyph.ScaleFor({1.5f, 1.6f}, 1.2f));
    return hung;
}

bool Roadside::TakeCrystal(int segment) {
    const Crystal& taken = crystals.at(segment);
    PickUp(*taken.picture);
    return taken.isLetter;
}

void Roadside::Pass(float x) {
    // With a position of 10 and a reach of 2, a wayside answers from x = 8. A listener of
    // wordPassed must not call Furnish, as the list is being changed here.
    std::erase_if(waysides, [&](const Ref<Wayside>& wayside) {
        if (wayside->object->position.x > x + wayside->reach) return false;
        wayside->Greet();
        if (!wayside->word.empty()) wordPassed.Raise(wayside->word);
        return true;
    });
}

}
