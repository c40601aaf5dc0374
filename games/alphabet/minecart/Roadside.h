// All that a track has beside its rails: crystals and letters to catch, obstacles, stations, and what answers the cart.
#pragma once
#include "engine/flow/Event.h"
#include "games/alphabet/content/GameConfig.h"
#include "games/alphabet/minecart/Track.h"
#include "games/alphabet/minecart/Wayside.h"

namespace alphabet {

class Roadside : public engine::Component {
public:
    engine::Event<const std::string&> wordPassed; // an id

    void Settings(engine::SettingList& list) override;
    // The level's letter and words are met on the way. `friends` are the animals that wait there.
    void Furnish(const Track& track, const LevelConfig& level, engine::Sprite crystal, std::vector<engine::Sprite> friends);
    // Every other one is the letter itself.
    engine::SpriteRenderer& HangCrystal(engine::Object& parent, engine::Vector at, int number) const;
    // Says whether that was a letter.
    bool TakeCrystal(int segment);
    engine::Object& ObstacleOn(int segment) const { return *obstacles.at(segment); }
    // The cart is here now.
    void Pass(float x);

private:
    static bool IsLetter(int number) { return number % 2 == 0; }

    struct Crystal {
        engine::Ref<engine::SpriteRenderer> picture;
        bool isLetter = false;
    };

    void AddStation(engine::Vector at);
    int AddWayside(const std::string& type, engine::Vector at);
    void AddWaysides(const PathSegment& segment);

    engine::Template<engine::SpriteRenderer> crystalTemplate, letterTemplate;
    std::map<std::string, engine::Template<>> obstacleTemplates;
    std::map<std::string, engine::Template<Wayside>> waysideTemplates; // by type, those of launchers too
    engine::Template<Wayside> stationTemplate;
    engine::Template<> lampTemplate, waterTemplate, shoreTemplate;

    const LevelConfig* level = nullptr;
    engine::Sprite crystalSkin;
    std::vector<engine::Sprite> friends;
    std::map<int, Crystal> crystals; // by segment
    std::map<int, engine::Ref<engine::Object>> obstacles;
    std::vector<engine::Ref<Wayside>> waysides; // those not passed yet
    std::map<std::string, int> waysideCounts;   // by type
};

}
