#include "common/Exception.h"
#include "common/collections/DictUtils.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common {

namespace {

// "Init" of "void app::Analytics::Init(int)"
std::string BareName(std::string_view signature) {
    const std::string plain = Replace(signature, "(anonymous ", "anonymous");
    const std::string_view qualified = std::string_view(plain).substr(0, plain.find('('));
    return std::string(qualified.substr(qualified.find_last_of(": *&") + 1));
}

}

std::string LocationText(const std::source_location& where) {
    return Format("{0} at {1}:{2}", BareName(where.function_name()), where.file_name(), where.line());
}

Exception::Exception(std::string message, Where where) : Exception({}, std::move(message), where) {}

Exception::Exception(std::string typeName, std::string message, Where where)
    : typeName(std::move(typeName)), message(std::move(message)), stackTrace(where.line() ? LocationText(where) : "") {}

Exception Exception::From(std::exception_ptr error) {
    if (!error) return Exception("", Where());
    try {
        std::rethrow_exception(error);
    } catch (const Exception& ours) {
        Exception copy = ours;
        copy.typeName = ours.TypeName();
        return copy;
    } catch (const std::exception& known) {
        return Exception(NameOf(typeid(known)), known.what(), Where());
    } catch (...) {
        return Exception("unknown failure", Where());
    }
}

std::string Exception::TypeName() const {
    return typeName.empty() ? NameOf(typeid(*this)) : typeName;
}

std::string Exception::ToString() const {
    std::string text = TypeName() + ": " + message;
    if (inner) text += " ---> " + From(inner).ToString();
    return stackTrace.empty() ? text : text + "\n" + stackTrace;
}

Exception& Exception::With(const std::string& name, std::string detail) {
    DictUtils::SafeAdd(details, name, std::move(detail));
    return *this;
}

Exception& Exception::CausedBy(std::exception_ptr error) {
    inner = std::move(error);
    return *this;
}

std::vector<Exception> Exception::InnerExceptions() const {
    std::vector<Exception> all;
    for (std::exception_ptr next = inner; next; next = all.back().inner) all.push_back(From(next));
    return all;
}

}
