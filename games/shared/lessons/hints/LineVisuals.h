// The spawned hints that only draw a way between two objects. Games start them through the TutorialController.
#pragma once
#include "engine/drawing/Line.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"

namespace shared {

// Keeps the LineRenderer on its object, and two markers, between two objects.
class HintLine : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;
    void Join(engine::Ref<engine::Object> start, engine::Ref<engine::Object> end);

private:
    engine::Ref<engine::Object> startPoint, endPoint, from, to;
};

class TutorialVisualLine : public TutorialVisualBase {
public:
    void Settings(engine::SettingList& list) override;
    void DoAction(engine::Ref<engine::Object> from, engine::Ref<engine::Object> to, bool withoutHide);
    void DestroyHint() override;

private:
    engine::Task<> Run(engine::Ref<engine::Object> from, engine::Ref<engine::Object> to);

    float showHideSpeed = 0.3f, hideDelay = 3; // seconds
    float distanceToHide = 0.8f;
    bool stays = false;
};

class TutorialVisualTrail : public TutorialVisualBase {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> DoAction(engine::Ref<engine::Object> from, engine::Ref<engine::Object> to);
    void DestroyHint() override { object->Destroy(); }

private:
    engine::Ref<engine::TrailRenderer> trail;
    float draggingSpeed = 0.9f, showDelay = 0.5f; // seconds
    int showCount = 3;
};

}
