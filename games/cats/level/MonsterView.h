// How a cat looks, moves and sounds. It decides nothing.
#pragma once
#include "games/cats/level/SpeechBubbleView.h"

namespace engine {
class Figure;
class ParticleSystem;
struct FigureNotice;
}

namespace cats {

class AudioTextSequencer;
struct AnimatedAudioClip;

// One of the cats that may come.
struct Breed {
    void Settings(engine::SettingList& list);

    std::string skin;
    float pitch = 1;  // of its voice, which is also quicker or slower for it
    std::string call; // its own meow, when it lands and after each meal
};

class MonsterView : public engine::Component {
public:
    // In the middle of its flight to the wall, and when a bubble is in its mouth.
    engine::Event<> showMiddle, swallowed;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    void SetBreed(const Breed& given);
    void SetSize(int size);
    void Grow(int size);

    engine::Task<> FlyIn();
    engine::Task<> FlyAway();
    engine::Task<> Eat(engine::Color color);
    engine::Task<> Refuse();
    void SetMouthOpen(bool open);
    // Takes as long as the clip, but no longer than two seconds, and a short pause.
    engine::Task<> Say(AnimatedAudioClip clip);
    bool Speaking() const { return talk.Running(); }

    SpeechBubbleView& Cloud() const { return *cloud; }
    engine::Vector GetCenterPosition() const;

private:
    void OnEvent(const engine::FigureNotice& notice);
    void Call();
    engine::Task<> Act(std::string_view animation);
    engine::Task<> MoveLips(std::string text, float seconds);
    engine::Task<> BeatWings(bool loop);
    engine::Vector ScaleAt(int size) const { return engine::Vector::Both(startScale + scaleOffset * float(size)); }

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> body, shadow; // the shadow lies below the body, and grows with it
    engine::Ref<SpeechBubbleView> cloud;
    engine::Ref<AudioTextSequencer> mouth;
    engine::Ref<engine::ParticleSystem> eatFx;
    float startScale = 1, scaleOffset = 0;
    float timeToFlyOut = 1.5f, pauseAfterVoice = 0.1f;

    Breed breed;
    engine::Tween talk;
};

}
