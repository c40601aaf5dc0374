// The three-way merge of a game's progress, as in version control: where two copies have both gone on, it compares each with the
// copy that both have grown from. What only one side has changed since then is taken from that side, also if it fell or went
// away. What both have changed keeps the higher value.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace app {

// Without a common copy nothing counts as taken away. Where neither value is higher, and in the order of entries, `theirs` wins:
// so two devices that merge with the server's copy soon agree.
std::string MergeProgress(std::string_view gameId, const std::optional<std::string>& common, const std::string& ours,
                          const std::string& theirs);

}
