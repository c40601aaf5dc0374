// How long a child has played, in whole seconds: the level that runs, and all levels together. It lies in the root scene.
#pragma once
#include "engine/scene/Object.h"

namespace shared {

class PlayTime : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Both add the level that ran to the total. Files may call them too.
    void BeginLevel();
    void EndLevel();
    // The level's time stands still, and can be read until the next begins.
    void HoldLevel();
    // 0 between levels.
    std::int64_t Level() const;
    std::int64_t Total() { return Banked() + Level(); }

private:
    double Now() const;
    std::int64_t& Banked();

    bool realTime = true; // otherwise it stands still with the game
    bool rounds = false;  // a level's seconds, in place of cutting them
    bool lasts = false;   // the total goes on from visit to visit, while the app runs

    std::optional<double> began, held;
    std::int64_t banked = 0;
};

}
