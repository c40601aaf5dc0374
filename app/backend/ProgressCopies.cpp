#include "app/backend/ProgressCopies.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app::ProgressCopies {

namespace {

// The islands' levels, and the gifts with the room where they live.
constexpr std::string_view growing[] = {"cindralTileCatalog", "META_GLOBAL", "META_GLOBAL_MAP", "meta-game"};

bool OnlyGrows(const std::string& key) {
    return std::ranges::count(growing, std::string_view(key).substr(key.find('_') + 1)) > 0;
}

int Sign(double difference) {
    return (difference > 0) - (difference < 0);
}

bool IsCount(const Json& value) {
    return value.IsNumber() || value.IsBool();
}

double CountOf(const Json& value) {
    return value.IsBool() ? value.AsBool() : value.AsNumber();
}

// Each number that is higher has one voice, and a trace more. So where the voices are even, the entry that comes first decides,
// such as the number of finished rounds, and in a list the item that leads furthest.
double LeadOf(const Json& one, const Json& other, double trace = 1e-3) {
    if (one.IsNull() || other.IsNull()) return other.IsNull() - one.IsNull();
    if (IsCount(one) && IsCount(other)) {
        const double a = CountOf(one), b = CountOf(other);
        return a == b ? 0 : Sign(a - b) + trace * (a - b) / (std::abs(a) + std::abs(b));
    }
    double lead = 0;
    if (one.IsList() && other.IsList()) { // one voice, however many items it has
        const Json::List &items = one.Items(), &others = other.Items();
        if (items.size() != others.size()) return items.size() < others.size() ? -1 : 1;
        for (std::size_t i = 0; i < items.size(); ++i) lead += LeadOf(items[i], others[i], trace);
        return Sign(lead);
    }
    for (const auto& [name, value] : one.Entries()) {
        const Json* match = other.FindExact(name);
        lead += match ? LeadOf(value, *match, trace /= 100) : 1;
    }
    for (const auto& [name, value] : other.Entries()) lead -= !one.FindExact(name);
    return lead;
}

// "fly_0,fly_4," or "food_0=2,food_1=0,": a list as text, perhaps with counts.
std::string ListsTogether(const std::string& one, const std::string& other) {
    std::vector<std::pair<std::string, std::optional<std::int64_t>>> all;
    for (const std::string& entry : SplitNonEmpty(one + other, ",")) {
        const std::vector<std::string> parts = Split(entry, "=");
        const auto count = parts.size() > 1 ? ParseInteger(parts[1]) : std::nullopt;
        const auto known = std::ranges::find(all, parts[0], &decltype(all)::value_type::first);
        if (known == all.end()) all.emplace_back(parts[0], count);
        else known->second = std::max(known->second, count);
    }
    std::string text;
    for (const auto& [name, count] : all) text += name + (count ? "=" + ToText(*count) : "") + ",";
    return text;
}

Json Together(const Json& one, const Json& other) {
    if (one.IsNull()) return other;
    if (other.IsNull()) return one;
    if (IsCount(one) && IsCount(other)) return CountOf(one) < CountOf(other) ? other : one;
    if (one.IsText() && other.IsText()) {
        const std::string &text = one.AsText(), &match = other.AsText();
        if (ParseInteger(text) && ParseInteger(match)) return *ParseInteger(text) < *ParseInteger(match) ? other : one;
        return text.ends_with(',') && match.ends_with(',') ? Json(ListsTogether(text, match)) : one;
    }
    Json all = one;
    if (one.IsList())
        for (const Json& item : other.Items())
            if (!std::ranges::count(one.Items(), item)) all.Append(item);
    for (const auto& [name, value] : other.Entries()) {
        const Json* known = one.FindExact(name);
        all.Set(name, known ? Together(*known, value) : value);
    }
    return all;
}

// What one device still offers may have been taken on the other.
Json WithoutTakenGift(Json record, const Json& other) {
    const Json gift = record["AvailableGift"];
    const auto has = [&](const Json& of) { return std::ranges::count(of["CollectedGifts"].Items(), gift) > 0; };
    if (!gift.IsNull() && has(other) && !has(record)) record.Set("AvailableGift", {});
    return record;
}

bool IsSame(const std::string& one, const std::string& other) {
    if (one == other) return true;
    const Result<Json> json = Json::Parse(one), match = Json::Parse(other);
    return json && match && *json == *match;
}

std::int64_t Now() {
    return DateTime::UtcNow().UnixSeconds();
}

constexpr char setAside[] = ":set-aside";

bool SetAside(const std::string& key, const std::string& text) {
    return RealmDatabase::SaveWebGlGameData(key + setAside, text, Now());
}

// Both have gone on since they were one.
std::string FurtherOf(const std::string& key, const Copy& ours, const std::string& server) {
    const double lead = Lead(*ours.data, server);
    // Of the server's it is only known that it was saved once more.
    const bool oursStays = lead > 0 || (lead == 0 && ours.continues && ours.savesSince > 1);
    SetAside(key, oursStays ? server : *ours.data);
    return oursStays ? *ours.data : server;
}

}

