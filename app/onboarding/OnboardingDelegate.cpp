/*
 * Carries out what the onboarding asks of the app: signing in and out, the user's data, the
 * connection check and the support chat. A sign-in passes through the login, the handing over of
 * the token, the fetch of the server's user and the avatar, in this order. The silent login, the
 * avatar and the probe each have a time limit. A portrait and a newly given birth date are kept in
 * `extras` under the user's puid, and CurrentUser lays them over the app loop's record.
 */
#include "app/onboarding/OnboardingDelegate.h"
#include "app/accounts/MiroskManager.h"
#include "app/backend/Commands.h"
#include "app/content/DownloadHelper.h"
#include "app/data/RealmDatabase.h"
#include "app/device/ApplicationHelper.h"
#include "app/loop/AppUpdater.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/ui/start/ISupportMessenger.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

static constexpr char completionKey[] = "signInIsComplete";
// A network may swallow what is sent, and a parent waits. A silent sign-in that is given up may still take place at the service.
static constexpr double silentLoginSeconds = 15, avatarSeconds = 5, probeSeconds = 1.5;

OnboardingDelegate::OnboardingDelegate(OnboardingHost given, UIWindowManager& windows)
    : host(std::move(given)), windows(windows) {
    // A new token means that the funnel has to be completed again; HasSignInToComplete reads this
    // flag.
    host.signIn.OnTokenReceived.Subscribe(*this, [this] { UpdateUserOnboardingCompletionFlag(false); });
}

UserViewModel OnboardingDelegate::CurrentUser() const {
    const User& user = host.loop.GlobalModel().User;
    // Extras under another puid are passed over here, and replaced only when OwnExtras is next
    // called.
    const Extras own = extras.puid == user.Auth.Puid ? extras : Extras();
    return {.IsDefault = !host.loop.GlobalModel().CurrentVentrel.Exists,
            .RealName = user.Auth.RealName.value_or(""),
            .Email = user.Auth.Email.value_or(""),
            .Portrait = own.portrait,
            .BirthDate = own.birthDate ? own.birthDate : user.Personal.BirthDate};
}

OnboardingDelegate::Extras& OnboardingDelegate::OwnExtras() {
    // A change of puid drops the former user's portrait and birth date together, before something
    // new is stored.
    if (const std::int64_t puid = host.loop.GlobalModel().User.Auth.Puid; extras.puid != puid) extras = {puid};
    return extras;
}

bool OnboardingDelegate::RecoveredUserCompletedOnboarding() const {
    IGlobalModel& global = host.loop.GlobalModel();
    return global.CurrentVentrel.Exists && global.User.Auth.Puid >= 1 && global.IsOnboardingFinishedAlready;
}

bool OnboardingDelegate::LeftFunnelHalfWay() const {
    return host.loop.GlobalModel().CurrentVentrel.Exists && !host.loop.GlobalModel().IsOnboardingFinishedAlready;
}

bool OnboardingDelegate::HasGamesToGoBackTo() const {
    return host.loop.GlobalModel().IsOnboardingFinishedAlready;
}

Task<LoginOutcome> OnboardingDelegate::LoginFlow(bool autologin, bool skipLogin) {
    const Task<LoginOutcome> outcome = RunMiroskAuth(autologin, skipLogin);
    // Kept so that Abandon can stop the run that the caller is waiting for.
    attempt = outcome;
    return outcome;
}

Task<LoginOutcome> OnboardingDelegate::RunMiroskAuth(bool autologin, bool skipLogin) {
    // There is nothing to skip if it was the sign-in that failed.
    const bool signedIn = (skipLogin || autologin) && host.loop.GlobalModel().CurrentVentrel.Exists;
    // With both arguments false the login runs even if a user exists. With either one true, an
    // existing user goes straight on to the fetch.
    if (!signedIn && !co_await ClientLogin(autologin)) co_return LoginOutcome::AuthFailed;
    WillLoadUserData.Raise();
    co_await FindConnection();
    const Completion<bool> fetched;
    // Both handlers hold their own copy of the completion, so they don't depend on this
    // coroutine's frame when the answer comes.
    host.loop.msgs.fetchServerUserInFunnel([fetched] { fetched.Complete(true); }, [fetched] { fetched.Complete(false); });
    if (!co_await fetched) {
        if (host.connection.IsConnectionExist()) co_await Probe(); // it may have gone while the parent typed
        co_return LoginOutcome::UserNotFetched;
    }
    // The fetch can succeed and still leave puid 0, which counts as a failed sign-in and not as a
    // failed fetch.
    if (host.loop.GlobalModel().User.Auth.Puid == 0) co_return LoginOutcome::AuthFailed;
    co_await LoadAvatar();
    co_return LoginOutcome::LoginSuccess;
}

