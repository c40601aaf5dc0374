// Fetches the static configurations of the in-app games, from where the remote set of addresses says. Main thread only.
#pragma once
#include "app/records/Language.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include "engine/storage/Json.h"
#include <map>

namespace app {

class SystemDependenciesDownloader;

NAMED_ENUM(LoaderState, None, Loading, LoadedSuccess, LoadedFailed);

// Something that is loaded once, however many ask.
class Loader : public engine::Owner {
public:
    virtual ~Loader() = default;

    engine::Event<LoaderState> LoadingStateChanged;
    LoaderState LoadState() const { return state; }
    // The callback learns whether it succeeded; at once, if that is known.
    void Load(std::function<void(bool)> callback = {});

protected:
    virtual void BeginLoad() = 0;
    void SetStateLoaded(bool success);

private:
    LoaderState state = LoaderState::None;
    std::vector<std::function<void(bool)>> loadingCallbacks;
};

class StaticContentLoader : public Loader {
public:
    static inline StaticContentLoader* Instance = nullptr;

    StaticContentLoader(SystemDependenciesDownloader& downloader, std::function<Language()> language);
    ~StaticContentLoader() override;

    bool IsContentLoaded() const { return LoadState() == LoaderState::LoadedSuccess; }
    // The keys are "cats", "cats2", "math", "reading", "smiles" and "syntax".
    bool IsHandlingType(const std::string& key) const { return urls.contains(key); }
    // As JSON: its record lies with the game. None before the loader is loaded, and if there is no readable copy.
    engine::Task<std::optional<engine::Json>> GetConfig(std::string key);

    // "a/b/c.json", '/' and "Rus" give "a/b/Rus/c.json". Throws if the symbol is not there.
    static std::string InsertStringAfterLastSymbol(std::string initial, char symbol, const std::string& toInsert);

private:
    void BeginLoad() override;
    void GenerateHandlingTypes();

    SystemDependenciesDownloader& downloader;
    std::function<Language()> language;
    std::map<std::string, std::string> urls;
};

}
