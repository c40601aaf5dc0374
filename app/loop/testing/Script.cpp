/*
 * Builds the answers that a scripted start-up gives, keyed by command. The later run is the first
 * run with some answers replaced and others added.
 */
#include "app/loop/testing/Script.h"

namespace app {

using Step = Cmd::Case;

Script Script::FirstRun() {
    return {{
        {Step::InitializeSecrets, Msg::secretsInitialized()},
        {Step::FetchGuid, Msg::guidFetched("scripted-device")},
        {Step::TryToSendFirstAppStart, Msg::firstAppStartWasSent()},
        {Step::LoadAddressablesConfigs, Msg::addressablesConfigsLoaded()},
        {Step::LoadWebGlGameConfig, Msg::webGLGameConfigLoaded()},
        {Step::RunFunnel, Msg::funnelSuccessCompleted()},
        {Step::AwaitCloudSquidexRootDirectoryHandling, Msg::cloudSquidexRootDirectoryHandlingSuccess()},
    }};
}

// The answer to TryToSendFirstAppStart is replaced; that to RunFunnel and the rest of the first
// run's stay available.
Script Script::LaterRun() {
    return FirstRun()
        .With(Step::TryToSendFirstAppStart, Msg::firstAppStartSendingNotRequired())
        .With(Step::ReadOnboardingCompletedFlag, Msg::onboardingCompletedFlagWasRead(true))
        .With(Step::CheckVentrelCache, Msg::ventrelCacheChecked(true))
        .With(Step::GetCurrentVentrel, Msg::miroskVentrelReceived(ParentAccount()))
        .With(Step::FetchServerUser, Msg::serverUserFetchSuccess(ParentUser()));
}

AMCurrentVentrel Script::ParentAccount() {
    return {.Exists = true, .Uid = 42};
}

// Takes its id from ParentAccount, so that the fetched user matches the signed-in account.
User Script::ParentUser() {
    User user;
    user.Auth.Puid = ParentAccount().Uid;
    return user;
}

// Changes a copy, so calls can be chained. A plain insert would keep the old answer.
Script Script::With(Cmd::Case command, Msg answer) const {
    Script changed = *this;
    changed.answers.insert_or_assign(command, std::move(answer));
    return changed;
}

}
