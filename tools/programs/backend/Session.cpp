/*
 * Sets up the back-end client and takes the developer's steps one after another. The constructor
 * subscribes to what should be told, starts the networking and then launches TakeSteps, a
 * coroutine. Each step awaits an answer, so Update has to be called repeatedly to drive networking
 * and service meanwhile. Once the loop has left its None state, no further step is taken.
 */
#include "tools/programs/backend/Session.h"
#include "app/backend/Commands.h"
#include "app/backend/StepOutcome.h"

using namespace engine;
using namespace app;

namespace backend_tool {

namespace {

// The network error is asked for first, as without an answer there is no status to tell. A status
// of 403 becomes "refused with 403".
template <class T> std::string Told(const StepOutcome<T>& outcome) {
    if (outcome.isNetworkError) return "network error";
    if (!outcome.success) return "refused with " + ToText(outcome.status);
    return ToJsonText(outcome.value);
}

}

Session::Session(Options given) : options(std::move(given)) {
    connectionChanges = networking.ConnectionStatusManager().ConnectionStatusChanged.Subscribe(
        [](GameConnectionStatus status, const std::string&) { Say("connection: " + NameOf(status)); });
    loop.StateChanged.Subscribe(
        *this, [](const AppModel&, const AppModel& state, const Msg&) { Say(Format("the app goes to {0}", state.Name())); });
    if (!config.LoadDefault()) config.GenerateDefault();
    service.AddResponseHandler(narrator);
    networking.StartUp();
    // Comes last because the steps use all that is set up above, and the listeners must be in
    // place before the first request.
    steps = TakeSteps();
}

void Session::Update() {
    networking.Update();
    service.Update();
}

Task<> Session::TakeSteps() {
    // A start checks the version before anybody is signed in.
    if (options.steps.empty() || options.steps.front().verb != "start") SignIn();
    for (const auto& [verb, arguments] : options.steps) {
        if (verb == "start") co_await Start();
        else if (verb == "save") co_await Save(arguments[0], arguments[1]);
        else if (verb == "load") co_await Load(arguments[0]);
        else co_await Rename(arguments[0]);
        if (TurnedAway()) co_return;
    }
    // The coroutine ends here, but Finished stays false until these have left the queues.
    if (narrator.Queued() > 0) Say(Format("waiting until {0} queued have gone out", narrator.Queued()));
}

void Session::SignIn() {
    service.SetAuthToken(AuthToken::CreateFake(ToText(options.user), service.AppId()));
    service.SetPuid(options.user);
}

Task<> Session::Start() {
    co_await service.CheckVersionSupported();
    Say(Format("version {0}: {1}", options.version, service.IsVersionSupported() ? "supported" : "not supported"));
    // An unsupported version ends the step before anybody is signed in or asked for.
    if (!service.IsVersionSupported()) co_return;
    SignIn();
    const auto user = co_await service.FetchServerUserV2("Rus");
    Say(Format("user: {0} {1}", user.result, user.user ? ToJsonText(user.user->Personal) : ""));
    const auto experiments = co_await service.FetchExperiments();
    Say(Format("experiments: {0} {1}", experiments.result, experiments.ab));
}

// The strings are taken by value, so the coroutine has its own copies while it waits.
Task<> Session::Save(std::string game, std::string progress) {
    const auto save = std::make_shared<ComSaveGameData>(game, progress, options.user, DateTime::UtcNow());
    Say("save " + game + ": " + Told(co_await SendAndWait(save)));
}

Task<> Session::Load(std::string game) {
    Say("load " + game + ": " + Told(co_await SendAndWait(std::make_shared<ComLoadGameData>(game, options.user))));
}

Task<> Session::Rename(std::string name) {
    const auto renamed = co_await SendAndWait(std::make_shared<ComUserUpdate>(name, std::nullopt, std::nullopt));
    // A success shows only the personal part of the user; without a value, Told gives the reason.
    Say("name: " + (renamed.value ? ToJsonText(renamed.value->Personal) : Told(renamed)));
}

}
