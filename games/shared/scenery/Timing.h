// Small things that happen over time: a fade, a countdown, an object that removes itself, a cut scene.
#pragma once
#include "engine/animator/Animator.h"
#include "engine/drawing/Drawable.h"

namespace shared {

// Fades its object's drawable, be it a mesh, a sprite or a text. Files may call "Show" and "Hide".
class Fader : public engine::Component {
public:
    // When a fade has ended.
    engine::Event<> Showed, Hided;

    void Settings(engine::SettingList& list) override;
    void Init() { object->Get<engine::Drawable>().color = hiddenColor; }
    // co_await goes on `actionDelay` after the fade's time, also if the next fade has taken over.
    engine::Task<> Show() { return Fade(hiddenColor, shownColor, Showed); }
    engine::Task<> Hide() { return Fade(shownColor, hiddenColor, Hided); }

private:
    engine::Task<> Fade(engine::Color from, engine::Color to, engine::Event<>& done);

    engine::Color hiddenColor{1, 1, 1, 0}, shownColor;
    float fadeTime = 0.5f, actionDelay = 0;
};

// Counts seconds down on its object's text: "00:59".
class TextTimer : public engine::Component {
public:
    void Init(float seconds);
    engine::Task<> Run();
    void SetTime(float seconds);

private:
    float left = 0;
};

// Acts once, when `time` has run out.
class SimpleTimer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    float time = 1;
    bool useUnscaledTime = false, timerActive = true;

protected:
    virtual void Action() {}
};

class DestroyAfterTime : public SimpleTimer {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Action() override;

    engine::Ref<engine::Object> target; // none: its own object
};

// Tells those who listen that its object was switched off.
class DisableChecker : public engine::Component {
public:
    engine::Event<> OnObjectDisabled;
    void Disabled() override { OnObjectDisabled.Raise(); }
};

NAMED_ENUM(CutSceneType, TestCameraFlight, ShipHoldOverview, PrismOverview, NightIslandOverview);

// Plays scripted sequences, such as a camera's flight. Each is the clip of its type's name, of the Animator on its object.
class CutSceneManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Throws if there is no such clip. The callback runs once, at the end or at a stop; not if another cut scene takes over.
    void PlayCutScene(CutSceneType type, std::function<void()> onComplete = {});
    void StopCurrentCutScene();
    bool IsPlaying() const { return !playing.Done(); }

private:
    engine::Task<> AwaitEnd();

    engine::Ref<DisableChecker> cutSceneEndChecker; // a clip that switches this off is over before its end
    bool checkerWentOff = false;
    engine::Task<> playing;
    std::function<void()> completion;
};

}
