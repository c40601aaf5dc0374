/*
 * Starts games inside a whole TestApp, as a tile of the catalog does, and checks what app and game
 * owe each other: the way in and back, silence without the focus, and the record a game is started
 * with. Each test signs in with 7 and waits for the catalog before it launches anything. PlayUntil
 * then plays on until its condition holds or its time is up.
 */
#include "app/messages/Loops.h"
#include "app/messages/services/CommonServices.h"
#include "app/root/testing/TestApp.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/all/AllGames.h"
#include "kit/CindralBridge.h"

using namespace app;
using namespace engine;
using State = mvu::Model;

static std::string KindOf(const Json& value) {
    if (value.IsObject()) return "object";
    return value.IsText() ? "text" : value.IsBool() ? "bool" : value.IsNumber() ? "number" : "nothing";
}

TEST(GamesInTheApp, EachStartsByItsIdAndGivesTheChildBack) {
    std::vector<kit::Game> all = games::All();
    // push_back may be given an element of its own vector, even when it has to reallocate.
    all.push_back(all.front());
    all.back().id = "newcomer"; // no other list names it
    TestApp app(all);
    TestApp::SignIn(7);
    ASSERT_TRUE(app.StartsToCatalog());
    const auto runs = [&] {
        return app.IsIn<State::BuildInGameSession>() || app.IsIn<State::MapGameSession>() || app.IsIn<State::GameSession>();
    };
    for (const kit::Game& game : all) {
        SCOPED_TRACE(game.id);
        TileCatalogService::HandleLaunchGame({.gameId = game.id}, nullptr);
        EXPECT_TRUE(app.PlayUntil(runs, 30));
        app.Play(1);
        app.services().session.msgs.backButtonPressed();
        // An ASSERT, as the next round has to start from the catalog.
        ASSERT_TRUE(app.ReachesCatalog());
        app.Play(0.1f);
        EXPECT_EQ(app->Scopes().size(), 1u);
    }
}

// Also in a game that lets its voice speak on while it is paused.
TEST(GamesInTheApp, AVoiceWaitsUntilTheWindowHasTheFocusAgain) {
    TestApp app(games::All());
    TestApp::SignIn(7);
    ASSERT_TRUE(app.StartsToCatalog());
    TileCatalogService::HandleLaunchGame({.gameId = "mirror"}, nullptr);
    const Mixer& mixer = app->Get<Mixer>();
    const auto speaks = [&] { return std::ranges::count(mixer.Sounding(), "first_run_tutorial_intro") > 0; };
    ASSERT_TRUE(app.PlayUntil(speaks, 30));
    app->SetFocus(false);
    // Time for the voice to fall silent; otherwise the next PlayUntil could find it still sounding
    // and end at once.
    app.Play(0.3f);
    EXPECT_FALSE(app.PlayUntil(speaks, 20));
    app->SetFocus(true);
    EXPECT_TRUE(app.PlayUntil(speaks, 0.05f)) << "it would fall behind the game, whose clock goes on";
    EXPECT_GT(mixer.Gain(Mixer::master), 0.4f);
}

// Tests and pictures start games with this record, so it must be one that the app could send.
TEST(GamesInTheApp, TheirMockRecordIsLikeTheAppsOwn) {
    TestApp app(games::All());
    TestApp::SignIn(7);
    ASSERT_TRUE(app.StartsToCatalog());
    User user = Loops::Global().User;
    // 1600 days are about 4.4 years, which the record must give as Age_4_5 below.
    user.Personal.BirthDate = DateTime::Now().AddDays(-1600);
    app.root().msgs().updateUser(user);
    TileCatalogService::HandleLaunchGame({.gameId = "animalpuzzle"}, nullptr);
    ASSERT_TRUE(app.Reaches<State::BuildInGameSession>());
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<kit::CindralBridge>()); }));
    const Json sent = *Json::Parse(kit::CindralBridge::PeekStartRecord());
    const Json mock = *Json::Parse(*ReadFile(PackagedRoot() / "games/shared/resources/mock_dto.json"));
    // Goes through the mock's entries and compares kinds, not values; a field that only the app
    // sends may be missing from the mock.
    for (const auto& [name, value] : mock.Entries()) EXPECT_EQ(KindOf(sent[name]), KindOf(value)) << name;
    EXPECT_EQ(sent["childId"].Compact(), "7");
    EXPECT_EQ(sent["childAge"].AsText(), "Age_4_5");
}
