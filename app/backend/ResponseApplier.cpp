#include "app/backend/ResponseApplier.h"
#include "app/backend/Commands.h"
#include "app/backend/sending/HttpStatus.h"
#include "app/config/ConfigService.h"
#include "app/loop/AppUpdater.h"
#include "common/collections/Enumerations.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app {

namespace {

template <class T> std::optional<T> GetResponse(const WebCommandBase<T>& command) {
    return command.ResponseFor("CommandsProxy");
}

// An error text with status 200 reads as a user without anything, who would take the family's place.
template <class Answer> bool NamesUser(const std::optional<Answer>& answer) {
    return answer && answer->Auth;
}

void WarnOfVersion(const std::string& news) {
    DebugTarv::LogWarning(DebugTag::Client, "[ResponseApplyer.ApplyComCheckVersionSupported] client version " + news);
}

}

void ResponseApplier::ApplySuccess(const IWebCommand& command) {
    if (const auto* fetch = command.As<WebCommandBase<UserInfoResponseV2>>()) {
        if (const auto user = GetResponse(*fetch); NamesUser(user)) UpdateUser(User::CreateFrom(user));
    } else if (const auto* update = command.As<ComUserUpdate>()) {
        if (const auto user = GetResponse(*update); NamesUser(user))
            UpdateUser(User::CreateFrom(user, loop.GlobalModel().User.Experiments));
    } else if (const auto* create = command.As<ComAppCreate>()) {
        if (const auto created = GetResponse(*create)) UpdateUser(loop.GlobalModel().User.WithApp(*created));
    } else if (const auto* experiments = command.As<ComExperimentGenerate>()) {
        ApplyExperiments(GetResponse(*experiments).value_or(""));
    } else if (const auto* check = command.As<ComCheckVersionSupported>()) {
        // An unreadable answer is not stored, so a restart for its sake would find the old refusal and ask again, for ever.
        if (const auto answer = GetResponse(*check)) ApplyVersion(answer->Available);
    }
}

// Only a command that carried the token can say that it is refused. The version check may be stopped by a gateway on the way.
void ResponseApplier::ApplyError(const IWebCommand& command) {
    if (command.As<ComUserUpdate>() && command.StatusCode() != HttpStatus::Unauthorized) {
        std::make_shared<ComUserGetV2>()->SendAsync(); // the device has shown the change already
        return ProfileEditRefused.Raise();
    }
    if (command.StatusCode() != HttpStatus::Unauthorized || !command.AuthorizationRequired()) return;
    MainSender::Instance().SetAuthToken({}); // or what waits would go out under it again
    MainSender::Instance().CancelAllCommands();
    loop.msgs.forceDropMiroskTokenAndRestart();
}

void ResponseApplier::UpdateUser(const User& user) const {
    loop.msgs.updateUser(user);
    const auto language = EnumConverter::TryConvertStringToEnum<Language>(user.App.Language.value_or(""));
    if (takesUsersLanguage) loop.msgs.updateLanguage(language.value_or(Language::Rus));
    loop.msgs.setFeatureFlags(FeatureFlagsData::CreateFrom(user.Experiments));
}

void ResponseApplier::ApplyExperiments(const std::string& answer) const {
    config.ApplyAnswer(answer, "SyncFrom ComExperimentGenerate");
    if (config.Config()->Client.GameMap.Active != audience.IsMetaGameOnMap()) loop.msgs.reinitializeMeta();
    audience.BroadcastReinitializeMessage();
}

void ResponseApplier::ApplyVersion(bool supported) const {
    if (supported) {
        // The model says "not supported" before the first check too, so only the state tells that the app was stopped.
        if (!loop.Model().Is<AppModel::VersionNotSupported>()) return;
        WarnOfVersion("becomes supported by server. RestartApp");
        loop.msgs.restart();
    } else if (loop.GlobalModel().IsVersionSupported) {
        // After a restart the model is out of date until this step reports; restarting again could go on for ever.
        if (loop.Model().Is<AppModel::VersionChecking>()) return;
        // The update window opens in the start scene only: start-up finds the stored answer and shows it.
        WarnOfVersion("become not supported by server. RestartApp");
        loop.msgs.restart();
    } else {
        WarnOfVersion("is not supported by server. Can't sync");
        loop.msgs.versionNotSupported();
    }
}

}
