// What happens in the catalog, as analytics events. Each carries the configuration's name and version first.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include <memory>

namespace app::catalog {

// How far the catalog has come with its start.
struct StartReport {
    bool IsInternet = true;
    std::string ConfigUrl;
    // Each of these is reported both as a count and as names joined by commas, so a comma within a
    // name would blur the text.
    std::vector<std::string> GamesList, GamesPreloadedList, GamesAvailableList;
    // In seconds or not, -1 means that nothing was measured, and it is sent like that.
    float TimeLoadingBeforeInit = -1, TimeLoadingAfterInit = -1, TotalTimeLoading = -1;
    // None leaves the entry out of the event; 0 is sent as 0.
    std::optional<int> FullCompletedIslandsCount;
};

// Where the child tapped. Both indexes count from 0; the 1 is added when the event is made, so
// callers must not add it themselves.
struct TileTap {
    std::string game, section;
    int sectionIndex = 0, tileIndex = 0;
    bool animated = false, fx = false;
};

// Every method is const and only reads, so one object can serve all views. The two public fields
// are set from outside and go into each event that is logged afterwards.
class CatalogAnalytics {
public:
    // Without a sender, events are dropped.
    explicit CatalogAnalytics(std::shared_ptr<common::IAnalyticsDelegate> sender) : _analyticsSender(std::move(sender)) {}

    common::EventParameters Context() const;

    void LogInitialization(const std::string& action, const StartReport& report) const;
    void LogParentMenuClicked() const;
    void LogGame(const TileTap& tap) const;
    void LogDownloadGame(const TileTap& tap) const;
    void LogWifi(const TileTap& tap) const;
    void LogAddressablesGameUnavailable(const TileTap& tap) const;
    void LogCaveGame(const std::string& game) const;
    void LogIsland(const std::string& game, int islandIndex, float progress) const;
    void LogProceedToSection(const std::string& action, const std::string& section, int sectionIndex) const;
    void LogPortalSeen(const std::string& action) const;
    void LogEntireCatalogViewed() const;
    void LogBubbleTap() const;
    void LogFXShowUp() const;
    void LogFingerShowUp(const std::string& intent) const;
    void LogGiftScreen(int islandIndex) const;
    void LogError(const std::string& type, const std::string& action, const std::string& errorId) const;

    std::optional<std::string> ConfigName, ConfigVersion; // none until the configuration is read

private:
    // For taps on tiles. `withEffect` decides whether the tap's `fx` is sent at all, not what its
    // value is.
    void LogTap(const std::string& intent, const std::string& status, const TileTap& tap, bool withEffect) const;
    void LogEvent(const std::string& name, const common::EventParameters& parameters) const;

    std::shared_ptr<common::IAnalyticsDelegate> _analyticsSender;
};

}
