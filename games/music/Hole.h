// One hole in the meadow, and who lives in it: a monster with its part of the song, now and then the panther.
#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/touch/Touch.h"

namespace engine {
class AudioSource;
class Figure;
class SpriteRenderer;
}

namespace music {

enum class HoleState { Hidden, Showing, Shown, Hiding, Catched, Spook };

class Hole : public engine::Component, public engine::Touchable {
public:
    engine::Event<Hole&, engine::Vector /*in the world*/> tapped;
    engine::Event<> caught;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;

    // For a level: with a part to sing its leaf falls off after the delay; without, it lies under its leaf.
    void SetTrack(const engine::AudioClip& track, float leafDelay);
    // The leaf's answer to a tap.
    void Rustle();
    HoleState State() const { return state; }
    bool IsPanther() const { return isPanther; }
    // Somebody is out whom a tap would catch or startle.
    bool Peeks() const { return (state == HoleState::Showing || state == HoleState::Shown) && !catchAnimationPlaying; }

    // Each of these takes over from whatever the hole was doing.
    void ShowMonster(float showTime);
    void ShowPanther(float showTime);
    // Its part joins in at this second of the song.
    void Catch(float songTime);
    void spookAndHide();
    engine::Task<> hideAnimated();

    engine::Ref<engine::AudioSource> audioSource;

private:
    engine::Task<> MonsterPeeks(float showTime);
    engine::Task<> PantherPeeks(float showTime);
    engine::Task<> MonsterComesOut();
    engine::Task<> PantherRoars();
    engine::Task<> GoIn();
    void SetOccupant(bool panther);

    engine::Ref<engine::Figure> face, pace; // the monster and the panther
    engine::Ref<engine::SpriteRenderer> leaf;
    engine::Ref<engine::Object> glow;
    std::vector<std::string> skins;
    float spd = 1.5f; // of the animations that play once

    HoleState state = HoleState::Hidden;
    bool isPanther = false, catchAnimationPlaying = false, covered = true;
    engine::Tween glowing, rustling;
};

}
