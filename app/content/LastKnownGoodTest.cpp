/*
 * Plays through several starts of the app, each with a LastKnownGood of its own over one shared
 * folder, and checks which text a start runs on. A start begins, chooses a text and then arrives
 * or does not, and what it leaves in the folder decides what the next one may use. Tests that
 * depend on time set the wall clock or the clock of the run by hand.
 */
#include "app/content/LastKnownGood.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace app;
using namespace engine;

namespace {

struct OnTrial : testing::Test {
    // The time that a test sets would outlive it, so it is put back here, after a failed test as
    // well.
    ~OnTrial() override { DateTime::SetNow({}); }

    // What the next start runs on while this is the newest text.
    std::string Start(const std::string& newest, bool arrives) {
        LastKnownGood known(folder.Path());
        known.clock = [this] { return now; };
        known.StartBegins();
        now += 2;
        const auto isDocument = [](const std::string& text) { return text != "<html>"; };
        // Choose gives nothing when neither the newest text nor an earlier one may be used;
        // "packaged" stands for that.
        const std::string chosen = known.Choose("list", newest, isDocument).value_or("packaged");
        if (arrives) known.StartHasArrived();
        return chosen;
    }

    TemporaryFolder folder;
    double now = 100; // by the clock of the run
};

}

TEST_F(OnTrial, AStartThatDidNotArriveIsFollowedByTheLastGoodTextAndThenByThePackage) {
    EXPECT_EQ(Start("one", true), "one");
    EXPECT_EQ(Start("<html>", true), "one");
    EXPECT_EQ(Start("two", false), "two");
    // The start before ran on "two" and did not arrive, so this one falls back to "one". As it
    // does not arrive either, no text is left for the next.
    EXPECT_EQ(Start("two", false), "one");
    EXPECT_EQ(Start("two", true), "packaged");
    EXPECT_EQ(Start("three", true), "three");
}

TEST_F(OnTrial, ATextThatFailedRestsForADayUnlessTheServerIsMended) {
    DateTime::SetNow(DateTime::UtcNow());
    EXPECT_EQ(Start("one", true), "one");
    EXPECT_EQ(Start("two", false), "two");
    // Starts that arrive on "one" do not lift the ban on "two".
    for (int start = 0; start < 3; ++start) EXPECT_EQ(Start("two", true), "one");
    EXPECT_FALSE(LastKnownGood(folder.Path()).TryUse("list", "two"));
    EXPECT_TRUE(LastKnownGood(folder.Path()).TryUse("list", "three"));
    // 25 hours is one hour more than the day of rest, so "two" gets another try.
    DateTime::SetNow(DateTime::UtcNow().AddSeconds(25 * 3600));
    EXPECT_EQ(Start("two", true), "two");
}

TEST_F(OnTrial, AStartAfterOneInVainTakesUpNothingNewOnItsWay) {
    EXPECT_EQ(Start("one", false), "one");
    LastKnownGood known(folder.Path());
    known.StartBegins();
    EXPECT_FALSE(known.TryUse("list", "sent in another form each time"));
    known.StartHasArrived();
    EXPECT_TRUE(known.TryUse("list", "sent in another form each time"));
}

TEST_F(OnTrial, WhatNoStartHasUsedForAYearIsForgotten) {
    const auto keeps = [&](const std::string& name) { return Contains(ReadFile(folder.Path() / "documents.json").Or(""), name); };
    const DateTime now = DateTime::UtcNow();
    for (int months = 0; months <= 14; months += 2) {
        DateTime::SetNow(now.AddSeconds(months * 30 * 24 * 3600));
        LastKnownGood known(folder.Path());
        known.StartBegins();
        if (months == 0) known.TryUse("of old", "text");
        known.TryUse("of always", "text");
        known.StartHasArrived();
        // A month counts as 30 days here: at 12 the last use is 360 days back and the entry stays,
        // at 14 it is 420 days back and gone.
        EXPECT_EQ(keeps("of old"), months <= 12) << months;
    }
    EXPECT_TRUE(keeps("of always"));
}

TEST_F(OnTrial, OnlyWhoClosesAStartThatHangsBlamesItsTexts) {
    const struct {
        double seconds; // of each start that is closed
        int starts;
        bool blames;
    } cases[] = {{1.5, 10, false}, {4, 1, false}, {4, 4, true}, {9, 1, true}};
    for (const auto& [seconds, starts, blames] : cases) {
        // Each case has a text of its own, so a verdict on the text of an earlier case cannot
        // decide this one.
        const std::string newest = Format("after {0} starts of {1} seconds", starts, seconds);
        for (int start = 0; start < 9; ++start) Start("one", true);
        for (int start = 0; start < starts; ++start) {
            LastKnownGood known(folder.Path());
            known.clock = [this] { return now; };
            known.StartBegins();
            now += seconds;
            known.StartIsCutShort();
        }
        // The closed starts choose no text, so their blame shows in the next start: it keeps to
        // "one" if they counted as failed, and takes the newest if not.
        EXPECT_EQ(Start(newest, true), blames ? "one" : newest);
    }
}

TEST_F(OnTrial, WhatComesAfterTheCatalogIsNotGoodYet) {
    EXPECT_EQ(Start("one", true), "one");
    LastKnownGood known(folder.Path());
    known.StartBegins();
    EXPECT_EQ(known.Choose("list", "one", [](auto&) { return true; }), "one");
    known.StartHasArrived();
    EXPECT_TRUE(known.TryUse("list", "two"));
    // Arriving again does not prove "two", which came after the choice: once a start on it has
    // failed, the next goes back to "one".
    known.StartHasArrived();
    EXPECT_EQ(Start("two", false), "two");
    EXPECT_EQ(Start("two", true), "one");
}
