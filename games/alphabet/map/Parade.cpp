/*
 * Plays the show of all letters as one long sequence in March, which returns when the stage has
 * left again. FlyOut fills the list of letters and gives each its picture in turn; CallNames and
 * the final jumps then go through that list. Presses are answered by OnPress from the opening of
 * the chest on, and the fireworks run as a separate endless task that March has to stop.
 */
#include "games/alphabet/map/Parade.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/alphabet/GameSettings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;
using shared::Sounds;
using shared::Voice;

namespace alphabet {

static constexpr float touchReach = 1.1f;

void Parade::Settings(SettingList& list) {
    list("veil", veil)("stage", stage)("lettersContainer", lettersContainer)("chest", chest)("gravik", gravik);
    list("letter", letterTemplate)("area", area)("columns", columns);
}

Task<> Parade::March(Ref<Surface> surface) {
    Sounds::Of(*this).Play("scrollOpenUp");
    veil->FadeTo(1, 0.8f);
    co_await stage->MoveTo({}, 0.8f, Ease::OutBack);
    chest->Play("Tap");
    co_await Seconds(1);
    chest->Play("Open");
    Sounds::Of(*this).Play("magicOpen");
    // Subscribed before the letters exist, so OnPress has to cope with letters that have no
    // picture yet.
    surface->touched.Subscribe(*this, [this](const Touch& finger) { OnPress(finger.InWorld()); });
    gravik->Loop("dance");
    co_await FlyOut();

    Sounds::Of(*this).Play("cheer");
    Tell(*this, {Phrase("alphabet_done")});
    // Kept in a variable because Fireworks loops for ever and is stopped by hand below.
    const Task<> fireworks = Fireworks();
    co_await Seconds(4);
    co_await CallNames();
    Sounds::Of(*this).Play("cheer");
    gravik->PlayThenLoop("joy", "dance");
    for (const Letter& letter : letters) letter.picture->object->JumpTo(letter.picture->object->position, 0.8f, 0.6f, 2);
    co_await Seconds(2);
    fireworks.Stop();

    Sounds::Of(*this).Play("whoosh");
    for (const Letter& letter : letters) letter.picture->object->ScaleTo({}, 0.6f, Ease::InBack);
    stage->MoveTo({0, -8}, 0.8f, Ease::InBack);
    co_await veil->FadeTo(0, 0.8f);
}

Vector Parade::PlaceOf(int index) const {
    const int count = int(letters.size()), rows = (count + columns - 1) / columns;
    // Rows of even length: 26 letters stand as 9, 9 and 8.
    const int perRow = (count + rows - 1) / rows, row = index / perRow;
    // Index 20 of 26 with 11 columns: there are 3 rows of up to 9, so row 2 holds 8 and the letter
    // stands 2 - 3.5 = -1.5 cells from the middle.
    const int inRow = std::min(perRow, count - row * perRow);
    // The max keeps a single row from dividing by zero.
    const Vector cell = area.Size() / Vector{float(columns), float(std::max(1, rows - 1))};
    return {area.Centre().x + cell.x * (float(index % perRow) - float(inRow - 1) / 2), area.max.y - cell.y * float(row)};
}

Task<> Parade::FlyOut() {
    GameSettings& game = GameSettings::Of(*this);
    // The whole list comes first, as PlaceOf reckons the rows from its size.
    for (const std::string& id : game.config.alphabet) letters.push_back({id});
    const Vector from = lettersContainer->ToLocal(chest->object->WorldPosition());
    for (int i = 0; i < std::ssize(letters); ++i) {
        SpriteRenderer& picture = lettersContainer->Add(letterTemplate, from);
        const Glyph& glyph = game.Shape(letters[i].id, Capitalization::Capital);
        picture.sprite = glyph.rimmed;
        picture.color = Between(game.ColorOf(letters[i].id), Color::Hex(0xFFFFFF), 0.2f);
        letters[i].picture = picture;
        picture.object->scale = {};
        picture.object->ScaleTo(Vector::Both(glyph.ScaleFor({1.25f, 1.6f}, 1.05f)), 0.7f, Ease::OutBack);
        picture.object->JumpTo(PlaceOf(i), 2.5f, 0.9f);
        // One semitone up per letter: pitch 1 for the first, about 1.41 for the seventh, and back
        // to 1 at the thirteenth.
        Sounds::Of(*this).Play("node").pitch = std::exp2(float(i % 12) / 12);
        co_await Seconds(0.13);
    }
    co_await Seconds(1);
}

Task<> Parade::CallNames() {
    for (const Letter& letter : letters) {
        // Each name waits for the voice to fall silent, so that it does not cut in on the one
        // before.
        co_await Until([this] { return !Voice::Of(*this).Speaking(); });
        Tell(*this, {GameSettings::Of(*this).LetterName(letter.id)});
        letter.picture->object->PunchScale({0.5f, 0.5f}, 0.7f, 1);
        letter.picture->object->JumpTo(letter.picture->object->position, 0.5f, 0.5f);
        co_await Seconds(0.55);
    }
    // Lets the last name finish before March goes on to the cheer.
    co_await Until([this] { return !Voice::Of(*this).Speaking(); });
}

Task<> Parade::Fireworks() {
    while (true) {
        object->Add(GetScope().LoadTemplate("map/Firework"), Vector{Random(-9, 9), Random(-1, 5)});
        Sounds::Of(*this).Play("sparkles");
        co_await Seconds(Random(1.2f, 2.4f));
    }
}

void Parade::OnPress(Vector at) {
    object->Add(GetScope().LoadTemplate("effects/Sparkles"), object->ToLocal(at));
    std::vector<Ref<SpriteRenderer>> pictures;
    for (const Letter& letter : letters)
        if (letter.picture) pictures.push_back(letter.picture); // the others are still in the chest
    const Ref<SpriteRenderer> touched = shared::Nearest(pictures, at, touchReach);
    if (!touched) return;
    touched->object->PunchRotation(20, 0.6f);
    // The touched picture was taken from letters, so the search finds it.
    Tell(*this, {GameSettings::Of(*this).LetterSound(std::ranges::find(letters, touched, &Letter::picture)->id)});
}

}
