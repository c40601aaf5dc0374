/*
 * Keeps the touches that were accepted as steering and turns the latest one still down into a
 * target in the world. Once a frame it drops lifted fingers and draws the line and marker, or
 * hides them when there is no target.
 */
#include "games/maze/level/ClickHandler.h"
#include "engine/drawing/Line.h"
#include "games/maze/level/ObjectGenerator.h"

using namespace engine;

namespace maze {

void ClickHandler::Settings(SettingList& list) {
    list("player", player)("maze", maze)("line", line)("marker", marker);
    list("showColor", showColor)("badPathColor", badPathColor)("spotRadius", spotRadius);
}

void ClickHandler::StartHandlingInput(std::optional<Vector> onlyAt) {
    active = true;
    spot = onlyAt;
}

void ClickHandler::StopHandlingInput() {
    active = false;
    // Fingers still held are forgotten too, so steering resumes only with a new press.
    fingers.clear();
}

bool ClickHandler::Pressed(Touch& touch) {
    if (!active || (spot && Distance(touch.InWorld(), *spot) > spotRadius)) return false;
    fingers.push_back(touch.Keep());
    pressed.Raise();
    return true;
}

std::optional<Vector> ClickHandler::Target() const {
    // Searched from the back: with fingers A, then B, B steers, and A takes over again when B is
    // lifted.
    const auto steering = std::find_if(fingers.rbegin(), fingers.rend(), [](const auto& finger) { return finger->down; });
    return steering == fingers.rend() ? std::nullopt : std::optional((*steering)->InWorld());
}

void ClickHandler::LateUpdate() {
    std::erase_if(fingers, [](const auto& finger) { return !finger->down; });
    const std::optional<Vector> target = Target();
    line->shown = marker->shown = target.has_value();
    if (!target) return;
    line->points = {*target, player->position};
    marker->object->position = *target;
    line->color = marker->color = maze->walls.PathIsFree(player->position, *target) ? showColor : badPathColor;
}

}
