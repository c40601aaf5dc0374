/*
 * Runs a case's work repeatedly on a steady clock, reduces the times to a median and prints that
 * beside its limit. Each public way of measuring first asks whether the filter wants the name,
 * then ends in Print, which also remembers whether a limit was passed.
 */
#include "tools/programs/bench/Bench.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace bench {

static double Milliseconds(const Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Median(std::vector<double> all) {
    std::ranges::sort(all);
    // For an even count this is the upper of the two middle values: 1, 2, 3, 4 gives 3. The list
    // must not be empty.
    return all[all.size() / 2];
}

void Require(const testing::AssertionResult& reached) {
    if (!reached) throw std::runtime_error(reached.message());
}

double MegabytesOf(pid_t process, const std::string& entry) {
    std::ifstream status("/proc/" + std::to_string(process) + "/status");
    double kilobytes = 0;
    // The entry has to match a whole word with its colon. The number after it is in kilobytes, and
    // an absent entry leaves 0.
    for (std::string word; status >> word;)
        if (word == entry + ":") status >> kilobytes;
    return kilobytes / 1024;
}

void Bench::Compare(const std::string& name, double limit, const Work& ours, const Work& bare, int turns) {
    if (!Wants(name)) return;
    std::vector<double> ourTimes, bareTimes;
    for (int turn = 0; turn < turns; ++turn) {
        ourTimes.push_back(Milliseconds(ours));
        bareTimes.push_back(Milliseconds(bare));
    }
    Print(name, Median(ourTimes) / Median(bareTimes), limit, "x");
}

void Bench::Time(const std::string& name, double limit, const Work& ours, int turns) {
    if (!Wants(name)) return;
    std::vector<double> times;
    for (int turn = 0; turn < turns; ++turn) times.push_back(Milliseconds(ours));
    Print(name, Median(times), limit, "ms");
}

void Bench::Count(const std::string& name, int limit, int count) {
    if (Wants(name)) Print(name, count, limit, "");
}

void Bench::Measure(const std::string& name, double limit, const char* unit, const std::function<double()>& measure) {
    if (Wants(name)) Print(name, measure(), limit, unit);
}

void Bench::Print(const std::string& name, double value, double limit, const char* unit) {
    std::printf("%-52s %7.2f %-2s  limit %g %s%s\n", name.c_str(), value, unit, limit, unit, value > limit ? "  OVER" : "");
    std::fflush(stdout);
    // Once set it stays set, whatever later cases give. A value equal to its limit still passes.
    anyOver |= value > limit;
}

}
