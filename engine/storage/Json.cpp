/*
 * Implements a JSON value over a variant. Readers of the wrong kind get a shared empty value, so
 * lookups can be chained without checks, while Set and Append first turn the value into the kind
 * they need. FindPath walks down step by step, each step shortening the path. Pointers and
 * references that are handed out point into the value itself and last until the list or object
 * around them changes.
 */
#include "engine/storage/Json.h"
#include "engine/base/Strings.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <ostream>

namespace engine {

namespace {

// The static empty value outlives every call, so a reference to it can be returned like one into
// the variant.
template <class Wanted, class Value> const Wanted& HeldOrEmpty(const Value& value) {
    static const Wanted empty{};
    const Wanted* held = std::get_if<Wanted>(&value);
    return held ? *held : empty;
}

// Goes through the shortest digits that identify the float: 0.1f becomes 0.1, where a plain
// conversion would give 0.10000000149.
double Widened(float number) {
    char digits[32];
    double wide = number;
    std::from_chars(digits, std::to_chars(digits, std::end(digits), number).ptr, wide);
    return wide;
}

// A match is listed before the matches inside it. Items is empty for an object and Entries for a
// list, so at most one of the loops runs.
void Collect(const Json& json, std::string_view name, std::vector<const Json*>& found) {
    for (const Json& item : json.Items()) Collect(item, name, found);
    for (const auto& [key, member] : json.Entries()) {
        if (key == name) found.push_back(&member);
        Collect(member, name, found);
    }
}

// The steps of a path: each takes its piece off the front of the path.
std::string_view TakeName(std::string_view& path) {
    const std::string_view name = path.substr(0, path.find_first_of(".["));
    path.remove_prefix(name.size());
    return name;
}

// For "[2]" mark is 1 and end is 2, so three characters go; for "['c.d']" mark is 2 and end is 5,
// so seven go. A bracket that is not closed finds nothing.
const Json* StepIntoBrackets(const Json& json, std::string_view& path) {
    const bool quoted = path.starts_with("['");
    const std::size_t mark = quoted ? 2 : 1;
    const std::size_t end = path.find(quoted ? "']" : "]", mark);
    if (end == path.npos) return nullptr;
    const std::string_view inside = path.substr(mark, end - mark);
    path.remove_prefix(end + mark);
    if (quoted) return json.FindExact(inside);
    std::size_t index = 0;
    const auto [stop, error] = std::from_chars(inside.begin(), inside.end(), index);
    // The whole inside must be digits: "2x", "-1" and an empty pair of brackets find nothing.
    const bool valid = error == std::errc() && stop == inside.end() && index < json.Items().size();
    return valid ? &json.Items()[index] : nullptr;
}

const Json* Step(const Json& json, std::string_view& path) {
    if (path.starts_with("[")) return StepIntoBrackets(json, path);
    if (path.starts_with("..")) {
        path.remove_prefix(2);
        const auto found = json.FindAll(TakeName(path));
        // Two matches are as good as none, since the path would not say which is meant.
        return found.size() == 1 ? found.front() : nullptr;
    }
    // The dot is optional, because the first name of a path has none.
    if (path.starts_with(".")) path.remove_prefix(1);
    return json.FindExact(TakeName(path));
}

}

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(double number) : value(number) {}
Json::Json(float number) : value(Widened(number)) {}
Json::Json(const char* text) : value(std::string(text)) {}
Json::Json(std::string_view text) : value(std::string(text)) {}
Json::Json(std::string text) : value(std::move(text)) {}
Json::Json(List items) : value(std::move(items)) {}
Json::Json(Members members) : value(std::move(members)) {}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json::~Json() = default;

// By value, so that a value can be given one of its own members.
Json& Json::operator=(Json other) noexcept {
    value = std::move(other.value);
    return *this;
}

bool Json::IsNull() const {
    return std::holds_alternative<std::monostate>(value);
}

bool Json::IsBool() const {
    return std::holds_alternative<bool>(value);
}

bool Json::IsInteger() const {
    return std::holds_alternative<std::int64_t>(value);
}

bool Json::IsNumber() const {
    return IsInteger() || std::holds_alternative<double>(value);
}

bool Json::IsText() const {
    return std::holds_alternative<std::string>(value);
}

bool Json::IsList() const {
    return std::holds_alternative<List>(value);
}

bool Json::IsObject() const {
    return std::holds_alternative<Members>(value);
}

bool Json::AsBool() const {
    return HeldOrEmpty<bool>(value);
}

std::int64_t Json::AsInteger() const {
    if (IsInteger()) return std::get<std::int64_t>(value);
    const double number = AsNumber();
    // 2^63 is the first double above the range of 64 bits, and casting it would be undefined. NaN
    // fails the comparison too and gives 0.
    return std::abs(number) < 0x1p63 ? std::int64_t(number) : 0;
}

double Json::AsNumber() const {
    // Above 2^53 an integer may be rounded here, so exact values need AsInteger.
    return IsInteger() ? double(std::get<std::int64_t>(value)) : HeldOrEmpty<double>(value);
}

const std::string& Json::AsText() const {
    return HeldOrEmpty<std::string>(value);
}

const Json::List& Json::Items() const {
    return HeldOrEmpty<List>(value);
}

const Json::Members& Json::Entries() const {
    return HeldOrEmpty<Members>(value);
}

const Json* Json::FindExact(std::string_view name) const {
    for (const auto& [key, member] : Entries())
        if (key == name) return &member;
    return nullptr;
}

const Json* Json::Find(std::string_view name) const {
    // A full exact pass comes first, so "Name" does not hide a later "name" from a search for
    // "name".
    if (const Json* exact = FindExact(name)) return exact;
    for (const auto& [key, member] : Entries())
        if (EqualsIgnoringCase(key, name)) return &member;
    return nullptr;
}

const Json& Json::operator[](std::string_view name) const {
    static const Json null;
    const Json* member = Find(name);
    return member ? *member : null;
}

const Json* Json::FindPath(std::string_view path) const {
    // The "$" goes only when it stands for the root; a member called "$type" can still be found by
    // its name.
    if (path == "$" || path.starts_with("$.") || path.starts_with("$[")) path.remove_prefix(1);
    // A successful step takes at least one character, so the loop ends. An empty path gives this
    // value itself.
    const Json* at = this;
    while (at && !path.empty()) at = Step(*at, path);
    return at;
}

std::vector<const Json*> Json::FindAll(std::string_view name) const {
    std::vector<const Json*> found;
    Collect(*this, name, found);
    return found;
}

Json* Json::Find(std::string_view name) {
    // as_const picks the const overload; without it this would call itself without end. The cast
    // is sound because this object is not const here.
    return const_cast<Json*>(std::as_const(*this).Find(name));
}

Json* Json::FindExact(std::string_view name) {
    return const_cast<Json*>(std::as_const(*this).FindExact(name));
}

Json* Json::FindPath(std::string_view path) {
    return const_cast<Json*>(std::as_const(*this).FindPath(path));
}

std::vector<Json*> Json::FindAll(std::string_view name) {
    std::vector<Json*> found;
    for (const Json* member : std::as_const(*this).FindAll(name)) found.push_back(const_cast<Json*>(member));
    return found;
}

void Json::Set(std::string_view name, Json member) {
    if (!IsObject()) value = Members();
    // An existing member keeps its place in the order; a new one goes to the end.
    if (Json* existing = FindExact(name)) *existing = std::move(member);
    else std::get<Members>(value).emplace_back(name, std::move(member));
}

bool Json::Remove(std::string_view name) {
    Members* members = std::get_if<Members>(&value);
    if (!members) return false;
    // Takes out the first member of that name; the others keep their order.
    const auto found = std::ranges::find(*members, name, &Members::value_type::first);
    if (found == members->end()) return false;
    members->erase(found);
    return true;
}

void Json::Append(Json item) {
    if (!IsList()) value = List();
    std::get<List>(value).push_back(std::move(item));
}

// Works downwards through members that both sides have: {"a":1,"b":[1]} merged with
// {"a":null,"b":[1,2]} gives {"a":1,"b":[1,2]}. A null under a new name is still added as a
// member.
void Json::Merge(const Json& incoming) {
    if (IsObject() && incoming.IsObject()) {
        for (const auto& [name, member] : incoming.Entries()) {
            if (Json* existing = FindExact(name)) existing->Merge(member);
            else Set(name, member);
        }
    } else if (IsList() && incoming.IsList()) {
        // Items is asked anew for each item, so an item that comes twice is added once, and Append
        // may move the list. Items compare by ==, so 1.0 is not added beside 1.
        for (const Json& item : incoming.Items())
            if (std::ranges::find(Items(), item) == Items().end()) Append(item);
    } else if (!incoming.IsNull()) {
        *this = incoming;
    }
}

std::string Json::Plain() const {
    return IsText() || IsNull() ? AsText() : Compact();
}

bool Json::operator==(const Json& other) const {
    // Only a mixed pair is compared as doubles. Two integers go on to the variant's comparison,
    // which is exact for all 64 bits.
    if (IsNumber() && other.IsNumber() && IsInteger() != other.IsInteger()) return AsNumber() == other.AsNumber();
    if (!IsObject() || !other.IsObject()) return value == other.value;
    // With equal sizes and distinct names, looking from one side is enough.
    return Entries().size() == other.Entries().size() && std::ranges::all_of(Entries(), [&](const auto& entry) {
               const Json* counterpart = other.FindExact(entry.first);
               return counterpart && *counterpart == entry.second;
           });
}

std::ostream& operator<<(std::ostream& stream, const Json& json) {
    return stream << json.Compact();
}

}
