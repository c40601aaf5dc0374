#include "games/island/Replies.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace island {

void Replies::Settings(SettingList& list) {
    list("queue", queue);
}

void Replies::GetVoiceQueue(const std::string& shortLine, const std::string& longLine) {
    if (position >= std::ssize(queue) - 1) position = 0;
    Voice& voice = Voice::Of(*this);
    if (shortLine.empty() || longLine.empty()) {
        if (const std::string only = shortLine + longLine; !only.empty()) voice.Say(only, Busy::Skip);
        return;
    }
    if (voice.Speaking() && TryMascotSound()) return;
    const std::string& token = queue.at(position);
    if (token == "short" || token == "long") voice.Say(token == "short" ? shortLine : longLine, Busy::Skip);
    else if (token != "gravik" || !TryMascotSound()) return;
    ++position;
}

bool Replies::TryMascotSound() {
    if (GetClock().time < mascotQuietUntil) return false;
    mascotQuietUntil = GetClock().time + 3;
    Sounds::Of(*this).Play("gravikSounds");
    return true;
}

}
