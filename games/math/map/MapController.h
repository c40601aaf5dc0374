// The main game's map: a chain of planets, open up to the one on which the mascot stands.
#pragma once
#include "engine/scene/Object.h"
#include "games/math/GameConfig.h"

namespace engine {
class Figure;
class LineRenderer;
class SpriteRenderer;
class Text;
struct Material;
}
namespace shared {
class LevelStrip;
}

namespace math {

enum class PlanetState { Won, Current, Locked };

class MapPlanet : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Configure(const LevelData& level, PlanetState given);
    bool IsOpen() const { return state != PlanetState::Locked; }
    void AnswerTap();

private:
    engine::Ref<engine::SpriteRenderer> planetImage, pictogram;
    engine::Ref<engine::Object> pictogramHolder, marker;
    engine::Ref<engine::Text> number;
    std::shared_ptr<engine::Material> grayscale;

    PlanetState state = PlanetState::Locked;
    engine::Tween answer;
};

// A traveller that crosses the sky now and then, each time in one of its skins.
class MapAnimatedObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { Travel(); }

private:
    engine::Task<> Travel();

    float delay = 12;
    std::vector<std::string> skins;
};

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void CreateMap(const std::vector<LevelConfig>& levels, int firstUnwon);
    // The index of an open planet.
    engine::Task<int> Choose();

private:
    engine::Ref<shared::LevelStrip> strip;
    engine::Ref<engine::LineRenderer> route;
    engine::Template<MapPlanet> planet;

    std::vector<engine::Ref<MapPlanet>> planets;
};

}
