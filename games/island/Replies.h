// What a tapped building says: its short line, its long one or a sound of the mascot, by a pattern that goes round.
#pragma once
#include "engine/scene/Object.h"

namespace island {

class Replies : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void GetVoiceQueue(const std::string& shortLine, const std::string& longLine);

private:
    // False within three seconds of the last.
    bool TryMascotSound();

    std::vector<std::string> queue; // "short", "long" or "gravik"; of two or more, the last is never reached
    int position = 0;
    double mascotQuietUntil = 0;
};

}
