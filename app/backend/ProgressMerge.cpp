#include "app/backend/ProgressMerge.h"
#include "engine/base/Strings.h"
#include "engine/storage/Json.h"
#include <cstring>
#include <unordered_map>
#include <unordered_set>

using namespace engine;

namespace app {

namespace {

// With each of these, all else in a record begins anew.
constexpr const char* rounds[] = {"iterationsCompleted", "GameCompletions", "gardens"};

// As people sort: "level 9" comes before "level 10".
bool IsHigher(const std::string& one, const std::string& other) {
    return strverscmp(one.c_str(), other.c_str()) > 0;
}

bool IsHigher(const Json& one, const Json& other) {
    if (one.IsNumber() && other.IsNumber()) return one.AsNumber() > other.AsNumber();
    return IsHigher(one.Plain(), other.Plain());
}

std::string NameOf(const Json& thing) {
    for (const char* name : {"Name", "idx", "VideoId"})
        if (const Json* known = thing.FindExact(name)) return known->Plain();
    return thing.AsText();
}

// Otherwise it is one of places, such as the styles of buildings.
bool IsOfThings(const Json& list) {
    std::unordered_set<std::string> names{""};
    return std::ranges::all_of(list.Items(), [&](const Json& item) { return names.insert(NameOf(item)).second; });
}

// What a record or a list is made of, by name or place.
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

Json MergeChanged(const Json* common, const Json& ours, const Json& theirs);

// None stands for a part that is not there.
std::optional<Json> MergePart(const Json* common, const Json* ours, const Json* theirs) {
    const auto same = [](const Json* one, const Json* other) { return one && other ? *one == *other : one == other; };
    const Json* chosen = ours ? ours : theirs;
    if (same(ours, theirs) || same(common, ours)) chosen = theirs;
    else if (same(common, theirs)) chosen = ours;
    else if (ours && theirs) return MergeChanged(common, *ours, *theirs);
    return chosen ? std::optional(*chosen) : std::nullopt;
}

Json::Members MergeParts(const Parts& common, const Parts& ours, const Parts& theirs) {
    const Index before(common), here(ours), there(theirs);
    Json::Members all;
    const auto add = [&](const std::string& name, const Json* one, const Json* other) {
        if (auto part = MergePart(before[name], one, other)) all.emplace_back(name, std::move(*part));
    };
    for (const auto& [name, part] : theirs) add(name, here[name], part);
    for (const auto& [name, part] : ours)
        if (!there[name]) add(name, part, nullptr);
    return all;
}

Json MergeRecords(const Json* common, const Json& ours, const Json& theirs) {
    for (const char* round : rounds) {
        if (ours[round] != theirs[round]) return IsHigher(ours[round], theirs[round]) ? ours : theirs;
        if (common && (*common)[round] != ours[round]) common = nullptr;
    }
    // What is known of one game, building or plant says nothing of another.
    for (const char* subject : {"gameId", "building", "colour"})
        if (ours[subject].IsText() && theirs[subject].IsText() && ours[subject] != theirs[subject]) return theirs;
    Json merged = MergeParts(PartsOf(common), PartsOf(&ours), PartsOf(&theirs));
    // A picture that is finished, and a video that was seen, have the lower state.
    if (!NameOf(ours).empty() && merged.FindExact("State"))
        merged.Set("State", IsHigher(ours["State"], theirs["State"]) ? theirs["State"] : ours["State"]);
    return merged;
}

Json MergeLists(const Json* common, const Json& ours, const Json& theirs) {
    const bool byName = IsOfThings(ours) && IsOfThings(theirs) && (!common || IsOfThings(*common));
    Json::List items;
    for (auto& [name, item] : MergeParts(PartsOf(common, byName), PartsOf(&ours, byName), PartsOf(&theirs, byName)))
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

Json MergeListsAsText(const Json* common, const Json& ours, const Json& theirs) {
    const Json before = common ? RecordOf(*common) : Json();
    const Json merged = MergeRecords(&before, RecordOf(ours), RecordOf(theirs));
    std::string text;
    for (const auto& [name, count] : merged.Entries()) text += name + count.AsText() + ",";
    return text;
}

Json MergeChanged(const Json* common, const Json& ours, const Json& theirs) {
    if (ours.IsObject() && theirs.IsObject()) return MergeRecords(common, ours, theirs);
    if (ours.IsList() && theirs.IsList()) return MergeLists(common, ours, theirs);
    if (IsListAsText(ours) && IsListAsText(theirs)) return MergeListsAsText(common, ours, theirs);
    return IsHigher(ours, theirs) ? ours : theirs;
}

}

std::string MergeProgress(const std::optional<std::string>& common, const std::string& ours, const std::string& theirs) {
    if (theirs.empty()) return ours; // a server that has lost it, which no game means to say
    if (ours == theirs || common == ours || ours.empty()) return theirs; // most often, and web games have long texts
    if (common == theirs) return ours;
    const Result<Json> here = Json::Parse(ours), there = Json::Parse(theirs);
    if (!here || !there) return IsHigher(ours, theirs) ? ours : theirs;
    const Json before = Json::Parse(common.value_or("")).Or({});
    const Json merged = MergeChanged(&before, *here, *there);
    return merged == *there ? theirs : merged.Compact();
}

}
