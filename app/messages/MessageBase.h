// One message between the app and a page or a built-in game: a JSON object whose member "m" is its id. Messages.h lists them.
#pragma once
#include "engine/storage/Json.h"
#include <functional>
#include <memory>

namespace engine {
class JsonMembers;
}

namespace app {

class MessageBase {
public:
    virtual ~MessageBase() = default;
    // None, and a log line, for an unknown id or a text that is no message. Any thread may read and write messages.
    static std::shared_ptr<const MessageBase> Deserialize(const std::string& text);

    virtual std::string_view Id() const = 0;
    std::string Serialize() const;
    // The JSON; of a message that can hold a token, only the id.
    std::string ForLog() const;

    // None if it is another message.
    template <class T> const T* As() const { return dynamic_cast<const T*>(this); }
    template <class T> bool Is() const { return As<T>(); }

    virtual std::shared_ptr<const MessageBase> Clone() const = 0;
    virtual void Describe(engine::JsonMembers& members) = 0;
};

// From the app to a page: the ids with "u".
struct CindralMessage : MessageBase {};
// From a page to the app: the ids with "w".
struct WebViewMessage : MessageBase {};

// Takes a message to whoever asked. It may be kept and called late: then it does nothing if they are gone.
using Reply = std::function<void(const CindralMessage&)>;

// A plain record with an ID and a Describe, as a message. It is made from its fields in their order: PauseGameMessage(false).
template <class Direction, class Fields> struct MessageOf final : Direction, Fields {
    template <class... Values> explicit MessageOf(Values... values) : Fields{std::move(values)...} {}

    std::string_view Id() const override { return Fields::ID; }
    std::shared_ptr<const MessageBase> Clone() const override { return std::make_shared<MessageOf>(*this); }
    void Describe(engine::JsonMembers& members) override { Fields::Describe(members); }
};

}
