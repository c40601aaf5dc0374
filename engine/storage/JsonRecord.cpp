/*
 * Carries out the reading and writing that a record's Describe sets up. Describe fills a
 * JsonMembers table with names, addresses and functions; Read matches an object's members to that
 * table and then goes through it in order, and Write goes through it to build an object.
 * JsonSubtypes picks, checks and writes the member that tells subtypes apart. Failures travel
 * upwards, and each level puts its own name or index in front.
 */
#include "engine/storage/JsonRecord.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include <algorithm>
#include <cmath>

namespace engine {

using json_detail::Expected;
using json_detail::Inside;

namespace {

using Entry = JsonMembers::Entry;

// A place in front of a reason is told from the reason's own words by having no space in it.
Failure Placed(const std::string& place, const std::string& why) {
    // Three cases: "stages" and "[2].title: expected a text" join directly, "[2]" and "title:
    // expected a text" get a dot, "title" and "expected a text" get a colon. A reason of its own
    // must therefore not start with a bracket or with a word that ends in a colon.
    if (why.starts_with('[')) return {place + why};
    const std::size_t space = why.find(' ');
    const bool hasPlace = space != why.npos && space > 0 && why[space - 1] == ':';
    return {place + (hasPlace ? "." : ": ") + why};
}

std::optional<std::int64_t> WholeNumber(const Json& json) {
    if (json.IsText()) return ParseInteger(json.AsText());
    // 3.0 passes as 3, while 3.5 does not equal its cut value. 1e300 does not either, as AsInteger
    // gives 0 for it.
    if (json.IsNumber() && json.AsNumber() == double(json.AsInteger())) return json.AsInteger();
    return std::nullopt;
}

Result<> ReadMember(const Entry& entry, const Json& json, const JsonRules& rules) {
    if (!entry.address) return {};
    // Comes before the rules about nulls, so a required member fails even where nulls are ignored.
    if (json.IsNull() && entry.required) return Failure{"must not be null"};
    if (json.IsNull() && (rules.ignoreNulls || entry.ignoreNull)) return {};
    return entry.convertedRead ? entry.convertedRead(json) : entry.read(json, entry.address, rules);
}

Result<> FillAbsentMember(const Entry& entry, const JsonRules& rules) {
    // Required wins over a declared default, which does not fill the gap.
    if (entry.required) return Failure{"is missing"};
    if (!entry.declaredDefault || !(entry.populated || rules.populateDefaults)) return {};
    // Read with plain rules, because Default wrote the value with them.
    return entry.convertedRead ? entry.convertedRead(*entry.declaredDefault)
                               : entry.read(*entry.declaredDefault, entry.address, {});
}

Json WrittenMember(const Entry& entry, const JsonRules& rules) {
    if (!entry.address) return entry.fixed;
    return entry.convertedWrite ? entry.convertedWrite() : entry.write(entry.address, rules);
}

bool IsAtDefault(const Entry& entry, const Json& written) {
    if (!entry.address) return false;
    const Json plain = written.IsText() ? WrittenMember(entry, {}) : written; // an enumeration's number, not its name
    if (entry.declaredDefault) return plain == *entry.declaredDefault;
    // An optional that holds 0 or false says more than an empty one, so it does not count as
    // default. Both comparisons are needed, since 0 and false are different kinds and not equal.
    return plain.IsNull() || (!entry.canBeAbsent && (plain == 0 || plain == false));
}

}

JsonMembers::JsonMembers() = default;
JsonMembers::~JsonMembers() = default;

Entry& JsonMembers::Add(std::string_view name, void* address) {
    // The reference lasts until the next Add, which may move the entries. Options must therefore
    // be set in the statement that names the member.
    return entries.emplace_back(Entry{std::string(name), address});
}

void JsonMembers::Written(std::string_view name, Json value) {
    Add(name, nullptr).fixed = std::move(value);
}

const Entry* JsonMembers::Find(std::string_view name) const {
    for (const Entry& entry : entries)
        if (entry.name == name) return &entry;
    for (const Entry& entry : entries)
        if (EqualsIgnoringCase(entry.name, name)) return &entry;
    return nullptr;
}

Result<> JsonMembers::Read(const Json& object, const JsonRules& rules) const {
    if (!object.IsObject()) return Expected("an object");
    // One slot for each entry, so members may come in any order and are still read in the order of
    // Describe.
    std::vector<const Json*> given(entries.size());
    for (const auto& [name, member] : object.Entries()) {
        const Entry* entry = Find(name);
        if (!entry && rules.refuseUnknown) return Inside(name, "is not known");
        if (!entry) continue;
        const Json*& chosen = given[entry - entries.data()];
        // An exact name replaces one that differs in case, whichever comes first: for "title",
        // both orders of "Title" and "title" choose "title". Of several exact ones the last
        // counts, of several inexact ones the first.
        if (!chosen || entry->name == name) chosen = &member;
    }
    for (std::size_t index = 0; index < entries.size(); index++) {
        const Entry& entry = entries[index];
        const Result<> read = given[index] ? ReadMember(entry, *given[index], rules) : FillAbsentMember(entry, rules);
        // Stops at the first failure; the entries before it have already been filled.
        if (!read) return Inside(entry.name, read.Why());
    }
    return {};
}

Json JsonMembers::Write(const JsonRules& rules) const {
    Json::Members members;
    for (const Entry& entry : entries) {
        JsonRules ownRules = rules;
        // Set on a copy, so the choice reaches what is nested in this member but not the members
        // after it.
        ownRules.enumsByName |= entry.byName;
        Json written = WrittenMember(entry, ownRules);
        if (written.IsNull() && (rules.ignoreNulls || entry.ignoreNull)) continue;
        if ((rules.omitDefaults || entry.omitDefault) && IsAtDefault(entry, written)) continue;
        members.emplace_back(entry.name, std::move(written));
    }
    return members;
}

Result<const JsonSubtypes::Subtype*> JsonSubtypes::Choose(const Json& object) const {
    if (!object.IsObject()) return Expected("an object");
    const Json& mark = object[discriminator];
    for (const Subtype& subtype : subtypes) {
        // Names are compared without case, and a number also matches as text: a subtype with
        // number 1 is chosen by 1, 1.0 or "1".
        if (subtype.name && EqualsIgnoringCase(*subtype.name, mark.Plain())) return &subtype;
        if (subtype.number && subtype.number == WholeNumber(mark)) return &subtype;
    }
    // Asked after all the others, so it does not matter where in the list the nameless subtype was
    // added.
    for (const Subtype& subtype : subtypes)
        if (!subtype.name) return &subtype;
    return Inside(discriminator, mark.IsNull() ? "is missing" : "no subtype for " + mark.Compact());
}

Result<> JsonSubtypes::Check(const Json& object, const std::type_info& type) const {
    const Result<const Subtype*> chosen = Choose(object);
    if (!chosen) return Failure{chosen.Why()};
    // The nameless subtype fits a record of any type, as it has no name that could contradict it.
    if ((*chosen)->name && *(*chosen)->type != type) return Expected(NameOf(type));
    return {};
}

Json JsonSubtypes::Marked(const Json& object, const std::type_info& type) const {
    const auto own =
        std::ranges::find_if(subtypes, [&](const Subtype& subtype) { return subtype.name && *subtype.type == type; });
    // Stays unchanged if this type has no name in the family or the record wrote the member
    // itself, in any letter case. Otherwise {"r":2} becomes, for example, {"Type":"Circle","r":2}.
    if (own == subtypes.end() || object.Find(discriminator)) return object;
    Json::Members members = object.Entries();
    members.emplace(members.begin(), discriminator, *own->name);
    return members;
}

Result<> ReadJsonValue(const Json& json, bool& flag) {
    const std::string word = ToLower(Trim(json.AsText()));
    // AsText is empty for other kinds, so null, lists and objects fail here. The text "1" fails
    // too, though the number 1 reads as true.
    if (!json.IsBool() && !json.IsNumber() && word != "true" && word != "false") return Expected("true or false");
    flag = json.AsBool() || json.AsNumber() != 0 || word == "true";
    return {};
}

Result<> ReadJsonValue(const Json& json, double& number) {
    const std::optional<double> read = json.IsNumber() ? json.AsNumber() : ParseNumber(json.AsText());
    if (!read) return Expected("a number");
    number = *read;
    return {};
}

Result<> ReadJsonValue(const Json& json, float& number) {
    double wide = 0;
    // Checked after narrowing: 1e300 is a fine double but infinite as a float.
    if (!ReadJsonValue(json, wide) || !std::isfinite(float(wide))) return Expected("a number");
    number = float(wide);
    return {};
}

Result<> ReadJsonValue(const Json& json, std::string& text) {
    // What remains has a plain form: null gives the empty text, 5 gives "5" and true gives "true".
    if (json.IsList() || json.IsObject()) return Expected("a text");
    text = json.Plain();
    return {};
}

Result<> ReadJsonValue(const Json& json, Json& raw) {
    raw = json;
    return {};
}

Result<> ReadJsonValue(const Json& json, DateTime& time) {
    const std::optional<DateTime> read = DateTime::Parse(json.AsText());
    if (!read) return Expected("a date");
    time = *read;
    return {};
}

Json WriteJsonValue(const DateTime& time) {
    return time.ToIso();
}

Failure json_detail::Expected(std::string_view what) {
    return {"expected " + std::string(what)};
}

Failure json_detail::Inside(std::string_view name, const std::string& why) {
    return Placed(std::string(name), why);
}

Failure json_detail::Inside(std::size_t index, const std::string& why) {
    return Placed(Format("[{0}]", index), why);
}

Result<std::int64_t> json_detail::Integer(const Json& json, std::int64_t least, std::uint64_t most) {
    const std::optional<std::int64_t> number = WholeNumber(json);
    if (!number) return Expected("a whole number");
    // A plain > would turn a negative number into a huge unsigned one, and -1 would be out of
    // range for a signed type.
    if (*number < least || std::cmp_greater(*number, most)) return Failure{"is out of range"};
    return *number;
}

Result<std::int64_t> json_detail::Enumerator(const Json& json, const EnumNames* names) {
    if (names && json.IsText()) {
        if (const std::optional<int> exact = names->Value(json.AsText())) return *exact;
        for (const EnumNames::Member& member : names->members)
            if (EqualsIgnoringCase(member.name, json.AsText())) return member.value;
        // A text such as "2" goes on to be read as a number. Numbers need not belong to a listed
        // member; they just have to fit 32 bits.
        if (!WholeNumber(json)) return Failure{"nothing is named " + json.Compact()};
    }
    return Integer(json, INT32_MIN, INT32_MAX);
}

}
