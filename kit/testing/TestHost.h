// Hosts a game without the app, for tests and developers: it answers every message, and keeps progress in a file.
#pragma once
#include "engine/scene/Scope.h"
#include "kit/CindralBridge.h"
#include "kit/Game.h"
#include "kit/InitializeDto.h"

namespace kit {

class TestHost : public engine::Mortal, public engine::Owner, public IPlatformMessageHandler {
public:
    // Opens a scope for the game. Change the fields below, then Start.
    explicit TestHost(Game game);
    // The game is gone at the end of the frame; let that pass before the next one starts.
    ~TestHost() override;
    void Start();

    void HandleMessage(const std::string& message) override;
    // Gives the answers that were held back.
    void Answer();

    // The ids of all messages so far, and the names of the analytics events; "Achieved" comes with its checkpoint: "Achieved
    // 300".
    std::vector<std::string> Ids() const;
    int Count(std::string_view id) const;
    const std::vector<std::string>& Events() const { return events; }
    std::filesystem::path ProgressFile(const std::string& gameId) const;

    engine::Json record; // what the game is started with
    MetaInfo metaInfo;
    bool holdsAnswers = false;

    // The game asked for the way out, with the message of this id.
    engine::Event<const std::string&> left;
    std::vector<engine::Json> messages;
    engine::Json properties; // of analytics
    engine::Ref<engine::Scope> scope;
    engine::Ref<CindralBridge> bridge;

private:
    void Reply(std::function<void()> answer);
    void Initialize();
    void SaveProgress(const std::string& progress);
    void MigrateProgress(const std::string& oldGameId);
    std::string Progress(const std::string& gameId) const;
    void SetProperties(const engine::Json& message);

    Game game;
    std::vector<std::string> events;
    std::vector<std::function<void()>> held;
};

}
