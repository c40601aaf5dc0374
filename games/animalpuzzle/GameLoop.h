// Builds the levels' reels, sees when they agree, and takes the animal to its portrait. Its object is the frame's middle.
#pragma once
#include "engine/scene/Object.h"
#include "games/animalpuzzle/GameSettings.h"

namespace shared {
class Hand;
}

namespace animalpuzzle {

class Mascot;
class PortraitRow;
class TwistImage;
class TwistZone;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Up to the match that unlocks the last portrait; its show goes on by itself.
    engine::Task<> Play(std::optional<int> mapLevel, std::string_view childAge);
    // From the first level, with all portraits locked.
    void Restart();
    void Stop();

    engine::Ref<PortraitRow> portraits;

private:
    engine::Task<> PlayLevels();
    void loadLevel(const LevelSettings& level);
    void onZoneLayoutUpdate();
    void onZoneScroll(TwistZone& moved);
    engine::Task<> ShowTutorial();
    void InviteFriends();
    void GatherFriends();
    engine::Task<> playMatchAnimation(Animal animal);
    engine::Task<> FlyToPortrait(engine::Ref<engine::Object> flyer, engine::Sprite face);
    engine::Task<> FadeAway(engine::Ref<engine::Object> highlight);

    engine::Vector frameSize;
    engine::Ref<engine::Object> reels, show;
    engine::Ref<Mascot> gravik;
    engine::Ref<shared::Hand> tutorialVisualTap;
    engine::Template<TwistZone> twistZoneTemplate;
    engine::Template<TwistImage> highlightTemplate;
    engine::Template<> confetti, friendTemplate;
    float HIGHLIGHT_SHOW_DURATION = 1, HIGHLIGHT_HIDE_DURATION = 0.5f;
    engine::Curve portraitHideCurve;

    Levels levels;
    GameSettings settings;
    std::vector<engine::Ref<TwistZone>> zones;
    std::optional<Animal> matched;
    std::vector<std::string> found;
    std::vector<engine::Ref<engine::Object>> friends; // at the last match only
    engine::Task<> tutorial;
    engine::Completion<> finished;
};

}
