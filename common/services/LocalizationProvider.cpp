#include "common/services/LocalizationProvider.h"
#include "common/services/ILocalizer.h"

namespace common::LocalizationProvider {

namespace {

std::shared_ptr<ILocalizer> _localizer;
std::function<void(const std::string&)> _logError;

void Report(const std::string& error) {
    if (_logError) _logError(error);
}

}

void Setup(std::shared_ptr<ILocalizer> localizer, std::function<void(const std::string&)> logError) {
    _logError = std::move(logError);
    if (localizer) _localizer = std::move(localizer);
    else Report("[LocalizationProvider.Setup] localizer is null");
}

std::string Localize(const std::string& key) {
    if (_localizer) return _localizer->Localize(key);
    Report("[LocalizationProvider.Localize] inject ILocalizer first");
    return key;
}

}
