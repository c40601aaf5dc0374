// Hosts a game without the app, for tests and developers: it answers every message, and keeps progress in a file.
// Progress lasts as long as the engine, so a test can visit twice; in a window it lasts from run to run.
// An in-app game gets what the app gives it: a provider (see TestProvider.h), the pause and a back button. Its end counts as a
// message: "in_app.won", "in_app.lost", "in_app.back", or "in_app.refused" if it will not run.
#pragma once
#include "common/scene/TouchLock.h"
#include "kit/CindralBridge.h"
#include "kit/Game.h"
#include "kit/MockMetaProgressClient.h"
#include "kit/minigame/MiniGameBase.h"

namespace devserver {
class DevServer;
}

namespace kit {

class TestHost : public engine::Mortal, public engine::Owner, public IPlatformMessageHandler {
public:
    // Opens a scope for the game. Change the fields below, then Start.
    explicit TestHost(Game game);
    // The game is gone at the end of the frame; let that pass before the next one starts.
    ~TestHost() override;
    void Start();

    void HandleMessage(const std::string& message) override;
    std::string StartRecord() override;
    // Gives the answers that were held back.
    void Answer();
    // As for a popup of the host: the game is told, and the engine runs on. The engine's own pause is passed on too.
    void SetPaused(bool paused);
    // Serves the game's own resources and the content hosts. Its address replaces "{content}" in the record.
    devserver::DevServer& Content();

    // The ids of all messages so far, and of those among them that asked for a way out.
    std::vector<std::string> Ids() const;
    std::vector<std::string> WaysOut() const;
    int Count(std::string_view id) const;
    // The names of the analytics events; "Achieved" comes with its checkpoint: "Achieved 300".
    const std::vector<std::string>& Events() const { return events; }

    // What this game has saved; null if nothing.
    engine::Json Progress() const;
    void SetProgress(const std::string& text) const;
    std::filesystem::path ProgressFile(const std::string& gameId) const;

    engine::Json record;  // what the game is started with: its mock record, over the resource "mock_dto"
    MetaInfo metaInfo;    // at first the resource "metainfo_mock", if there is one
    MetaGameConfig gifts; // what "unlock the next gift" chooses from; at first the resource "mock_meta_config", if there is one
    bool holdsAnswers = false;

    // The game asked for the way out, with the message of this id.
    engine::Event<const std::string&> left;
    std::vector<engine::Json> messages;
    engine::Json properties; // of analytics
    engine::Ref<engine::Scope> scope;
    engine::Ref<CindralBridge> bridge;

    // Of an in-app game only.
    std::optional<engine::Json> config;          // in place of the packaged one
    std::shared_ptr<IProgressProvider> provider; // made at the start, unless one is given
    engine::Ref<MiniGameBase> miniGame;
    engine::Ref<engine::Object> backButton;
    engine::Sprite reward; // for the win screen

private:
    engine::Task<> RunInApp();
    void EndInApp(const std::string& how);
    void Reply(std::function<void()> answer);
    void Initialize();
    void MigrateProgress(const std::string& oldGameId);
    std::string ProgressText(const std::string& gameId) const;
    void SetProperties(const engine::Json& message);

    Game game;
    std::unique_ptr<devserver::DevServer> content;
    std::vector<std::string> events;
    std::vector<std::function<void()>> held;
    common::TouchLock::Token pauseLock;
};

}
