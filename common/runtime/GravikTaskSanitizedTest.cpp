/*
 * Lets eight threads wait for the same forty shared tasks while the main thread serves the runs,
 * then counts runs, values and failures.
 */
#include "common/runtime/GravikTask.h"
#include <gtest/gtest.h>
#include <thread>

using namespace common;
using namespace engine;

TEST(SharedTaskOnThreads, EveryThreadGetsTheOutcomeOfTheOneRun) {
    constexpr int rounds = 40, threadCount = 8;
    std::vector<GravikTask<std::string>> tasks;
    std::atomic<int> runs = 0, values = 0, failures = 0, finishedThreads = 0;
    for (int round = 0; round < rounds; round++) {
        // Odd rounds throw, even ones return text made of their own character, so an outcome from
        // the wrong round would not match.
        const auto work = [&runs, round] {
            runs++;
            if (round % 2) throw std::runtime_error("lost");
            return std::string(100, char('0' + round));
        };
        tasks.emplace_back([work] { return OnWorker(work); });
    }

    const auto askForAll = [&] {
        for (int round = 0; round < rounds; round++) {
            try {
                values += tasks[round].Wait() == std::string(100, char('0' + round));
            } catch (const std::runtime_error&) {
                failures++;
            }
        }
        finishedThreads++;
    };
    std::vector<std::jthread> threads;
    for (int count = 0; count < threadCount; count++) threads.emplace_back(askForAll);
    // Wait blocks its thread until the main thread has done the work posted to it. Joining the
    // threads here instead would hang.
    while (finishedThreads < threadCount) {
        RunPosted();
        std::this_thread::yield();
    }
    EndWorkers();

    EXPECT_EQ(runs, rounds);
    // Half of the 8 * 40 = 320 questions, so 160, end in a value.
    EXPECT_EQ(values, threadCount * rounds / 2);
    EXPECT_EQ(failures, threadCount * rounds / 2);
}
