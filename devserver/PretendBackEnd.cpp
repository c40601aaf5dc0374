/*
 * Keeps users and their game progress, and answers requests about them in JSON. ServeOn leads the
 * paths to Receive, which holds one lock for the whole request, so requests are handled one after
 * another. Version checks are answered without a token; for the rest the token names the sender,
 * and fixed texts, AboutProgress or AboutUser supply the answer. If KeepIn has set a folder,
 * Stored writes the sender's account to its file before a request to those two that is not a GET
 * is answered.
 */
#include "devserver/PretendBackEnd.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace devserver {

namespace {

using Members = Json::Members;

Answer Ok(std::string json) {
    return {.body = std::move(json), .headers = {{"Content-Type", "application/json"}}};
}

Answer Refusal(int status, const char* why) {
    Answer answer = Ok(Json(Members{{"error", why}}).Compact());
    answer.status = status;
    return answer;
}

// "POST /v1/promos/*/view": a star is one segment. Answers what the last star stood for.
std::optional<std::string> Match(const Request& request, std::string_view route) {
    const auto wanted = Split(route, "/");
    // The method and its blank form the first segment, "POST ", and are compared like the others.
    const auto given = Split(request.method + " " + request.url.path, "/");
    if (wanted.size() != given.size()) return std::nullopt;
    // Stays empty for a route without a star. That is a match too, so callers test the optional
    // and not the text.
    std::string id;
    for (std::size_t at = 0; at < wanted.size(); ++at) {
        if (wanted[at] == "*") id = PercentDecode(given[at]);
        else if (wanted[at] != given[at]) return std::nullopt;
    }
    return id;
}

std::optional<std::int64_t> Sender(const Request& request) {
    const auto words = SplitNonEmpty(request.headers.Find("Authorization").value_or(""), " ");
    if (words.size() != 2) return std::nullopt;
    // Lies between 1000 and 1000999, so a token without a number never gets a puid below 1000.
    // "7_lintaro" is 7.
    const std::int64_t invented = 1000 + std::hash<std::string>()(words[1]) % 1'000'000;
    return ParseInteger(Split(words[1], "_").front()).value_or(invented);
}

// Null unless it is an object.
Json BodyOf(const Request& request) {
    // Text that cannot be parsed and valid JSON of another kind, such as "[]", both end as null,
    // which callers refuse with 400.
    const Json body = Json::Parse(request.body).Or({});
    return body.IsObject() ? body : Json();
}

Json NewUser(std::int64_t puid, Json personal) {
    return Members{{"auth", Members{{"puid", puid}, {"login", Format("user-{0}", puid)}}},
                   {"account", Members{{"registrationCountry", "RU"}}},
                   {"personal", std::move(personal)},
                   {"experiments", Members{{"flags", "{}"}, {"testIds", Json::List{}}}}};
}

Answer InFirstVersion(Json user) {
    // The user is a copy, so the stored one keeps its experiments.
    user.Remove("experiments");
    return Ok(user.Compact());
}

}

void PretendBackEnd::ServeOn(DevServer& server) {
    for (const char* paths :
         {"/v1/users/*", "/v2/users/*", "/v1/apps/*", "/v1/promos/*", "/apps/*", "/v2/subscribe/app", "/v2/unsubscribe/app"})
        server.Handle(paths, [this](const Request& request) { return Receive(request); });
}

void PretendBackEnd::Account::Describe(JsonMembers& members) {
    members("user", user);
    members("progress", progress);
}

void PretendBackEnd::KeepIn(const std::filesystem::path& accountsFolder) {
    const std::lock_guard held(lock);
    folder = accountsFolder;
    std::filesystem::create_directories(folder);
    for (const std::filesystem::path& file : std::filesystem::directory_iterator(folder)) {
        const auto puid = ParseInteger(file.stem().string());
        // Only names such as "7.json" are accounts. An account already in memory is replaced by
        // its file, and others in memory stay.
        if (!puid || file.extension() != ".json") continue;
        if (const auto account = FromJsonText<Account>(ReadFile(file).Or(""))) accounts[*puid] = *account;
    }
}

void PretendBackEnd::SetVersionSupported(const std::string& version, bool supported) {
    const std::lock_guard held(lock);
    if (supported) unsupportedVersions.erase(version);
    else unsupportedVersions.insert(version);
}

void PretendBackEnd::RefuseOlderSaves(bool refuse) {
    const std::lock_guard held(lock);
    refusesOlderSaves = refuse;
}

void PretendBackEnd::SetExperiments(std::string text) {
    const std::lock_guard held(lock);
    experiments = std::move(text);
}

