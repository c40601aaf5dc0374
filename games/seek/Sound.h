// The game's effects and voice lines by id. An empty id is silence.
#pragma once
#include "engine/scene/Scope.h"
#include <string>

namespace seek {

// The folder of the voice lines, named after the child's language. What it lacks is said in Russian.
struct VoiceLanguage : engine::System {
    using System::System;
    std::string Locale = "ru";
};

void PlaySound(const engine::Owner& owner, const std::string& id);
// Cuts off the line before it. Goes on after the line's length, even if it is cut off itself. With `variants`, one of
// id_1, id_2, … is said.
engine::Task<> PlayVoice(engine::Owner& owner, const std::string& id, int variants = 0);

}
