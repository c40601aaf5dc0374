/*
 * Checks a config or a level and logs the findings as it goes. ValidateConfig joins two checks:
 * the clips of all listed glyphs, through ValidateGlyphIds, and each platform of the basic levels,
 * through ValidatePlatform. Both go on after a finding, so one run shows all of them, whereas
 * ValidateLevel stops at the first platform without a bubble.
 */
#include "games/bridges/BridgesValidator.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;
using namespace shared;

namespace bridges::BridgesValidator {

static bool ValidatePlatform(const ReadingConfig& config, const ReadingPlatformConfig& platform, int levelIndex) {
    // A platform without a glyph name needs neither an entry nor a voice.
    if (platform.GlyphName.empty()) return true; // a shape
    const std::string which = Format("{0} in level {1}", platform.GlyphName, levelIndex);
    const bool listed = std::ranges::count(config.GlyphInfos, platform.GlyphName, &kit::GlyphInfo::GlyphText) > 0;
    const bool voiced = !config.GlyphClip(platform.GlyphName).empty();
    // Both results are worked out before either is logged, so a glyph that lacks entry and voice
    // gets two lines.
    if (!listed) Log("Bridges: Didn't find glyph for platform " + which);
    if (!voiced) Log("Bridges: Didn't find glyph audio " + which);
    return listed && voiced;
}

// An empty list passes; a glyph missing from it is found by the platform check instead.
bool ValidateGlyphIds(const ReadingConfig& config) {
    bool ok = true;
    for (const kit::GlyphInfo& glyph : config.GlyphInfos) {
        if (!config.ClipOf(BubbleType::Glyphs, glyph.Id).empty()) continue;
        Log("Validator: didn`t find clip for gliph info " + glyph.GlyphText);
        ok = false;
    }
    return ok;
}

bool ValidateConfig(const ReadingConfig& config) {
    const bool voiced = ValidateGlyphIds(config);
    bool ok = true;
    for (const ReadingLevelConfig& level : config.Levels)
        for (const ReadingLevelPart& part : level.LevelParts)
            for (const ReadingPlatformConfig& platform : part.PlatformInfos)
                ok &= ValidatePlatform(config, platform, level.LevelIndex);
    Log(ok ? "Validator: config is ok" : "Validator: config is not ok");
    return ok && voiced;
}

// Bubbles are not used up: two platforms a and a are both served by a single bubble a. Without
// platforms the result is true, and without bubble lists any platform fails.
bool ValidateLevel(const std::vector<ReadingBubbleInfo>& platforms,
                   const std::vector<std::vector<ReadingBubbleInfo>>& bubbleLists) {
    for (const ReadingBubbleInfo& platform : platforms) {
        Log("Validator: platform " + platform.GlyphName);
        bool served = false;
        for (const std::vector<ReadingBubbleInfo>& bubbles : bubbleLists) {
            // The search does not end at the first match, so the log names a hit for each list
            // that has one.
            Log(Format("Validator: Bubble count {0}", bubbles.size()));
            if (std::ranges::none_of(bubbles, [&](const ReadingBubbleInfo& bubble) { return bubble.Matches(platform); }))
                continue;
            Log("Validator: found bubble for platform " + platform.GlyphName);
            served = true;
        }
        if (served) continue;
        LogWarning("Validator: Platform doesn't have bubble " + platform.GlyphName);
        return false;
    }
    Log("Validator: Level is ok");
    return true;
}

}
