// Decides which log tags are on: from the stored preference, the admin settings and the remote configuration.
#pragma once
#include <string>
#include <vector>

namespace common::DebugMask {

// Installs the log and applies the stored tags, or at the first start those of the admin settings.
void Init();
// A mask that the admin settings force wins over `tags`.
void SetMask(std::vector<std::string> tags, bool saveLocal);
std::vector<std::string> GetDefault();

std::vector<std::string> DebugMaskTagsGet();
void DebugMaskTagsSet(const std::vector<std::string>& tags);

}
