/*
 * Builds a level and then runs it as a small state machine. The phase decides what is allowed:
 * touches begin something only while Waiting, a drop passes through Dragging and Checking, and a
 * walk through Walking to Failing or Over. The field is not stored but put together from the
 * ground and the places of the blocks whenever it is needed. Drops are judged by real physics in
 * Settle, whose callers must then put each block in the field or on the panel. Generate comes
 * first and once; StopCycle ends it all.
 */
#include "games/blocks/level/GameCycleController.h"
#include "common/widgets/Iris.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "games/blocks/level/Block.h"
#include "games/blocks/level/Hero.h"
#include "games/blocks/level/Item.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/CameraFit.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using shared::Report;
using shared::Sounds;

namespace blocks {

void GameCycleController::Settings(SettingList& list) {
    list("item", item)("tutorial", tutorial)("obstacle", obstacle)("turf", turf)("grid", grid)("panel", panel)("camera", camera);
    list("BlockOnPanelScale", BlockOnPanelScale)("blocksDistance", blocksDistance)("mostPanelWidth", mostPanelWidth);
    list("GridFadeTime", GridFadeTime)("GravikAttentionMaxLevel", GravikAttentionMaxLevel);
    list("leastSettleTime", leastSettleTime)("mostSettleTime", mostSettleTime);
    list("enterTrackingTime", enterTrackingTime)("camZoomedSize", camZoomedSize)("camGravikLocalOffset", camGravikLocalOffset);
}

void GameCycleController::Generate(const Setup& setup) {
    const Database& database = setup.database;
    index = setup.index;
    lesson = setup.lesson;
    iris = setup.iris;
    // Taken before there is a hero, since LateUpdate moves the camera once he exists.
    cameraHome = camera->object->position;
    ground = setup.level.Ground(database.FieldSizeX, database.FieldSizeY);
    object->Add(setup.scenery);
    GenerateObstacles(database);
    GenerateBlocks(setup);
    hero = object->Add(setup.hero);
    item->PlaceAt(ground.Find(CellType::Finish).value().Center());
    // An unknown id falls back to the first item; with no items at all the sprite stays as it was.
    const auto named = std::ranges::find(database.Items, setup.level.ItemId, &ItemParams::ItemId);
    if (!database.Items.empty()) item->SetSprite((named == database.Items.end() ? database.Items.front() : *named).Sprite);

    // Pausing and resuming both let go of a carried block; in other phases Drop does nothing.
    shared::Visit::Of(*this).pauseChanged.Subscribe(*this, [this](bool) { Drop(); });
    Report::Of(*this).Set("level", index + 1);
    Report::Of(*this).Set("failures", failures);
    Report::Of(*this).Reach("GameStart");
    StartCycle();
}

void GameCycleController::GenerateObstacles(const Database& database) {
    // Outside the field At gives nothing, which ends both loops.
    for (Cell column; ground.At(column); ++column.x)
        for (Cell cell = column; ground.At(cell); ++cell.y) {
            if (ground.At(cell) != CellType::Full) continue;
            object->Add(obstacle, cell.Center()).sprite = Random(database.ObstacleTiles);
            // Turf goes on top of a stack only: of three full cells above each other the highest
            // gets it, also if it touches the field's upper edge.
            if (ground.At(cell.Moved(0, 1)) != CellType::Full) object->Add(turf, cell.Center()).sprite = database.Turf;
        }
}

// The panel is as wide as its blocks need; they shrink if that would be too wide.
void GameCycleController::GenerateBlocks(const Setup& setup) {
    float cells = 0;
    for (const BlockData& data : setup.level.Blocks) {
        blocks.push_back(object->Add(GetScope().LoadTemplate<Block>(setup.database.Blocks + "/" + data.BlockId)));
        cells += float(blocks.back()->Length());
    }
    // One gap more than there are blocks, for the two ends. Three blocks of 6 cells need 1 + 5.52
    // = 6.52 and keep the scale 0.92. Five blocks of 12 cells would need 1.5 + 11.04, so the panel
    // stays at 9.5 and the scale falls to 8 / 12, about 0.67.
    const float gaps = float(blocks.size() + 1) * blocksDistance;
    panel->size.x = std::min(gaps + cells * BlockOnPanelScale, mostPanelWidth);
    Vector at = panel->object->position + Vector{blocksDistance - panel->size.x / 2, 0};
    for (const Ref<Block>& block : blocks) {
        const float scale = (panel->size.x - gaps) / cells, width = float(block->Length()) * scale;
        block->SetOnPanel(at + Vector{width / 2, 0}, scale);
        at.x += width + blocksDistance;
    }
}

// Used for the first start and after each failure. Blocks, failure count and the won task are left
// alone. The camera and the hero jump back at once, so after a failure the iris must be closed.
void GameCycleController::StartCycle() {
    phase = Phase::Waiting;
    tracking = 0;
    grid->color.a = 1;
    hero->Init(ground.Find(CellType::Start).value().Center());
    tutorial->Init(lesson);
}

void GameCycleController::StopCycle() {
    // Set first, so that touches are refused from here on. The hero and the tutorial run tasks of
    // their own and are stopped separately.
    phase = Phase::Over;
    EndWaitingTasks();
    StopTweens();
    hero->StopMove();
    tutorial->Stop();
}

void GameCycleController::LateUpdate() {
    if (!hero) return;
    camera->object->position = Between(cameraHome, hero->object->position + camGravikLocalOffset, tracking);
    camera->size = Between(camera->object->Get<shared::CameraFit>().SizeAt(camera->Aspect()), camZoomedSize, tracking);
}

GameCycleController::BlockList GameCycleController::InField() const {
    BlockList lying = blocks;
    // A dragged block still has its old place, to which it may return, but does not fill those
    // cells meanwhile.
    std::erase_if(lying, [this](const Ref<Block>& block) { return !block->Place() || block == dragged; });
    return lying;
}

Field GameCycleController::CurrentField() const {
    Field field = ground;
    for (const Ref<Block>& block : InField()) field.Mark(*block->Place(), block->CellTypes());
    return field;
}

bool GameCycleController::Pressed(Touch& touch) {
    const Ref<Block> block = touch.touched->FindAbove<Block>();
    if (!Waiting() || (!block && touch.unseen)) return false;
    Report::Of(*this).Reach("FirstTap");
    if (!block) MoveHero(); // only he and the item take touches besides
    else if (!block->Returning()) Grab(*block, touch);
    return true;
}

void GameCycleController::Grab(Block& block, Touch& touch) {
    phase = Phase::Dragging;
    dragged = block;
    finger = touch.id;
    touch.dragsAtOnce = true;
    // Keeps the block where the finger took hold of it. Taken at (2.4, 0.1) with its middle at (2,
    // 0), it follows at (-0.4, -0.1) from the finger instead of jumping under it.
    pointerDelta = block.object->position - touch.InWorld();
    block.PickUp();
    tutorial->Stop();
    Sounds::Of(*this).Play("takeBlock");
}

void GameCycleController::Dragged(Touch& touch) {
    // The phase is checked too, because a pause may have dropped the block while the finger is
    // still down.
    if (phase == Phase::Dragging && touch.id == finger) dragged->object->position = touch.InWorld() + pointerDelta;
}

void GameCycleController::Released(Touch& touch) {
    if (touch.id == finger) Drop();
}

// Those that it lies over most, or else the nearest that a small finger may have meant.
std::optional<Cell> GameCycleController::FreeCellsBelow(const Block& block) const {
    const Field field = CurrentField();
    const Cell over = block.FirstCell();
    if (field.IsEmpty(over, block.Length())) return over;
    std::optional<Cell> nearest;
    // In cells, from the block's middle to where it would lie. A block 0.4 to the right of its
    // cell is 0.6 from the next one and may go there; at 0.2 it is 0.8 away and may not.
    float away = 0.7f;
    for (const Cell beside : {over.Moved(-1, 0), over.Moved(1, 0), over.Moved(0, 1), over.Moved(0, -1)}) {
        const float distance = Distance(block.MiddleAt(beside), block.object->position);
        if (distance >= away || !field.IsEmpty(beside, block.Length())) continue;
        nearest = beside;
        away = distance;
    }
    return nearest;
}

Task<> GameCycleController::Drop() {
    if (phase != Phase::Dragging) co_return;
    // Changed before the first wait, so that a second call, such as a release after a pause,
    // returns at once.
    phase = Phase::Checking;
    Sounds::Of(*this).Play("putBlock");
    if (const std::optional<Cell> below = FreeCellsBelow(*dragged)) {
        // Fall starts from the cell nearest to the block, so the block has to be moved to the
        // chosen one first.
        dragged->object->position = dragged->MiddleAt(*below);
        co_await TryPlacing(dragged);
    } else {
        // Read before ReturnToPanel clears the place. A block that came from the panel held
        // nothing up, and the others need no new check.
        const bool heldOthers = dragged->Place().has_value();
        dragged->ReturnToPanel();
        if (heldOthers) co_await SettleTheRest();
    }
    // Must come before the count below, as InField leaves out the dragged block.
    dragged = nullptr;
    phase = Phase::Waiting;
    tutorial->OnBlocksChecked();
    if (InField().size() == blocks.size() && index < GravikAttentionMaxLevel) hero->PlayAttention();
}

// All blocks must come to rest well; otherwise all go back to where they were.
Task<> GameCycleController::TryPlacing(Ref<Block> dropped) {
    // The dropped block is still the dragged one and so is missing here; adding it makes no
    // duplicate.
    BlockList falling = InField();
    falling.push_back(dropped);
    const Places places = co_await Settle(falling);
    const bool accepted = std::ranges::all_of(places, [](const auto& place) { return place.has_value(); });
    for (std::size_t i = 0; i < falling.size(); ++i) {
        // After a refusal each block takes its former place. The dropped one has such a place only
        // if it was taken from the field; otherwise it goes to the panel.
        if (const std::optional<Cell> place = accepted ? places[i] : falling[i]->Place()) falling[i]->SetInField(*place);
        else falling[i]->ReturnToPanel();
    }
    Sounds::Of(*this).Play(accepted ? "blockFits" : "blockReturns");
    if (accepted) Report::Of(*this).Reach("FirstBlockPlaced");
}

// A block that is gone may have held others up, and so may each that goes after it.
Task<> GameCycleController::SettleTheRest() {
    // Repeats until a round sends no block back. Every further round has fewer blocks, so it ends;
    // with an empty field it does not begin.
    for (BlockList falling; falling != InField();) {
        falling = InField();
        const Places places = co_await Settle(falling);
        for (std::size_t i = 0; i < falling.size(); ++i) {
            if (places[i]) falling[i]->SetInField(*places[i]);
            else falling[i]->ReturnToPanel();
        }
    }
}

// Where each has come to rest upright, on cells that are free.
Task<GameCycleController::Places> GameCycleController::Settle(BlockList falling) {
    for (const Ref<Block>& block : falling) block->Fall();
    const double deadline = GetClock().time + mostSettleTime;
    // A block that has just been let go has no speed yet and would pass as resting. This wait is
    // part of the time limit.
    co_await Seconds(leastSettleTime);
    while (GetClock().time < deadline && !std::ranges::all_of(falling, [](const Ref<Block>& block) { return block->Rests(); }))
        co_await NextFrame();

    Field field = ground;
    Places places;
    for (const Ref<Block>& block : falling) {
        // Rest is asked again because the time limit may have ended the wait. Cells are marked as
        // they are taken, so of two blocks on the same cells the later one fails.
        const bool well = block->Rests() && block->Upright() && field.IsEmpty(block->FirstCell(), block->Length());
        if (well) field.Mark(block->FirstCell(), block->CellTypes());
        places.push_back(well ? std::optional(block->FirstCell()) : std::nullopt);
    }
    co_return places;
}

Task<> GameCycleController::MoveHero() {
    const Path path = CreatePath(CurrentField());
    if (path.empty()) co_return;
    // A path that ends without an outcome ends at a hole. The outcome is known before the first
    // step, so the report is made before the walk.
    const HeroAnimType outcome = path.back().Anim == HeroAnimType::None ? HeroAnimType::FailHole : path.back().Anim;
    phase = Phase::Walking;
    tutorial->OnWalking();
    grid->FadeTo(0, GridFadeTime);
    Sounds::Of(*this).Play("click");
    if (outcome == HeroAnimType::Win) Report::Of(*this).Reach("GameEnd");
    else Report::Of(*this).Set("failures", ++failures);

    co_await Animate(*this, tracking, 1, enterTrackingTime, Ease::InOutQuad);
    co_await hero->Walk(path);
    if (outcome == HeroAnimType::Win) {
        phase = Phase::Over;
        Report::Of(*this).Reach("Victory");
        co_return won.Complete();
    }
    phase = Phase::Failing;
    // Looks a quarter of a cell past the last point, in the direction in which the hero will fall.
    co_await hero->ShowOutcome(outcome, CurrentField().DepthBelow(Cell::Under(path.back().Point + Vector{0.25f, 0})));
    co_await iris->Close();
    StartCycle();
    iris->Open();
}

void GameCycleController::WinAtOnce() {
    // During a failure, StopCycle would end MoveHero before it opens the iris again. After the end
    // there is nothing left to win.
    if (phase == Phase::Failing || phase == Phase::Over) return;
    StopCycle();
    won.Complete();
}

Task<> GameCycleController::Celebrate() {
    item->PickUp();
    return hero->ShowOutcome(HeroAnimType::Win);
}

}
