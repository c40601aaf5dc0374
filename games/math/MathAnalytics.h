// The pack's funnel. It is the kit's, but for a count of levels and a few values that reports know otherwise.
#pragma once
#include "kit/Analytics.h"

namespace math {

struct MathAnalyticsParams {
    void Describe(engine::JsonMembers& members);

    int Errors = 0, Phase = 0, Level = 0;
    std::optional<std::string> Stage;
    std::string GameName, LaunchedFrom;
};

class MathAnalytics : public kit::Analytics<MathAnalyticsParams> {
public:
    void MapShown();
    void LevelStarted(int number);
    void LevelFinished();
    void LevelOver();

private:
    void SetLoopCounts();

    int gameLoops = 0, gameLoopsFinished = 0;
};

}
