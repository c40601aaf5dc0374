// For tests: a back-end service with a fresh database, the pretend back end to talk to, and a record of all that it tells.
#pragma once
#include "app/backend/BackendPersistentStorageImpl.h"
#include "app/backend/BackendService.h"
#include "app/backend/Commands.h"
#include "app/backend/StepOutcome.h"
#include "app/backend/sending/CommandsQueue.h"
#include "app/data/testing/TestDataFolder.h"
#include "devserver/PretendBackEnd.h"
#include "engine/TestScene.h"
#include "engine/flow/Threads.h"
#include <gmock/gmock.h>

namespace app {

// The fixture is itself the applier and the analytics sender that the service is given, so what
// the service does with answers and events ends up in `applied` and `events`. Commands go out
// through Send or Ask, meet the server that `backEnd` serves on, and their callbacks fill `heard`.
// Each queue that is loaded announces itself, which is how Queued and Drain can look into it.
// Launch may be called again in a test to play a restart on the same database.
class TestBackend : public testing::Test, public IResponseApplier, public IAnalyticsSender {
public:
    using Lines = std::vector<std::string>;

    TestBackend() {
        common::ApplicationUtils::SetVersion("2.3.1");
        backEnd.ServeOn(server);
        // It gets the address of the optional, not of the service, because each Launch puts
        // another service in there.
        UpdateEveryFrame(&service);
        Launch();
    }

    // As after a kill: the service before gets no chance to store anything.
    void Launch(IResponseApplier* applier = nullptr) {
        service.reset();
        service.emplace(options, services, applier ? *applier : *this, records);
    }

    // The token is made from the puid, so each account has its own: 7 gives "7_secret".
    void SignIn(std::int64_t puid) {
        service->SetAuthToken(AuthToken::CreateBearer(engine::Format("{0}_secret", puid)));
        service->SetPuid(puid);
    }

    // Its callbacks go to `heard`, as "name ok", "name error" and "name network".
    template <class Command, class... Arguments> std::shared_ptr<Command> Send(const std::string& name, Arguments... arguments) {
        // The callbacks are set before the command is sent, so no answer can come too early for
        // them.
        const auto command = std::make_shared<Command>(arguments...);
        command->OnSuccess = [this, name](const auto&) { heard.push_back(name + " ok"); };
        command->OnError = [this, name] { heard.push_back(name + " error"); };
        command->OnNetworkError = [this, name] { heard.push_back(name + " network"); };
        command->SendAsync();
        return command;
    }

    template <class Command, class... Arguments> auto Ask(Arguments... arguments) {
        return scene.Await(SendAndWait(std::make_shared<Command>(arguments...)));
    }

    static engine::DateTime At(int hour) { return *engine::DateTime::From(2024, 5, 1, hour, 0, 0, engine::DateTime::Zone::Utc); }
    static std::string StoredQueue() { return RealmDatabase::LoadCommandQueue("blocking")->value_or("[]"); }

    // Counts what the queues hold in memory; StoredQueue reads what the database holds, which is
    // what a kill would leave.
    std::size_t Queued() const {
        std::size_t count = 0;
        for (const auto& [id, queue] : queues) count += queue->Queue().size();
        return count;
    }

    // Plays until the queues are empty; the clock jumps over the waits after network errors.
    bool Drain() {
        return scene.WaitUntil([this] {
            if (Queued() == 0) return true;
            // The clock jumps only while no work is pending. What is still queued then waits for
            // time to pass, so a frame of 10 seconds brings it on.
            if (!engine::WorkPending()) scene.Engine::Frame(10);
            return false;
        });
    }

    // `heard` is not emptied in between, so the count is that of the whole test so far.
    bool WaitUntilHeard(std::size_t count) {
        return scene.WaitUntil([&] { return heard.size() >= count; });
    }

    // "GET /v2/users/me", without the probes, and without the looks ahead of each save.
    Lines Arrived() const {
        Lines lines;
        for (const devserver::Request& request : server.Requests()) {
            const std::string path = " " + request.url.path;
            // A save takes away the earlier GET lines of its own path: GET and then POST on the
            // same progress leave just the POST. A GET that no save follows stays.
            if (path.ends_with("/progress") && request.method == "POST") std::erase(lines, "GET" + path);
            if (request.path != "/connection") lines.push_back(request.method + path);
        }
        return lines;
    }

    void ApplySuccess(const IWebCommand& command) override { applied.push_back(command.TypeName()); }
    void ApplyError(const IWebCommand& command) override { applied.push_back(command.TypeName() + " error"); }
    void LogEvent(const std::string& name, const common::EventParameters& parameters) override {
        events.emplace_back(name, parameters);
    }

    // The order of these members counts. `networking` and `options` need the address of `server`,
    // and `service` comes after all that it is given, so it is destroyed before them.
    TestDataFolder data;
    engine::TestScene scene;
    devserver::PretendBackEnd backEnd;
    devserver::DevServer server;
    common::CindralLogger logger;
    BaseNetworkingService networking{server.Url()};
    ConnectionStatusManager& connection = networking.ConnectionStatusManager();
    BackendPersistentStorageImpl records;
    BackendOptions options{.host = server.Url()};
    SendingServices services{logger, networking, *this, 60};
    Lines heard, applied;
    std::vector<std::pair<std::string, engine::Json>> events;
    std::optional<BackendService> service;

private:
    static engine::Task<> UpdateEveryFrame(std::optional<BackendService>* service) {
        // Between two services the optional is empty, and such a frame is skipped.
        while (co_await engine::NextFrame())
            if (*service) (*service)->Update();
    }

    // By queue id, so a queue loaded after a new Launch takes the place of the one before. The
    // subscription stands before the constructor's body runs, and so catches the queues of the
    // first Launch too.
    std::map<std::string, const CommandsQueue*> queues;
    engine::Subscription loaded =
        CommandsQueue::Loaded().Subscribe([this](const CommandsQueue& queue, int, int) { queues[queue.QueueId()] = &queue; });
};

}
