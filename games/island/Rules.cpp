#include "games/island/Rules.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace island {

std::optional<Style> Style::Parse(std::string_view text) {
    const std::vector<std::string> pieces = Split(text, "-");
    const auto stage = ParseInt(pieces.front()), variant = ParseInt(pieces.back());
    if (pieces.size() != 2 || !stage || !variant || *variant < 1) return std::nullopt;
    return Style{*stage, *variant};
}

std::string Style::ToString() const {
    return Format("{0}-{1}", stage, variant);
}

std::int64_t Today() {
    return std::chrono::floor<std::chrono::days>(DateTime::Duration(DateTime::Now().Ticks())).count();
}

void IslandProgressData::Describe(JsonMembers& members) {
    members("lastDate", lastDate);
    members("lastDateDays", lastDateDays);
    members("choiceCount", choiceCount);
    members("buildingsNames", buildingsNames);
    members("buildingsInfo", buildingsInfo);
}

Style IslandProgressData::StyleOf(const std::string& point) const {
    if (!buildingsNames || !buildingsInfo) return {};
    for (std::size_t i = 0; i < std::min(buildingsNames->size(), buildingsInfo->size()); ++i)
        if ((*buildingsNames)[i] == point) return Style::Parse((*buildingsInfo)[i]).value_or(Style{});
    return {};
}

int BuildOrder::Wrapped(int choiceCount) const {
    return choiceCount < std::ssize(sequence) + std::ssize(afterSequence) ? std::max(choiceCount, 0) : int(sequence.size());
}

const std::string& BuildOrder::GetCurrentName(int choiceCount) const {
    const int turn = Wrapped(choiceCount);
    return IsAfterSequence(turn) ? afterSequence.at(turn - sequence.size()) : sequence[turn];
}

Style NextStage(Style now, int maxStages, int variant) {
    return {std::min(now.stage + 1, maxStages - 1), variant};
}

Style Restyled(Style now, int maxStages, AfterSequenceType type) {
    std::vector<int> others;
    for (int stage = 1; stage < maxStages; ++stage)
        if (stage != now.stage) others.push_back(stage);
    if (type == AfterSequenceType::Random && !others.empty()) return {Random(others), RandomInteger(1, 3)};
    return {std::max(now.stage, 1), now.variant == 1 ? 2 : 1};
}

}
