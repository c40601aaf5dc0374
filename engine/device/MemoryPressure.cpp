/*
 * Turns the text of /proc/meminfo into a level of memory use. While the engine runs live, Watch
 * reads that text every few seconds, and Report raises `changed` only when the level differs from
 * the last.
 */
#include "engine/device/MemoryPressure.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

constexpr double secondsBetweenLooks = 5;

// Takes the first line that begins with the name: "MemTotal:     1000 kB" gives 1000.
std::optional<double> Kilobytes(std::string_view memoryInfo, std::string_view name) {
    for (const std::string& line : Split(memoryInfo, "\n"))
        if (line.starts_with(name)) return ParseNumber(TrimEnd(line.substr(name.size()), "kB"));
    return std::nullopt;
}

}

MemoryUsage MemoryUsageIn(std::string_view memoryInfo) {
    const std::optional<double> total = Kilobytes(memoryInfo, "MemTotal:");
    const std::optional<double> available = Kilobytes(memoryInfo, "MemAvailable:");
    if (!total || !available) return MemoryUsage::Unknown;
    // The tightest limit is tested first, so each later line may assume more memory: of 1000 kB,
    // 49 is Critical, 149 High, 399 Medium and 500 Low.
    if (*available < *total * 0.05) return MemoryUsage::Critical;
    if (*available < *total * 0.15) return MemoryUsage::High;
    return *available < *total * 0.4 ? MemoryUsage::Medium : MemoryUsage::Low;
}

MemoryPressure::MemoryPressure(Scope& scope) : System(scope) {
    if (Engine::Current().options.live) Watch();
}

void MemoryPressure::Report(MemoryUsage now) {
    if (std::exchange(level, now) != now) changed.Raise(now);
}

Task<> MemoryPressure::Watch() {
    while (co_await RealSeconds(secondsBetweenLooks)) Report(MemoryUsageIn(ReadFile("/proc/meminfo").Or("")));
}

}
