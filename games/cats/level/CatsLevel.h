// One level: its cats and bubbles, the hints, and in the first level the lesson.
#pragma once
#include "engine/drawing/Sprite.h"
#include "games/cats/level/Monster.h"
#include "games/cats/level/MonsterView.h"

namespace common {
class IdleTimer;
}
namespace engine {
class SpriteRenderer;
}
namespace shared {
class Hand;
}

namespace cats {

class CatsAudioView;

class CatsLevel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Goes on when the last cat sets off. Gives the number of series of mistakes.
    engine::Task<int> Play(const CatsMinigamesConfig& config, int index, CatsAudioView& audioView);
    engine::Task<> Celebrate();

    const std::vector<engine::Ref<Monster>>& Monsters() const { return monsters; }
    const std::vector<engine::Ref<Bubble>>& Bubbles() const { return bubbles; }

private:
    engine::Task<> SpawnMonsters(const CatsMinigamesConfig& config, int count);
    void Watch(Monster& monster);
    void SpawnBubbles(const std::vector<CatsBubbleInfo>& infos);
    engine::Task<> Teach();
    engine::Task<> LiftForHint(engine::Ref<engine::Object> lifted);
    void HintForFeedCloud();
    void PlayerActive();

    engine::Template<Monster> monsterTemplate;
    engine::Template<Bubble> bubbleTemplate;
    engine::Template<> confetti;
    std::vector<Breed> breeds;
    engine::Ref<engine::Object> spawnPoints, slots, bubbleContainer;
    engine::Ref<engine::SpriteRenderer> backdrop;
    std::vector<engine::Sprite> backdrops; // stage by stage
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    float activateWinDelay = 2;

    engine::Ref<CatsAudioView> narrator;
    std::vector<engine::Ref<Monster>> monsters;
    std::vector<engine::Ref<Bubble>> bubbles;
    bool isTutorial = false;
    int seriesOfMistakes = 0;
};

}
