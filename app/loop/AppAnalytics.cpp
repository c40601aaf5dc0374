/*
 * Reports commands, state changes and checkpoints as text lines and as events with parameters. The
 * two loops take different routes: app-loop commands go to a crash key and CommandTraced, while
 * game-session commands go to CommandTraced and LogEvent and leave the crash key alone. State
 * changes go to a crash key and to LogEvent. Both loops share the same START and END formats.
 */
#include "app/loop/AppAnalytics.h"
#include "app/crash/CrashlyticsHelper.h"
#include "app/records/AppSettings.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/FrameManager.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app::AppAnalytics {

namespace {

std::string StartLine(std::string_view command) {
    return Format("START command:{0} frame:{1}", command, FrameManager::FrameCount());
}

std::string EndLine(std::string_view command, const std::string& duration) {
    return Format("END command:{0} frame:{1} duration:{2}", command, FrameManager::FrameCount(), duration);
}

void RecordCommand(const std::string& line) {
    CrashlyticsHelper::LogCustomKey(APP_COMMAND_LOG_KEY, line);
    CommandTraced.Raise(line);
}

// Logs as well as tests, naming the operation that was called, so its callers need only return on
// true.
bool IsMissing(const std::string& command, std::string_view operation) {
    if (command.empty()) DebugTarv::Log(DebugTag::Client, Format("[AppAnalytics.{0}] cmdStr in null or empty string", operation));
    return command.empty();
}

}

void OnStateChanged(const Record& oldModel, const Record& newModel, const Record& msg) {
    CrashlyticsHelper::LogCustomKey(APP_STATE_KEY,
                                    Format("STATE_CHANGED to:{0} from:{1} by:{2}", newModel.Name(), oldModel.Name(), msg.Name()));
    LogEvent.Raise(APP_STATE_CHANGED_KEY, {{"NewState", newModel.Name()}, {"OldState", oldModel.Name()}, {"msg", msg.Name()}});
}

void OnCommandStart(const Record& command) {
    RecordCommand(StartLine(command.Name()));
}

void OnCommandEnd(const Record& command, const std::string& duration) {
    RecordCommand(EndLine(command.Name(), duration));
}

void LogEventCommandStart(const std::string& command) {
    if (IsMissing(command, "LogEventCommandStart")) return;
    CommandTraced.Raise(StartLine(command));
    LogEvent.Raise("CommandStart", {{"Cmd", command}, {"Frame", FrameManager::FrameCount()}});
}

void LogEventCommandEnd(const std::string& command, const std::string& duration) {
    if (IsMissing(command, "LogEventCommandEnd")) return;
    CommandTraced.Raise(EndLine(command, duration));
    LogEvent.Raise("CommandEnd", {{"Cmd", command}, {"Frame", FrameManager::FrameCount()}, {"ExecutionDuration", duration}});
}

void LogCheckPoint(std::string_view label) {
    // A blank label ends here, with no event raised.
    if (CheckWarning(IsBlank(label), "label  is null or empty string")) return;
    const int seconds = int(Unowned().GetClock().realTime);
    // Whole seconds, with the hours wrapped at a day: 3725 gives 01:02:05 and 90000 gives
    // 01:00:00.
    const std::string time = Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
    LogEvent.Raise("TimeTracking", {{"Place", label}, {"Time", time}});
}

void LogAppProperties() {
    LogEvent.Raise("AppProperties", {{"Store", NameOf(AppUtils::Store)}});
}

std::string DurationSince(std::chrono::steady_clock::time_point start) {
    // Dividing one duration by another leaves a plain number, here of milliseconds. The steady
    // clock does not jump when the device's time is changed.
    const auto taken = (std::chrono::steady_clock::now() - start) / std::chrono::milliseconds(1);
    // Minutes are not carried into hours: 61250 gives 1:01.250, and 75 minutes give 75:00.000.
    return Format("{0}:{1:D2}.{2:D3}", taken / 60'000, taken / 1000 % 60, taken % 1000);
}

}
