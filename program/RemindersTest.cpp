/*
 * Puts a script named systemd-run first in PATH and checks the arguments that HandToSession gives
 * it, with no reminders and with two.
 */
#include "program/Reminders.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/reminders/NotificationCenter.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace testing;

TEST(RemindersOfTheSession, AreTimersThatStartThisProgram) {
    const app::TestDataFolder folder;
    const TestScene game;
    const std::filesystem::path session = folder.Path() / "systemd-run";
    // $0 is the script's own path, so what it hears lands beside it in systemd-run.heard.
    ASSERT_TRUE(WriteFile(session, "#!/bin/sh\necho \"$@\" > \"$0.heard\"\n"));
    permissions(session, std::filesystem::perms::owner_all);
    setenv("PATH", (folder.Path().string() + ":/usr/bin:/bin").c_str(), 1);

    app::NotificationCenter reminders;
    program::HandToSession(reminders, "/devserver");
    EXPECT_FALSE(exists(folder.Path() / "systemd-run.heard")) << "there is nothing to remind of";
    for (const int day : {2, 3}) reminders.Send({.Title = "Come", .FireTime = *DateTime::From(2040, 5, day, 9)});
    program::HandToSession(reminders, "/devserver");
    // Both times are in one call, in order; the ending shows that the program passes its own path,
    // as /proc/self/exe gives it.
    EXPECT_THAT(ReadFile(folder.Path() / "systemd-run.heard").Or(""),
                AllOf(HasSubstr("--on-calendar 2040-05-02 09:00:00 --on-calendar 2040-05-03 09:00:00"),
                      EndsWith("program-tests --devserver /devserver --remind\n")));
}