void PretendBackEnd::SetCatalog(std::string text) {
    const std::lock_guard held(lock);
    catalog = std::move(text);
}

Json PretendBackEnd::ProgressOf(std::int64_t puid, const std::string& gameId) const {
    const std::lock_guard held(lock);
    const bool known = accounts.contains(puid) && accounts.at(puid).progress.contains(gameId);
    return known ? accounts.at(puid).progress.at(gameId) : Json();
}

Json PretendBackEnd::UserOf(std::int64_t puid) const {
    const std::lock_guard held(lock);
    return accounts.contains(puid) ? accounts.at(puid).user : Json();
}

Answer PretendBackEnd::Receive(const Request& request) {
    const std::lock_guard held(lock);
    if (const auto version = Match(request, "GET /v1/apps/*/version/*"))
        return Ok(Json(Members{{"available", !unsupportedVersions.contains(*version)}}).Compact());

    const std::optional<std::int64_t> puid = Sender(request);
    if (!puid) return Refusal(401, "no token");
    if (Match(request, "POST /v1/users/me/experiment")) return Ok(experiments);
    if (Match(request, "GET /v1/apps/lintaro/catalog")) return Ok(catalog);
    if (Match(request, "POST /apps/*/daily") || Match(request, "POST /v1/promos/*/view")) return Ok("{}");
    if (Match(request, "POST /v2/subscribe/app") || Match(request, "POST /v2/unsubscribe/app")) return Ok("{}");

    // The route borrows the request's own method and so fits any, which lets AboutProgress answer
    // 405 for those it does not take.
    const auto gameId = Match(request, request.method + " /v1/users/me/game/*/progress");
    // First contact creates an empty account with a null user, so progress can be saved before the
    // user exists, and AboutUser still answers 404.
    const Answer answer = gameId ? AboutProgress(request, accounts[*puid], *gameId) : AboutUser(request, *puid);
    return request.method == "GET" || folder.empty() ? answer : Stored(*puid, answer);
}

Answer PretendBackEnd::Stored(std::int64_t puid, Answer answer) const {
    // The account must exist already, which the lookup by [] in Receive or AboutUser ensures.
    const Result<> written = WriteFile(folder / Format("{0}.json", puid), ToJson(accounts.at(puid)).Indented());
    // If writing fails, the sender gets a 500, but the change remains in memory.
    return written ? answer : Refusal(500, written.Why().c_str());
}

Answer PretendBackEnd::AboutUser(const Request& request, std::int64_t puid) {
    Json& user = accounts[puid].user;
    const Json body = BodyOf(request);
    if (request.method != "GET" && body.IsNull()) return Refusal(400, "the body is no object");
    if (Match(request, "POST /v2/users/me")) {
        // A repeated POST leaves an existing user as it is and ignores the new body.
        if (user.IsNull()) user = NewUser(puid, body);
        return Ok(user.Compact());
    }

    if (user.IsNull()) return Refusal(404, "no such user");
    if (Match(request, "GET /v2/users/me")) return Ok(user.Compact());
    if (Match(request, "GET /v1/users/me")) return InFirstVersion(user);
    if (Match(request, "PUT /v1/users/me")) {
        // Needs a "personal" member, which NewUser gives to each user it makes. Accounts read from
        // files must have one as well.
        user.Find("personal")->Merge(body);
        return InFirstVersion(user);
    }
    if (Match(request, "POST /v1/users/me/apps")) {
        user.Set("app", body);
        return Ok(body.Compact());
    }
    return Refusal(404, "no such path");
}

// The answer says what is kept.
Answer PretendBackEnd::AboutProgress(const Request& request, Account& account, const std::string& gameId) {
    if (request.method == "POST") {
        const Json body = BodyOf(request);
        if (body.IsNull()) return Refusal(400, "the body is no object");
        // Creates the entry, so it must follow the check of the body: after a refused first save,
        // a leftover null would be answered with 200 instead of 404.
        Json& kept = account.progress[gameId];
        // A date that cannot be read counts as the default DateTime, so of two undated saves the
        // later one to arrive is kept.
        const auto dateOf = [](const Json& save) { return FromJson<DateTime>(save["savedAt"]).Or({}); };
        // With older saves refused, a save from 11:00 leaves one from 12:00 in place and is
        // answered with the latter. Equal dates replace.
        if (!refusesOlderSaves || kept.IsNull() || dateOf(body) >= dateOf(kept)) kept = body;
    } else if (request.method != "GET") {
        return Refusal(405, "progress is read or posted");
    }
    return account.progress.contains(gameId) ? Ok(account.progress[gameId].Compact()) : Refusal(404, "no progress");
}

}
