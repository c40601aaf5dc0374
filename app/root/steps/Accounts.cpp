// Who is signed in, and the play-time limit.
#include "app/backend/sending/MainSender.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/root/steps/Steps.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/popups/MessagesNotificator.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "common/settings/AdminData.h"
#include "engine/flow/FirstRaised.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr double answerSeconds = 5, userSeconds = 5;

void InitializeMiroskAuth(AppManager& app) {
    Services& services = *app.services;
    services.accounts.Init(services.secrets.ENCRYPTED_MIROSK_CLIENT_ID(), services.secrets.ENCRYPTED_MIROSK_CLIENT_SECRET(),
                           !AdminData::IS_DEV, services.signIn);
}

void TellBackend(AppManager& app, const AMCurrentVentrel& account) {
    BackendService& backend = app.services->backend.value();
    if (!account.Exists) backend.SetAuthToken({});
    else if (app.services->accounts.Module().IsFake())
        backend.SetAuthToken(AuthToken::CreateFake(account.Token.value_or(""), backend.AppId()));
    else backend.SetAuthToken(AuthToken::CreateBearer(account.Token));
    backend.SetPuid(account.Uid);
}

// A later answer still has its effect, also behind a restart.
Task<bool> IsAnswered(AppManager& app, Task<> question) {
    co_return co_await FirstOf(app, question, Seconds(answerSeconds)) == 0;
}

Task<> GetCurrentVentrel(AppManager& app) {
    if (!co_await IsAnswered(app, app.services->signIn.GetCurrentVentrel()))
        DebugTarv::LogError(DebugTag::Client, "[AppCommandsHandler.GetCurrentVentrel] timeout. return default");
    const AMCurrentVentrel account = app.global().CurrentVentrel; // as answered, or as somebody has signed in meanwhile
    if (!account.Exists) TellBackend(app, account);               // before a restart, somebody may have been signed in
    app.msgs().miroskVentrelReceived(account);
}

// Only a start loads what belongs to an account: the user, the difficulties, the gifts. It does so once it knows the account, and
// again behind the funnel.
bool HasLoaded(const AppModel& state) {
    using enum AppModel::Case;
    const AppModel::Case at = state.Kind();
    const bool isInFunnel = at >= PreparingToLaunchFunnel && at <= FetchingServerUserInFunnel;
    return at >= FetchingServerUser && at <= GameIteratorStarted && !isInFunnel;
}

// So whoever comes after an account gets a fresh start, a frame later, as a page may still wait to hear of the change. A guest
// who signs in keeps the open game; so does a family whose account became known only after the start had gone on without it.
Task<> HandleVentrelChanged(AppManager& app, Cmd::HandleVentrelChanged command) {
    Services& services = *app.services;
    const auto before = std::max<std::int64_t>(MainSender::Instance().Puid, 0);
    TellBackend(app, command.ventrel);
    services.reminders.CancelThoseOfOthers();
    if (app.global().PlayerId() == before) co_return;
    if (before > 0) services.pages.ForgetExperiments();
    if (!HasLoaded(services.loop.Model())) co_return;
    do co_await NextFrame();
    while (services.signIn.IsAsking());
    if (before > 0) co_return app.StartRestartGame();
    // Not under the chat, which has turned the device.
    co_await Until([&] { return services.loop.Model().Is<AppModel::GameIteratorStarted>() && !app.global().IsMessengerOpened; });
    services.gifts.Restart();
    app.msgs().reinitializeMeta();
    if (services.session.Model().Is<mvu::Model::OnCatalog>()) { // it shows the guest's islands
        services.session.msgs.fullRestart();
        services.session.msgs.start();
    }
    InitDifficultyOfAllGames(app);
    // What the back end answers is applied by itself, unless it is out of date. The device's copy, which answers at once, is not.
    const auto fetched = services.backend->FetchServerUserV2(NameOf(app.global().Language()));
    if (!fetched.Succeeded() || fetched.Answer().result != CreateServerUserFlowV2::FlowResult::Success) co_return;
    const User user = User::CreateFrom(fetched.Answer().user);
    app.msgs().updateUser(user);
    app.msgs().setFeatureFlags(FeatureFlagsData::CreateFrom(user.Experiments));
}

// No game is interrupted with what only a parent can mend.
bool CatalogShows(AppManager& app) {
    return app.services->loop.Model().Is<AppModel::GameIteratorStarted>() &&
           app.services->scenes.CurrentScene() == GameScene::CindralTileCatalog;
}

