// A failure that has to travel, through tasks or to a log: it keeps its type name, its details and the failures behind it.
#pragma once
#include <exception>
#include <source_location>
#include <string>
#include <vector>

namespace common {

// "function at file:line"
std::string LocationText(const std::source_location& where);

class Exception : public std::exception {
public:
    using Where = std::source_location;

    // The type name is the class's own unless one is given: Exception("WebException", "no route").
    explicit Exception(std::string message, Where where = Where::current());
    Exception(std::string typeName, std::string message, Where where = Where::current());
    // Whatever was thrown, in this form.
    static Exception From(std::exception_ptr error);

    const char* what() const noexcept override { return message.c_str(); }
    const std::string& Message() const { return message; }
    std::string TypeName() const;
    // Where it was made; empty if it came from a library.
    const std::string& StackTrace() const { return stackTrace; }
    // Type name, message and place, of the inner failures too.
    std::string ToString() const;

    // Replaces a detail of the same name.
    Exception& With(const std::string& name, std::string detail);
    Exception& CausedBy(std::exception_ptr error);
    // The failure behind this one, the one behind that, and so on.
    std::vector<Exception> InnerExceptions() const;

    std::vector<std::pair<std::string, std::string>> details;
    std::exception_ptr inner;

private:
    std::string typeName, message, stackTrace;
};

// Code that was used wrongly.
struct InvalidOperationException : Exception {
    explicit InvalidOperationException(std::string message, Where where = Where::current())
        : Exception(std::move(message), where) {}
};

struct ArgumentException : Exception {
    explicit ArgumentException(std::string message, Where where = Where::current()) : Exception(std::move(message), where) {}
};

struct ArgumentNullException : ArgumentException {
    explicit ArgumentNullException(const std::string& argument, Where where = Where::current())
        : ArgumentException("The argument '" + argument + "' is missing", where) {}
};

}
