// The developer scene, `./play developer`: starts an in-app game with a chosen configuration, progress and sounds, under a panel.
// Its settings are in resources/Developer.json. A game's back button leads back here.
#pragma once
#include "app/content/ContentStore.h"
#include "devserver/DevServer.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Files.h"
#include "kit/content/ContentType.h"
#include "kit/testing/TestHost.h"
#include "tools/programs/developer/TestUI.h"

namespace developer {

// Where a game's sounds come from: its own resources, or bundles that are laid over those.
NAMED_ENUM(LoaderType, Assets, CdnBundles, CustomBundles);

// How one game is started.
struct Launcher {
    void Settings(engine::SettingList& list);

    std::string gameId, configName, preferenceKey;
    kit::ContentType kind{};
    int FirstStage = 1, CurrentStage = 1, Level = 1;
    bool TutorialLevel = false;
    std::string Initial; // a progress as JSON, in place of the numbers
};

class TestRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Destroyed() override { host.reset(); }

    std::map<std::string, Launcher> launchers; // by the names of their buttons
    bool UseLocalConfig = false;
    std::string ServerRepoPath, ContentRepoPath;
    std::string CDNPath; // empty: a server of its own offers the packaged configurations
    LoaderType soundLoader = LoaderType::Assets;
    std::vector<std::string> soundBundles, CasualNames;

private:
    engine::Task<> Attempt(engine::Task<> start);
    engine::Task<> StartGame(Launcher launcher);
    engine::Task<> StartCasual(std::string scene);
    void BackToMenu();
    void ClearCache();

    engine::Task<engine::Json> GetConfig(Launcher launcher);
    engine::Task<> LoadSounds();
    engine::Task<> Unpack(std::filesystem::path archive);
    std::filesystem::path FindBundle(const std::string& folder, const std::string& name) const;
    std::string ContentHost();

    engine::Ref<engine::Object> menu, casualBack;
    engine::Ref<engine::Label> status;
    engine::Ref<engine::DropDown> languageDropDown;
    engine::Template<TestUI> panelTemplate;

    std::string language = "eng";
    std::optional<devserver::DevServer> ownHost;
    app::ContentStore content;
    std::optional<engine::TemporaryFolder> bundles; // unpacked, for the running game
    std::optional<kit::TestHost> host;
    engine::Ref<engine::Scope> casual;
    engine::Ref<TestUI> panel;
    bool busy = false;
};

void Open(engine::Engine& engine);

}
