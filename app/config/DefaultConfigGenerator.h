// Makes the configuration that the app runs on until the back end sends one: the built-in one, with local experiments drawn.
#pragma once
#include "app/config/ResourcesUtils.h"

namespace app::DefaultConfigGenerator {

// None, and an error in the log, if a packaged text is missing or unreadable. A single test that fails is only left out.
// With the "tests" of an earlier configuration, its groups are taken and none are drawn.
std::optional<std::string> GenerateDefaultConfig(Language language,
                                                 const engine::Resources& resources = ResourcesUtils::Packaged(),
                                                 const engine::Json* drawnBefore = nullptr);
std::optional<std::string> ApplyTestsToConfig(std::string_view configJson, std::string_view testsJson,
                                              const engine::Json* drawnBefore = nullptr);

}
