/*
 * Answers a game's questions about its content and its player from the app's current state. The
 * content type follows from the game type and the client configuration, and its name in lower case
 * is the key for GetConfig. Account and age are read from the global user at each call, so a
 * change there shows in the next answer.
 */
#include "app/hosting/minigames/ProgressProviderUser.h"
#include "app/config/ContentTypeHelper.h"
#include "app/config/RemoteConfig.h"
#include "app/messages/Loops.h"
#include "app/statics/StaticContentLoader.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// The key is taken by value, because the coroutine goes on after the caller's temporary string has
// gone.
Task<std::optional<Json>> LoadConfig(StaticContentLoader& loader, std::string key) {
    const Completion<> loaded;
    // The flag for success is ignored: whether there is a configuration shows in the optional that
    // GetConfig returns.
    loader.Load([loaded](bool) { loaded.Complete(); });
    co_await loaded;
    co_return co_await loader.GetConfig(key);
}

}

kit::ContentType ProgressProviderUser::GetContentType() const {
    const Result<ContentType> content = ContentTypeHelper::FromMiniGameType(type, Loops::Config()->Client);
    if (!content) DebugTarv::LogError(DebugTag::Critical, "[ProgressProviderUser.GetContentType] " + content.Why());
    // An unmatched game type is logged, and the caller gets a default content type.
    return content.Or({});
}

Task<std::optional<Json>> ProgressProviderUser::GetConfig() {
    return LoadConfig(*StaticContentLoader::Instance, ToLower(NameOf(GetContentType())));
}

bool ProgressProviderUser::HasAccount() const {
    return Loops::Global().User.Auth.Puid > 0;
}

AgeCategoryV2_0 ProgressProviderUser::ReducedAgeCategory() const {
    return kit::ReduceChildAgeCategory(Loops::Global().User.Personal.AgeCategory());
}

int ProgressProviderUser::ChildAge() const {
    return common::AgeCategoryUtils::GetAge(Loops::Global().User.Personal.AgeCategory());
}

}
