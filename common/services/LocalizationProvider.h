// The one localizer that shared widgets ask for their texts. Their host sets it up.
#pragma once
#include <functional>
#include <memory>
#include <string>

namespace common {

class ILocalizer;

namespace LocalizationProvider {

// A null localizer is reported, and keeps the one from before.
void Setup(std::shared_ptr<ILocalizer> localizer, std::function<void(const std::string&)> logError);
// The key itself as long as there is no localizer.
std::string Localize(const std::string& key);

}

}
