// The island's own events. Each carries all that is known so far, also from earlier visits while the app runs.
#pragma once
#include <string>

namespace island {

class Analytics {
public:
    static Analytics& Current();

    // Times are counted from here to a victory or the way back. The daily visit is no such round, so it reports them as 0.
    void StartGame(int number);
    void CountTime(float seconds);
    void Clear() { *this = {}; }

    void LevelTap(int choiceCount, bool canBuild);
    // A new building stands.
    void Victory();
    // The windows were closed without a choice: one after the other.
    void EndGame();
    void MetaEnter();

private:
    void SendEvent(const std::string& name, const std::string& endType = {}) const;

    int checkPoint = 0, level = 0;
    float gameplayTime = 0, totalGameplayTime = 0;
    bool canCount = false;
    std::string status = "NotFinished", screen = "Game";
};

}
