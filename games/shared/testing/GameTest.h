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

    // Ends the game as a host does, and makes a new host with the same record and what was saved. Start that one too.
    void ComeAgain();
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
};

struct GameTest : testing::Test, HostedGame {
    using HostedGame::HostedGame;
};

}
