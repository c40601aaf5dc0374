/*
 * Pairs the figure's animations with moves of its object and with sounds. `moving` holds the one
 * move under way, which a new walk or jump stops first, and Fidget waits for the figure to be
 * idle.
 */
#include "games/alphabet/parts/Gravik.h"
#include "engine/base/Random.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace alphabet {

static const std::vector<std::string> fidgets{"wave", "point", "sniff", "joy"};

void Gravik::Created() {
    Figure().eventReached.Subscribe(*this, [this](const FigureNotice&) { Sounds::Of(*this).Play("step"); });
    Fidget();
}

Task<> Gravik::Fidget() {
    while (true) {
        co_await Seconds(Random(4, 8));
        if (Figure().Playing() == "idle" && !moving.Running()) Gesture(Random(fidgets));
    }
}

Task<> Gravik::WalkTo(Vector to, float seconds) {
    moving.Stop();
    Figure().Loop("walk");
    moving = object->MoveTo(to, seconds, Ease::Linear);
    // A walk that was stopped must not put the figure to idle, as another move may have begun.
    if (co_await moving) Figure().Loop("idle");
}

Task<> Gravik::JumpTo(Vector to, float height) {
    moving.Stop();
    Figure().Play("jump");
    co_await Seconds(0.25);
    Sounds::Of(*this).Play("jump");
    moving = object->JumpTo(to, height, 0.95f);
    // The jump begins at 0.25 seconds and ends at 1.2; the landing gesture starts at 1.05, just
    // before the ground.
    co_await Seconds(0.8);
    Gesture("land");
    co_await moving;
    Sounds::Of(*this).Play("land");
}

void Gravik::Cheer() {
    Sounds::Of(*this).Play("happy");
    Gesture("joy");
}

void Gravik::Gesture(std::string_view animation) {
    Figure().PlayThenLoop(animation, "idle");
}

}
