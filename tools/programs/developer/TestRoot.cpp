/*
 * Runs a developer's menu whose buttons each start one game, with configuration and sounds from
 * local folders, a content host or the packaged data. A press goes through Attempt, which awaits
 * StartGame or StartCasual and shows the error if one is thrown. Both starts unpack sound bundles
 * into a fresh folder and then open the game on it. BackToMenu takes down what runs and clears
 * busy, the flag that keeps a second game from starting meanwhile. Open prepares the engine and
 * must come first, since the searches depend on the version it sets.
 */
#include "tools/programs/developer/TestRoot.h"
#include "app/content/BundleDownloader.h"
#include "app/content/ZipHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "games/all/AllGames.h"
#include "games/shared/Shared.h"
#include "kit/WebDownloadClient.h"
#include "kit/minigame/FixedProviders.h"
#include "kit/testing/TestProvider.h"
#include "tools/programs/developer/ContentPaths.h"

using namespace engine;
namespace fs = std::filesystem;

namespace developer {

namespace {

// Turns a failed Result into an exception, so that the starts can be written straight through and
// Attempt handles all their errors in one place.
template <class T> T OrThrow(Result<T> result) {
    if (!result) throw std::runtime_error(result.Why());
    if constexpr (!std::is_void_v<T>) return std::move(*result);
}

// Both the request in GetConfig and the entries of the own host use this path, so the two can't
// drift apart.
std::string ConfigPath(const Launcher& launcher) {
    return "/test/configs/" + launcher.configName + ".json";
}

// Returns a copy, to which StartGame can add a folder without touching the list of games.
kit::Game GameOf(const Launcher& launcher) {
    for (const kit::Game& game : games::All())
        if (game.id == launcher.gameId) return game;
    throw std::runtime_error("there is no game " + launcher.gameId);
}

// The configuration is read as the game's own record, whatever types its text may name.
std::shared_ptr<kit::IProgressProvider> ProviderOf(const Launcher& launcher, const Json& config) {
    if (launcher.TutorialLevel && launcher.kind == kit::ContentType::Reading)
        return std::make_shared<kit::ProgressProviderTutorial>(config);
    if (launcher.TutorialLevel) return std::make_shared<kit::ProgressProviderTest>(launcher.kind, config);
    // The launcher's Level is one higher than what the provider gets: Level 1 is passed as 0.
    const kit::ProgressProviderTest::Start start{launcher.FirstStage, launcher.CurrentStage, launcher.Level - 1,
                                                 launcher.Initial};
    return std::make_shared<kit::ProgressProviderTest>(launcher.kind, config, start);
}

}

void Launcher::Settings(SettingList& list) {
    list("gameId", gameId)("kind", kind)("configName", configName)("preferenceKey", preferenceKey);
    list("FirstStage", FirstStage)("CurrentStage", CurrentStage)("Level", Level)("TutorialLevel", TutorialLevel)("Initial",
                                                                                                                 Initial);
}

void TestRoot::Settings(SettingList& list) {
    list("launchers", launchers)("UseLocalConfig", UseLocalConfig)("ServerRepoPath", ServerRepoPath);
    list("ContentRepoPath", ContentRepoPath)("CDNPath", CDNPath)("CasualNames", CasualNames);
    list("soundLoader", soundLoader)("soundBundles", soundBundles);
    list("menu", menu)("casualBack", casualBack)("status", status)("languageDropDown", languageDropDown)("panel", panelTemplate);
    list.Operation("ClearCache", [this] { ClearCache(); }).Operation("BackToMenu", [this] { BackToMenu(); });
}

// Wires the menu by the buttons' names: a name among the launchers starts that game, and another
// one is taken as the name of a casual scene. Buttons that already have calls keep just those.
void TestRoot::Created() {
    for (const Ref<Button>& button : menu->FindAllBelow<Button>()) {
        const std::string name = button->object->name;
        if (!button->calls.empty()) continue;
        button->clicked.Subscribe(*this, [=, this] {
            // The exchange sets busy and returns what it was, so only the first press gets
            // through. The flag stays set while a game runs, until BackToMenu clears it.
            if (!std::exchange(busy, true)) Attempt(launchers.contains(name) ? StartGame(launchers[name]) : StartCasual(name));
        });
    }
    languageDropDown->changed.Subscribe(*this, [this](int index) { language = ToLower(languageDropDown->options[index]); });
}

// Awaits a start and guards it. The menu is hidden only after success; on an exception the message
// stays in the status line, and BackToMenu clears away what was half built.
Task<> TestRoot::Attempt(Task<> start) {
    status->text = "Loading…";
    try {
        co_await start;
        status->text = "";
        menu->SetActive(false);
    } catch (const std::exception& error) {
        Log(status->text = error.what());
        BackToMenu();
    }
}

// Takes the launcher by value, because the coroutine goes on after the button's handler has
// returned.
Task<> TestRoot::StartGame(Launcher launcher) {
    kit::Game game = GameOf(launcher);
    const Json config = co_await GetConfig(launcher);
    // Replaces the folder of the game before, so its bundles don't mix with the new ones.
    bundles.emplace();
    co_await LoadSounds();
    // In front of the game's own folders, so that unpacked sounds are found before those the game
    // brings along.
    game.folders.insert(game.folders.begin(), bundles->Path());

    // Language, provider and the handler for the end are all in place before Start, so the game
    // can use them from its first step.
    host.emplace(game);
    host->record.Set("language", language);
    host->provider = ProviderOf(launcher, config);
    host->left.Subscribe(*this, [this](const std::string& how) {
        status->text = "The game is over: " + how;
        CallAfter(*this, 0, [this] { BackToMenu(); }); // the host is still speaking
    });
    host->Start();
    panel = object->Add(panelTemplate);
    // The cast to a reference throws if the game is of another type, and Attempt then shows that
    // and returns to the menu.
    panel->SetManager(dynamic_cast<shared::MiniGameManager&>(*host->miniGame), launcher.kind, config);
}

// Such a game is nothing but resources.
Task<> TestRoot::StartCasual(std::string scene) {
    bundles.emplace();
    for (const std::string& name : CasualNames) co_await Unpack(FindBundle("casual", name));
    co_await LoadSounds();
    casual = Engine::Current().OpenScope(std::vector<std::string>{bundles->Path().string(), "games/shared/resources"});
    // Checked before the scene is added, for a message that names the setting to look at. The
    // scope is already open by then, and BackToMenu ends it.
    if (!casual->resources.Find(scene, {".json"})) throw std::runtime_error("no bundle of CasualNames holds the scene " + scene);
    casual->AddScene(scene);
    casualBack->SetActive(true);
}

// Serves after a game, after a casual scene and after a start that failed halfway, so the parts
// that may be absent are checked first. Clearing busy lets the buttons work again.
void TestRoot::BackToMenu() {
    host.reset();
    if (casual) casual->End();
    if (panel) panel->object->Destroy();
    casualBack->SetActive(false);
    menu->SetActive(true);
    busy = false;
}

// Besides the bundles, forgets each launcher's saved configuration, so the next start has to read
// it from its source again.
void TestRoot::ClearCache() {
    app::BundleDownloader::ClearCache();
    for (const auto& [name, launcher] : launchers) Preferences::DeleteKey(launcher.preferenceKey);
    status->text = "Bundles and saved configurations are forgotten.";
}

// What was read last is saved, and serves from then on. The packaged ones differ by language, and need no saving.
Task<Json> TestRoot::GetConfig(Launcher launcher) {
    // Math never uses the local files, even with UseLocalConfig. Texts from local files or from
    // CDNPath are saved, packaged ones aren't.
    const bool local = UseLocalConfig && launcher.kind != kit::ContentType::Math, saves = local || !CDNPath.empty();
    // Where nothing is saved, the empty text leads to the download below. A saved text skips it,
    // while a local file is read anew each time and replaces it.
    std::optional<std::string> text = saves ? Preferences::GetString(launcher.preferenceKey) : "";
    if (local) {
        const fs::path file = fs::path(language) / (launcher.configName + ".json");
        text = OrThrow(ReadFile(OrThrow(
            FindInVersions(ServerRepoPath + "/app/ClientConfigs/StaticContent", file, common::ApplicationUtils::Version()))));
    } else if (text->empty()) {
        kit::WebDownloadClient client;
        client.ConfigureProtocols({});
        text = co_await client.Download(ContentHost() + ConfigPath(launcher));
    }
    if (!text) throw std::runtime_error(launcher.configName + ".json: Error: the download failed");
    const Json config = OrThrow(Json::Parse(*text));
    // Saved only after it was parsed, so a broken text is not kept for the next start.
    if (saves) Preferences::SetString(launcher.preferenceKey, *text);
    co_return config;
}

// Gives CDNPath if it is set, else the address of a host of our own, made at the first call and
// kept. The packaged configurations are handed to it again with each call, because the language
// may have changed since.
std::string TestRoot::ContentHost() {
    if (!CDNPath.empty()) return CDNPath;
    if (!ownHost) ownHost.emplace();
    for (const auto& [name, launcher] : launchers)
        ownHost->Serve(ConfigPath(launcher), kit::PackagedConfig(launcher.kind, language).Compact());
    return ownHost->Url();
}

// A bundle that the host lacks leaves the game its own sounds.
Task<> TestRoot::LoadSounds() {
    for (const std::string& name : soundBundles) {
        // Custom bundles come from the local repository, where a missing one throws. For CDN
        // bundles the rest of the loop downloads them, and with any other loader nothing happens.
        if (soundLoader == LoaderType::CustomBundles) co_await Unpack(FindBundle("audio", name));
        if (soundLoader != LoaderType::CdnBundles) continue;
        const std::string url =
            Format("{0}/android/{1}/{2}/audio/{3}", ContentHost(), common::ApplicationUtils::Version(), language, name);
        if (const auto archive = co_await app::BundleDownloader::Download(*this, content.downloader, url, ""))
            co_await Unpack(*archive);
    }
}

// Needs bundles to be set, as both starts do before they load anything. An archive that can't be
// read or unpacked ends the start with its reason.
Task<> TestRoot::Unpack(fs::path archive) {
    OrThrow(co_await app::ZipHelper::StreamCopyArchiveAsync(OrThrow(ReadFile(archive)), bundles->Path()));
}

// Looks for ContentRepoPath/editor/VERSION/language/folder/name and falls back to older versions
// as FindInVersions does.
fs::path TestRoot::FindBundle(const std::string& folder, const std::string& name) const {
    return OrThrow(
        FindInVersions(ContentRepoPath + "/editor", fs::path(language) / folder / name, common::ApplicationUtils::Version()));
}

// The version is set first, since configurations and bundles are searched by it. The components
// have to be registered before the scene that uses them is added.
void Open(Engine& engine) {
    const Json identity = OrThrow(Json::Parse(OrThrow(ReadFile(PackagedRoot() / "app/resources/AppIdentity.json"))));
    common::ApplicationUtils::SetVersion(identity["version"].AsText());
    kit::AddKitComponents(engine.components);
    shared::AddSharedComponents(engine.components);
    engine.components.Add<TestRoot, TestUI>();
    engine.OpenScope(std::vector<std::string>{"tools/programs/developer/resources", "games/shared/resources"})
        .AddScene("Developer");
}

}
