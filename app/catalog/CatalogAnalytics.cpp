/*
 * Turns what happens in the catalog into named events with a list of parameters. The public
 * methods put together only what is special to their event; those for tiles share LogTap. All of
 * them end in LogEvent, which puts the context in front and hands the whole to the sender. Nothing
 * is kept between calls, so they need no order, but the configuration's name and version are those
 * of the moment of the call.
 */
#include "app/catalog/CatalogAnalytics.h"
#include "engine/base/Strings.h"

using namespace engine;
using common::EventParameters;

namespace app::catalog {

static constexpr char interaction[] = "WV-Interaction", mainScreen[] = "CatalogMain";

// Both entries are there even before the configuration is read; they just have no value yet.
EventParameters CatalogAnalytics::Context() const {
    return {{"Catalog-Name", ConfigName}, {"Catalog-Config-Version", ConfigVersion}};
}

// The event's own parameters are added behind the context. Names are not compared, so one that
// repeats a name of the context would stand there twice.
void CatalogAnalytics::LogEvent(const std::string& name, const EventParameters& parameters) const {
    EventParameters all = Context();
    all.insert(all.end(), parameters.begin(), parameters.end());
    // The one place that checks for a sender; the other methods need not care.
    if (_analyticsSender) _analyticsSender->LogEvent(name, all);
}

// Each list is sent twice, as its length and as one text: "maze" and "dots" give Games 2 and
// GamesList "maze,dots". Times go out as they are, so -1 tells that one was not measured.
void CatalogAnalytics::LogInitialization(const std::string& action, const StartReport& report) const {
    EventParameters parameters{{"Action", action},
                               {"Is_internet", report.IsInternet},
                               {"Catalog-ConfigUrl", report.ConfigUrl},
                               {"Games", report.GamesList.size()},
                               {"GamesList", Join(report.GamesList, ",")},
                               {"GamesPreloaded", report.GamesPreloadedList.size()},
                               {"GamesPreloadedList", Join(report.GamesPreloadedList, ",")},
                               {"GamesAvailable", report.GamesAvailableList.size()},
                               {"GamesAvailableList", Join(report.GamesAvailableList, ",")},
                               {"SectionName", mainScreen},
                               {"TimeLoadingAfterInit", report.TimeLoadingAfterInit},
                               {"TimeLoadingBeforeInit", report.TimeLoadingBeforeInit},
                               {"TotalTimeLoading", report.TotalTimeLoading}};
    // Without a count the entry is left out, which keeps "not known" apart from zero islands.
    if (report.FullCompletedIslandsCount) parameters.emplace_back("IslandFull", *report.FullCompletedIslandsCount);
    LogEvent("Catalog-Initialization", parameters);
}

void CatalogAnalytics::LogParentMenuClicked() const {
    LogEvent(interaction, {{"Intent", "ParentMenu"}, {"Screen", mainScreen}});
}

// Indexes count from 0 in the code and from 1 in the events. TileNum is the section and GameNum
// the tile within it: sectionIndex 0 and tileIndex 2 are sent as TileNum 1 and GameNum 3.
void CatalogAnalytics::LogTap(const std::string& intent, const std::string& status, const TileTap& tap, bool withEffect) const {
    EventParameters parameters{{"Intent", intent},
                               {"GameName", tap.game},
                               {"Status", status},
                               {"Screen", mainScreen},
                               {"Animated", tap.animated},
                               {"LaunchedFrom", "catalog"},
                               {"SectionName", tap.section},
                               {"TileNum", tap.sectionIndex + 1},
                               {"GameNum", tap.tileIndex + 1}};
    // FX is missing, not false, for taps that are logged without it.
    if (withEffect) parameters.emplace_back("FX", tap.fx);
    LogEvent(interaction, parameters);
}

void CatalogAnalytics::LogGame(const TileTap& tap) const {
    LogTap("Game", "Active", tap, true);
}

void CatalogAnalytics::LogDownloadGame(const TileTap& tap) const {
    LogTap("DownloadGame", "Active", tap, false);
}

void CatalogAnalytics::LogWifi(const TileTap& tap) const {
    LogTap("Wifi", "Offline", tap, false);
}

// The intent is the same as for a game that starts; only the status tells the two apart.
void CatalogAnalytics::LogAddressablesGameUnavailable(const TileTap& tap) const {
    LogTap("Game", "AddressableGameUnavailable", tap, true);
}

// The cave has no section and no tile, so SectionName, TileNum and GameNum are left out, and
// Animated is a fixed value.
void CatalogAnalytics::LogCaveGame(const std::string& game) const {
    LogEvent(interaction, {{"Intent", "Game"},
                           {"GameName", game},
                           {"Status", "Active"},
                           {"Screen", mainScreen},
                           {"Animated", false},
                           {"LaunchedFrom", "cave"}});
}

// TileNum carries the island's number here, again from 1: island 0 is sent as 1. The progress is
// passed on unchanged.
void CatalogAnalytics::LogIsland(const std::string& game, int islandIndex, float progress) const {
    LogEvent(interaction, {{"Intent", "GameIsland"},
                           {"GameName", game},
                           {"Status", "Active"},
                           {"Screen", mainScreen},
                           {"Animated", true},
                           {"LaunchedFrom", "island"},
                           {"TileNum", islandIndex + 1},
                           {"Progress", progress}});
}

// The index is that of the section, so section 1 becomes TileNum 2. Unlike the taps, this event
// names no screen.
void CatalogAnalytics::LogProceedToSection(const std::string& action, const std::string& section, int sectionIndex) const {
    LogEvent(interaction,
             {{"Intent", "ProceedToSection"}, {"Action", action}, {"SectionName", section}, {"TileNum", sectionIndex + 1}});
}

// An empty action leaves the entry out instead of sending an empty text.
void CatalogAnalytics::LogPortalSeen(const std::string& action) const {
    EventParameters parameters{{"Intent", "CaveShowUp"}};
    if (!action.empty()) parameters.emplace_back("Action", action);
    LogEvent(interaction, parameters);
}

// Has no intent; the action alone tells what it is.
void CatalogAnalytics::LogEntireCatalogViewed() const {
    LogEvent(interaction, {{"Action", "EntireCatalogViewed"}, {"Screen", mainScreen}});
}

void CatalogAnalytics::LogBubbleTap() const {
    LogEvent(interaction, {{"Intent", "Bubble"}, {"Action", "Tap"}, {"Screen", mainScreen}});
}

// This event, the finger and the gift go out under the name "Catalog", not as interactions.
void CatalogAnalytics::LogFXShowUp() const {
    LogEvent("Catalog", {{"Action", "FXShowUp"}});
}

void CatalogAnalytics::LogFingerShowUp(const std::string& intent) const {
    LogEvent("Catalog", {{"Action", "FingerShowUp"}, {"Intent", intent}});
}

// The index counts from 0, so the first island is sent as TileNum 1.
void CatalogAnalytics::LogGiftScreen(int islandIndex) const {
    // The reports know this value with a Cyrillic letter in place of the C.
    LogEvent("Catalog", {{"Action", "Gift"}, {"Intent", "Island\u0421ompletedLevel"}, {"TileNum", islandIndex + 1}});
}

void CatalogAnalytics::LogError(const std::string& type, const std::string& action, const std::string& errorId) const {
    LogEvent("WV-Error", {{"Action", action}, {"Type", type}, {"ErrorID", errorId}});
}

}
