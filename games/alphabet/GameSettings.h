// What all screens of one visit share: the content, the progress, the mode, and the letter that is being played.
#pragma once
#include "engine/scene/Scope.h"
#include "games/alphabet/content/GameProgress.h"
#include "games/alphabet/content/Glyph.h"

namespace alphabet {

enum class Capitalization { Capital, Small };
// Ids of the voice, to be said one after another.
using Lines = std::vector<std::string>;

class GameSettings : public engine::System {
public:
    using System::System;
    static GameSettings& Of(const engine::Owner& owner) { return owner.GetScope().Get<GameSettings>(); }

    // Also settles the case, which then holds although the win is counted before its show.
    void Select(int level, bool small = false);
    const LevelConfig& Level() const { return config.levels.at(progress->selectedLevelIdx); }
    bool IsFullGame() const { return catalogType == CatalogType::Full; }
    // The first letter takes its time to explain.
    bool IsFullTransitions() const { return progress->selectedLevelIdx == 0; }

    const Glyph& Shape(const std::string& letterId, Capitalization form);
    const Glyph& Shape(const std::string& letterId) { return Shape(letterId, capitalization); }
    // Each letter has its own, and neighbours in the alphabet never share one.
    engine::Color ColorOf(const std::string& letterId) const;
    // A picture of the shared resources, one unit in size.
    engine::Sprite WordPicture(const std::string& wordId) const;
    // None for a letter without a level.
    engine::Sprite TrophyOf(const std::string& letterId) const;

    std::string LetterSound(const std::string& letterId) const;
    std::string LetterName(const std::string& letterId) const;
    // "Mmm. This is the letter M."
    Lines Description(const std::string& letterId) const;

    std::string language; // "ru" or "en"
    CatalogType catalogType = CatalogType::Full;
    GameConfig config;
    GameProgress* progress = nullptr; // the visit's
    Capitalization capitalization = Capitalization::Capital;

private:
    std::map<std::pair<std::string, Capitalization>, Glyph> shapes;
};

inline std::string Phrase(const std::string& name) {
    return "phrases/reading_" + name;
}
inline std::string Word(const std::string& wordId) {
    return "trophies/" + wordId;
}
// Cuts short what is being said, and is cut short by whatever is said next.
void Tell(const engine::Owner& speaker, const Lines& lines);
// Tells an idle child, after pauses that double. The last line says what it is about.
void Remind(const engine::Owner& speaker, const Lines& lines);

}
