/*
 * Turns a problem the caller has found into a log line of one of three severities, and into an
 * exception if asked. True means trouble here, the reverse of Assert::IsTrue.
 */
#include "common/log/Checks.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

namespace common {

namespace {

// Answers true so that the callers can join it with &&: a false condition skips the report and is
// itself the answer. The line is written before the throw, so it is logged either way.
bool Report(LogSeverity severity, std::string_view message, std::string_view tag, bool throwException,
            std::source_location where) {
    DebugTarv::Write(severity, tag, std::string(message) + " \n" + LocationText(where));
    if (throwException) throw Exception(std::string(message), where);
    return true;
}

}

bool Check(bool condition, std::string_view message, std::string_view tag, bool throwException, std::source_location where) {
    return condition && Report(LogSeverity::Info, message, tag, throwException, where);
}

bool CheckWarning(bool condition, std::string_view message, std::string_view tag, bool throwException,
                  std::source_location where) {
    return condition && Report(LogSeverity::Warning, message, tag, throwException, where);
}

bool CheckCritical(bool condition, std::string_view message, std::string_view tag, bool throwException,
                   std::source_location where) {
    return condition && Report(LogSeverity::Error, message, tag, throwException, where);
}

}
