// What an operation that can fail answers: its value, or why there is none.
#pragma once
#include <optional>
#include <string>
#include <utility>

namespace engine {

struct Failure {
    std::string why;
};

template <class T = void> class [[nodiscard]] Result {
public:
    Result(T value) : value(std::move(value)) {}
    Result(Failure failure) : why(std::move(failure.why)) {}

    explicit operator bool() const { return value.has_value(); }
    T& operator*() { return value.value(); }
    const T& operator*() const { return value.value(); }
    T* operator->() { return &value.value(); }
    const T* operator->() const { return &value.value(); }
    T Or(T otherwise) const { return value.value_or(std::move(otherwise)); }
    const std::string& Why() const { return why; }

private:
    std::optional<T> value;
    std::string why;
};

template <> class [[nodiscard]] Result<void> {
public:
    Result() = default;
    Result(Failure failure) : failed(true), why(std::move(failure.why)) {}

    explicit operator bool() const { return !failed; }
    const std::string& Why() const { return why; }

private:
    bool failed = false;
    std::string why;
};

}