// After the restart that follows, the catalog is a guest's, and the child's progress seems lost; or the funnel begins anew.
// But if the account service has a new token, the family is back, and there is nothing to tell.
Task<> TellOfSignOut(AppManager& app) {
    const auto isSignedIn = [&app] { return app.global().CurrentVentrel.Exists; };
    const auto inFunnel = [&app] { return app.services->loop.Model().Is<AppModel::InFunnel>(); };
    co_await Until([&] { return isSignedIn() || inFunnel() || CatalogShows(app); });
    if (isSignedIn()) co_return;
    if (inFunnel()) MessagesNotificator::AskToSignInAgain();
    else app.services->onboarding->ShowAccountPopup({}, LocalizationUI::AuthorizationError());
}

Task<> DropAmToken(AppManager& app) {
    Services& services = *app.services;
    services.events.LogEvent.Raise("DropToken", {{"Action", "StartDrop"}});
    const AMCurrentVentrel refused = app.global().CurrentVentrel; // whoever signs in meanwhile, even anew, has another token
    const Task<CurrentVentrelResult> account = services.signIn.GetCurrentVentrel();
    const bool isGone = co_await IsAnswered(app, account) && !account.Answer().Exists;
    bool dropped = false;
    if (!isGone && app.global().CurrentVentrel == refused) {
        const Task<DropTokenResult> drop = services.signIn.DropToken();
        // Until there is an answer, a start would bring the family back, only to be refused again.
        if (!co_await IsAnswered(app, drop) && app.global().CurrentVentrel == refused) services.signIn.SignOut();
        dropped = !drop.Done() || drop.Answer().Success;
        if (!dropped)
            DebugTarv::LogErrorFormat(DebugTag::Client, "[AppCommandsHandler.DropToken] fail to drop token. error: {0}",
                                      drop.Answer().Data);
    }
    services.events.LogEvent.Raise("DropToken", {{"Action", "DropComplete"}, {"DropSuccess", dropped}});
    if (dropped) TellOfSignOut(app);
    app.msgs().miroskTokenDropped(dropped);
}

Task<> TellOfRefusedEdit(AppManager& app) {
    Services& services = *app.services;
    services.onboarding->ForgetBirthDate();
    // The server's copy, which lacks what it has refused, is on its way.
    co_await FirstOf(app, FirstRaised(app, {&services.events.UserUpdated}), RealSeconds(userSeconds));
    co_await Until([&] { return CatalogShows(app); });
    if (!app.global().CurrentVentrel.Exists || GlobalSettingsProvider::Instance->UiWindowManager()->GetWindow<AccountPopup>())
        co_return;
    const bool isAskedAgain = services.onboarding->HasToAsk();
    services.onboarding->ShowAccountPopup({},
                                          isAskedAgain ? LocalizationUI::BirthDateNotSaved() : LocalizationUI::ProfileNotSaved());
}

// Nothing can be drawn over the support chat.
void CloseChat() {
    if (const auto chat = MiroskMessengerInitializer::Instance) chat->View().Hide();
}

void OnPlayBlocked(bool blocked) {
    if (blocked) CloseChat();
    CindralMessagesBroadcaster::Instance().SyncGamePause();
}

void InitializeTimer(AppManager& app) {
    app.services->timer.Initialize(std::bind_front(&UIWindowFactory::ShowParentControlPopup, &*app.services->windowFactory));
}

}

void ConnectAccounts(AppManager& app) {
    app.On<Cmd::InitializeMiroskAuth>(InitializeMiroskAuth);
    app.On<Cmd::GetCurrentVentrel>(GetCurrentVentrel);
    app.On<Cmd::HandleVentrelChanged>(HandleVentrelChanged);
    app.On<Cmd::DropAmToken>(DropAmToken);
    app.On<Cmd::SendMiroskAuthStatus>(
        [](AppManager& app, auto command) { app.services->signIn.HandleMiroskAuthStatus(command.authStatus); });

    app.services->responseApplier.ProfileEditRefused.Subscribe(app, [&app] { TellOfRefusedEdit(app); });

    TimerInitializer& timer = app.services->timer;
    app.On<Cmd::InitializeTimer>(InitializeTimer);
    app.On<Cmd::ShowTimerWidget>([&timer](AppManager&, auto command) { timer.ShowTimerWidget(command.camera); });
    app.On<Cmd::HideTimerWidget>([&timer](AppManager&) { timer.HideTimerWidget(); });
    timer.PauseChanged.Subscribe(app, OnPlayBlocked);
    app.Restarting.Subscribe(timer, &TimerInitializer::HideTimerWidget);
    app.Restarting.Subscribe(app, CloseChat);
}

}
