// A game's progress: one record of its own, which the host keeps as JSON. `using MazeProgress = GameProgress<MazeSave>;`
#pragma once
#include "engine/storage/JsonRecord.h"
#include "kit/GameProtocol.h"
#include "kit/IntegrationModules.h"
#include "kit/MockText.h"

namespace kit {

class IGameProgressClient {
public:
    virtual ~IGameProgressClient() = default;
    virtual void Save(const std::string& json, Callback onComplete) = 0;
    virtual void Load(TextCallback onComplete) = 0;
};

class IGameProgress : public IClientInjectable<IGameProgressClient> {
public:
    void InjectClient(std::shared_ptr<IGameProgressClient> client) override;
    // Never fails on what was stored: the game then starts from a new record.
    void Load(Callback onComplete);
    // A failure is logged, and the callback is not called.
    void Save(Callback onComplete = {});
    // Saves nothing.
    virtual void ResetData() = 0;

private:
    virtual bool Read(const std::string& json) = 0;
    virtual std::string Written() const = 0;
    virtual const std::type_info& RecordType() const = 0;

    std::shared_ptr<IGameProgressClient> client;
};

template <class T> class GameProgress : public IGameProgress {
public:
    void ResetData() override { Data = T{}; }

    T Data{};

private:
    bool Read(const std::string& json) override {
        auto read = engine::FromJsonText<T>(json);
        if (read) Data = std::move(*read);
        return bool(read);
    }
    std::string Written() const override { return engine::ToJsonText(Data); }
    const std::type_info& RecordType() const override { return typeid(T); }
};

class GameProgressClient : public IGameProgressClient {
public:
    void Save(const std::string& json, Callback onComplete) override { GameProtocol::SaveProgress(json, std::move(onComplete)); }
    void Load(TextCallback onComplete) override { GameProtocol::LoadProgress(std::move(onComplete)); }
};

// For a game whose progress was once kept under another id.
class MigrationProgressClient : public GameProgressClient {
public:
    // The member by which the host marks progress that it has moved.
    static constexpr const char* MigrationToken = "migrationToken";

    explicit MigrationProgressClient(std::string oldGameId);
    void Load(TextCallback onComplete) override;

private:
    std::string oldGameId;
};

class PlayerPrefsProgressClient : public IGameProgressClient {
public:
    explicit PlayerPrefsProgressClient(std::string playerPrefsKey);
    void Save(const std::string& json, Callback onComplete) override;
    void Load(TextCallback onComplete) override;

private:
    std::string key;
};

// Answers with what any mock saved last in this run, and before that with its own text.
class MockProgressClient : public IGameProgressClient {
public:
    explicit MockProgressClient(MockText progress) : progress(std::move(progress)) {}
    void Save(const std::string& json, Callback onComplete) override;
    void Load(TextCallback onComplete) override;

private:
    inline static std::optional<std::string> mockSave;
    MockText progress;
};

}
