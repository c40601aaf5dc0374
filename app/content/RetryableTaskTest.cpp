/*
 * Checks by scripted attempts, one letter for each, what is retried, what is logged and what a
 * cancelled wait leaves running.
 */
#include "app/content/RetryableTask.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app;

namespace {

// t throws, s is stopped, y and n answer.
Task<bool> Attempt(char how) {
    co_await NextFrame();
    if (how == 't') throw std::runtime_error("no route");
    // Waiting for a task that was made empty ends this attempt as stopped, without an exception of
    // the action's own.
    if (how == 's') co_await Task<bool>();
    co_return how == 'y';
}

}

TEST(RetryableTask, RetriesFailuresButNotAnswers) {
    TestScene engine;
    const struct {
        std::string script;
        int retries, attempts, errors;
        // "tttty" with 3 retries uses up its four attempts on the failures and does not reach the
        // "y"; "ny" ends at its first answer, though that is false.
        bool result;
    } cases[] = {{"tttty", 3, 4, 4, false}, {"ny", 3, 1, 0, false}, {"tsy", 3, 3, 2, true}, {"ty", 0, 1, 1, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.script);
        common::LogRecorder log;
        int attempts = 0;
        const auto task = RetryableTaskWithResult::Create([&] { return Attempt(one.script.at(attempts++)); }, one.retries);
        EXPECT_EQ(engine.Await(task.Run()), one.result);
        EXPECT_EQ(attempts, one.attempts);
        EXPECT_EQ(log.Count("Retry left"), one.errors);
    }
}

TEST(RetryableTask, CancelEndsTheWaitAndLetsTheAttemptsGoOn) {
    TestScene engine;
    int attempts = 0;
    const auto task = RetryableTask::Create([&] { return Attempt(attempts++ < 2 ? 's' : 'y'); }, 5);
    const Task<> run = task.Run();
    task.Cancel();
    EXPECT_TRUE(run.Succeeded());
    // The first attempt began within Run, and Cancel did not start another. The two that follow
    // come while the scene plays on: one is stopped, the next answers.
    EXPECT_EQ(attempts, 1);
    engine.Play(1);
    EXPECT_EQ(attempts, 3);
}
