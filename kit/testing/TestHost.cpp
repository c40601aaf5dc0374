#include "kit/testing/TestHost.h"
#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/network/Url.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "kit/LocalJsonLoader.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace kit {

static bool IsWayOut(const std::string& id) {
    return id.starts_with("game.bi.exit_") || id.starts_with("game.bi.show_recommend_") || id == "catalog.w.launch_game";
}

TestHost::TestHost(Game hosted) : scope(Engine::Current().OpenScope(hosted.folders)), game(std::move(hosted)) {
    AddKitComponents(Engine::Current().components);
    if (game.addComponents) game.addComponents(Engine::Current().components);
    WebDownloader::SetDefaultClient(std::make_shared<WebDownloadClient>());
    record = LocalJsonLoader::LoadFromResource<Json>(scope->resources, game.mockRecord);
    record.Set("m", "lc.u.initialize");
}

TestHost::~TestHost() {
    if (scope) scope->End();
}

void TestHost::Start() {
    bridge = scope->AddScene(game.scene)->FindBelow<CindralBridge>();
    bridge->RegisterMessageHandler(*this);
    Engine::Current().pauseChanged.Subscribe(*this, [this](bool paused) {
        if (bridge) paused ? bridge->PAUSE() : bridge->UNPAUSE();
    });
}

void TestHost::HandleMessage(const std::string& text) {
    const Json message = LocalJsonLoader::LoadFromAsset<Json>(text);
    const std::string id = message["m"].AsText();
    messages.push_back(message);
    if (id == "lc.w.js_ready") Reply([this] { Initialize(); });
    else if (id == "game.bi.load_progress") Reply([this] { bridge->PROGRESS_LOADED(Progress(game.id)); });
    else if (id == "game.bi.save_progress") SaveProgress(message["progress"].AsText());
    else if (id == "game.bi.migrate_progress") MigrateProgress(message["oldGameId"].AsText());
    else if (id == "game.bi.get_meta_info") Reply([this] { bridge->META_INFO_RECEIVED(ToJsonText(metaInfo)); });
    else if (id == "game.bi.set_analytics_properties") SetProperties(message);
    else if (id == "game.bi.send_analytics_event") {
        const std::string& name = message["eventName"].AsText();
        events.push_back(name == "Achieved" ? name + " " + properties["Checkpoint"].Plain() : name);
    } else if (IsWayOut(id)) left.Raise(id);
}

void TestHost::Reply(std::function<void()> answer) {
    held.push_back(std::move(answer));
    if (!holdsAnswers) Answer();
}

void TestHost::Answer() {
    for (const auto& answer : std::exchange(held, {}))
        if (bridge) answer();
}

void TestHost::Initialize() {
    bridge->__ReceiveMessage(record.Compact());
    bridge->INITIALIZE(record.Compact());
}

std::filesystem::path TestHost::ProgressFile(const std::string& gameId) const {
    return PrivateFolder() / "test-host" / (PercentEncode(gameId) + ".json");
}

std::string TestHost::Progress(const std::string& gameId) const {
    return ReadFile(ProgressFile(gameId)).Or("");
}

void TestHost::SaveProgress(const std::string& progress) {
    if (const auto written = WriteFile(ProgressFile(game.id), progress); !written) LogError("[TestHost] " + written.Why());
    Reply([this] { bridge->PROGRESS_SAVED(); });
}

void TestHost::MigrateProgress(const std::string& oldGameId) {
    const std::string own = Progress(game.id), progress = own.empty() ? Progress(oldGameId) : own;
    Reply([=, this] { bridge->PROGRESS_MIGRATED(progress != own, progress); });
}

void TestHost::SetProperties(const Json& message) {
    const Json data = Json::Parse(message["data"].AsText()).Or({});
    for (const auto& [name, value] : data.Entries()) {
        if (message["clear"].AsInteger()) properties.Remove(name);
        else properties.Set(name, value);
    }
}

std::vector<std::string> TestHost::Ids() const {
    std::vector<std::string> ids;
    for (const Json& message : messages) ids.push_back(message["m"].AsText());
    return ids;
}

int TestHost::Count(std::string_view id) const {
    return int(std::ranges::count(Ids(), id));
}

}
