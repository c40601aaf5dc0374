/*
 * Turns JSON values into typed fields, and logs those that do not fit together with the place
 * where they stand. A component or record lists its fields in a SettingList, whose Read looks up
 * each member of the JSON object by name and calls the reader for its type. That reader may go
 * deeper through Items and Members, and the same Reading travels along, so a complaint from any
 * depth can name its file, object and setting. After a complaint the readers of plain values leave
 * the field as it was, and loading goes on.
 */
#include "engine/scene/Settings.h"
#include "engine/base/Guarded.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scope.h"
#include "engine/storage/Json.h"
#include <map>

namespace engine {

// Leaves out what is not known: a record from a file of its own has no object and no component, so
// its line holds just the file and the complaint.
static void Report(const Reading& reading, const std::string& what) {
    std::string line = reading.file + ": ";
    if (reading.object) line += reading.object->Path() + ": ";
    if (!reading.component.empty()) line += reading.component + ": ";
    Log(LogLevel::Fault, line + what);
}

void Node::Complain(const std::string& what) const {
    Report(reading, setting.empty() ? what : "'" + setting + "': " + what);
}

void Node::Expected(const std::string& what) const {
    Report(reading, (setting.empty() ? "" : "'" + setting + "' ") + "must be " + what + ", not " + value.Compact());
}

bool Node::IsNull() const {
    return value.IsNull();
}

std::vector<Node> Node::Items() const {
    if (!value.IsList()) Expected("a list");
    std::vector<Node> items;
    // The size before the push is the index of the item, so the third item of 'points' is called
    // 'points[2]'.
    for (const Json& item : value.Items()) items.push_back({item, reading, setting + "[" + std::to_string(items.size()) + "]"});
    return items;
}

std::vector<std::pair<std::string, Node>> Node::Members() const {
    if (!value.IsObject()) Expected("{ … }");
    std::vector<std::pair<std::string, Node>> members;
    for (const auto& [name, member] : value.Entries())
        members.emplace_back(name, Node{member, reading, setting.empty() ? name : setting + "." + name});
    return members;
}

SettingList& SettingList::Operation(const char* name, std::function<void()> call) {
    return Operation(name, [call = std::move(call)](const Json&) { call(); });
}

// The map keeps a view of the name and no copy, so the text must outlive the list, as a literal
// does. A second operation of the same name replaces the first.
SettingList& SettingList::Operation(const char* name, std::function<void(const Json&)> call) {
    operations[name] = std::move(call);
    return *this;
}

bool SettingList::HasOperation(std::string_view name) const {
    return operations.contains(name);
}

// The answer tells only whether the name is known, not whether the call went well.
bool SettingList::Call(std::string_view name, const Json& argument) const {
    if (!HasOperation(name)) return false;
    Guarded(name, [&] { operations.at(name)(argument); });
    return true;
}

const SettingList::Entry* SettingList::Find(std::string_view name) const {
    const auto at = std::ranges::find_if(entries, [&](const Entry& one) { return name == one.name; });
    return at == entries.end() ? nullptr : &*at;
}

// Goes by the file and not by the list: a setting that the file leaves out keeps its value, and an
// unknown name is logged without stopping the rest.
void SettingList::Read(const Node& from) const {
    for (const auto& [name, member] : from.Members()) {
        if (const Entry* entry = Find(name)) entry->type->read(entry->field, member);
        else Report(from.reading, "no setting '" + member.setting + "'");
    }
}

// Pairs the entries by position, without comparing names or types. Both lists must therefore come
// from the same Settings method, naming the same fields in the same order.
void SettingList::Copy(const SettingList& from, const Copying& copying) const {
    for (std::size_t i = 0; i < entries.size(); ++i) entries[i].type->copy(entries[i].field, from.entries[i].field, copying);
}

void Read(bool& field, const Node& from) {
    if (from.value.IsBool()) field = from.value.AsBool();
    else from.Expected("true or false");
}

void Read(int& field, const Node& from) {
    // The range is checked before the cast, so an integer too large for an int is reported and not
    // cut down to some other number.
    if (from.value.IsInteger() && std::in_range<int>(from.value.AsInteger())) field = int(from.value.AsInteger());
    else from.Expected("a whole number");
}

void Read(double& field, const Node& from) {
    if (from.value.IsNumber()) field = from.value.AsNumber();
    else from.Expected("a number");
}

void Read(float& field, const Node& from) {
    // Starts from the present value, so that a failed read writes the same number back.
    double number = field;
    Read(number, from);
    field = float(number);
}

void Read(std::string& field, const Node& from) {
    if (from.value.IsText()) field = from.value.AsText();
    else from.Expected("a text");
}

void Read(Json& field, const Node& from) {
    field = from.value;
}

// Empty unless it is a list of nothing but numbers.
static std::vector<float> Numbers(const Json& list) {
    std::vector<float> numbers;
    for (const Json& item : list.Items()) {
        if (!item.IsNumber()) return {};
        numbers.push_back(float(item.AsNumber()));
    }
    return numbers;
}

void Read(Vector& field, const Node& from) {
    // A list with anything but numbers in it, such as [1, "a"], comes back empty and so fails the
    // check of the size below.
    const auto numbers = Numbers(from.value);
    if (from.value.IsNumber()) field = Vector::Both(float(from.value.AsNumber()));
    else if (numbers.size() == 2) field = {numbers[0], numbers[1]};
    else from.Expected("[x, y]");
}

void Read(Box& field, const Node& from) {
    const auto numbers = Numbers(from.value);
    if (numbers.size() == 4) field = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
    else from.Expected("[left, bottom, right, top]");
}

// As in HTML: #RGB, #RGBA, #RRGGBB, #RRGGBBAA, or a common name.
std::optional<Color> ParseColor(std::string_view text) {
    static const std::map<std::string, unsigned> names{
        {"aqua", 0x00FFFF},    {"black", 0x000000},  {"blue", 0x0000FF},  {"brown", 0xA52A2A},  {"cyan", 0x00FFFF},
        {"fuchsia", 0xFF00FF}, {"gray", 0x808080},   {"green", 0x008000}, {"grey", 0x808080},   {"lime", 0x00FF00},
        {"magenta", 0xFF00FF}, {"maroon", 0x800000}, {"navy", 0x000080},  {"olive", 0x808000},  {"orange", 0xFFA500},
        {"pink", 0xFFC0CB},    {"purple", 0x800080}, {"red", 0xFF0000},   {"silver", 0xC0C0C0}, {"teal", 0x008080},
        {"white", 0xFFFFFF},   {"yellow", 0xFFFF00}};
    if (!text.starts_with('#')) {
        const auto named = names.find(ToLower(text));
        return named != names.end() ? std::optional(Color::Hex(named->second)) : std::nullopt;
    }
    std::string digits;
    // Up to four digits are the short form, and each is doubled: #f80 becomes ff8800, and with the
    // full alpha added below, ff8800ff.
    for (const char digit : text.substr(1)) digits.append(text.size() <= 5 ? 2 : 1, digit);
    if (digits.size() == 6) digits += "ff";
    // Checked before std::stoul, which would throw where it finds no digits and would accept a
    // sign or a leading 0x.
    if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) return std::nullopt;
    const auto number = unsigned(std::stoul(digits, nullptr, 16));
    // The lowest byte is alpha and the rest is the colour: ff8800ff splits into ff8800 and 255 /
    // 255 = 1.
    return Color::Hex(number >> 8, float(number & 255) / 255);
}

