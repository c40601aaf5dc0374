/*
 * Settles which log tags are on and hands them to DebugTarv. Stored tags come first, the admin
 * settings fill in when none are stored, and a forced admin mask replaces either.
 */
#include "common/log/DebugMask.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace common::DebugMask {

namespace {

constexpr char preferenceKey[] = "debug_mask_tags";

std::vector<std::string> AdminTags() {
    return DebugTag::FilterTagsByMask(AdminData::Instance().DebugMask());
}

}

void Init() {
    DebugTarv::Install();
    std::vector<std::string> tags = DebugMaskTagsGet();
    if (tags.empty()) {
        tags = AdminTags();
        DebugMaskTagsSet(tags);
    }
    // Not saved, so a forced mask applies to this run without overwriting the stored tags.
    SetMask(tags, false);
}

void SetMask(std::vector<std::string> tags, bool saveLocal) {
    // Comes before the saving, so with saveLocal it is the forced tags that are stored.
    if (AdminData::Instance().ForceRunClientMask()) tags = AdminTags();
    if (saveLocal) DebugMaskTagsSet(tags);
    DebugTarv::SetMaskList(tags);
    // Judged by the mask just set: without the Client tag this line is held back too.
    DebugTarv::Log(DebugTag::Client, "[DebugMask.SetMask] mask: [" + Join(tags, ", ") + "]");
}

std::vector<std::string> GetDefault() {
    return {DebugTag::Critical, DebugTag::Native};
}

std::vector<std::string> DebugMaskTagsGet() {
    return SplitNonEmpty(Preferences::GetString(preferenceKey), "|");
}

void DebugMaskTagsSet(const std::vector<std::string>& tags) {
    Preferences::SetString(preferenceKey, Join(tags, "|"));
}

}
