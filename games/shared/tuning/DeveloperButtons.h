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

    engine::Event<> unlockNext, resetProgress;

    void Settings(engine::SettingList& list) override {
        list.Operation("UnlockNext", [this] { unlockNext.Raise(); });
        list.Operation("ResetProgress", [this] { resetProgress.Raise(); });
    }
};

}
