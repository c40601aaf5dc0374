#include "app/backend/ProgressMerge.h"
#include "engine/base/Strings.h"
#include "engine/storage/Json.h"
#include <cstring>
#include <unordered_map>
#include <unordered_set>

using namespace engine;

namespace app {

namespace {

// What is special about a game's record. Most need no line here: docs/hosting.md tells which do.
struct Special {
    std::string_view gameId;
    const char* round = nullptr;   // counts the rounds; with each of them, all else in the record begins anew
    const char* subject = nullptr; // names the thing that a part of the record is about
    const char* falling = nullptr; // of its two values the lower one stays
};
constexpr Special specials[] = {
    {.gameId = "dots", .falling = "State"}, // 0 is a finished picture, 1 an open one
    {.gameId = "game-map", .round = "iterationsCompleted", .subject = "gameId"},
    {.gameId = "garden", .round = "gardens", .subject = "colour"},
    {.gameId = "tindrels", .round = "GameCompletions"},
    {.gameId = "velmira_map", .subject = "building"},
};

// As people sort: "level 9" comes before "level 10".
bool IsHigher(const std::string& one, const std::string& other) {
    return strverscmp(one.c_str(), other.c_str()) > 0;
}

bool IsHigher(const Json& one, const Json& other) {
    if (one.IsNumber() && other.IsNumber()) return one.AsNumber() > other.AsNumber();
    return IsHigher(one.Plain(), other.Plain());
}

std::string NameOf(const Json& thing) {
    for (const char* name : {"Name", "idx"})
        if (const Json* known = thing.FindExact(name)) return known->Plain();
    return thing.AsText();
}

// Whether each item has a name of its own. Otherwise its place in the list tells which it is, as with the styles of buildings.
bool IsOfThings(const Json& list) {
    std::unordered_set<std::string> names{""};
    return std::ranges::all_of(list.Items(), [&](const Json& item) { return names.insert(NameOf(item)).second; });
}

// The members of a record or the items of a list, by name or place.
using Parts = std::vector<std::pair<std::string, const Json*>>;

Parts PartsOf(const Json* value, bool byName = true) {
    Parts parts;
    if (!value) return parts;
    for (const auto& [name, entry] : value->Entries()) parts.emplace_back(name, &entry);
    for (const Json& item : value->Items()) parts.emplace_back(byName ? NameOf(item) : ToText(parts.size()), &item);
    return parts;
}

// Lists may be long.
class Index {
public:
    explicit Index(const Parts& parts) : known(parts.begin(), parts.end()) {}
    const Json* operator[](const std::string& name) const {
        const auto found = known.find(name);
        return found == known.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<std::string_view, const Json*> known;
};

Json MergeChanged(const Special& game, const Json* common, const Json& ours, const Json& theirs);

// None stands for a part that is not there.
std::optional<Json> MergePart(const Special& game, const Json* common, const Json* ours, const Json* theirs) {
    const auto same = [](const Json* one, const Json* other) { return one && other ? *one == *other : one == other; };
    const Json* chosen = ours ? ours : theirs;
    if (same(ours, theirs) || same(common, ours)) chosen = theirs;
    else if (same(common, theirs)) chosen = ours;
    else if (ours && theirs) return MergeChanged(game, common, *ours, *theirs);
    return chosen ? std::optional(*chosen) : std::nullopt;
}

Json::Members MergeParts(const Special& game, const Parts& common, const Parts& ours, const Parts& theirs) {
    const Index before(common), here(ours), there(theirs);
    Json::Members all;
    const auto add = [&](const std::string& name, const Json* one, const Json* other) {
        if (auto part = MergePart(game, before[name], one, other)) all.emplace_back(name, std::move(*part));
    };
    for (const auto& [name, part] : theirs) add(name, here[name], part);
    for (const auto& [name, part] : ours)
        if (!there[name]) add(name, part, nullptr);
    return all;
}

Json MergeRecords(const Special& game, const Json* common, const Json& ours, const Json& theirs) {
    if (const char* round = game.round) {
        if (ours[round] != theirs[round]) return IsHigher(ours[round], theirs[round]) ? ours : theirs;
        if (common && (*common)[round] != ours[round]) common = nullptr;
    }
    // What is known of one thing says nothing of another.
    if (const char* subject = game.subject)
        if (ours[subject].IsText() && theirs[subject].IsText() && ours[subject] != theirs[subject]) return theirs;
    Json merged = MergeParts(game, PartsOf(common), PartsOf(&ours), PartsOf(&theirs));
    if (const char* falling = game.falling; falling && merged.FindExact(falling))
        merged.Set(falling, IsHigher(ours[falling], theirs[falling]) ? theirs[falling] : ours[falling]);
    return merged;
}

Json MergeLists(const Special& game, const Json* common, const Json& ours, const Json& theirs) {
    const bool byName = IsOfThings(ours) && IsOfThings(theirs) && (!common || IsOfThings(*common));
    Json::List items;
    for (auto& [name, item] : MergeParts(game, PartsOf(common, byName), PartsOf(&ours, byName), PartsOf(&theirs, byName)))
        items.push_back(std::move(item));
    return items;
}

// "fly_0,fly_4," or "food_0=2,food_1=0,".
bool IsListAsText(const Json& value) {
    return value.AsText().ends_with(',');
}

Json RecordOf(const Json& listAsText) {
    Json::Members counts;
    for (const std::string& word : SplitNonEmpty(listAsText.AsText(), ",")) {
        const std::size_t end = std::min(word.find('='), word.size());
        counts.emplace_back(word.substr(0, end), word.substr(end));
    }
    return counts;
}

Json MergeListsAsText(const Special& game, const Json* common, const Json& ours, const Json& theirs) {
    const Json before = common ? RecordOf(*common) : Json();
    const Json merged = MergeRecords(game, &before, RecordOf(ours), RecordOf(theirs));
    std::string text;
    for (const auto& [name, count] : merged.Entries()) text += name + count.AsText() + ",";
    return text;
}

Json MergeChanged(const Special& game, const Json* common, const Json& ours, const Json& theirs) {
    if (ours.IsObject() && theirs.IsObject()) return MergeRecords(game, common, ours, theirs);
    if (ours.IsList() && theirs.IsList()) return MergeLists(game, common, ours, theirs);
    if (IsListAsText(ours) && IsListAsText(theirs)) return MergeListsAsText(game, common, ours, theirs);
    return IsHigher(ours, theirs) ? ours : theirs;
}

}

std::string MergeProgress(std::string_view gameId, const std::optional<std::string>& common, const std::string& ours,
                          const std::string& theirs) {
    if (theirs.empty()) return ours; // a server that has lost it, which no game means to say
    if (ours == theirs || common == ours || ours.empty()) return theirs; // most often, and web games have long texts
    if (common == theirs) return ours;
    const Result<Json> here = Json::Parse(ours), there = Json::Parse(theirs);
    if (!here || !there) return IsHigher(ours, theirs) ? ours : theirs;
    const Json before = Json::Parse(common.value_or("")).Or({});
    const auto* special = std::ranges::find(specials, gameId, &Special::gameId);
    const Json merged = MergeChanged(special == std::end(specials) ? Special() : *special, &before, *here, *there);
    return merged == *there ? theirs : merged.Compact();
}

}
