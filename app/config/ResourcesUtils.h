// The configuration and the local experiments that are packaged with the app. "{cluster}" in them is the cluster host.
#pragma once
#include "app/records/Language.h"
#include "engine/base/Result.h"
#include "engine/scene/Resources.h"

namespace app::ResourcesUtils {

// What lies in app/resources.
const engine::Resources& Packaged();

// Puts the cluster's address for "{cluster}", and that of its host NAME for "{NAME.cluster}": NAME.localhost on this machine.
std::string WithHosts(std::string text, const std::string& cluster);

// Every language but Russian gets the English ones.
engine::Result<std::string> LoadBuildInConfig(Language language, const engine::Resources& resources = Packaged());
engine::Result<std::string> LoadBuildInTests(Language language, const engine::Resources& resources = Packaged());

}
