// The island's own events. Each carries all that is known so far, also from earlier visits while the app runs.
#pragma once
#include <string>

namespace island {

class Analytics {
public:
    static Analytics& Current();

    void LevelTap(int choiceCount, bool canBuild);
    // A new building stands.
    void Victory();
    // The windows were closed without a choice: one after the other.
    void EndGame();
    void MetaEnter();

private:
    void SendEvent(const std::string& name, const std::string& endType = {}) const;

    int checkPoint = 0, level = 0;
    std::string status = "NotFinished", screen = "Game";
};

}
