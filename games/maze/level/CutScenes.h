// The two little films that fill the screen: the octopus takes a fish away, and the swimmer is whirled about.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace maze {

class CutScenes : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Both stay on the screen until Hide.
    engine::Task<> ShowOctopus(std::string fishSkin);
    engine::Task<> ShowMaelstrom();
    engine::Task<> Hide(float seconds);

private:
    void Open(engine::Object& film);

    engine::Ref<engine::Object> octopusFilm, maelstromFilm;
    engine::Ref<engine::Figure> octopus, fish, swimmer;
    std::vector<std::string> loseAnimationKeys;
};

}
