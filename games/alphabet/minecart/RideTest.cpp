/*
 * Tests the rules of a ride, the written tracks, the rise of a taken crystal and the ranking of
 * phrases. The first four tests drive a Trip, which rolls a Ride frame by frame without starting
 * the game, taps when asked and counts what the events report. The last two start the game, since
 * they need its objects and voice.
 */
#include "engine/scene/Settings.h"
#include "games/alphabet/testing/Child.h"

using namespace engine;
using namespace alphabet;

namespace {

struct Trip {
    Trip(const std::vector<std::string>& track, bool first = false) : ride(Track(track), first) {}

    // Taps whenever `wantsJump` says so, and passes every camera stop.
    void ToTheEnd(const std::function<bool()>& wantsJump) {
        // 6000 frames are 100 seconds; the limit ends a trip that would otherwise wait for a tap
        // forever.
        for (int frame = 0; !ride.Arrived() && frame < 6000; ++frame) {
            if (wantsJump()) ride.Tap();
            ride.Advance(1 / 60.f);
            slowest = std::min(slowest, ride.SlowMotion());
            fastest = std::max(fastest, ride.Speed());
            if (!ride.OutOfView()) continue;
            ++interludes;
            // The last stop lies 9 past the start of the end station, where the loop is already
            // over, so one stop remains.
            ride.PassCameraStop();
        }
    }

    Ride ride;
    int crystals = 0, crashes = 0, interludes = 0;
    float slowest = 1, fastest = 0;
    // Declared after the ride and the counters, so that both exist when the events are subscribed
    // to. The handlers hold this, so a Trip must stay where it was made.
    Subscription taking = ride.crystalTaken.Subscribe([this](int) { ++crystals; });
    Subscription crashing = ride.crashed.Subscribe([this](int) { ++crashes; });
};

using AlphabetRide = Child;

}

TEST_F(AlphabetRide, WhatTheCartMeetsDependsOnItsJump) {
    const struct {
        const char* segment;
        bool jumps;
        int crystals, crashes;
    } cases[] = {{"Upper", false, 0, 0},  {"Upper", true, 1, 0},  {"Lower", false, 1, 0}, {"Lower", true, 1, 0},
                 {"Barrel", false, 0, 1}, {"Barrel", true, 0, 0}, {"Rack", false, 0, 0},  {"Rack", true, 0, 1}};
    for (const auto& one : cases) {
        Trip trip({"Line", one.segment, "Line, Line"});
        // Begun near 4.5 at speed 3, the jump of one second lasts until about 7.5 and spans the
        // tested segment's middle. Further taps in this window change nothing while the cart
        // jumps.
        trip.ToTheEnd([&] { return one.jumps && std::abs(trip.ride.Position().x - 4.5f) < 0.1f; });
        EXPECT_EQ(trip.crystals, one.crystals) << one.segment << one.jumps;
        EXPECT_EQ(trip.crashes, one.crashes) << one.segment << one.jumps;
    }
}

TEST_F(AlphabetRide, LaunchersCarryTheCartOverTheAbyss) {
    for (const auto& [launcher, gaps, least] : {std::tuple{"Spring", 1, 5.f}, {"Geyser", 1, 4.f}, {"Balloons", 3, 3.9f}}) {
        std::vector<std::string> track{"Line", launcher};
        track.insert(track.end(), std::size_t(gaps), "Gap Lower");
        track.push_back("Line, Line, Line");
        Trip trip(track);
        float highest = 0;
        trip.ToTheEnd([&] {
            const float height = trip.ride.Position().y;
            highest = std::max(highest, height);
            // The track is flat and nobody taps, so y is the launcher's lift alone.
            EXPECT_TRUE(trip.ride.Segment().visible || height > 0.5f) << launcher << " drops it at " << trip.ride.Position().x;
            return false;
        });
        EXPECT_GT(highest, least) << launcher;
        EXPECT_EQ(trip.crystals, gaps) << launcher;
    }
}

TEST_F(AlphabetRide, OnlyAFirstRideSlowsDownAndPassesTheFirstStop) {
    for (const bool first : {true, false}) {
        // GeneratePath adds neither stops nor gaps, so its random part cannot change the counts.
        Trip trip({"Line, Gap Stop, Line, Line, Gap Stop, Line, Line", Track::GeneratePath(6)}, first);
        trip.ToTheEnd([] { return false; });
        EXPECT_EQ(trip.interludes, first ? 1 : 2);
        EXPECT_NEAR(trip.slowest, first ? 0.3 : 1, 0.01);
    }
}

TEST_F(AlphabetRide, EveryTrackCanBeRiddenWithAllCrystalsAndNoCrash) {
    const auto tracks = LoadRecord<std::vector<WrittenTrack>>(*host->scope, "minecart/Tracks").value();
    EXPECT_GE(tracks.size(), 12u);
    for (const WrittenTrack& track : tracks) {
        Trip trip(track.path);
        trip.ToTheEnd([&] { return ShouldJump(trip.ride); });
        const auto& path = trip.ride.track.path;
        EXPECT_TRUE(trip.ride.Arrived());
        EXPECT_EQ(trip.crystals, std::ssize(path) - std::ranges::count(path, CrystalType::None, &PathSegment::crystal));
        EXPECT_EQ(trip.crashes, 0) << track.path.front();
        EXPECT_GE(std::ranges::count(path, WaysideType::Word, &PathSegment::wayside), 3)
            << "words are missing: " << track.path.front();
        EXPECT_LT(trip.fastest, 10) << "too fast for a small child: " << track.path.front();
    }
    EXPECT_EQ(NextTrack(int(tracks.size()) - 1, int(tracks.size())), 1);
    EXPECT_EQ(NextTrack(0, 1), 0);
}

TEST_F(AlphabetRide, ATakenCrystalRisesFromWhereItIs) {
    Start("wagon");
    Object& deepDown = Await<MinecartController>().object->Add("Deep down", {0, -20});
    SpriteRenderer& crystal = deepDown.Add(host->scope->LoadTemplate<SpriteRenderer>("minecart/Crystal"), Vector{0, 3});
    game.Frame();
    PickUp(crystal);
    // From -20 + 3 = -17 the crystal rises by 5 to -12; 2.5 seconds outlast the 2.4 of its move.
    game.Play(2.5f);
    EXPECT_NEAR(crystal.object->WorldPosition().y, -12, 0.2);
}

TEST_F(AlphabetRide, APhraseInterruptsOnlyItsEqualsAndLessers) {
    Start();
    RidePhrases phrases(*host->scope);
    // The phrases come one frame apart, so each meets the one before still being spoken: the
    // crystal phrase is dropped, then mistake_2 replaces its equal.
    for (const char* name : {"mistake_1", "crystal_1", "mistake_2", "final_1"}) {
        phrases.PlayPhrase(name);
        game.Frame();
        EXPECT_EQ(TimesPlayed(std::string("reading_wagon_") + name), name[0] == 'c' ? 0 : 1) << name;
    }
}
