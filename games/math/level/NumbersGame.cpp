/*
 * Lays out a grid of tiles for each round and judges the taps on them. The list `waiting` carries
 * the whole state: its front is the one right tile, a right tap removes it, and the round is won
 * when it is empty. The tiles only raise their presses; the game decides, and then tells the tile
 * to fly off or to shake. The hint walks the same list.
 */
#include "games/math/level/NumbersGame.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/math/level/FrameController.h"
#include "games/math/level/GravikController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using shared::Sounds;

namespace math {

void NumbersGameTile::Settings(SettingList& list) {
    list("text", text)("body", body)("highlight", highlight);
}

bool NumbersGameTile::Pressed(Touch& touch) {
    // A tile that shakes or flies off raises nothing, so hasty taps on it are not counted as more
    // answers.
    if (!busy) pressed.Raise(touch);
    return true;
}

void NumbersGameTile::Configure(int number) {
    value = number;
    text->text = std::to_string(number);
    object->scale = {};
    object->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
}

Task<> NumbersGameTile::Take(Vector slot) {
    // Never cleared on this path, as the tile is finished for the round.
    busy = true;
    // The number moves out from under the tile to stand beside it. It must therefore shrink to
    // nothing by itself below, because switching off the tile no longer hides it.
    text->object->SetParent(*object->Parent());
    body->ScaleTo({}, 0.5f, Ease::InBack);
    text->object->ScaleTo({0.6f, 0.6f}, 0.5f);
    co_await text->object->MoveInWorldTo(slot, 0.5f);
    co_await text->object->ScaleTo({}, 0.2f);
    object->SetActive(false);
}

Task<> NumbersGameTile::Shake() {
    busy = true;
    // The last turn goes back to 0, so the tile ends upright; the whole shake takes 0.3 seconds.
    for (const float degrees : {5.f, -5.f, 0.f}) co_await body->TurnTo(degrees, 0.1f, Ease::InOutBack);
    busy = false;
}

Task<> NumbersGameTile::LightHint() {
    // Not awaited, so the glow runs alongside the growing and shrinking of the body.
    Animate(*this, highlight->color.a, 0.5f, 0.4f).PingPong().Times(2);
    co_await body->ScaleTo({1.1f, 1.1f}, 0.6f, Ease::InExpo);
    co_await body->ScaleTo({1, 1}, 0.6f, Ease::InExpo);
}

void NumbersGame::Settings(SettingList& list) {
    MathGame::Settings(list);
    list("gridSpawnPoint", gridSpawnPoint)("backPic", backPic)("backPicBlured", backPicBlured);
}

void NumbersGame::CreateRound(int round) {
    const Stage1Config& config = context->Config.stage1Configs[round];
    Greet(config.CountsDown() ? "count_down" : "count_up");
    backPic->sprite = Sprite::Load(GetScope().resources, Resource("Math1/backs/" + config.back));
    backPicBlured->sprite = Sprite::Load(GetScope().resources, Resource("Math1/backs/" + config.back + "_b"));

    gridSpawnPoint->DestroyChildren();
    const Template<> grid = GetScope().LoadTemplate(Resource("Math1/Grids/Grid-" + std::to_string(config.count)));
    waiting = gridSpawnPoint->Add(grid).FindAllBelow<NumbersGameTile>();
    // The tiles are shuffled first and numbered afterwards, so the list stands in counting order
    // while the numbers lie scattered over the grid. With three tiles it reads 1, 2, 3 when
    // counting up and 3, 2, 1 when counting down.
    Shuffle(waiting);
    std::vector<int> numbers;
    for (const Ref<NumbersGameTile>& tile : waiting) {
        const int place = int(numbers.size());
        numbers.push_back(config.CountsDown() ? config.count - place : place + 1);
        tile->Configure(numbers.back());
        tile->pressed.Subscribe(*this, [this, tile](const Touch& touch) { OnPress(*tile, touch.unseen); });
    }
    frame->ConfigureCount(numbers);
}

void NumbersGame::OnPress(NumbersGameTile& tile, bool unseen) {
    if (!TakesAnswers()) return;
    // Compares the tile itself, not its number, with the one that is due.
    const bool right = &tile == waiting.front().Get();
    if (unseen && !right) return; // who taps on from the show makes no mistake, but who counts along at once is heard
    CountAnswer(right);
    Sounds::Of(*this).Play(right ? "tile_right" : "wrongReaction");
    if (!right) {
        tile.Shake();
        return;
    }
    gravik->SetPositiveReaction();
    tile.Take(frame->LightNumber(tile.Value()));
    waiting.erase(waiting.begin());
    if (!waiting.empty()) return;
    shared::Voice::Of(*this).Say("correct");
    WinRound();
}

Task<> NumbersGame::ShowHint() {
    // The list can be walked across these waits because OnPress takes no answers while a hint
    // runs. Only the tiles still left are counted: with 1 and 2 gone out of four, the hint says 3
    // and 4.
    for (const Ref<NumbersGameTile> tile : waiting) {
        SayNumber(tile->Value());
        co_await tile->LightHint();
    }
}

Task<> NumbersGame::Show() {
    co_await MathGame::Show();
    // Cleared only after the celebration, so the pictures stay in view behind it.
    backPic->sprite = backPicBlured->sprite = {};
}

}
