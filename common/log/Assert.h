// Checks of what the code relies on, in every build. A failed one is reported and answers false; the caller goes on.
#pragma once
#include "engine/flow/SharedEvent.h"
#include <atomic>
#include <concepts>
#include <functional>
#include <optional>
#include <source_location>
#include <string>

namespace common::Assert {

inline std::atomic<bool> ThrowException = false, SendToAnalytic = true, LogCindralError = true;

// Message and location of every failure.
engine::SharedEvent<std::string_view, std::string_view>& OnLogsSend();

// A text, or a function that makes it only when the check fails.
class Message {
public:
    Message() = default;
    template <std::convertible_to<std::string_view> Text> Message(const Text& text) : text(text) {}
    template <std::invocable Make> Message(Make make) : make(std::move(make)) {}
    std::string Made() const { return make ? make() : std::string(text); }

private:
    std::string_view text;
    std::function<std::string()> make;
};

using Where = std::source_location;

bool IsTrue(bool condition, const Message& message = {}, Where where = Where::current());

inline bool IsFalse(bool condition, const Message& message = {}, Where where = Where::current()) {
    return IsTrue(!condition, message, where);
}

// Pointers, references to objects, optionals and functions can be null; a plain value never is.
template <class T> bool HoldsNothing(const T& value) {
    if constexpr (requires { value.IsNull(); }) return value.IsNull();
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) return false;
    else if constexpr (std::is_constructible_v<bool, T>) return !bool(value);
    else return false;
}

template <class T> bool IsNotNull(const T& value, const Message& message = {}, Where where = Where::current()) {
    return IsTrue(!HoldsNothing(value), message, where);
}

template <class T> bool IsNull(const T& value, const Message& message = {}, Where where = Where::current()) {
    return IsTrue(HoldsNothing(value), message, where);
}

inline bool IsNotNullOrEmpty(std::optional<std::string_view> text, const Message& message = {}, Where where = Where::current()) {
    return IsTrue(text && !text->empty(), message, where);
}

template <class A, class B>
bool AreEqual(const A& actual, const B& expected, const Message& message = {}, Where where = Where::current()) {
    return IsTrue(actual == expected, message, where);
}

template <class A, class B>
bool AreNotEqual(const A& actual, const B& expected, const Message& message = {}, Where where = Where::current()) {
    return IsFalse(actual == expected, message, where);
}

}