std::string KeyOf(std::int64_t accountId, const std::string& gameId) {
    return Format("{0}_{1}", accountId, gameId);
}

double Lead(const std::string& one, const std::string& other) {
    const Result<Json> json = Json::Parse(one), match = Json::Parse(other);
    return json && match ? LeadOf(*json, *match) : 0;
}

std::string LaidTogether(const std::string& one, const std::string& other) {
    const Result<Json> json = Json::Parse(one), match = Json::Parse(other);
    if (!json || !json->IsObject()) return other;
    if (!match || !match->IsObject()) return one;
    return Together(WithoutTakenGift(*json, *match), WithoutTakenGift(*match, *json)).Compact();
}

Result<Copy> Read(const std::string& key) {
    const auto save = RealmDatabase::ReadWebGlGameData(key);
    if (!save) return Failure{save.Why()};
    return save->value_or(Copy());
}

std::vector<std::string> Unsent(const std::string& prefix) {
    std::vector<std::string> keys = RealmDatabase::FindUnsentGameData(prefix).Or({});
    std::erase_if(keys, [](const std::string& key) { return key.ends_with(setAside); });
    return keys;
}

bool Keep(const std::string& key, const std::string& progress, const std::optional<std::string>& grownFrom) {
    const Result<Copy> read = Read(key);
    if (!read) return SetAside(key, progress) && false;
    const std::string before = read->data.value_or("");
    Copy copy{progress, Now(), read->continues, read->savesSince + 1, read->sent};
    if (!before.empty() && before != grownFrom && before != progress) {
        if (OnlyGrows(key)) copy.data = LaidTogether(progress, before);
        else if (Lead(progress, before) < 0) return SetAside(key, progress);
        else SetAside(key, before);
    }
    return RealmDatabase::SaveWebGlGameData(key, copy);
}

std::optional<std::string> Meet(const std::string& key, const std::string& server, const std::optional<std::string>& unkept) {
    const Result<Copy> read = Read(key);
    if (!read && !unkept) return std::nullopt; // a later start can read it, or has it mended
    Copy copy = read.Or({});
    if (unkept) copy.data = unkept;
    const std::string ours = copy.data.value_or("");
    const bool oursIsLater = !ours.empty() && (server.empty() || copy.continues == server || copy.sent == server);
    const bool serversIsLater = ours.empty() || copy.continues == ours || IsSame(ours, server);

    std::string kept = server;
    if (oursIsLater) kept = ours;
    else if (!serversIsLater) kept = OnlyGrows(key) ? LaidTogether(ours, server) : FurtherOf(key, copy, server);
    const std::optional<std::string> goesUp = IsSame(kept, server) ? std::nullopt : std::optional(kept);
    copy = {kept, kept == ours ? copy.timeStamp : Now(), server, goesUp ? copy.savesSince : 0, goesUp};
    if (read && copy != *read) RealmDatabase::SaveWebGlGameData(key, copy);
    return goesUp;
}

}
