#include "games/memory/GameLoop.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/memory/MatchCell.h"
#include "games/memory/MemoryAnalytics.h"
#include "games/memory/Pairs.h"
#include "games/memory/Sides.h"
#include "games/memory/Spark.h"
#include "games/shared/sound/Sounds.h"
#include "kit/GameUtils.h"

using namespace engine;
using shared::Sounds;

namespace memory {

// From the second tap until its cover is off and the child has seen both animals.
static constexpr float timeToLook = 0.5f;

void GameLoop::Settings(SettingList& list) {
    list("settings", settings)("mainCamera", mainCamera)("gameContainer", gameContainer)("landscapes", landscapes);
    list("sides", sides)("cellTemplate", cellTemplate)("spotTemplate", spotTemplate);
    list("highlightTemplate", highlightTemplate)("sparkEffect", sparkEffect);
}

void GameLoop::Created() {
    Shuffle(landscapes);
}

Task<> GameLoop::Play(MemoryAnalytics& reportsTo) {
    analytics = &reportsTo;
    loadLevel();
    return finished;
}

const LevelSettings& GameLoop::currentLevel() const {
    return settings->levels.at(levelIdx);
}

void GameLoop::loadLevel() {
    const LevelSettings& level = currentLevel();
    Travel();
    grid = {calculateLevelGridSize(level.amount)};
    FitToView();
    cellCount = level.amount;
    if (cellCount == 8) analytics->OnLoad8();

    for (const AnimalData& animal : generateLevelAnimals(*settings, level)) {
        const Vector at = PositionOf(cells.size()), size = Vector::Both(levelCellScale);
        const float delay = settings->CELL_DRAW_DELAY * float(cells.size());
        Object& spot = gameContainer->Add(spotTemplate, at);
        spot.scale = {};
        spot.ScaleTo(size * settings->SPOT_SIZE, settings->CELL_DRAW_TIME / 2, Ease::OutCubic).After(delay);

        MatchCell& cell = gameContainer->Add(cellTemplate, at);
        cell.setup(level.INITIAL_TIME == 0);
        cell.setBackground(spot);
        cell.setAnimalData(animal);
        cell.tapped.Subscribe(*this, &GameLoop::onCellTap);
        cell.object->scale = {};
        cell.object->ScaleTo(size, settings->CELL_DRAW_TIME, Ease::OutElastic).After(delay);
        cells.push_back(cell);
    }
    InitialShow();
}

// Every few levels the table stands in another place. The old one fades away before the new one.
Task<> GameLoop::Travel() {
    constexpr int levelsInAPlace = 3;
    const Template<>& next = InTurn(*this, landscapes, levelIdx / levelsInAPlace);
    if (place && currentPlace == next.original) co_return;
    currentPlace = next.original;
    const Ref<Object> old = std::exchange(place, object->Scene().Add(next));
    if (!old) co_return;
    old->GetOrAdd<Group>().order = -6;
    Opacity& opacity = old->GetOrAdd<Opacity>();
    co_await Animate(*old, opacity.alpha, 0, 1);
    old->Destroy();
}

void GameLoop::cleanupLevel() {
    EndWaitingTasks();
    sides->Empty();
    gameContainer->DestroyChildren();
    cells.clear();
    isMatchAnimationPlaying = false;
}

void GameLoop::ForceLevel(int step) {
    const int count = int(settings->levels.size());
    cleanupLevel();
    levelIdx = (levelIdx + step + count) % count;
    loadLevel();
}

void GameLoop::NextLevel() {
    cleanupLevel();
    if (++levelIdx < std::ssize(settings->levels)) return loadLevel();
    levelIdx = 0;
    finished.Complete();
}

// Also in the middle of a level, when the window changes its shape.
void GameLoop::FitToView() {
    const Vector resolution = Vector{mainCamera->Aspect(), 1} * 2 * mainCamera->size;
    if (std::exchange(grid.resolution, resolution) == resolution) return;
    levelCellScale = grid.calculateLevelCellScale(cellTemplate.original->Size());
    const Vector farthest = PositionOf(currentLevel().amount - 1);
    sides->LayOut(farthest * 2 + cellTemplate.original->Size() * levelCellScale, resolution);
    for (std::size_t i = 0; i < cells.size(); ++i)
        for (const auto& [one, size] : {std::pair{cells[i]->object, 1.f}, {&cells[i]->Spot(), settings->SPOT_SIZE}}) {
            one->StopTweens();
            one->position = PositionOf(i);
            one->scale = Vector::Both(levelCellScale * size);
        }
}

// Column by column.
Vector GameLoop::PositionOf(std::size_t cell) const {
    return grid.positionByGrid(int(cell) / grid.size.rows, int(cell) % grid.size.rows, settings->USE_SQUARE_GRID);
}

Task<> GameLoop::InitialShow() {
    isInitialShow = true;
    idleElapsed = 0;
    fireworksElapsed = -0.3f - settings->HIGHLIGHT_DELAY;
    setAllCellsInteractable(false);
    co_await Seconds(currentLevel().INITIAL_TIME);
    isInitialShow = false;
    Sounds::Of(*this).Play("move");
    for (const auto& cell : cells) cell->setOpened(false);
    setAllCellsInteractable(true);
}

void GameLoop::setAllCellsInteractable(bool on) {
    for (const auto& cell : cells) cell->setInteractable(on);
}

void GameLoop::setAllCellsShaking(bool on) {
    for (const auto& cell : cells) cell->setShaking(on);
}

void GameLoop::Update() {
    if (cells.empty()) return;
    FitToView();
    if (isMatchAnimationPlaying) return UpdateFireworks();
    if (isInitialShow) return;
    idleElapsed += FrameTime();
    if (idleElapsed < settings->IDLE_TIME) return;
    idleElapsed -= settings->IDLE_TIME;
    setAllCellsShaking(true);
}

void GameLoop::onCellTap(MatchCell& cell) {
    // When the arm has reached the cover.
    kit::GameUtils::ExecuteAfterTime(*this, settings->COVER_RETURN_TIME, [this] { Sounds::Of(*this).Play("move"); });
    idleElapsed = 0;
    ++moveIdx;
    setAllCellsShaking(false);
    spawnSparkEffect(cell.object->position, {}, 1);

    if (cell2) CloseTry(); // a wrong pair still waited
    if (!cell1) {
        cell1 = cell;
        return;
    }
    cell2 = cell;
    if (cell1->isMatch(cell)) Match();
    else Mismatch();
}

void GameLoop::CloseTry() {
    Sounds::Of(*this).Play("move");
    std::exchange(cell1, nullptr)->setOpened(false);
    std::exchange(cell2, nullptr)->setOpened(false);
}

Task<> GameLoop::Mismatch() {
    onMatchAnimationEnd();
    const int move = moveIdx;
    const Task<> waited = AsTask(*this, Seconds(settings->RETURN_HIDE_DELAY));
    co_await Seconds(timeToLook);
    if (move != moveIdx) co_return; // a third tap has closed them
    cell1->animateFailedMatch();
    cell2->animateFailedMatch();
    co_await waited;
    if (move == moveIdx) CloseTry();
}

Task<> GameLoop::Match() {
    SendMatchAnalytics();
    cellCount -= 2;
    const bool won = cellCount == 0;
    onMatchAnimationStart();
    co_await Seconds(timeToLook);
    Sounds::Of(*this).Play("match");
    sides->Rejoice();
    const Sprite animal = cell1->Animal();
    std::exchange(cell1, nullptr)->setMatched();
    std::exchange(cell2, nullptr)->setMatched();
    co_await playMatchAnimation(animal, settings->HIGHLIGHT_DELAY);
    if (!won) co_return onMatchAnimationEnd();
    // The fireworks go on.
    Sounds::Of(*this).Play("cheer");
    sides->Rejoice();
    for (std::size_t i = 0; i < cells.size(); ++i) cells[i]->Cheer(0.6f * float(i) / float(cells.size()));
    co_await Seconds(settings->HIGHLIGHT_DELAY + settings->NEXT_LEVEL_DELAY);
    NextLevel();
}

Task<> GameLoop::playMatchAnimation(Sprite sprite, float delay) {
    const Ref<Object> highlight = gameContainer->Add(highlightTemplate, Vector{});
    highlight->Get<SpriteRenderer>().sprite = sprite;
    highlight->scale = {};
    const Vector size = Vector::Both(levelCellScale * settings->HIGHLIGHT_SIZE);
    co_await highlight->ScaleTo(size, settings->HIGHLIGHT_SHOW_DURATION, Ease::OutElastic).After(delay);
    co_await Seconds(settings->HIGHLIGHT_TIME);
    co_await sides->TakeIn(*highlight, settings->HIGHLIGHT_HIDE_DURATION);
}

void GameLoop::onMatchAnimationStart() {
    isMatchAnimationPlaying = true;
    setAllCellsInteractable(false);
}

void GameLoop::onMatchAnimationEnd() {
    isMatchAnimationPlaying = false;
    setAllCellsInteractable(true);
    fireworksElapsed = -settings->HIGHLIGHT_DELAY;
}

void GameLoop::SendMatchAnalytics() const {
    switch (currentLevel().amount) {
    case 2: return analytics->OnMatch2();
    case 4: return analytics->OnMatch4();
    case 8: return analytics->OnMatch8();
    }
}

void GameLoop::UpdateFireworks() {
    fireworksElapsed += FrameTime();
    if (fireworksElapsed < settings->FIREWORKS_FREQUENCY) return;
    fireworksElapsed -= settings->FIREWORKS_FREQUENCY;
    spawnSparkEffect(Vector::Towards(Random(0, 360)) * settings->FIREWORKS_RADIUS, Random(settings->FIREWORKS_COLORS),
                     Random(settings->FIREWORKS_MIN_SCALE, settings->FIREWORKS_MAX_SCALE));
}

void GameLoop::spawnSparkEffect(Vector at, Color color, float factor) {
    gameContainer->Add(sparkEffect, at).Burst(color, levelCellScale * 3 * factor);
}

}
