// A JSON value. Members keep their order, an absent member differs from a null one, whole numbers have 64 bits.
#pragma once
#include "engine/base/Result.h"
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Json {
public:
    using List = std::vector<Json>;
    using Members = std::vector<std::pair<std::string, Json>>;

    // Comments are allowed; absurdly deep nesting is not. A failure tells line and column.
    static Result<Json> Parse(std::string_view text);

    Json();
    Json(std::nullptr_t);
    template <std::same_as<bool> T> Json(T flag) : value(flag) {} // a template, so that no pointer becomes true
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    Json(T number) : value(std::int64_t(number)) {}
    Json(double number);
    Json(float number); // 0.1f is written as 0.1
    Json(const char* text);
    Json(std::string_view text);
    Json(std::string text);
    Json(List items);
    Json(Members members);
    template <class T> Json(const std::optional<T>& maybe) : Json(maybe ? Json(*maybe) : Json()) {}
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(Json other) noexcept;
    ~Json();

    bool IsNull() const;
    bool IsBool() const;
    bool IsInteger() const;
    bool IsNumber() const; // integers too
    bool IsText() const;
    bool IsList() const;
    bool IsObject() const;

    // A value of another kind reads as false, 0 or empty. AsInteger cuts a fraction off.
    bool AsBool() const;
    std::int64_t AsInteger() const;
    double AsNumber() const;
    const std::string& AsText() const;
    const List& Items() const;
    const Members& Entries() const;

    // The member of exactly that name, else the first that differs only in letter case, else none.
    const Json* Find(std::string_view name) const;
    Json* Find(std::string_view name);
    const Json* FindExact(std::string_view name) const;
    Json* FindExact(std::string_view name);
    // Like Find, but an absent member reads as null: json["user"]["name"].AsText().
    const Json& operator[](std::string_view name) const;
    // "a.b[2]['c.d']", with or without "$" in front. Names match exactly; "..name" must occur once at any depth.
    const Json* FindPath(std::string_view path) const;
    Json* FindPath(std::string_view path);
    // All members of exactly that name at any depth, in the order of the document.
    std::vector<const Json*> FindAll(std::string_view name) const;
    std::vector<Json*> FindAll(std::string_view name);

    // Set and Remove match names exactly. Set makes an object, and Append a list, of a value of another kind.
    void Set(std::string_view name, Json member);
    bool Remove(std::string_view name);
    void Append(Json item);
    // Objects join by name, lists gain the items that they lack, an incoming null changes nothing, all else replaces.
    void Merge(const Json& incoming);

    std::string Compact() const;
    std::string Indented() const;
    // A text as it is, null as the empty text, anything else as compact JSON.
    std::string Plain() const;

    // The order of members does not count, and 1 equals 1.0.
    bool operator==(const Json& other) const;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Members> value;
};

std::ostream& operator<<(std::ostream& stream, const Json& json);

}
