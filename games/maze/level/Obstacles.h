// What stands in the swimmer's way, or takes it along: doors, currents, whirlpools and eaters.
#pragma once
#include "engine/sound/AudioClip.h"
#include "games/maze/level/Finds.h"
#include "games/maze/rules/Labyrinth.h"

namespace engine {
class ParticleSystem;
}

namespace maze {

// A wall until its key has opened it.
class DoorController : public FigureContact {
public:
    void Settings(engine::SettingList& list) override;
    void Startup(Key which);
    bool Fits(const std::optional<Key>& carried) const {
        return carried && carried->compatibilityIndex == key.compatibilityIndex;
    }
    void Meet(PlayerCharacter& player) override;

private:
    engine::Task<> Open();

    engine::Template<> effect;
    Key key;
};

// One cell of a current. The last cell, where the ride ends, has no part.
class FlowPart : public Contact {
public:
    void Meet(PlayerCharacter& player) override;
    // A current carries once: after the ride, all its parts turn to rock.
    void MarkFlowAsWall();

    std::vector<engine::Ref<FlowPart>> flow; // all of them, this one too
    engine::Vector exit;
};

// Opens at one of its points after another. It catches nobody while it grows.
class MaelstromController : public Contact {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { Show(0); }
    engine::Task<> Startup();
    void Meet(PlayerCharacter& player) override;

    std::vector<MaelstromPointData> positions;

private:
    engine::Task<> PlayState(MaelstromPointData::Interval state);
    void Show(float size, bool catches = false);

    engine::Ref<engine::Object> swirl;
};

// Spits along its line now and then. While it does, the line is a wall.
class EvilEaterController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Setup(EvilEaterData timetable);
    // It lunges, and begins its rest anew. Only one that rests does. No level provokes it yet.
    void HitAttack() { hitAttack = true; }

private:
    engine::Task<> Idle();
    engine::Task<> PoisonAttack();

    engine::Ref<engine::ParticleSystem> poison; // made for a line of one cell
    engine::AudioClip idleAudio, poisonAudio;
    std::vector<std::string> idleAnimations;

    EvilEaterData data;
    bool hitAttack = false;
};

}
