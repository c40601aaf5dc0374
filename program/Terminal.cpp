/*
 * Sends the log to stderr while a Terminal lives, and counts its faults. Without tags only faults
 * are printed; with tags, whatever the log hands on and each traced command. The former log
 * handler is kept and put back at the end.
 */
#include "program/Terminal.h"
#include "app/loop/AppAnalytics.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"

using namespace engine;
using namespace common;

namespace program {

namespace {

void Print(LogLevel level, std::string_view text) {
    std::fputs(Format("{0}{1}\n", level == LogLevel::Note ? "" : NameOf(level) + ": ", text).c_str(), stderr);
}

// Tries bits 0 to 30, which keeps clear of an int's sign bit. If the tags match bits 1 and 3, the
// mask is 2 + 8 = 10.
int MaskOf(const std::vector<std::string>& tags) {
    int mask = 0;
    for (int bit = 0; bit < 31; ++bit)
        for (const std::string& tag : DebugTag::FilterTagsByMask(1 << bit))
            if (std::ranges::count(tags, tag)) mask |= 1 << bit;
    return mask;
}

}

Terminal::Terminal(const std::vector<std::string>& tags) {
    before = SetLogHandler([this, quiet = tags.empty()](LogLevel level, std::string_view text) {
        faults += level == LogLevel::Fault;
        if (!quiet || level == LogLevel::Fault) Print(level, text);
    });
    if (tags.empty()) return;
    AdminData::Instance().debugMaskData = {.ForceRunClientMask = true, .DebugMask = MaskOf(tags)};
    DebugTarv::SetMaskList(tags);
    commands = app::AppAnalytics::CommandTraced.Subscribe([](const std::string& line) { Print(LogLevel::Note, line); });
}

}
