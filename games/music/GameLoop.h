// A level: at every step somebody peeks out, until a monster sings in every open hole.
#pragma once
#include "engine/scene/Object.h"
#include "games/music/LevelConfig.h"

namespace engine {
class AudioSource;
class Figure;
}
namespace shared {
class Hand;
}

namespace music {

class Hole;
class NoteProgress;
class VictoryScreen;

class GameLoop : public engine::Component {
public:
    engine::Event<> monsterTapped; // or the panther

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void AddTuning();

    int LevelCount() const { return int(levels.size()); }
    // These follow each other. The first goes on when all are caught; after the last level the monsters stay.
    engine::Task<> Play(int levelIdx);
    engine::Task<> HearTheSongOut();
    engine::Task<> SendMonstersHome();
    engine::Task<> Celebrate();

    std::vector<LevelConfig> levels;

private:
    void OpenHoles();
    engine::Task<> NextStep();
    void showRandomFace(bool panther);
    void onTap(Hole& hole, engine::Vector at);
    void pantherTap(Hole& pantherHole);
    int CaughtCount() const;
    void updateProgress();
    void SetVolume(float volume);

    engine::Ref<engine::Object> meadow;
    engine::Ref<engine::AudioSource> backLoop; // its time is the song's
    engine::Ref<engine::Figure> gravik;
    engine::Ref<NoteProgress> notes;
    engine::Ref<VictoryScreen> victory;
    engine::Ref<shared::Hand> hand;
    engine::Template<> tapWindTemplate;

    LevelConfig config;
    std::vector<engine::Ref<Hole>> allHoles, holes; // the second are the open ones
    engine::Ref<Hole> pointedAt;
    float stepElapsed = 0, pantherTapDecay = 0;
    bool lastOne = false; // only one hole is still silent: the panther stays away
    bool won = false, taught = false, warned = false;
    engine::Tween fading;
};

}
