#include "games/painting/Config.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/network/Http.h"
#include "engine/network/Url.h"
#include "engine/scene/Scope.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;
namespace Logger = common::Logger;

namespace painting {

static constexpr int retries = 2;
static constexpr double secondsPerAttempt = 5;
static constexpr float usualThreshold = 0.8f;

static Task<std::optional<Config>> Attempt(Owner&, std::string url) {
    HttpResponse response{.failure = HttpFailure::InvalidRequest, .why = "no web address"};
    if (const Result<Url> address = Url::Parse(url); address && address->IsWeb()) {
        const HttpRequest request{.url = url, .timeout = secondsPerAttempt};
        response = co_await SendHttpAsync(request);
    }
    if (!response.Succeeded()) {
        Logger::Error("TextDownloader can't download text from " + url + ". Error: " + response.Error());
        co_return std::nullopt;
    }
    if (const Result<Config> config = FromJsonText<Config>(response.body)) co_return *config;
    Logger::Error("Config.Download: Config downloaded, but can't deserialize from " + url + ". Text=" + response.body);
    co_return std::nullopt;
}

Task<Config> Config::Download(Owner& owner, std::string url) {
    for (int left = retries; left >= 0; --left) {
        if (const std::optional<Config> config = co_await Attempt(owner, url)) co_return *config;
        if (left > 0)
            Logger::Error(
                Format("Config downloading failed! IsLocal=False, url={0}. Try again... Attempts remain: {1}", url, left));
    }
    Logger::Error("Can't load config from " + url + ", force loading local config...");
    co_return Packaged(owner);
}

Config Config::Packaged(Owner& owner) {
    return FromJsonText<Config>(owner.GetScope().resources.Text("LocalConfig").value_or("")).Or({});
}

void Config::AgeCompletenessPair::Describe(JsonMembers& members) {
    members("Age", Age);
    members("Completeness", Completeness);
}

void Config::Describe(JsonMembers& members) {
    members("CompletenessByAge", CompletenessByAge).Required();
}

float Config::ValidationThresholdFull(const std::string& childAge) const {
    for (const AgeCompletenessPair& pair : CompletenessByAge) {
        if (childAge.empty() || !EqualsIgnoringCase(pair.Age, childAge)) continue;
        if (pair.Completeness >= 0) return std::min(pair.Completeness, 1.f); // more could never be reached
        Logger::Error(
            Format("Remote settings can't get ValidationThresholdFull for age={0}. default={1}", childAge, usualThreshold));
        break;
    }
    return usualThreshold;
}

}
