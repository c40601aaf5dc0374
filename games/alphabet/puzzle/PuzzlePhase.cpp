/*
 * Builds a door from rows of tiles and runs the play on it. Configure must come before Solve,
 * which shifts the outer rows and then, frame by frame, lets Follow turn finger movement into
 * scrolling, times how long a matching tile rests near the middle, and hands the row to Complete.
 * The fixed row is not shifted and cannot be dragged, but it goes through the same timing and
 * counts for Solved. Tile positions are relative to their row, and the middle is 0.
 */
#include "games/alphabet/puzzle/PuzzlePhase.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace alphabet {

static constexpr int fixedRow = 1;
static constexpr float zone = 0.5f, restTime = 0.5f; // how near to the middle a tile must rest, and how long
static constexpr float wobble = 0.1f;                // of a hand that rests: a row trails its finger by so much, until that lifts
static constexpr float largestScale = 8;
// Where a finger sees what it takes: farther left the mascot stands before the stones, and farther right the wall.
static constexpr float leftmost = -4, rightmost = 5.5f;

void PuzzlePhase::Settings(SettingList& list) {
    list("tile", tileTemplate)("lock", lock)("letterBox", letterBox)("stone", stone)("rows", rowCount);
    list("scrollLimit", scrollLimit);
}

void PuzzlePhase::Configure(const PuzzleSymbolConfig& door) {
    GameSettings& game = GameSettings::Of(*this);
    // Without sides the door's own letter fills all three tiles, and any of them can complete the
    // row.
    const std::vector<std::string> sides = door.sides.empty() ? std::vector(2, door.symbol) : door.sides;
    const std::string letters[] = {sides[0], door.symbol, sides[1]};
    for (int index = 0; index < rowCount; ++index) {
        // Rows run from top to bottom. With a box 9 high and three rows, each is 3 high and they
        // lie at 3, 0 and -3.
        Row& row = rows.emplace_back(Row{object->Add("Row", {0, letterBox.y / 2 - RowHeight() * (float(index) + 0.5f)})});
        for (int column = 0; column < 3; ++column) {
            // With a scroll limit of 12 the tiles are 8 wide and lie at -8, 0 and 8, which fills
            // the loop of 24.
            row.tiles.push_back(MakeTile(row, float(column - 1) * scrollLimit * 2 / 3, letters[column]));
            row.tiles.back().main = letters[column] == door.symbol;
        }
    }
    const Glyph& glyph = game.Shape(door.symbol);
    lock->object->scale = Vector::Both(glyph.ScaleFor(letterBox, largestScale));
    lock->SetLetter(glyph);
}

PuzzlePhase::Tile PuzzlePhase::MakeTile(Row& row, float x, const std::string& letter) {
    GameSettings& game = GameSettings::Of(*this);
    const Glyph& glyph = game.Shape(letter);
    Object& tile = row.object->Add(tileTemplate, Vector{x, 0});
    SpriteRenderer& tablet = tile.Get<SpriteRenderer>();
    tablet.size = {scrollLimit * 2 / 3, RowHeight()};
    tablet.color = stone;

    const float scale = glyph.ScaleFor(letterBox, largestScale), height = glyph.Size().y * scale;
    // Turns a height within the row into a share of the letter's height, 0 at its foot and 1 at
    // its top. For a letter 6 high and a row 3 high at y 3, the edges 1.5 and 4.5 give 0.75 and,
    // clamped, 1.
    const auto shareAt = [&](float fromRow) { return std::clamp((row.object->position.y + fromRow) / height + 0.5f, 0.f, 1.f); };
    const Box part{{0, shareAt(-RowHeight() / 2)}, {1, shareAt(RowHeight() / 2)}};
    SpriteRenderer& band = tile.At("Band")->Get<SpriteRenderer>();
    band.color = game.ColorOf(letter);
    // A row that lies wholly above or below the letter has a part of no height, and its band stays
    // without a cut.
    if (part.Size().y > 0) band.sprite = glyph.rimmed.Cut(part);
    band.object->scale = Vector::Both(scale);
    // Clamping can leave the part off the row's centre. In the example above its middle is 0.875,
    // which lies at 2.25 on the door and so at -0.75 in the row.
    band.object->position.y = (part.Centre().y - 0.5f) * height - row.object->position.y;
    return {tile, band};
}

Task<> PuzzlePhase::Solve(Ref<Surface> surface) {
    // Touches are listened for after the slide, so a finger that came down during it pulls
    // nothing.
    co_await SlideApart();
    playable = true;
    const Subscription listening = surface->touched.Subscribe([this](const Touch& finger) {
        const Vector at = finger.InWorld();
        if (const auto row = MovableRowAt(object->ToLocal(at).y)) rows[*row].pulls.push_back({finger.Keep(), at.x});
    });
    // Starting above 0.2 makes the first frame end the sound that SlideApart began.
    float sinceDrag = 1;
    while (!Solved()) {
        co_await NextFrame();
        sinceDrag += FrameTime();
        if (sinceDrag > 0.2f) Sounds::Of(*this).Stop("rocks");
        for (Row& row : rows) {
            if (row.completed) continue;
            if (Follow(row)) {
                Sounds::Of(*this).Play("rocks");
                sinceDrag = 0;
            }
            const bool inZone = std::abs(NearestMain(row).object->position.x) < zone;
            // Leaving the zone sets the time back to 0, so a tile that merely passes through does
            // not lock.
            row.secondsInTheZone = inZone ? row.secondsInTheZone + FrameTime() : 0;
            if (row.secondsInTheZone > restTime) Complete(row);
        }
    }
    // The last row can lock within 0.2 seconds of a drag, when the loop has not yet silenced the
    // sound.
    Sounds::Of(*this).Stop("rocks");
}

