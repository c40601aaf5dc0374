// A fixture for playing a game as a child would: its real content, a real finger, a clock that the test moves, a test host.
//
//     struct MemoryVisit : shared::GameTest { MemoryVisit() : GameTest(Games().front()) {} };
#pragma once
#include "engine/TestScene.h"
#include "kit/testing/TestHost.h"
#include <gmock/gmock.h>

namespace shared {

// The game does not run yet: change the host's record or progress, then `host->Start()`.
struct HostedGame {
    explicit HostedGame(kit::Game played);

    // Ends the game as a host does, and makes a new host with the same record, gifts and saves. Start that one too.
    void ComeAgain();
    // After the game has asked for a launch: like ComeAgain, but the new host is for that game, with the launch's parameters.
    void FollowLaunch(kit::Game launched);
    // After that, or in its place: the new host is for the map again, and tells it how the launched game went.
    void ReturnToMap(bool success);
    // Before a start: the game map asks for this level.
    void AskForMapLevel(int level);
    // Before a start too: JSON that is laid over the game parameters.
    void SetParams(const std::string& params);
    // In any of the game's scenes; a vain search fails the test.
    engine::Object& At(std::string_view path) const;
    // Where a finger meets a place of the world.
    static engine::Vector OnScreen(engine::Vector inWorld);
    static engine::Vector OnScreen(const engine::Object& object) { return OnScreen(object.WorldPosition()); }
    // The game's own, or the host's for an in-app game. None until it is shown.
    engine::Ref<engine::Object> Back() const;
    void PressBack();
    bool Left() const { return !host->WaysOut().empty(); }
    int TimesPlayed(std::string_view clip) const;

    kit::Game played;
    engine::TestScene game;
    std::optional<kit::TestHost> host;

private:
    void ChangeHost(const kit::Game& next, engine::Json record);

    std::optional<std::pair<kit::Game, engine::Json>> map; // that launched the game, and its record
};

struct GameTest : testing::Test, HostedGame {
    using HostedGame::HostedGame;
};

}
