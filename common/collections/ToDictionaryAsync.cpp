#include "common/collections/ToDictionaryAsync.h"
#include "common/Exception.h"
#include "common/log/Logger.h"

namespace common::DictUtils {

void LogNoDictionary(std::exception_ptr error) {
    const Exception failure = Exception::From(error);
    Logger::Error("[DictUtils.ToDictionaryAsync] Exception on try create dictionary. Message: " + failure.Message() +
                  ". StackTrace: " + failure.StackTrace());
}

}
