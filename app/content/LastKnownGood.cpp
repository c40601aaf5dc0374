/*
 * Decides which text of a document a start runs on: the newest, the last good one or none.
 * StartBegins must come first: it reads the count of starts in vain and stores it one higher, so a
 * crash needs no further step to be counted. Choose and TryUse note what is in use, and
 * StartHasArrived makes that the good texts and sets the count to 0.
 */
#include "app/content/LastKnownGood.h"
#include "app/content/HashHelper.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace app {

namespace {

constexpr std::int64_t month = 30 * 24 * 3600;

// Not synced: a power cut may cost a trial, and a sync would cost every start.
void Keep(const std::filesystem::path& file, const std::string& text) {
    PartialFile kept(file);
    const Result<> written = kept.Write(text);
    if (const Result<> done = written ? kept.Commit(false) : written; !done)
        LogError("[LastKnownGood] " + file.string() + " cannot be written: " + done.Why());
}

}

void LastKnownGood::Document::Describe(JsonMembers& members) {
    members("good", good);
    members("goodAt", goodAt);
    members("refused", refused);
    members("refusedAt", refusedAt);
}

void LastKnownGood::Starts::Describe(JsonMembers& members) {
    members("inVain", inVain);
    members("usualSeconds", usualSeconds);
}

LastKnownGood::LastKnownGood(std::filesystem::path folder) : folder(std::move(folder)) {
    if (this->folder.empty()) return;
    // A missing or unreadable record counts as an empty one.
    documents = FromJsonText<decltype(documents)>(ReadFile(this->folder / "documents.json").Or("{}")).Or({});
}

void LastKnownGood::StartBegins() {
    inUse.clear();
    arrived = false;
    began = clock();
    if (folder.empty()) return;
    starts = FromJsonText<Starts>(ReadFile(folder / "starts").Or("{}")).Or({});
    // Cut to a whole number: 0.6 is no start in vain yet, 1.6 is one.
    startsInVain = int(std::clamp(starts.inVain, 0., 9.));
    if (startsInVain > 0) LogWarning(Format("[LastKnownGood] {0} starts before this one did not arrive", startsInVain));
    KeepStarts(starts.inVain + 1);
}

void LastKnownGood::StartHasArrived() {
    if (std::exchange(arrived, true)) return; // what has come since has not been through a start
    const std::int64_t now = DateTime::UtcNow().UnixSeconds();
    bool changed = false;
    for (const auto& [name, text] : inUse) {
        Document& document = documents[name];
        // The new time alone is written only once the stored one is over a month old, which spares
        // most starts a write.
        changed |= std::exchange(document.good, text) != text || now - document.goodAt > month;
        document.goodAt = now;
    }
    changed |= std::erase_if(documents, [now](const auto& one) {
                   return now - std::max(one.second.goodAt, one.second.refusedAt) > 12 * month; // its address is in use no more
               }) > 0;
    if (changed) Save();
    startsInVain = 0;
    // Falls by at most a fifth per start and never exceeds patience: after 5, a start of 2 seconds
    // gives 4.
    starts.usualSeconds = std::max(0.8 * starts.usualSeconds, std::min(clock() - began, patience));
    KeepStarts(0);
}

void LastKnownGood::StartIsCutShort() {
    const double late = clock() - began - starts.usualSeconds;
    // Replaces the full 1 stored at the beginning. With 2 seconds as usual, closing after 4.5 adds
    // 2.5 / 5 = 0.5.
    if (!arrived) KeepStarts(starts.inVain + std::clamp(late / patience, 0., 1.));
}

std::optional<std::string> LastKnownGood::Choose(Text name, const std::optional<std::string>& newest, const Reads& reads) {
    Document& document = documents[name];
    const bool onTrial = newest && *newest != document.good;
    // A text already at rest is not refused again, as that would restart its 24 hours with each
    // failed start.
    if (startsInVain > 0 && onTrial && !Rests(document, *newest)) Refuse(document, *newest);
    if (startsInVain > 1) return std::nullopt;
    if (newest && reads(*newest) && !(onTrial && Rests(document, *newest))) return inUse[name] = *newest;
    if (!document.good.empty() && reads(document.good)) return inUse[name] = document.good;
    return std::nullopt;
}

bool LastKnownGood::TryUse(Text name, Text newest) {
    if (startsInVain > 0 || Rests(documents[name], newest)) return false;
    inUse[name] = newest;
    return true;
}

void LastKnownGood::Forget(Text name) {
    inUse.erase(name);
    if (documents.erase(name)) Save();
}

bool LastKnownGood::Rests(const Document& document, Text newest) const {
    // A negative age means the clock was set back; the rest then ends instead of lasting until the
    // clock catches up.
    const std::int64_t age = DateTime::UtcNow().UnixSeconds() - document.refusedAt;
    return !document.refused.empty() && age >= 0 && age < restHours * 3600 &&
           document.refused == HashHelper::GetHashSha256(newest);
}

void LastKnownGood::Refuse(Document& document, Text newest) {
    document.refused = HashHelper::GetHashSha256(newest);
    document.refusedAt = DateTime::UtcNow().UnixSeconds();
    Save();
}

void LastKnownGood::KeepStarts(double inVain) const {
    if (!folder.empty()) Keep(folder / "starts", ToJsonText(Starts{inVain, starts.usualSeconds}));
}

void LastKnownGood::Save() const {
    if (!folder.empty()) Keep(folder / "documents.json", ToJsonText(documents));
}

}