Task<> PuzzlePhase::SlideApart() {
    co_await Seconds(0.5);
    Sounds::Of(*this).Play("rocks");
    const float top = Random(1.5f, 4), bottom = Random(-4, -1.5f);
    co_await AnimateShare(*this, 1.5f, Ease::InOutQuad, [this, top, bottom, done = 0.f](float share) mutable {
        // Scroll takes steps, while `share` counts from the start, so the difference from the last
        // call is used. For shares 0.25 and then 1 with `top` 2 the row moves by 0.5 and then 1.5.
        const float step = share - std::exchange(done, share);
        Scroll(rows.front(), top * step);
        // With two rows the last one is the fixed row and must stay.
        if (rowCount > 2) Scroll(rows.back(), bottom * step);
    });
}

std::optional<int> PuzzlePhase::MovableRowAt(float y) const {
    // In a box 9 high with three rows, y 4 gives row 0 and y 0 gives row 1, which is fixed. A
    // touch above or below the box counts for the nearest outer row.
    const int row = std::clamp(int(std::floor((letterBox.y / 2 - y) / RowHeight())), 0, rowCount - 1);
    return row == fixedRow ? std::nullopt : std::optional(row);
}

void PuzzlePhase::Scroll(Row& row, float by) {
    // Keeps each tile between minus and plus the limit: with 12, a tile pushed from 11 to 13 comes
    // back in at -11.
    for (const Tile& tile : row.tiles) tile.object->position.x = std::remainder(tile.object->position.x + by, 2 * scrollLimit);
}

bool PuzzlePhase::Follow(Row& row) {
    float most = 0;
    for (Pull& pull : row.pulls) {
        const float ahead = pull.finger->InWorld().x - pull.x, trail = pull.finger->down ? wobble : 0;
        // What lies within the trail is left out. A finger 0.3 ahead moves the row by 0.2 and
        // keeps 0.1 in hand; once it lifts, the trail is 0 and the row catches up.
        const float by = ahead - std::clamp(ahead, -trail, trail);
        pull.x += by;
        // The pulls are not added up, so two fingers that move together move the row no faster
        // than one.
        if (std::abs(by) > std::abs(most)) most = by;
    }
    // Lifted fingers go after the loop, so that their last bit of way still counts.
    std::erase_if(row.pulls, [](const Pull& pull) { return !pull.finger->down; });
    // The pulls have been brought up to date by now, so movement during a pause does not make the
    // row jump afterwards.
    if (FrameTime() == 0) return false; // a pause
    Scroll(row, most);
    return std::abs(most) > 0.001f; // less is rounding
}

const PuzzlePhase::Tile& PuzzlePhase::NearestMain(const Row& row) {
    // Other letters count as infinitely far. Configure gives the middle tile the door's letter, so
    // there is one to find.
    const auto away = [](const Tile& tile) { return tile.main ? std::abs(tile.object->position.x) : INFINITY; };
    return *std::ranges::min_element(row.tiles, {}, away);
}

void PuzzlePhase::Complete(Row& row) {
    row.completed = true;
    Sounds::Of(*this).Play("rockStuck");
    const Tile& found = NearestMain(row);
    // The tiles keep their places and the row shifts against them: a tile at 0.3 sends the row to
    // -0.3.
    row.object->MoveTo({-found.object->position.x, row.object->position.y}, 0.5f);
    for (const Tile& tile : row.tiles) {
        if (&tile == &found) tile.band->ColorTo(Between(tile.band->color, Color::Hex(0xFFFFFF), 0.35f), 0.5f);
        else tile.band->FadeTo(0, 1.5f);
    }
    // The fixed row completes by itself, which earns no praise.
    if (&row != &rows[fixedRow]) rowLocked.Raise();
}

bool PuzzlePhase::Solved() const {
    return std::ranges::all_of(rows, &Row::completed);
}

std::vector<Vector> PuzzlePhase::HintPath() const {
    for (const Row& row : rows) {
        if (!playable || row.completed || &row == &rows[fixedRow]) continue;
        // The start is moved into view and the length kept: a tile at 9 gives a drag from 5.5 to
        // -3.5.
        const float away = NearestMain(row).object->position.x, from = std::clamp(away, leftmost, rightmost);
        return {row.object->ToWorld({from, 0}), row.object->ToWorld({from - away, 0})};
    }
    return {};
}

}
