/*
 * Moves the hero and matches his animation, sounds and speech to what he does. SetState is the
 * common way to change the gait or show an outcome; Walk calls it for each stretch of the path,
 * and ShowOutcome for the ending that the path led to. Init puts him back for another try.
 */
#include "games/blocks/level/Hero.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/motion/Path.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;
using State = blocks::HeroAnimType;

namespace blocks {

void Hero::Settings(SettingList& list) {
    list("figure", figure)("neighbour", neighbour)("sounds", sounds)("phrases", phrases)("teeterTime", teeterTime)("fallTime",
                                                                                                                   fallTime);
    list("GravikMoveSpeed", GravikMoveSpeed)("attentionAnimCooldown", attentionAnimCooldown)("animWinLoops", animWinLoops);
}

void Hero::Init(Vector at) {
    object->position = at;
    // Lets him ask for attention at once in the new try, whatever is left of the cooldown.
    attentionFrom = 0;
    figure->Reset();
    SetState(State::Idle);
}

// Stretches of one gait are walked in one go, so that he does not falter at each cell.
Task<> Hero::Walk(Path path) {
    // The animation of a point belongs to the way from it to the next. With Walk, Walk, MoveUp and
    // an outcome, the first stretch runs over points 0 to 2 and the second from 2 to 3; the last
    // point's animation is not walked. A single point means no walk.
    for (std::size_t next = 1; next < path.size();) {
        const State gait = path[next - 1].Anim;
        shared::Path stretch({path[next - 1].Point});
        for (; next < path.size() && path[next - 1].Anim == gait; ++next) stretch.LineTo(path[next].Point);
        SetState(gait);
        const float speed = GravikMoveSpeed * (gait == State::MoveDown ? 1.4f : 1);
        co_await stretch.Walk(*this, stretch.Length() / speed, [this](Vector at) { object->position = at; });
    }
}

Task<> Hero::ShowOutcome(State outcome, int depth) {
    SetState(outcome);
    // Not awaited: he teeters first, then drops half a cell ahead and `depth` cells down while the
    // wait below runs.
    if (outcome == State::FailHole)
        object->MoveTo(object->position + Vector{0.5f, -float(depth)}, fallTime, Ease::InQuad).After(teeterTime);
    Say(outcome == State::Win ? "Cheers" : "Errors");
    // How many lengths of the clip to wait. For a clip of 2 seconds that is 4 at a wall, leaving
    // time for the loop queued after it, and 1.6 at a hole, where the caller goes on before the
    // clip ends.
    const float lengths = outcome == State::Win ? float(animWinLoops) : outcome == State::FailWall ? 2 : 0.8f;
    co_await Seconds(figure->Length(NameOf(outcome)) * lengths);
}

void Hero::StopMove() {
    // Ends the walk, and the tweens with it, so that a fall already begun stops too. The figure
    // keeps its animation.
    EndWaitingTasks();
    StopTweens();
    PlayMovementSound("");
}

void Hero::PlayAttention() {
    // Too early a call is dropped, not put off.
    if (GetClock().time < attentionFrom) return;
    attentionFrom = GetClock().time + attentionAnimCooldown;
    PlaySound("Attention");
    figure->PlayThenLoop("Attention", "idle");
}

// Animations and sounds are named like the states.
void Hero::SetState(State now) {
    PlayMovementSound(now == State::Walk || now == State::MoveUp ? "Steps" : now == State::MoveDown ? "Glide" : "");
    PlaySound(NameOf(now));
    // The failures play once. At a wall "Loose" then loops until the next state; all other states
    // loop by themselves.
    const bool once = now == State::FailWall || now == State::FailHole;
    figure->Play(now == State::Idle ? "idle" : now == State::Walk ? "walk" : NameOf(now), {.loop = !once});
    if (now == State::FailWall) figure->Queue("Loose", {.loop = true});
}

void Hero::PlaySound(const std::string& occasion) {
    if (sounds.contains(occasion)) Sounds::Of(*this).Play(sounds[occasion]);
}

void Hero::PlayMovementSound(const std::string& occasion) {
    const std::string before = std::exchange(movementSound, occasion);
    // From Walk to MoveUp the occasion stays "Steps", so the sound is not cut off between them.
    if (before != occasion && sounds.contains(before)) Sounds::Of(*this).Stop(sounds[before]);
    PlaySound(occasion);
}

void Hero::Say(const std::string& occasion, shared::Busy busy) {
    // An occasion without a phrase is passed over in silence, as is everything while `speaks` is
    // off.
    if (speaks && phrases.contains(occasion)) shared::Voice::Of(*this).Say(phrases[occasion], busy);
}

}
