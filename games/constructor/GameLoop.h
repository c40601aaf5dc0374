// One level: lets the fireflies out a few at a time, judges their drops, hints, and leads their dance at the end.
#pragma once
#include "games/constructor/Records.h"
#include "games/shared/fireflies/FireflyBoard.h"
#include <deque>

namespace shared {
class Hand;
}

namespace constructor {

class ColorMushroom;
class EndAnimation;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override { danceOrigin->rotation += danceSpeed * FrameTime(); }

    // Until the picture is complete.
    engine::Task<> Play(shared::ConstuctorConfig picture, int level, ConstructorAnalytics* given);
    engine::Task<> Celebrate();
    void Stop();

private:
    void CreateFlies(const std::vector<std::string>& colors);
    void ActivateFlies();
    void OnGrab();
    void OnDrop(shared::Firefly& fly);
    void OnPartLit();
    void Reach(int checkpoint);
    engine::Task<> KeepHinting();
    void ShowHint();
    void GatherForDance();

    engine::Ref<shared::FireflyBoard> board;
    engine::Ref<ColorMushroom> mushroom;
    engine::Ref<EndAnimation> endAnimation;
    engine::Ref<shared::Hand> hand;
    engine::Ref<engine::Object> danceOrigin;
    int maxFliesOnScreen = 4;
    float hintDelay = 6;
    float danceRadius = 3, danceSpeed = 30;             // degrees a second
    std::map<std::string, std::string> tutorialPhrases; // by the level's index

    ConstructorAnalytics* analytics = nullptr;
    int levelId = 0;
    bool grabbedAny = false;
    std::deque<engine::Ref<shared::Firefly>> queue;
    std::vector<engine::Ref<shared::Firefly>> activeFlies;
    engine::Task<> hinting;
    engine::Completion<> complete;
};

}
