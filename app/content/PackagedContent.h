// The documents and pictures that ship with the app, found by names of their own: "main-cdn/catalog/chef.svg" is the packaged
// copy of main-cdn://catalog/chef.svg, whatever host stands behind that protocol today. Any thread may ask.
#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace app::PackagedContent {

// In place of a protocol, for what lies on the cluster host itself.
inline constexpr char CLUSTER[] = "cluster";

// None if nothing of that name is packaged.
std::optional<std::filesystem::path> Find(const std::string& name);
std::optional<std::filesystem::path> CopyOf(const std::string& url);

}