Task<bool> OnboardingDelegate::ClientLogin(bool autologin) {
    LoginResult result;
    if (autologin) {
        const Task<LoginResult> answer = host.signIn.TryAutoLoginComplex();
        silentLogin = answer;
        co_await FirstOf(*this, answer, Seconds(silentLoginSeconds));
        if (answer.Done()) result = answer.Answer(); // which ends this, too, if the sign-in was abandoned
        else StopRoutine(answer);                    // a late answer would sign one family in over another
    }
    // This follows a silent login that failed or took longer than 15 seconds, and is the first
    // step if `autologin` is false.
    if (!result.Success) result = co_await host.signIn.AuthAsync();
    if (result.Success) host.signIn.HandleReceivedTokenWithNotification(result.Token->Value);
    else host.signIn.HandleAuthError(result.Error.value_or(""));
    co_return result.Success;
}

// Both handles are needed: the silent login is a task of its own, which the attempt merely waits
// for.
void OnboardingDelegate::Abandon() {
    attempt.Stop();
    StopRoutine(silentLogin);
}

Task<> OnboardingDelegate::LoadAvatar() {
    const std::optional<std::string> url = host.loop.GlobalModel().User.Auth.AvatarUrl;
    if (IsNullOrEmpty(url)) co_return;
    const Task<Sprite> avatar = host.downloads.GetTextureAsync(*url);
    co_await FirstOf(*this, avatar, Seconds(avatarSeconds));
    // True for a failed download as well as for one still running after 5 seconds. The sign-in
    // goes on without a portrait in both cases.
    if (!avatar.Succeeded()) {
        avatar.Stop();
        co_return DebugTarv::LogWarningFormat(
            DebugTag::Client, "[LoginFlow.OnServerUserFetchedSuccess] Avatar load TimeoutException: {0} s", avatarSeconds);
    }
    OwnExtras().portrait = avatar.Answer();
    UserDataUpdated.Raise();
}

Task<bool> OnboardingDelegate::LogoutCurrentUser(bool silent) {
    try {
        const LogoutResult result = co_await (silent ? host.signIn.ResetCurrentAccountAsync() : host.signIn.LogoutAsync());
        // This has run by the time the caller has its answer, so a restart that follows finds the
        // account's experiments already taken out.
        if (result.SignedOut()) host.signedOut();
        co_return result.SignedOut();
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[OnboardingDelegate.LogoutCurrentUser] {0}", error.what());
        co_return false;
    }
}

void OnboardingDelegate::UpdateUserBirthDate(DateTime date) {
    // The date shows at once, because CurrentUser prefers it to the server's copy. The sending is
    // not awaited.
    OwnExtras().birthDate = date;
    UserDataUpdated.Raise();
    std::make_shared<ComUserUpdate>(std::nullopt, std::nullopt, date)->SendAsync();
}

void OnboardingDelegate::ForgetBirthDate() {
    // CurrentUser now falls back on the date in the app loop's record.
    extras.birthDate.reset();
    UpdateUserOnboardingCompletionFlag(false);
}

void OnboardingDelegate::UpdateUserOnboardingCompletionFlag(bool completed) {
    RealmDatabase::SaveBool(completionKey, completed);
}

bool OnboardingDelegate::HasSignInToComplete() const {
    // A flag that is missing or can't be read counts as completed, so only a stored false leads to
    // the question.
    return RecoveredUserCompletedOnboarding() && RealmDatabase::ReadBool(completionKey).Or(true) != true;
}

Task<bool> OnboardingDelegate::FindConnection() {
    // Only Offline is worth a probe and its wait; otherwise the answer comes from what is already
    // known.
    if (host.connection.Status() == GameConnectionStatus::Offline) co_await Probe();
    co_return host.connection.IsConnectionExist();
}

Task<> OnboardingDelegate::Probe() {
    const Task<> probe = host.connection.Ping();
    // Ends with the answer or after 1.5 seconds, whichever is first. Without an answer by then the
    // status is set here.
    co_await FirstOf(*this, probe, Seconds(probeSeconds));
    if (!probe.Done()) host.connection.ForceSetStatus(GameConnectionStatus::Offline, "a probe is not answered");
}

void OnboardingDelegate::Help() {
    // While one visit is under way, further calls do nothing.
    if (helping.Done()) helping = VisitSupportOverWindows(windows, "onboarding");
}

void OnboardingDelegate::OpenUrl(const std::string& url) {
    ApplicationHelper::OpenUrl(url);
}

}
