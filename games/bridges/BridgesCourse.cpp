/*
 * Turns the saved progress into the next playable level and moves that progress on after play. The
 * state is LastLevelId, a pending glyph to practise and a pending additional level; TryLevel looks
 * at the glyph first, then at the additional level, then at the basic one. NextLevel may be called
 * again without losing a level, since a level that was handed out stays due until ChangeProgress.
 */
#include "games/bridges/BridgesCourse.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;
using namespace shared;

namespace bridges {

void BridgesProgressData::Describe(JsonMembers& members) {
    members("LastLevelId", LastLevelId);
    members("WrongGlyphName", WrongGlyphName);
    members("WrongGlyphId", WrongGlyphId);
    members("AdditionalLevelIds", AdditionalLevelIds);
    members("TutorialLevelCompleted", TutorialLevelCompleted);
    members("TutorialCompletedShapeIds", TutorialCompletedShapeIds);
    members("ComplicationTutorialInfos", ComplicationTutorialInfos);
}

BridgesCourse::BridgesCourse(ReadingLevelGenerator generator, BridgesProgressData& data, std::function<void()> save)
    : generator(std::move(generator)), data(data), save(std::move(save)) {
    // Mends a negative index, and derives the tutorial flag from the progress instead of trusting
    // what was stored.
    data.LastLevelId = std::max(data.LastLevelId, 0);
    data.TutorialLevelCompleted = data.LastLevelId != 0 || !data.AdditionalLevelIds.empty();
}

std::optional<BridgesLevel> BridgesCourse::NextLevel() {
    // This ends, because each failed try clears the glyph, queues the additional level or raises
    // LastLevelId, until the index leaves the list.
    while (Config().HasLevel(data.LastLevelId)) {
        if (auto next = TryLevel()) return next;
        save();
    }
    // The progress is ahead of a list that has become shorter.
    const auto repeated = generator.GenerateRepeated();
    return repeated ? std::optional(BridgesLevel{repeated->second, LevelType::Random, repeated->first}) : std::nullopt;
}

// Where it gives none, it has moved the progress past what was due.
std::optional<BridgesLevel> BridgesCourse::TryLevel() {
    const int index = data.LastLevelId;
    // A pending glyph or additional level means that the basic level at this index is done. With
    // index 2 and an additional level pending, levelsMet is 3.
    const bool played = !IsNullOrEmpty(data.WrongGlyphName) || !data.AdditionalLevelIds.empty();
    generator.levelsMet = index + played;
    if (!IsNullOrEmpty(data.WrongGlyphName)) {
        if (auto level = generator.GenerateErrorHandlingLevel(*data.WrongGlyphName))
            return BridgesLevel{*level, LevelType::Error, index};
        ClearWrongGlyph();
        // Practice that cannot be made counts as played, so the course goes on as ChangeProgress
        // would after it.
        MoveOn();
        return std::nullopt;
    }
    if (data.AdditionalLevelIds.empty()) {
        const auto level = generator.GenerateRegular(index);
        if (level) return BridgesLevel{*level, LevelType::Basic, index};
        LogWarning(Format("Bridges: level {0} is passed over: {1}", index + 1, level.Why()));
    } else if (const int of = data.AdditionalLevelIds.front(); Config().HasLevel(of) && Config().Levels[of].AdditionalLevel) {
        if (auto level = generator.Generate(*Config().Levels[of].AdditionalLevel, generator.ChooseComplicationType(index)))
            return BridgesLevel{*level, LevelType::Additional, of};
    }
    // Reached when the basic level fails, which passes over its additional level too, and when the
    // queued entry has none, is not in the list or cannot be generated.
    MoveToNextLevel();
    return std::nullopt;
}

void BridgesCourse::ChangeProgress() {
    // Taken out whatever happens next, so that mistakes do not carry over into another level.
    const ErrorsHandler made = std::exchange(errors, {});
    const bool wasErrorLevel = !IsNullOrEmpty(data.WrongGlyphName);
    if (wasErrorLevel) ClearWrongGlyph();
    data.TutorialLevelCompleted = true;

    // The last entry leads straight back to the repeat index, without practice or an additional
    // level. An index beyond the list comes back the same way.
    if (data.LastLevelId >= std::ssize(Config().Levels) - 1) {
        data.LastLevelId = std::max(Config().LevelRepeatIndex, 0);
        data.AdditionalLevelIds.clear();
    } else if (!wasErrorLevel && made.NeedErrorLevel() && data.LastLevelId != 0) {
        // The additional queue stays as it is, so after the practice MoveOn knows whether the
        // basic or the additional level came before it.
        data.WrongGlyphName = made.WrongGlyphName;
    } else MoveOn();
    save();
}

void BridgesCourse::MoveOn() {
    // Queued even if the level has no additional one; TryLevel then steps past it.
    if (data.AdditionalLevelIds.empty()) data.AdditionalLevelIds = {data.LastLevelId};
    else MoveToNextLevel();
}

void BridgesCourse::ClearWrongGlyph() {
    data.WrongGlyphName = "";
    data.WrongGlyphId = 0; // earlier versions set it
}

void BridgesCourse::MoveToNextLevel() {
    if (!data.AdditionalLevelIds.empty()) data.AdditionalLevelIds.erase(data.AdditionalLevelIds.begin());
    ++data.LastLevelId;
}

// Keeps each pair once. It does not save; the entry is written with the next save of the progress.
bool BridgesCourse::RecordTutorial(Complication complication, BubbleContent content) {
    for (const kit::ReadingComplicationTutorialInfo& info : data.ComplicationTutorialInfos)
        if (info.ComplicationType == complication && info.BubbleContentType == content) return false;
    data.ComplicationTutorialInfos.push_back({complication, content});
    return true;
}

}
