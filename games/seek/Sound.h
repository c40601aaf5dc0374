// The game's effects and voice lines by id. An empty id is silence.
#pragma once
#include "engine/flow/Task.h"
#include <string>

namespace seek {

void PlaySound(const engine::Owner& owner, const std::string& id);
// Cuts off the line before it. Goes on after the line's length, even if it is cut off itself. With `variants`, one of
// id_1, id_2, … is said. There are Russian lines only.
engine::Task<> PlayVoice(engine::Owner& owner, const std::string& id, int variants = 0);

}
