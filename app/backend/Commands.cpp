/*
 * Builds the paths and bodies that the back end's commands send, and decides for some of them
 * whether a reply counts as an answer. The constructors only keep their arguments; paths and
 * bodies are made from the fields each time they are asked for, so a save merged by TryCollapse
 * sends the merged data. Ids pass through PathSegment before they enter a path. Loading and saving
 * progress share one path, and a save can create the load that looks at the server's copy.
 */
#include "app/backend/Commands.h"

using namespace engine;

namespace app {

namespace {

constexpr JsonRules withoutNulls{.ignoreNulls = true};

std::string ProgressPath(const std::string& gameId) {
    return "v1/users/me/game/" + PathSegment(gameId) + "/progress";
}

}

// Both dots and percent signs matter here: ".." first becomes "%2E%2E", and encoding that turns
// each percent sign into "%25", which gives "%252E%252E". An id that merely contains dots, such as
// "a.b", is encoded once like all others.
std::string PathSegment(std::string_view id) {
    // These two are steps in a path even when their dots are encoded once.
    if (id == "." || id == "..") return PercentEncode(Replace(id, ".", "%2E"));
    return PercentEncode(id);
}

ComUserCreateV2::ComUserCreateV2(PersonalInfoRequest personal) : Personal(std::move(personal)) {}

std::string ComUserCreateV2::GetBody() const {
    return ToJsonText(Personal, withoutNulls);
}

void ComUserCreateV2::Describe(JsonMembers& members) {
    members("_personal", Personal);
}

ComUserUpdate::ComUserUpdate(std::optional<std::string> newName, std::optional<std::string> newGender,
                             std::optional<DateTime> newBirthDate)
    : NewName(std::move(newName)), NewGender(std::move(newGender)), NewBirthDate(newBirthDate) {}

// "{}" would read as a user too, and an edit comes no second time.
bool ComUserUpdate::IsAnswered() const {
    const Result<UserInfoResponse> user = ParseResponse<UserInfoResponse>(HttpResponse ? HttpResponse->body : "");
    return user && (user->Auth || user->Personal);
}

std::string ComUserUpdate::GetBody() const {
    // With only a new name given, the body holds the name alone, because members that are none are
    // left out and not sent as null.
    return ToJsonText(PersonalInfoRequest{.Name = NewName, .BirthDate = NewBirthDate, .Gender = NewGender}, withoutNulls);
}

void ComUserUpdate::Describe(JsonMembers& members) {
    members("_newName", NewName);
    members("_newGender", NewGender);
    members("_newBirthDate", NewBirthDate);
}

ComAppCreate::ComAppCreate(std::optional<std::string> language) : Language(std::move(language)) {}

std::string ComAppCreate::GetBody() const {
    return CreateAppRequest{.Language = Language}.ToJson();
}

void ComAppCreate::Describe(JsonMembers& members) {
    members("_language", Language);
}

ComExperimentGenerate::ComExperimentGenerate(std::string clientVersion, std::string platform)
    : ClientVersion(std::move(clientVersion)), Platform(std::move(platform)) {}

std::string ComExperimentGenerate::GetBody() const {
    return ExperimentRequest{.ClientVersion = ClientVersion, .Platform = Platform}.ToJson();
}

void ComExperimentGenerate::Describe(JsonMembers& members) {
    members("_clientVersion", ClientVersion);
    members("_platform", Platform);
}

ComCheckVersionSupported::ComCheckVersionSupported(std::string appId, std::string version)
    : AppId(std::move(appId)), Version(std::move(version)) {}

std::string ComCheckVersionSupported::GetRequestUri() const {
    return "v1/apps/" + PathSegment(AppId) + "/version/" + PathSegment(Version);
}

ComLoadGameData::ComLoadGameData(std::string gameId, std::int64_t userId) : GameId(std::move(gameId)), UserId(userId) {}

std::string ComLoadGameData::GetRequestUri() const {
    return ProgressPath(GameId);
}

// A server that has none yet may say so in several ways. Only a page of somebody else's is no answer.
bool ComLoadGameData::IsAnswered() const {
    if (!HttpResponse) return false;
    const Result<Json> answer = Json::Parse(HttpResponse->body);
    // The empty body is tested by itself since it is not valid JSON. The general test comes last
    // and decides only about bodies that are neither empty nor carry a null progress.
    return HttpResponse->body.empty() || (answer && (*answer)["progress"].IsNull()) || WebCommandApi::IsAnswered();
}

ComSaveGameData::ComSaveGameData(std::string gameId, std::optional<std::string> data, std::int64_t userId, DateTime date)
    : GameId(std::move(gameId)), Data(std::move(data)), UserId(userId), Date(date) {}

std::string ComSaveGameData::GetRequestUri() const {
    return ProgressPath(GameId);
}

std::string ComSaveGameData::GetBody() const {
    return GameProgressRequest{.Progress = Data, .SavedAt = Date}.ToJson();
}

// One that names another copy has not taken this one: somebody else was faster.
bool ComSaveGameData::IsAnswered() const {
    const Result<GameProgressResponse> kept = ParseResponse<GameProgressResponse>(HttpResponse ? HttpResponse->body : "");
    // With "A" as Data, a reply with "A" or without progress passes and one with "B" does not.
    // When Data is none, only a reply without progress passes, as none never equals a text.
    return kept && (!kept->Progress || kept->Progress == Data);
}

SharedCommand ComSaveGameData::Look() const {
    const auto look = std::make_shared<ComLoadGameData>(GameId, UserId);
    look->ServerOnly = true;
    return look;
}

void ComSaveGameData::Describe(JsonMembers& members) {
    members("_gameId", GameId);
    members("_userId", UserId);
    members("_data", Data);
    members("_date", Date);
    members("_isOnDevice", IsOnDevice).IgnoreNull();
}

std::string ComSaveGameData::CollapseKey() const {
    // The path says "me" for whoever is signed in, so the user id has to be part of the key.
    // Without it, two users' saves of the same game would be merged into one.
    return ToText(UserId) + GetRequestUri();
}

// Merges a later save into this one. True means that the later one is covered, even when it was
// older and its data was passed over.
bool ComSaveGameData::TryCollapse(const ICollapsible& later) {
    const auto* save = dynamic_cast<const ComSaveGameData*>(&later);
    if (!save || save->CollapseKey() != CollapseKey() || save->IsOnDevice != IsOnDevice) return false;
    // The mark survives only if both saves carry it, so merging with a fresh save allows another
    // look.
    IsSecondLook &= save->IsSecondLook;
    // Saves are dated in whole seconds, so of two equal dates the later in the queue is the newer.
    if (save->Date >= Date) {
        // Data and date move together, because GetBody sends the date as the time of exactly this
        // data.
        Data = save->Data;
        Date = save->Date;
    }
    return true;
}

ComSendDailyEvent::ComSendDailyEvent(std::string appId, std::string data) : AppId(std::move(appId)), Data(std::move(data)) {}

std::string ComSendDailyEvent::GetRequestUri() const {
    return "apps/" + PathSegment(AppId) + "/daily";
}

void ComSendDailyEvent::Describe(JsonMembers& members) {
    members("_data", Data);
    members("_appId", AppId);
}

ComSendPromoInteraction::ComSendPromoInteraction(std::string promoId) : PromoId(std::move(promoId)) {}

std::string ComSendPromoInteraction::GetRequestUri() const {
    return "v1/promos/" + PathSegment(PromoId) + "/view";
}

void ComSendPromoInteraction::Describe(JsonMembers& members) {
    members("_promoId", PromoId);
}

}
