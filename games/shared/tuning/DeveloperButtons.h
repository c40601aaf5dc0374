// A developer's two buttons on a game's map. Games add them only if the start record says `dev`.
#pragma once
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

namespace shared {

class DeveloperButtons : public engine::Component {
public:
    static DeveloperButtons& AddTo(engine::Object& parent) {
        return parent.Add(parent.GetScope().LoadTemplate<DeveloperButtons>("tuning/DeveloperButtons"));
    }
    // For a game that has no use for the other.
    static engine::Event<>& AddUnlockOnlyTo(engine::Object& parent) {
        DeveloperButtons& buttons = AddTo(parent);
        buttons.object->At("ResetProgress")->Destroy();
        return buttons.unlockNext;
    }

    engine::Event<> unlockNext, resetProgress;

    void Settings(engine::SettingList& list) override {
        list.Operation("UnlockNext", [this] { unlockNext.Raise(); });
        list.Operation("ResetProgress", [this] { resetProgress.Raise(); });
    }
};

}
