// The spawned hints that dim the scene or show a hand. Games start them through the TutorialController.
#pragma once
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/hints/TutorialController.h"

namespace engine {
class Figure;
class ParticleSystem;
}

namespace shared {

// Fades in, performs, fades out, and leaves all as it was. It also ends when an object that it needs is gone.
class SpawnedVisual : public TutorialVisualBase {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;
    void DestroyHint() override { Hide(); }

protected:
    // `performance` begins when all has faded in, and the hint ends with it.
    void Show(std::vector<engine::Ref<engine::Object>> objects, std::function<engine::Task<>()> performance);
    void Hide();
    void Lift(const engine::Ref<engine::Object>& lifted);
    void LockInput() { lock = InputEventSystem::Of(*this).Hold(); }
    // Pulses the object, with sparks.
    void Poke(engine::Object& target);
    engine::Tween Travel(engine::Ref<engine::Object> to);
    virtual void PlacePointer(engine::Vector at);

    engine::Ref<engine::Figure> pointer;
    engine::Ref<engine::Object> pointsAt;
    engine::Ref<engine::ParticleSystem> tapFx;
    float showHideSpeed = 0.35f, tapDelay = 0.3f, hidePointerDelay = 1.2f, draggingSpeed = 1.3f; // all in seconds
    bool instantHide = false;

private:
    engine::Task<> Run(std::function<engine::Task<>()> performance);
    engine::Task<> FadeAway();
    engine::Tween FadeTo(float alpha, float seconds);

    engine::Ref<engine::Object> dimming;
    Pulse pulse;
    std::vector<engine::Ref<engine::Object>> needed;
    std::vector<std::shared_ptr<const void>> lifts;
    InputEventSystem::Held lock;
    bool hiding = false;
};

class TutorialVisualTap : public SpawnedVisual {
public:
    void DoAction(HintTapCommand command);

protected:
    engine::Task<> Perform(HintTapCommand command);
};

class TutorialVisualUiTap : public TutorialVisualTap {
public:
    void DoAction(HintTapCommand command);
    void DestroyHint() override {}
};

// Only a hand, over all canvases.
class TutorialVisualScreenTap : public TutorialVisualTap {
public:
    void DoAction(engine::Ref<engine::Object> target, bool isScreenCoords, bool swapX);

private:
    void PlacePointer(engine::Vector at) override;

    bool onScreen = true, mirrored = false;
};

class TutorialVisualHighlightDark : public SpawnedVisual {
public:
    void DoAction(HintHighlightDarkCommand command);

private:
    engine::Task<> Perform(HintHighlightDarkCommand command);
};

class TutorialVisualDragging : public SpawnedVisual {
public:
    void DoAction(HintDraggingCommand command);

private:
    engine::Task<> Perform(HintDraggingCommand command);
};

class TutorialVisualSwipe : public SpawnedVisual {
public:
    void DoAction(HintSwipeTentaclesCommand command);
    void DestroyHint() override {}

private:
    engine::Task<> Perform(HintSwipeTentaclesCommand command);
};

}
