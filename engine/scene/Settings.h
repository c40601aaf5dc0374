// The settings of a component or record: the one list from which loading, copying and errors come.
// A new type of setting needs one function beside it: `void Read(Sprite&, const Node&)`.
#pragma once
#include "engine/scene/Object.h"
#include <map>
#include <unordered_map>

namespace engine {

// Where in which file is being read.
struct Reading {
    Scope& scope;
    std::string file, component;
    Object *top = nullptr, *object = nullptr;
};

// A value in a file.
class Node {
public:
    // Both log a fault with file, object, component and setting.
    void Complain(const std::string& what) const;
    void Expected(const std::string& what) const;

    std::vector<Node> Items() const;
    std::vector<std::pair<std::string, Node>> Members() const;
    bool IsNull() const;

    const Json& value;
    const Reading& reading;
    std::string setting;
};

// Which object or component became which.
class Copying {
public:
    template <class T> T* Counterpart(T* original) const {
        const auto at = became.find(dynamic_cast<const Mortal*>(original));
        return at == became.end() ? original : dynamic_cast<T*>(at->second);
    }
    std::unordered_map<const Mortal*, Mortal*> became;
};

struct SettingType {
    const std::type_info& info;
    void (*read)(void* field, const Node& from);
    void (*copy)(void* field, const void* from, const Copying& copying);
};
template <class T> const SettingType& SettingTypeOf();

class SettingList {
public:
    template <class T> SettingList& operator()(const char* name, T& field) {
        entries.push_back({name, &field, &SettingTypeOf<T>()});
        return *this;
    }
    // Something that clips, states and buttons in files may call by name.
    SettingList& Operation(const char* name, std::function<void()> call);
    SettingList& Operation(const char* name, std::function<void(const Json& argument)> call);

    // None if there is no such setting of this type.
    template <class T> T* Find(std::string_view name) const {
        const Entry* entry = Find(name);
        return entry && entry->type->info == typeid(T) ? static_cast<T*>(entry->field) : nullptr;
    }
    bool HasOperation(std::string_view name) const;
    bool Call(std::string_view name, const Json& argument) const;
    void Read(const Node& from) const;
    void Copy(const SettingList& from, const Copying& copying) const;

private:
    struct Entry {
        const char* name;
        void* field;
        const SettingType* type;
    };
    const Entry* Find(std::string_view name) const;

    std::vector<Entry> entries;
    std::map<std::string_view, std::function<void(const Json&)>> operations;
};

template <class T>
concept HasSettings = requires(T& record, SettingList& list) { record.Settings(list); };

void Read(bool& field, const Node& from);
void Read(int& field, const Node& from);
void Read(float& field, const Node& from);
void Read(double& field, const Node& from);
void Read(std::string& field, const Node& from);
void Read(Json& field, const Node& from);
void Read(Vector& field, const Node& from); // [x, y], or one number for both
void Read(Box& field, const Node& from);    // [left, bottom, right, top]
void Read(Color& field, const Node& from);  // "#RRGGBB", "#RRGGBBAA" or [r, g, b, a]
std::optional<Color> ParseColor(std::string_view text);

std::optional<int> ReadName(const Node& from, const EnumNames& names);
// Paths start at the component's object, or with "/" at the top of the file.
Object* ReadObject(const Node& from);
// A template file; or, if it begins with "." or "/", an object of this file.
Object* ReadTemplate(const Node& from);
void ComplainOfMissing(const Node& from, const std::type_info& component);

template <class T> Ref<T> ComponentOf(Object* object, const Node& from) {
    if constexpr (std::same_as<T, Object>) return object;
    else {
        T* found = object ? object->Find<T>().Get() : nullptr;
        if (object && !found) ComplainOfMissing(from, typeid(T));
        return found;
    }
}

template <class T> void Read(Ref<T>& field, const Node& from) {
    field = ComponentOf<T>(ReadObject(from), from);
}

template <class T> void Read(Template<T>& field, const Node& from) {
    field.original = ComponentOf<T>(ReadTemplate(from), from);
}

template <NamedEnum T> void Read(T& field, const Node& from) {
    if (const auto value = ReadName(from, NamesOf(T{}))) field = T(*value);
}

template <HasSettings T> void Read(T& record, const Node& from) {
    SettingList list;
    record.Settings(list);
    list.Read(from);
}

template <class T> void Read(std::vector<T>& list, const Node& from) {
    list.clear();
    for (const Node& item : from.Items()) {
        T one{};
        Read(one, item);
        list.push_back(std::move(one));
    }
}

template <class T, class Less> void Read(std::map<std::string, T, Less>& table, const Node& from) {
    for (const auto& [name, member] : from.Members()) Read(table[name], member);
}

template <class T> void Read(std::optional<T>& field, const Node& from) {
    if (from.IsNull()) field.reset();
    else Read(field.emplace(), from);
}

template <class T> void Copy(T& field, const T& from, const Copying&) {
    field = from;
}

template <class T> void Copy(Ref<T>& field, const Ref<T>& from, const Copying& copying) {
    field = copying.Counterpart(from.Get());
}

template <class T> void Copy(Template<T>& field, const Template<T>& from, const Copying& copying) {
    Copy(field.original, from.original, copying);
}

template <HasSettings T> void Copy(T& record, const T& from, const Copying& copying) {
    SettingList mine, theirs;
    record.Settings(mine);
    const_cast<T&>(from).Settings(theirs);
    mine.Copy(theirs, copying);
}

template <class T>
    requires(!std::is_arithmetic_v<T>)
void Copy(std::vector<T>& list, const std::vector<T>& from, const Copying& copying) {
    list.resize(from.size());
    for (std::size_t i = 0; i < from.size(); ++i) Copy(list[i], from[i], copying);
}

template <class T, class Less>
void Copy(std::map<std::string, T, Less>& table, const std::map<std::string, T, Less>& from, const Copying& copying) {
    table.clear();
    for (const auto& [name, value] : from) Copy(table[name], value, copying);
}

template <class T> void Copy(std::optional<T>& field, const std::optional<T>& from, const Copying& copying) {
    if (from) Copy(field.emplace(), *from, copying);
    else field.reset();
}

template <class T> const SettingType& SettingTypeOf() {
    static constexpr SettingType type{typeid(T), [](void* field, const Node& from) { Read(*static_cast<T*>(field), from); },
                                      [](void* field, const void* from, const Copying& copying) {
                                          Copy(*static_cast<T*>(field), *static_cast<const T*>(from), copying);
                                      }};
    return type;
}

// Hands a resource file ("path.json") to `read`. False if there is none, or if it is no JSON.
bool ReadResource(Scope& scope, std::string_view path, const std::function<void(const Node&)>& read);

// A data record from a file of its own, read like a component's settings.
template <class T> std::optional<T> LoadRecord(Scope& scope, std::string_view path) {
    std::optional<T> record(std::in_place);
    if (!ReadResource(scope, path, [&](const Node& from) { Read(*record, from); })) record.reset();
    return record;
}

}
