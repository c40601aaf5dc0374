/*
 * Runs one try at a level from building the field to the star count. Play waits for the preview,
 * starts the game and then sleeps until "ended" is completed, with true by the restart button or
 * with false by the final timer. Meanwhile a loop watches for stuck balls, and the camera follows
 * the action. The first ball in the dish changes the mode: tips, watching and restarting end, and
 * the camera stays at the dish. Celebrate is a separate step that uses the balls left in the dish.
 */
#include "games/dig/level/MainGameManager.h"
#include "common/widgets/IdleTimer.h"
#include "games/dig/CfgManager.h"
#include "games/dig/level/Ball.h"
#include "games/dig/level/Dish.h"
#include "games/dig/level/EntitiesFactory.h"
#include "games/dig/level/FieldCamera.h"
#include "games/dig/level/ObjectGenerator.h"
#include "games/dig/level/RestartButton.h"
#include "games/dig/level/Shovel.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Voice.h"
#include <ranges>

using namespace engine;
using namespace shared;

namespace dig {

static constexpr int startingBalls = 10;
static constexpr float firstTipAfter = 10, laterTipsAfter = 5;

void MainGameManager::Settings(SettingList& list) {
    list("objectGenerator", objectGenerator)("entitiesFactory", entitiesFactory);
    list("camera", camera)("shovel", shovel)("dish", dish);
    list("restartButton", restartButton)("mascot", mascot)("dragon", dragon)("hand", hand)("inaction", inaction);
    list("ballSource", ballSource)("dragonsMouth", dragonsMouth)("confetti", confetti);
    list("dishView", dishView)("dragonView", dragonView);
}

// The shovel stays off through building and preview, until StartGame turns it on.
Task<MainGameManager::Outcome> MainGameManager::Play(const LevelInfo& level, Options options) {
    shovel->SetEnabled(false);
    top = float(level.Data.rows);
    objectGenerator->Build(level.Data);
    Report::Of(*this).Reach("Built");
    co_await PreviewScene(options.preview);

    StartGame();
    if (options.tutorial) Teach(level.Data);
    const bool restart = co_await ended;
    StopGame();
    // MaxPoints is read only now because it grows while balls are still being made. With 30 of 50
    // balls the share is 60 percent, which passes 51 but not 61 and earns one star.
    co_return {restart, CalculateStarsCount(circlesCounter, level.StartsMap, entitiesFactory->MaxPoints())};
}

Task<> MainGameManager::PreviewScene(bool flight) {
    camera->Height() = flight ? dragonView : top + 1;
    if (flight) dish->ForceToPreviewPoint();
    co_await Seconds(flight ? 1 : 0.4); // the iris opens, and the dragon can be seen
    if (flight) co_await camera->GlideTo(top + 1, 4);

    mascot->PlayThenLoop("In", "Loop");
    co_await Seconds(0.65);
    ballSource->PunchScale({0.12f, -0.12f}, 0.6f);
    Sounds::Of(*this).Play("ballsRain");
    // Not waited for: the balls rain while the half second below runs.
    entitiesFactory->BuildCircles(startingBalls, entitiesFactory->object->ToLocal(ballSource->WorldPosition()));
    co_await Seconds(0.5);
}

// The hand leads down through all that holds more balls, and ends in the last.
void MainGameManager::Teach(const CellGrid& grid) {
    // The nests are taken in reverse order of the grid and not sorted, so the way leads down only
    // if the grid lists the lower ones first. The starting point also keeps way.back() valid when
    // there are none.
    std::vector<Vector> way{{0, top - 1}};
    for (const CellObject& nest : grid.All("spawnPoint") | std::views::reverse)
        way.push_back(objectGenerator->object->ToWorld(nest.Cell() + Vector::Both(0.5f)));
    way.push_back(way.back() - Vector{0, 0.8f});
    hand->Drag(std::move(way));
    Voice::Of(*this).Say("tutorial_intro");
}

// playing has to be true before WatchTheBalls is called, or its loop would end at once. The delay
// is set for the first tip before Restart, and changed for the later ones after it.
void MainGameManager::StartGame() {
    playing = true;
    inaction->due.Subscribe(*this, &MainGameManager::GiveTip);
    inaction->delay = firstTipAfter;
    inaction->Restart();
    inaction->delay = laterTipsAfter;

    dish->MoveToGamePoint();
    dish->entered.Subscribe(*this, &MainGameManager::CircleInPlate);
    shovel->SetEnabled(true);
    shovel->dug.Subscribe(*this, [this](Terrain::Reach reach) { OnDug(reach.yMax == 0); });
    // The clamp needs dishView to be no higher than top + 1.
    camera->Follow([this] { return std::clamp(HeightToWatch(), dishView, top + 1); });
    restartButton->Show();
    restartButton->clicked.Subscribe(*this, [this] { ended.Complete(true); });
    Report::Of(*this).Reach("NoStars");
    Report::Of(*this).Reach("GameStart");
    WatchTheBalls();
}

// The lowest ball leads, until it rests while most others are elsewhere.
float MainGameManager::HeightToWatch() const {
    // mostBalls is refreshed by WatchTheBalls every 0.3 seconds, because the search behind it is
    // too costly for each frame. It also serves while no ball is awake.
    const Ref<Ball> lowest = entitiesFactory->LowestBall();
    return lowest && !lowest->Rests() ? lowest->object->WorldPosition().y : mostBalls;
}

// With top at 20 and dishView at 0, this is reached when the camera sinks below 18.
void MainGameManager::Update() {
    constexpr float firstSuccess = 0.1f; // of the way down
    if (playing && top - camera->Height() > firstSuccess * (top - dishView)) Report::Of(*this).Reach("FirstSuccess");
}

// For a moment balls still lie where their sand has just been dug away, so stuck is only what still is at the next look.
Task<> MainGameManager::WatchTheBalls() {
    // "before" holds the previous look, so looks of false, true, true report stuck at the third,
    // while a single false clears it at once.
    for (bool before = false; playing && circlesCounter == 0;) {
        mostBalls = entitiesFactory->WhereMostAre().value_or(top);
        const bool now = entitiesFactory->AllAreStuck();
        SetStuck(std::exchange(before, now) && now);
        co_await Seconds(0.3);
    }
}

// Acts on a change only; otherwise the voice would start again at every look.
void MainGameManager::SetStuck(bool now) {
    if (std::exchange(stuck, now) == now) return;
    restartButton->Beckon(stuck);
    if (!stuck) return;
    hand->Hide();
    inaction->Restart();
    Voice::Of(*this).Say("stuck");
}

void MainGameManager::OnDug(bool inBottomRow) {
    hand->Hide();
    Report::Of(*this).Reach("FirstAction");
    if (inBottomRow && !std::exchange(dugLowerEdge, true)) Report::Of(*this).Reach("NearTheEnd");
}

// A ball may have come in while the voice was speaking, and restarting then would undo the timer's
// stop in CircleInPlate.
Task<> MainGameManager::GiveTip() {
    co_await Voice::Of(*this).Remind(stuck ? "stuck" : "inaction");
    if (playing && circlesCounter == 0) inaction->Restart();
}

// The level ends a second after the last ball has come in.
void MainGameManager::CircleInPlate() {
    // The dish goes on reporting after the game has stopped, and such balls must neither count nor
    // start the timer again.
    if (!playing) return;
    if (++circlesCounter == 1) {
        inaction->Stop();
        hand->Hide();
        restartButton->Hide();
        camera->Follow([this] { return dishView; });
        Voice::Of(*this).Say("gem");
        Report::Of(*this).Reach("GameEnd");
    }
    // Each ball puts the end off: with arrivals at 0, 0.8 and 1.5 seconds, the level ends at 2.5.
    finalTimer.Stop();
    finalTimer = CallAfter(*this, 1, [this] { ended.Complete(false); });
}

// Dropping the camera's goal matters for Celebrate, whose glide would otherwise be pulled back
// towards the dish.
void MainGameManager::StopGame() {
    playing = false;
    finalTimer.Stop();
    shovel->SetEnabled(false);
    inaction->Stop();
    hand->Hide();
    camera->Follow(nullptr);
}

void MainGameManager::Stop() {
    EndWaitingTasks();
    StopGame();
}

Task<> MainGameManager::Celebrate(int stars) {
    Sounds& sounds = Sounds::Of(*this);
    sounds.Play("lift");
    camera->GlideTo(dragonView, 1.8f);
    co_await dish->MoveToPreviewPoint();

    // Those that came too late for the lift lie about the cave. What is still in the sand would fall into the show.
    for (const Ref<Ball>& late : entitiesFactory->object->FindAllBelow<Ball>())
        if (Camera::Main()->WorldBounds().Contains(late->object->WorldPosition())) dish->Take(*late);
    // The balls taken by the dish have it as their parent now, so they outlive this.
    entitiesFactory->object->Destroy();

    // Started without waiting, so that the balls fly while the dragon eats; its end is awaited
    // further down.
    const Task<> eating = dragon->Play("Eat");
    dish->TossBallsTo(dragonsMouth->WorldPosition(), 1.4f);
    co_await Seconds(0.5);
    sounds.Play("dragonEating");
    co_await eating;

    // Two stars play "Star2" and then loop "Star2_Loop", so the figure needs both for each count
    // passed in.
    const std::string pose = "Star" + std::to_string(stars);
    sounds.Play("dragonBurp");
    co_await dragon->Play(pose);
    dragon->Loop(pose + "_Loop");
    object->Add(confetti, dragonsMouth->WorldPosition());
    sounds.Play("cheer");
    co_await Seconds(3);
}

}
