// Turns the life of the two loops into analytics events, and into the rolling keys that tell a crash report where the app was.
// Main thread only.
#pragma once
#include "app/loop/Family.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"
#include <chrono>

namespace app::AppAnalytics {

inline constexpr char APP_STATE_KEY[] = "AppState";
inline constexpr char APP_COMMAND_LOG_KEY[] = "AppCommand";
inline constexpr char APP_STATE_CHANGED_KEY[] = "AppStateChanged";
inline constexpr char CATALOG_INITIALIZATION_FINISHED[] = "CatalogInitializationFinished";

inline engine::Event<const std::string&, const common::EventParameters&> LogEvent;
// The START and END lines of both loops' commands, for a developer who watches.
inline engine::Event<const std::string&> CommandTraced;

// The app loop's.
void OnStateChanged(const Record& oldModel, const Record& newModel, const Record& msg);
void OnCommandStart(const Record& command);
void OnCommandEnd(const Record& command, const std::string& duration);

// The game-session loop's.
void LogEventCommandStart(const std::string& command);
void LogEventCommandEnd(const std::string& command, const std::string& duration);

void LogCheckPoint(std::string_view label);
void LogAppProperties();

// "0:01.250"
std::string DurationSince(std::chrono::steady_clock::time_point start);

}
