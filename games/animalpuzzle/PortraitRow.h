// The portraits beside the frame: one for each match that the game still wants.
#pragma once
#include "engine/scene/Object.h"

namespace animalpuzzle {

class AnimalPortrait;

class PortraitRow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { reconfigurePortraits(); }

    // All anew, and locked.
    void reconfigurePortraits();
    int lockedPortraitsAmount() const;
    // The first that is locked.
    engine::Ref<AnimalPortrait> Next() const;

    int PORTRAITS_AMOUNT = 5;

private:
    engine::Template<AnimalPortrait> portraitTemplate;
    engine::Vector portraitFirstAnchor, portraitLastAnchor;
    std::vector<engine::Ref<AnimalPortrait>> portraits;
};

}
