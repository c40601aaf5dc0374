// The developers' buttons. It is there only if the start record says `dev`, and never during the intro.
#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Settings.h"

namespace blocks {

class DeveloperPanel : public engine::Component {
public:
    engine::Event<const std::string&> difficultyChanged;
    engine::Event<> finishLevel;

    void Settings(engine::SettingList& list) override {
        list("difficulty", difficulty)("onMap", onMap);
        for (const char* name : {"easy", "medium", "hard"}) list.Operation(name, [this, name] { difficultyChanged.Raise(name); });
        list.Operation("FinishLevel", [this] { finishLevel.Raise(); });
    }

    engine::Ref<engine::Label> difficulty;
    engine::Ref<engine::Object> onMap; // holds all buttons but the one that finishes a level
};

}
