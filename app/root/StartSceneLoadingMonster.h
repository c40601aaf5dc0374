// Keeps the child company between the end of the funnel and the catalog.
#pragma once
#include "app/onboarding/OnboardingManager.h"
#include "engine/scene/Settings.h"

namespace app {

class StartSceneLoadingMonster : public engine::Component {
public:
    void Settings(engine::SettingList& list) override { list("monster", monster); }
    void Started() override {
        if (!monster) return;
        monster->SetActive(false);
        if (OnboardingManager::Instance) OnboardingManager::Instance->End.Subscribe(*this, [this] { monster->SetActive(true); });
    }

private:
    engine::Ref<engine::Object> monster;
};

}
