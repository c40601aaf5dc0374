// Records that describe their members once, and are read from JSON and written to it by that description.
//
//     struct Level : Named {
//         std::optional<std::string> title;
//         std::vector<Stage> stages;
//         Mood mood{};
//         int lives = 0;
//         void Describe(engine::JsonMembers& members) {
//             Named::Describe(members);
//             members("title", title);
//             members("stages", stages).Required();
//             members("mood", mood).ByName();
//             members("lives", lives).Default(3);
//         }
//     };
//     engine::Result<Level> level = engine::FromJsonText<Level>(text);
//
// A member is a bool, number, text, enumeration, DateTime, Json or record; an optional, shared pointer, vector or set of one;
// a map to one (from texts, integers or enumerations; a vector of pairs keeps the order); or a type beside which stand
// `Result<> ReadJsonValue(const Json&, T&)` and `Json WriteJsonValue(const T&)`.
// Names match exactly, then without case. Unknown members are ignored, absent ones keep their value, and one that does not
// fit fails the whole read. Null empties what can be absent or empty, and leaves a plain nested record as it is.
#pragma once
#include "engine/base/Names.h"
#include "engine/storage/Json.h"
#include <functional>
#include <limits>
#include <memory>

// An enumeration that is written as texts of its own, listed like its members: JSON_ENUM_TEXTS(Kind, "web-game = 1, video").
#define JSON_ENUM_TEXTS(Name, texts)                                                                                             \
    [[maybe_unused]] inline const engine::EnumNames& JsonTextsOf(Name) {                                                         \
        static const engine::EnumNames names(texts);                                                                             \
        return names;                                                                                                            \
    }                                                                                                                            \
    static_assert(true)

namespace engine {

class DateTime;

// How one whole read or write goes.
struct JsonRules {
    bool ignoreNulls = false;      // a null member is not written, and changes nothing when read
    bool omitDefaults = false;     // a member at its declared default (else 0, false or null) is not written
    bool populateDefaults = false; // an absent member gets its declared default
    bool refuseUnknown = false;    // a member that the record lacks fails the read
    bool enumsByName = false;
};

// Reads into a value that exists; after a failure it is partly filled.
template <class T> Result<> ReadInto(const Json& json, T& value, const JsonRules& rules = {});
template <class T> Json ToJson(const T& value, const JsonRules& rules = {});

// The table that a record's Describe fills.
class JsonMembers {
public:
    struct Entry {
        std::string name;
        void* address = nullptr; // none: `fixed` is written and nothing is read
        Result<> (*read)(const Json&, void*, const JsonRules&) = nullptr;
        Json (*write)(const void*, const JsonRules&) = nullptr;
        std::function<Result<>(const Json&)> convertedRead;
        std::function<Json()> convertedWrite;
        Json fixed;
        std::optional<Json> declaredDefault;
        bool canBeAbsent = false, byName = false, required = false, populated = false, ignoreNull = false, omitDefault = false;
    };

    // What can be said about a member, in the statement that names it.
    template <class T> struct Options {
        Entry& entry;

        // Enumerations in this member are written as names; numbers and names are always both read.
        Options ByName() { return With(entry.byName); }
        // Must be there and not null.
        Options Required() { return With(entry.required); }
        Options IgnoreNull() { return With(entry.ignoreNull); }
        Options OmitDefault() { return With(entry.omitDefault); }
        // Counts only under rules that populate or omit defaults.
        Options Default(const T& value) {
            entry.declaredDefault = ToJson(value);
            return *this;
        }
        // A default that the absent member gets under all rules.
        Options Populate(const T& value) { return Default(value).With(entry.populated); }

        Options With(bool& option) {
            option = true;
            return *this;
        }
    };

    template <class T> Options<T> operator()(std::string_view name, T& value) {
        Entry& entry = Add(name, &value);
        entry.read = [](const Json& json, void* at, const JsonRules& rules) {
            return ReadInto(json, *static_cast<T*>(at), rules);
        };
        entry.write = [](const void* at, const JsonRules& rules) { return ToJson(*static_cast<const T*>(at), rules); };
        entry.canBeAbsent = std::is_same_v<T, Json> || requires { value.reset(); };
        return {entry};
    }

    // A member in a form of its own, such as a list packed into a text: `Result<T> read(const Json&)`, `Json write(const T&)`.
    template <class T, class Read, class Write> Options<T> operator()(std::string_view name, T& value, Read read, Write write) {
        Entry& entry = Add(name, &value);
        entry.convertedWrite = [&value, write]() -> Json { return write(value); };
        entry.convertedRead = [&value, read](const Json& json) -> Result<> {
            auto converted = read(json);
            if (!converted) return Failure{converted.Why()};
            value = std::move(*converted);
            return {};
        };
        return {entry};
    }

