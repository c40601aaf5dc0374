// A closed family of records: the states, the messages or the commands of a loop. All of it comes from one list:
//
//     #define DOOR_MESSAGES(CASE)  CASE(Knock, knock)  CASE(Unlock, unlock, (int, key), (bool, quietly))
//     FAMILY(Msg, "door.Msg", DOOR_MESSAGES);
//     SENDER(Msgs, DOOR_MESSAGES);
//
// gives the case `Msg::Unlock` with its fields, the factory `Msg::unlock(7, true)`, the label `Msg::Case::Unlock` for a
// switch, and `msgs.unlock(7, true)`, which sends one. A case has four fields at most; a type with a comma needs an alias.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace app {

// One record of any family. It never changes, and copies share it.
class Record {
public:
    // "Unlock"
    std::string_view Name() const { return name; }
    // "door.Msg+Unlock"
    std::string ToString() const;
    int Index() const { return index; }
    // The very same record, not one that looks alike.
    bool operator==(const Record& other) const { return fields == other.fields; }

protected:
    Record(const char* family, const char* name, int index, const void* fields, void (*dispose)(const void*));
    const void* Fields() const { return fields.get(); }

private:
    const char* family;
    const char* name;
    int index;
    std::shared_ptr<const void> fields;
};

template <class Self> class Family : public Record {
public:
    auto Kind() const { return typename Self::Case(Index()); }
    template <class Case> bool Is() const { return Kind() == Case::kind; }
    // None if the record is of another case.
    template <class Case> const Case* As() const { return Is<Case>() ? static_cast<const Case*>(Fields()) : nullptr; }

protected:
    using Member = Self;
    using Record::Record;

    template <class Case> static void Dispose(const void* fields) { delete static_cast<const Case*>(fields); }
};

}

// clang-format off
#define FAMILY(Type, fullName, CASES) \
    class Type : public app::Family<Type> { \
        using Family::Family; \
        static constexpr char familyName[] = fullName; \
    public: \
        enum class Case { CASES(FAMILY_LABEL) }; \
        static constexpr int caseCount = 0 CASES(FAMILY_COUNT); \
        CASES(FAMILY_CASE) \
    }

// Sends the cases of the family `Msg` beside it. Each operation returns when the loop has handled the message.
#define SENDER(Type, CASES) \
    class Type { \
    public: \
        explicit Type(std::function<void(const Msg&)> send) : send(std::move(send)) {} \
        void Send(const Msg& msg) const { send(msg); } \
        CASES(FAMILY_SEND) \
    private: \
        std::function<void(const Msg&)> send; \
    }

#define FAMILY_LABEL(Name, ...) Name,
#define FAMILY_COUNT(...) + 1
#define FAMILY_CASE(Name, factory, ...) \
    struct Name { \
        static constexpr Case kind = Case::Name; \
        FAMILY_EACH(FAMILY_FIELD, FAMILY_NOTHING, __VA_ARGS__) \
    }; \
    static Member factory(FAMILY_PARAMETERS(__VA_ARGS__)) { \
        return {familyName, #Name, int(Case::Name), new Name{FAMILY_ARGUMENTS(__VA_ARGS__)}, Dispose<Name>}; \
    }
#define FAMILY_SEND(Name, factory, ...) \
    void factory(FAMILY_PARAMETERS(__VA_ARGS__)) const { Send(Msg::factory(FAMILY_ARGUMENTS(__VA_ARGS__))); }

#define FAMILY_PARAMETERS(...) FAMILY_EACH(FAMILY_PARAMETER, FAMILY_COMMA, __VA_ARGS__)
#define FAMILY_ARGUMENTS(...) FAMILY_EACH(FAMILY_ARGUMENT, FAMILY_COMMA, __VA_ARGS__)
#define FAMILY_FIELD(Type, name) Type name;
#define FAMILY_PARAMETER(Type, name) Type name
#define FAMILY_ARGUMENT(Type, name) std::move(name)
#define FAMILY_COMMA() ,
#define FAMILY_NOTHING()

#define FAMILY_EACH(DO, BETWEEN, ...) __VA_OPT__(FAMILY_EACH_4(DO, BETWEEN, __VA_ARGS__))
#define FAMILY_EACH_4(DO, BETWEEN, field, ...) DO field __VA_OPT__(BETWEEN() FAMILY_EACH_3(DO, BETWEEN, __VA_ARGS__))
#define FAMILY_EACH_3(DO, BETWEEN, field, ...) DO field __VA_OPT__(BETWEEN() FAMILY_EACH_2(DO, BETWEEN, __VA_ARGS__))
#define FAMILY_EACH_2(DO, BETWEEN, field, ...) DO field __VA_OPT__(BETWEEN() FAMILY_EACH_1(DO, BETWEEN, __VA_ARGS__))
#define FAMILY_EACH_1(DO, BETWEEN, field) DO field
// clang-format on