void Read(Color& field, const Node& from) {
    const auto numbers = Numbers(from.value);
    if (const auto named = ParseColor(from.value.AsText())) field = *named;
    else if (numbers.size() == 3 || numbers.size() == 4)
        field = {numbers[0], numbers[1], numbers[2], numbers.size() == 4 ? numbers[3] : 1};
    else from.Expected("\"#RRGGBB\" or [r, g, b, a]");
}

void Read(Curve& curve, const Node& from) {
    std::vector<std::vector<float>> keys;
    Read(keys, from);
    // All keys are checked before the curve is touched, so a bad list leaves the old curve whole.
    // Two keys may share a time, but none may go back.
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (keys[i].size() < 2 || keys[i].size() > 4 || (i > 0 && keys[i][0] < keys[i - 1][0]))
            return from.Expected("a list of [time, value] in the order of time");
    curve.keys.clear();
    for (const auto& key : keys) curve.keys.push_back({key[0], key[1]});
    curve.Smooth();
    for (std::size_t i = 0; i < keys.size(); ++i) {
        if (keys[i].size() == 2) continue;
        // Written after Smooth, so that slopes from the file have the last word. A third number
        // alone serves both sides: [0, 1, 2] gives 2 and 2, while [0, 1, 2, -3] gives 2 in and -3
        // out.
        curve.keys[i].slopeIn = keys[i][2];
        curve.keys[i].slopeOut = keys[i].back();
    }
}

std::optional<int> ReadName(const Node& from, const EnumNames& names) {
    if (const auto value = names.Value(from.value.AsText())) return value;
    std::string all;
    for (const auto& member : names.members) all += (all.empty() ? "" : ", ") + member.name;
    from.Expected("one of " + all);
    return std::nullopt;
}

// Null is a valid way to say "nothing" and gives an empty path without a complaint. A value that
// is no text also ends up empty, but has been reported by then.
static std::string ReadPath(const Node& from) {
    std::string path;
    if (!from.IsNull()) Read(path, from);
    return path;
}

Object* ReadObject(const Node& from) {
    const std::string path = ReadPath(from);
    if (path.empty()) return nullptr;
    // A Reading from ReadResource has neither top nor object, so there every path that is not
    // empty ends in the complaint below.
    Object* start = path[0] == '/' ? from.reading.top : from.reading.object;
    Object* found = start ? start->At(path).Get() : nullptr;
    if (!found) from.Complain("no object '" + path + "'");
    return found;
}

Object* ReadTemplate(const Node& from) {
    const std::string path = ReadPath(from);
    if (path.empty()) return nullptr;
    // ReadObject reports a miss by itself, so nothing is added to its answer here.
    if (path[0] == '.' || path[0] == '/') return ReadObject(from);
    Object* found = from.reading.scope.LoadTemplate(path).original.Get();
    if (!found) from.Complain("no template '" + path + "'");
    return found;
}

void ComplainOfMissing(const Node& from, const std::type_info& component) {
    from.Complain("no " + NameOf(component) + " on '" + std::string(from.value.AsText()) + "'");
}

bool ReadResource(Scope& scope, std::string_view path, const std::function<void(const Node&)>& read) {
    const auto file = scope.resources.Load<JsonFile>(path);
    if (!file) return false;
    // The Node handed out refers to this Reading and to the file's JSON, so `read` must not keep
    // it beyond the call.
    const Reading reading{scope, file->name};
    read(Node{*file->json, reading, ""});
    return true;
}

}
