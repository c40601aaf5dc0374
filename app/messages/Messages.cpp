/*
 * Turns texts into typed messages and back. The table of Messages.h is expanded twice here: into
 * the Describe methods, which name the fields for reading and writing alike, and into the
 * registry, which maps an id to a function that makes an empty message. Deserialize parses the
 * text, makes the message registered for its id and fills it; Serialize writes the id and then the
 * fields.
 */
#include "app/messages/Messages.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;

namespace app {

// The semicolon is part of the macro, as the fields in the table follow each other without a
// separator. A default is ignored here: it belongs to the declaration.
#define DESCRIBE_FIELD(Type, name, ...) members(#name, name);
#define DESCRIBE_FIELDS(Name, id, ...)                                                                                           \
    void message_fields::Name::Describe([[maybe_unused]] JsonMembers& members) {                                                 \
        __VA_ARGS__                                                                                                              \
    }
PAGE_MESSAGES(DESCRIBE_FIELDS, DESCRIBE_FIELD)

void message_fields::Initialize::Describe(JsonMembers& members) {
    // The names are known only at run time, so the pairs are handed over one by one.
    for (const auto& [name, value] : record) members.Written(name, value);
}

void message_fields::Difficulties::Describe(JsonMembers& members) {
    // The key is a C++ keyword and cannot be a field's name, which is why this record is described
    // by hand.
    members("default", defaultGamesDifficulty);
    members("games", games);
}

namespace {

using Maker = std::shared_ptr<MessageBase> (*)();

template <class Message> std::pair<const std::string_view, Maker> Entry() {
    // Made without arguments, so the fields start with their defaults from the table.
    return {Message::ID, [] { return std::shared_ptr<MessageBase>(new Message); }};
}

#define LIST_MESSAGE(Name, ...) Entry<Name>(),
// A record outside the table has to be listed here by hand, or Deserialize does not know its id.
// Ids must differ: of two equal ones the map keeps the first. The keys are views of constants, so
// they stay valid.
const std::map<std::string_view, Maker>& Registry() {
    static const std::map<std::string_view, Maker> makers{Entry<LcInitializeMessage>(), Entry<LcReinitializeMessage>(),
                                                          Entry<GamesDifficultiesUpdateMessage>(), Entry<LaunchGameMessage>(),
                                                          PAGE_MESSAGES(LIST_MESSAGE, )};
    return makers;
}

// Undoes these two escapes and no others: "a%20b%21" becomes "a b%21".
std::string Unescaped(std::string_view text) {
    return Replace(Replace(text, "%20", " "), "%22", "\"");
}

Json WithTextsUnescaped(const Json& json) {
    if (json.IsText()) return Unescaped(json.AsText());
    Json::List items;
    Json::Members members;
    for (const Json& item : json.Items()) items.push_back(WithTextsUnescaped(item));
    // Values are unescaped at any depth, but the names of members stay as they are.
    for (const auto& [name, member] : json.Entries()) members.emplace_back(name, WithTextsUnescaped(member));
    return json.IsList() ? Json(std::move(items)) : json.IsObject() ? Json(std::move(members)) : json;
}

// Some pages escape the whole text. For the others it is parsed first, or a "%22" in a value would end that value.
Json Parsed(const std::string& text) {
    const Result<Json> plain = Json::Parse(text);
    // If the second parse fails too, the result has no "m", and Deserialize reports it.
    return plain ? WithTextsUnescaped(*plain) : Json::Parse(Unescaped(text)).Or({});
}

std::nullptr_t Unreadable(const std::string& why) {
    DebugTarv::LogError(DebugTag::Critical, "MessageBase.Deserialize() (by attribute) error: " + why);
    return nullptr;
}

}

std::shared_ptr<const MessageBase> MessageBase::Deserialize(const std::string& text) {
    const Json json = Parsed(text);
    if (!json["m"].IsText()) return Unreadable("the text is no JSON object with an id");
    const auto entry = Registry().find(json["m"].AsText());
    if (entry == Registry().end()) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "MessageBase.Deserialize() method \"{0}\" is not supported in client v {1}",
                                  json["m"].AsText(), ApplicationUtils::Version());
        return nullptr;
    }
    const std::shared_ptr<MessageBase> message = entry->second();
    // One member of the wrong type, such as a list for a bool, rejects the whole message.
    if (const Result<> read = ReadInto(json, *message); !read) return Unreadable(read.Why());
    return message;
}

std::string MessageBase::Serialize() const {
    Json json = Json::Members{{"m", Id()}};
    const Json fields = ToJson(*this);
    for (const auto& [name, value] : fields.Entries()) json.Set(name, value);
    return json.Compact();
}

std::string MessageBase::ForLog() const {
    // A new message that can carry a secret must be added here, since the others are logged in
    // full. The two with preferences are listed because their values can be any text.
    const bool secret = Is<LcInitializeMessage>() || Is<LcReinitializeMessage>() || Is<SystemSendParentUserTokenMessage>() ||
                        Is<SystemSavePrefsMessage>() || Is<SystemPrefsLoadedMessage>();
    return secret ? std::string(Id()) : Serialize();
}

}
