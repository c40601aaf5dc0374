// A mouth that follows a spoken text, letter by letter. It shows its shapes on the SpriteRenderer of its object.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include <map>

namespace cats {

class AudioTextSequencer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // All letters get the same time; then it is hidden again. False if it was stopped, or replaced by the next text.
    engine::Task<> Play(const std::string& text, float seconds);
    void Stop();

private:
    engine::Task<> Sequence(std::u32string letters, float seconds);
    void SetSprite(char32_t letter);

    std::map<std::string, engine::Sprite> shapes; // by all the letters that they stand for; other letters change nothing
    engine::Task<> sequence;
};

}
