/*
 * Turns ids of letters and words into glyphs, colours, pictures and lines for the voice. The
 * progress must be set before Select, which stores the level there and settles the case. Glyphs
 * are read from a JSON file for the language and case, then kept; colours and lines are worked out
 * at each call.
 */
#include "games/alphabet/GameSettings.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Json.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace alphabet {

static const std::string dash = "-";
static constexpr Color letterColors[] = {Color::Hex(0xF0694F), Color::Hex(0xFFB02E), Color::Hex(0x6CC644), Color::Hex(0x3FA7F0),
                                         Color::Hex(0x9B7BE8), Color::Hex(0xF47BB0), Color::Hex(0x1FB5B0)};

void GameSettings::Select(int level, bool small) {
    progress->selectedLevelIdx = level;
    // After the index is set, because Level() reads it.
    capitalization = small || progress->PlaysSmall(Level().Letter()) ? Capitalization::Small : Capitalization::Capital;
}

const Glyph& GameSettings::Shape(const std::string& letterId, Capitalization form) {
    // Adding to a std::map moves none of its elements, so references given out earlier stay good.
    if (const auto made = shapes.find({letterId, form}); made != shapes.end()) return made->second;
    const bool small = form == Capitalization::Small;
    const std::string& text = config.LetterStringById(letterId);
    const std::string letter = small ? ToLower(text) : ToUpper(text);
    const auto file = GetScope().resources.Load<JsonFile>("symbolPrefabs/" + language + (small ? "/small" : "/capital"));
    std::vector<std::string> strokes;
    for (const Json& stroke : (*file->json)[letter].Items()) strokes.push_back(stroke.AsText());
    return shapes.try_emplace({letterId, form}, letter, strokes).first->second;
}

Color GameSettings::ColorOf(const std::string& letterId) const {
    // Colours repeat after seven places: 0 and 7 share the first, while places side by side
    // differ.
    const auto place = std::ranges::find(config.alphabet, letterId) - config.alphabet.begin();
    return letterColors[std::size_t(place) % std::size(letterColors)];
}

Sprite GameSettings::WordPicture(const std::string& wordId) const {
    // The first folder with the picture wins. Its longer side becomes one unit: 400 by 200 pixels
    // give 1 by 0.5.
    for (const char* folder : {"things/", "animals/", "figures/", "dishes/"})
        if (const Sprite picture = Sprite::Load(GetScope().resources, folder + wordId))
            return picture.WithPivot({0.5f, 0.5f}).WithPixelsPerUnit(std::max(picture.PixelSize().x, picture.PixelSize().y));
    Log(LogLevel::Fault, "no picture of the word '" + wordId + "'");
    return {};
}

Sprite GameSettings::TrophyOf(const std::string& letterId) const {
    const std::optional<int> level = config.LevelOf(letterId);
    return level ? WordPicture(config.levels[*level].trophy) : Sprite();
}

std::string GameSettings::LetterSound(const std::string& letterId) const {
    return letterId == dash ? Phrase("dash") : "letter_sounds/" + ToLower(config.LetterStringById(letterId));
}

std::string GameSettings::LetterName(const std::string& letterId) const {
    return letterId == dash ? Phrase("dash") : "letter_names/" + ToLower(config.LetterStringById(letterId));
}

Lines GameSettings::Description(const std::string& letterId) const {
    return {LetterSound(letterId), Phrase("letter"), LetterName(letterId)};
}

void Tell(const Owner& speaker, const Lines& lines) {
    // The first line is told by its address, not its text: the description of a dash begins and
    // ends with the same phrase, and the second must queue.
    for (const std::string& line : lines) Voice::Of(speaker).Say(line, &line == lines.data() ? Busy::Cut : Busy::Queue);
}

void Remind(const Owner& speaker, const Lines& lines) {
    // Needs at least one line, since back() of an empty vector is undefined.
    if (Voice::Of(speaker).MayRemind(lines.back())) Tell(speaker, lines);
}

}