    // A derived value: written, never read.
    void Written(std::string_view name, Json value);

    JsonMembers();
    ~JsonMembers();
    Result<> Read(const Json& object, const JsonRules& rules) const;
    Json Write(const JsonRules& rules) const;

private:
    Entry& Add(std::string_view name, void* address);
    const Entry* Find(std::string_view name) const;

    std::vector<Entry> entries;
};

template <class T>
concept JsonRecord = requires(T& record, JsonMembers& members) { record.Describe(members); };

// What JsonFamily does without knowing its base.
class JsonSubtypes {
public:
    struct Subtype {
        std::optional<std::string> name; // none: for whatever the others don't take
        std::optional<int> number;
        const std::type_info* type;
        std::shared_ptr<void> (*make)();
    };

    explicit JsonSubtypes(std::string_view discriminator) : discriminator(discriminator) {}
    Result<const Subtype*> Choose(const Json& object) const;
    // Fails if the object names another subtype.
    Result<> Check(const Json& object, const std::type_info& type) const;
    // With the discriminator in front, unless the record has written it.
    Json Marked(const Json& object, const std::type_info& type) const;

protected:
    std::string discriminator;
    std::vector<Subtype> subtypes;
};

// Records told apart by one member. The base has a virtual Describe, is held by shared pointer, and lists its subtypes:
//     static JsonFamily<Shape> Family() { return JsonFamily<Shape>("Type").Add<Circle>(ShapeType::Circle).Add<Box>("box"); }
template <class Base> class JsonFamily : public JsonSubtypes {
public:
    using Root = Base;
    using JsonSubtypes::JsonSubtypes;

    template <class T> JsonFamily& Add(std::string_view name) { return With<T>(std::string(name), {}); }
    template <class T, NamedEnum Kind> JsonFamily& Add(Kind kind) { return With<T>(NameOf(kind), int(kind)); }
    // Without this, a missing or unknown discriminator fails the read.
    template <class T> JsonFamily& Otherwise() { return With<T>({}, {}); }

private:
    template <class T> JsonFamily& With(std::optional<std::string> name, std::optional<int> number) {
        const auto make = []() -> std::shared_ptr<void> { return std::shared_ptr<Base>(std::make_shared<T>()); };
        subtypes.push_back({std::move(name), number, &typeid(T), make});
        return *this;
    }
};

// Numbers and flags are also read from texts, and texts from numbers and flags.
Result<> ReadJsonValue(const Json& json, bool& flag);
Result<> ReadJsonValue(const Json& json, float& number);
Result<> ReadJsonValue(const Json& json, double& number);
Result<> ReadJsonValue(const Json& json, std::string& text);
Result<> ReadJsonValue(const Json& json, Json& raw);
Result<> ReadJsonValue(const Json& json, DateTime& time);
Json WriteJsonValue(const DateTime& time);

namespace json_detail {

template <class T>
concept Map = requires { typename T::value_type::second_type; };
template <class T>
concept Collection = requires(T& all) { all.insert(all.end(), *all.begin()); } && !std::is_same_v<T, std::string>;
template <class T>
concept Optional = std::is_same_v<T, std::optional<typename T::value_type>>;
template <class T>
concept Shared = std::is_same_v<T, std::shared_ptr<typename T::element_type>>;
template <class T>
concept InFamily = requires { typename decltype(T::Family())::Root; };
template <class T>
concept WithTexts = requires(T value) { JsonTextsOf(value); };

Failure Expected(std::string_view what);
Failure Inside(std::string_view name, const std::string& why);
Failure Inside(std::size_t index, const std::string& why);
Result<std::int64_t> Integer(const Json& json, std::int64_t least, std::uint64_t most);
Result<std::int64_t> Enumerator(const Json& json, const EnumNames* names);

template <class T> const EnumNames* NamesFor(T value) {
    if constexpr (WithTexts<T>) return &JsonTextsOf(value);
    else if constexpr (NamedEnum<T>) return &NamesOf(value);
    else return nullptr;
}

template <class T> Result<> Assign(const Result<std::int64_t>& number, T& value) {
    if (!number) return Failure{number.Why()};
    value = T(*number);
    return {};
}

template <class T> Result<> ReadRecord(const Json& json, T& record, const JsonRules& rules) {
    if (json.IsNull()) return {};
    if constexpr (InFamily<T>) {
        if (Result<> checked = T::Family().Check(json, typeid(record)); !checked) return checked;
    }
    JsonMembers members;
    record.Describe(members);
    return members.Read(json, rules);
}

template <class T> Json WriteRecord(const T& record, const JsonRules& rules) {
    JsonMembers members;
    const_cast<T&>(record).Describe(members); // describing changes nothing
    if constexpr (InFamily<T>) return T::Family().Marked(members.Write(rules), typeid(record));
    else return members.Write(rules);
}

template <class T> Result<> ReadShared(const Json& json, std::shared_ptr<T>& pointer, const JsonRules& rules) {
    using Record = std::remove_const_t<T>;
    std::shared_ptr<Record> made;
    if constexpr (InFamily<Record>) {
        const auto family = Record::Family();
        const auto subtype = family.Choose(json);
        if (!subtype) return Failure{subtype.Why()};
        made = std::dynamic_pointer_cast<Record>(std::static_pointer_cast<typename decltype(family)::Root>((*subtype)->make()));
        if (!made) return Expected(NameOf(typeid(T)));
    } else {
        made = std::make_shared<Record>();
    }
    pointer = made;
    return ReadInto(json, *made, rules);
}

template <class T> Result<> ReadMap(const Json& json, T& map, const JsonRules& rules) {
    if (!json.IsObject() && !json.IsNull()) return Expected("an object");
    map.clear();
    for (const auto& [name, member] : json.Entries()) {
        std::remove_const_t<typename T::value_type::first_type> key{};
        typename T::value_type::second_type value{};
        Result<> read = ReadInto(name, key, rules);
        if (read) read = ReadInto(member, value, rules);
        if (!read) return Inside(name, read.Why());
        map.insert(map.end(), {std::move(key), std::move(value)});
    }
    return {};
}

template <class T> Result<> ReadSequence(const Json& json, T& all, const JsonRules& rules) {
    if (!json.IsList() && !json.IsNull()) return Expected("a list");
    all.clear();
    for (const Json& item : json.Items()) {
        typename T::value_type value{};
        if (const Result<> read = ReadInto(item, value, rules); !read) return Inside(&item - json.Items().data(), read.Why());
        all.insert(all.end(), std::move(value));
    }
    return {};
}

}

template <class T> Result<> ReadInto(const Json& json, T& value, const JsonRules& rules) {
    using namespace json_detail;
    if constexpr (requires { ReadJsonValue(json, value); }) return ReadJsonValue(json, value);
    else if constexpr (std::is_enum_v<T>) return Assign(Enumerator(json, NamesFor(value)), value);
    else if constexpr (std::is_integral_v<T>)
        return Assign(Integer(json, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()), value);
    else if constexpr (JsonRecord<T>) return ReadRecord(json, value, rules);
    else if constexpr (Optional<T> || Shared<T>) {
        value.reset();
        if (json.IsNull()) return {};
        if constexpr (Shared<T>) return ReadShared(json, value, rules);
        else return ReadInto(json, value.emplace(typename T::value_type{}), rules);
    } else if constexpr (Map<T>) return ReadMap(json, value, rules);
    else if constexpr (Collection<T>) return ReadSequence(json, value, rules);
    else static_assert(!sizeof(T), "this type needs a Describe(JsonMembers&), or ReadJsonValue and WriteJsonValue");
}

template <class T> Json ToJson(const T& value, const JsonRules& rules) {
    using namespace json_detail;
    if constexpr (requires { WriteJsonValue(value); }) return WriteJsonValue(value);
    else if constexpr (std::is_enum_v<T>) {
        const EnumNames* names = rules.enumsByName || WithTexts<T> ? NamesFor(value) : nullptr;
        return names ? Json(names->Name(int(value))) : Json(std::int64_t(value));
    } else if constexpr (JsonRecord<T>) return WriteRecord(value, rules);
    else if constexpr (Optional<T> || Shared<T>) return value ? ToJson(*value, rules) : Json();
    else if constexpr (Map<T>) {
        Json::Members members;
        for (const auto& [key, member] : value)
            members.emplace_back(ToJson(key, {.enumsByName = true}).Plain(), ToJson(member, rules));
        return members;
    } else if constexpr (Collection<T>) {
        Json::List items;
        for (const typename T::value_type& item : value) items.push_back(ToJson(item, rules));
        return items;
    } else return Json(value);
}

// A failure tells the place: "stages[2].title: expected a text".
template <class T> Result<T> FromJson(const Json& json, const JsonRules& rules = {}) {
    if (JsonRecord<T> && json.IsNull()) return json_detail::Expected("an object");
    T value{};
    if (const Result<> read = ReadInto(json, value, rules); !read) return Failure{read.Why()};
    return Result<T>(std::move(value));
}

template <class T> Result<T> FromJsonText(std::string_view text, const JsonRules& rules = {}) {
    const Result<Json> json = Json::Parse(text);
    if (!json) return Failure{json.Why()};
    return FromJson<T>(*json, rules);
}

template <class T> std::string ToJsonText(const T& value, const JsonRules& rules = {}) {
    return ToJson(value, rules).Compact();
}

}
