// A hero who rolls in from the side and says a line, which also stands in his bubble.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class Text;
}

namespace velmira {

class Speaker : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void BeHeroOf(const std::string& zone);
    // The line is a phrase, and a key of Velmira/Lines.json.
    engine::Task<> ComeAndSay(std::string line);
    void Leave();

private:
    engine::Ref<engine::Figure> hero;
    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::Text> text;
    std::string zone = "green";
    float offset = -12; // from the hero's place to where he waits
    float rollTime = 0.6f;

    engine::Vector place;
};

}
