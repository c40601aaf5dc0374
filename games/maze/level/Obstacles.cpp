/*
 * Runs the obstacles, which hinder the swimmer in two ways. Doors and eaters write themselves into
 * the maze's grid of walls and free cells again when the way opens. Currents and whirlpools leave
 * the grid alone while they act, and seize the player through Meet. They reach the grid through
 * the ObjectGenerator above them, so they must be placed below one before their Startup or Setup
 * is called.
 */
#include "games/maze/level/Obstacles.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "games/maze/level/ObjectGenerator.h"
#include "games/maze/level/PlayerCharacter.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace maze {

static ObjectGenerator& MazeOf(const Component& thing) {
    return *thing.object->FindAbove<ObjectGenerator>();
}

void DoorController::Settings(SettingList& list) {
    Contact::Settings(list);
    list("effect", effect);
}

void DoorController::Startup(Key which) {
    key = which;
    for (const char* part : {"gate", "key"}) View().Joint(part).SetColor(key.color);
    MazeOf(*this).walls.AddWallPoint(object->position);
}

void DoorController::Meet(PlayerCharacter& player) {
    if (!Fits(player.CarriedKey())) return;
    // The key is used up at once, so the player can pick up another while the door is still
    // opening.
    player.Carry(std::nullopt);
    Open();
}

Task<> DoorController::Open() {
    touchable = false;
    Sounds::Of(*this).Play("labirint_UseKey");
    const Task<> opened = View().Play("Door-Open");
    co_await Seconds(1.8);
    object->Parent()->Add(effect, object->position);
    co_await opened;
    // The cell is freed only when the animation has ended, so nobody swims through a door that is
    // still half shut.
    MazeOf(*this).walls.CellFreed(object->position);
    object->Destroy();
}

void FlowPart::Meet(PlayerCharacter& player) {
    player.MoveInFlow(*this);
}

void FlowPart::MarkFlowAsWall() {
    ObjectGenerator& maze = MazeOf(*this);
    for (const Ref<FlowPart>& part : flow) {
        maze.GrowWall(part->object->position);
        part->object->Destroy();
    }
}

void MaelstromController::Settings(SettingList& list) {
    Contact::Settings(list);
    list("swirl", swirl);
}

Task<> MaelstromController::Startup() {
    while (true) {
        // Needs positions to be filled already: SpawnLabyrinth does so, and Wake starts this
        // later. The same point may be drawn twice running.
        const MaelstromPointData point = Random(positions);
        object->position = point.at;
        for (const MaelstromPointData::Interval& state : point.states) co_await PlayState(state);
    }
}

// Takes a frame at least, so that a cycle of no time cannot hang the game.
Task<> MaelstromController::PlayState(MaelstromPointData::Interval state) {
    using enum MaelstromPointData::Phase;
    // Says how the phase begins. Decrease starts at full size and catches while it shrinks to 0;
    // Increase starts at 0 and grows to 1 without catching.
    const bool open = state.phase == Idle || state.phase == Decrease;
    Show(open ? 1 : 0, open);
    if (state.phase == Increase || state.phase == Decrease) swirl->ScaleTo(Vector::Both(open ? 0 : 1), state.duration);
    co_await Seconds(state.duration);
}

void MaelstromController::Show(float size, bool catches) {
    // A tween left from the phase before would overwrite the size set here.
    swirl->StopTweens();
    swirl->scale = Vector::Both(size);
    touchable = catches;
}

void MaelstromController::Meet(PlayerCharacter& player) {
    player.CollisionWithMaelstrom(object->position);
}

void EvilEaterController::Settings(SettingList& list) {
    list("poison", poison)("idleAudio", idleAudio)("poisonAudio", poisonAudio)("idleAnimations", idleAnimations);
}

Task<> EvilEaterController::Setup(EvilEaterData timetable) {
    data = timetable;
    // The first cell is the eater's own, so four cells make a line of 3. The poison then flies
    // three times as fast, to reach the end in the same lifetime, and three times as many
    // particles keep it as dense.
    const float length = float(data.flow.size() - 1);
    object->rotation = (data.flow[1] - object->position).Angle() - 90;
    poison->speed = {poison->speed.least * length, poison->speed.most * length};
    poison->rate *= length;
    MazeOf(*this).walls.AddWallPoint(object->position);

    co_await Seconds(data.startDelay);
    while (true) {
        co_await Idle();
        // A hit cuts the rest short and takes the place of one poison attack; reading the flag
        // also clears it.
        if (std::exchange(hitAttack, false)) co_await object->Get<Figure>().Play("Hit-Gravik");
        else co_await PoisonAttack();
    }
}

Task<> EvilEaterController::Idle() {
    object->Get<AudioSource>().Play(idleAudio);
    object->Get<Figure>().Loop(Random(idleAnimations));
    hitAttack = false;
    for (float left = data.idleDuration; left > 0 && !hitAttack; left -= FrameTime()) co_await NextFrame();
}

Task<> EvilEaterController::PoisonAttack() {
    co_await object->Get<Figure>().Play("Idle-Poison");
    object->Get<AudioSource>().Play(poisonAudio);
    object->Get<Figure>().Loop("Poison-Hit-2");
    poison->Play();
    // Leaves out the eater's own cell, which Setup made a wall for good and which must not be
    // freed below.
    const Cells line(data.flow.begin() + 1, data.flow.end());
    for (const Vector cell : line) MazeOf(*this).walls.AddWallPoint(cell);
    co_await Seconds(data.poisonAttackDuration);
    poison->Stop();
    for (const Vector cell : line) MazeOf(*this).walls.CellFreed(cell);
}

}
