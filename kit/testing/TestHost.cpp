/*
 * Plays the app's part for one game, so that it can run and be tested alone. Start looks into the
 * game's scene and takes one of two ways: a MiniGameBase is driven by direct calls in RunInApp,
 * and otherwise messages go back and forth over the bridge. Both ways meet in HandleMessage, which
 * records each message, answers the requests it knows and raises left when the game is on its way
 * out. Answers pass through Reply, where they can be held back. Progress lives in one file for
 * each game id.
 */
#include "kit/testing/TestHost.h"
#include "devserver/DevServer.h"
#include "devserver/Hosts.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/network/Url.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "kit/LocalJsonLoader.h"
#include "kit/MessageIds.h"
#include "kit/ProtocolSession.h"
#include "kit/WebDownloader.h"
#include "kit/testing/TestProvider.h"

using namespace engine;

namespace kit {

namespace {

// What the hosts of one engine share, and no two tests do.
class Hosts : public System {
public:
    // Runs when the first host of an engine asks for it, and not for each host, so a second one
    // doesn't wipe the protocol session of the first.
    explicit Hosts(Scope& scope) : System(scope) {
        GameProtocol::OnDestroy();
        ProtocolSession::Current() = {};
    }
    std::filesystem::path ProgressFolder() const {
        // A live run keeps its progress in a lasting folder; otherwise a temporary one keeps runs
        // apart.
        return Engine::Current().options.live ? PrivateFolder() / "test-host" : temporary.Path();
    }

private:
    TemporaryFolder temporary;
};

}

static bool IsWayOut(const std::string& id) {
    using namespace MessageId;
    const auto ways = {ExitGame, ExitInMapFromGame, ShowRecommendWithCatalogBtn, ShowRecommendWithoutCatalogBtn, LaunchGame};
    return std::ranges::find(ways, id) != ways.end() || id.starts_with("in_app.");
}

// The folders are read from hosted before it is moved into game, which needs scope to be declared
// ahead of game in the class.
TestHost::TestHost(Game hosted) : scope(Engine::Current().OpenScope(hosted.folders)), game(std::move(hosted)) {
    AddKitComponents(Engine::Current().components);
    if (game.addComponents) game.addComponents(Engine::Current().components);
    WebDownloader::SetDefaultClient(std::make_shared<WebDownloadClient>());
    Engine::Current().Get<Hosts>();
    Resources& resources = scope->resources;
    // Goes from the general to the particular: the bare minimum, then the shared "mock_dto" if
    // there is one, then the game's own mock record.
    record = Json::Members{{"m", MessageId::Initialize}, {"webgame", Json::Members{{"id", game.id}}}};
    if (const auto usual = resources.Load<JsonFile>("mock_dto")) record.Merge(*usual->json);
    record.Merge(LocalJsonLoader::LoadFromResource<Json>(resources, game.mockRecord));
    if (const auto config = resources.Text("mock_meta_config")) gifts = MetaGameConfig::ParseFrom(*config);
    if (const auto info = resources.Text("metainfo_mock")) metaInfo = LocalJsonLoader::LoadFromAsset<MetaInfo>(*info);
}

TestHost::~TestHost() {
    if (scope) scope->End();
}

void TestHost::Start() {
    const Ref<Object> root = scope->AddScene(game.scene);
    // The task isn't awaited: Start returns while RunInApp still waits for the next frame.
    if ((miniGame = root->FindBelow<MiniGameBase>())) RunInApp();
    else {
        bridge = root->FindBelow<CindralBridge>();
        bridge->RegisterMessageHandler(*this);
    }
    Engine::Current().pauseChanged.Subscribe(*this, &TestHost::SetPaused);
}

Task<> TestHost::RunInApp() {
    Button& back = *scope->Kept().Add(scope->LoadTemplate("BackButton")).FindBelow<Button>();
    backButton = back.object;
    // Keeps the back button usable while SetPaused has locked all other touches.
    common::TouchLock::Of(*scope).Spare(*backButton);
    back.clicked.Subscribe(*this, [this] {
        if (!WaysOut().empty()) return;
        // Must come before Lose, which raises GameEnded: the handler below would otherwise record
        // "lost". With "back" recorded, its own call of EndInApp does nothing.
        EndInApp("back");
        miniGame->Lose();
    });
    co_await NextFrame(); // in the app, too, the scene has started before its manager is asked
    miniGame->TakeRecord(LocalJsonLoader::LoadFromAsset<InitializeDto>(record.Compact()));
    if (!provider) provider = MakeTestProvider(game.id, record, config, ProgressText(game.id));
    const bool prepared = co_await miniGame->PrepareToRun(provider);
    // Sounds are loaded only after a successful preparation, and if either step fails the game
    // ends as "in_app.refused".
    if (!prepared || !co_await miniGame->PreloadSounds()) co_return EndInApp("refused");
    // The back button works during the two waits above, and a game that was left by then must not
    // start.
    if (!WaysOut().empty()) co_return;
    miniGame->Run();
    miniGame->GameEnded.Subscribe(*this, [this](bool won, const Sprite& picture) {
        // Set before EndInApp raises left, so that its listeners find the picture in place.
        reward = picture;
        EndInApp(won ? "won" : "lost");
    });
}

// Only the first way out counts. It is sent as a message, so an in-app game shows up in messages
// and left just as one on the bridge does.
void TestHost::EndInApp(const std::string& how) {
    if (WaysOut().empty()) HandleMessage(Json(Json::Members{{"m", "in_app." + how}}).Compact());
}

void TestHost::SetPaused(bool paused) {
    if (bridge) paused ? bridge->PAUSE() : bridge->UNPAUSE();
    // The lock doubles as the record of the paused state, so a repeated call neither takes a
    // second lock nor tells the game twice.
    if (!miniGame || paused == bool(pauseLock)) return;
    scope->GetClock().scale = paused ? 0 : 1;
    pauseLock = paused ? common::TouchLock::Of(*scope).Take() : nullptr;
    miniGame->SetPaused(paused);
}

// Started at the first call only, so a game whose record doesn't mention "{content}" needs no
// server for it.
devserver::DevServer& TestHost::Content() {
    if (content) return *content;
    content = std::make_unique<devserver::DevServer>(PackagedRoot() / game.folders.front());
    content->AlsoServe(devserver::HostsFolder());
    return *content;
}

void TestHost::HandleMessage(const std::string& text) {
    const Json message = LocalJsonLoader::LoadFromAsset<Json>(text);
    const std::string id = message["m"].AsText();
    // Recorded before it is acted on, so that WaysOut and Count already include it when left is
    // raised.
    messages.push_back(message);
    if (id == MessageId::JsReady) Reply([this] { Initialize(); });
    else if (id == MessageId::LoadProgress) Reply([this] { bridge->PROGRESS_LOADED(ProgressText(game.id)); });
    else if (id == MessageId::SaveProgress) {
        SetProgress(message["progress"].AsText());
        Reply([this] { bridge->PROGRESS_SAVED(); });
    } else if (id == MessageId::MigrateProgress) MigrateProgress(message["oldGameId"].AsText());
    else if (id == MessageId::GetMetaInfo) Reply([this] { bridge->META_INFO_RECEIVED(ToJsonText(metaInfo)); });
    else if (id == MessageId::OnTakeGift) TakeGift(metaInfo);
    else if (id == MessageId::UnlockNextGift) UnlockNextGift(metaInfo, gifts);
    else if (id == MessageId::ResetAvailableGift) metaInfo.availableGift.reset();
    else if (id == MessageId::SetAnalyticsProperties) SetProperties(message);
    else if (id == MessageId::SendAnalyticsEvent) {
        const std::string& name = message["eventName"].AsText();
        const Json parameters = Json::Parse(message["parameters"].AsText()).Or({});
        // A checkpoint in the event's own parameters goes before the one set earlier as a
        // property.
        const Json& checkpoint = (parameters.Find("Checkpoint") ? parameters : properties)["Checkpoint"];
        events.push_back(name == "Achieved" ? name + " " + checkpoint.Plain() : name);
    } else if (IsWayOut(id)) left.Raise(id);
}

void TestHost::Reply(std::function<void()> answer) {
    held.push_back(std::move(answer));
    if (!holdsAnswers) Answer();
}

void TestHost::Answer() {
    // The list is emptied before the answers run, because an answer may make the game send a
    // message whose reply is added to it. Without a bridge the answers are dropped.
    for (const auto& answer : std::exchange(held, {}))
        if (bridge) answer();
}

std::string TestHost::StartRecord() {
    const std::string text = record.Compact();
    return Contains(text, "{content}") ? Replace(text, "{content}", Content().Url()) : text;
}

void TestHost::Initialize() {
    const std::string text = StartRecord();
    bridge->__ReceiveMessage(text);
    bridge->INITIALIZE(text);
}

std::filesystem::path TestHost::ProgressFile(const std::string& gameId) const {
    // Ids such as "mg:Math" hold characters that not every file system takes in a name.
    return Engine::Current().Get<Hosts>().ProgressFolder() / (PercentEncode(gameId) + ".json");
}

std::string TestHost::ProgressText(const std::string& gameId) const {
    return ReadFile(ProgressFile(gameId)).Or("");
}

Json TestHost::Progress() const {
    return Json::Parse(ProgressText(game.id)).Or({});
}

void TestHost::SetProgress(const std::string& text) const {
    if (const auto written = WriteFile(ProgressFile(game.id), text); !written) LogError("[TestHost] " + written.Why());
}

void TestHost::MigrateProgress(const std::string& oldGameId) {
    // The game's own progress wins; the old game's is used only if there is none. An empty own
    // text and an old "A" answer true with "A", while an own "B" answers false with "B". Nothing
    // is written here, and the texts are those of the request, even if the answer is held.
    const std::string own = ProgressText(game.id), progress = own.empty() ? ProgressText(oldGameId) : own;
    Reply([=, this] { bridge->PROGRESS_MIGRATED(progress != own, progress); });
}

void TestHost::SetProperties(const Json& message) {
    const Json data = Json::Parse(message["data"].AsText()).Or({});
    for (const auto& [name, value] : data.Entries()) {
        // With "clear" set, only the names in the data matter and their values are ignored.
        if (message["clear"].AsInteger()) properties.Remove(name);
        else properties.Set(name, value);
    }
}

std::vector<std::string> TestHost::Ids() const {
    std::vector<std::string> ids;
    for (const Json& message : messages) ids.push_back(message["m"].AsText());
    return ids;
}

std::vector<std::string> TestHost::WaysOut() const {
    std::vector<std::string> ids = Ids();
    std::erase_if(ids, std::not_fn(IsWayOut));
    return ids;
}

int TestHost::Count(std::string_view id) const {
    return int(std::ranges::count(Ids(), id));
}

}
