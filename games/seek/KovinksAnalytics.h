// What the host hears of a search.
#pragma once
#include "games/seek/LevelData.h"
#include "kit/Analytics.h"

namespace seek {

class Hideout;
struct Brand;

struct KovinksAnalyticsParams {
    void Describe(engine::JsonMembers& members);

    int Level = 0, Checkpoint = 0;
    std::optional<std::string> Screen;
    int GameLoop = 1; // starts of this level in a row
};

class KovinksAnalytics : public kit::Analytics<KovinksAnalyticsParams> {
public:
    void Initialize(const Brand& ofGame);
    void OnGameStart(int level, std::vector<SearchType> tools);
    void OnToolSelected(SearchType tool);
    void OnToolDeselected(SearchType tool);
    void OnCorrectInspection(const Hideout& hideout) { SendAchievedEvent(300, &hideout); }
    // While it still holds its figure.
    void OnHideoutClick(const Hideout& hideout);
    void OnGameEnd();
    void OnVictory();

private:
    void SendAchievedEvent(int checkpoint, const Hideout* hideout);
    std::string Code(const std::string& name) const;

    const Brand* brand = nullptr;
    std::vector<SearchType> availableTools;
    SearchType currentTool = SearchType::None;
};

}
