// Two copies of a game's progress that have both gone on are merged as version control does it: from the copy that both have
// grown from. What only one side has changed since is taken from it, also if it fell or went away. Where both have changed it,
// the higher value stays.
#pragma once
#include <optional>
#include <string>

namespace app {

// Without a common copy nothing counts as taken away. What is even, and the order of entries, is as in `theirs`: so two devices
// that merge with the server's copy come to an end.
std::string MergeProgress(const std::optional<std::string>& common, const std::string& ours, const std::string& theirs);

}
