// The kinds of content, and the text codes by which the API knows them.
#pragma once
#include "engine/base/Names.h"
#include "engine/base/Result.h"

namespace app {

// The numbers are written out, so a new kind can be put anywhere without shifting the others. None
// of them is 0, so a zeroed value matches no kind.
NAMED_ENUM(ContentType, Math = 1, Reading = 2, Smile = 3, Syntax = 4, Constructor = 5, Cats = 6, Hidden = 7, Painting = 8,
           SpeechRecognition = 9, Cats2 = 10, Constructor2 = 11, Sorvenhalki = 100, Pellun = 101, EducationVideo = 102,
           Cartoon = 103, Fairytale = 200, Artifact = 300, CasualAfloat = 400);

namespace ContentCode {
inline constexpr char MinigameMath[] = "Minigame.Math";
inline constexpr char MinigameReading[] = "Minigame.Reading";
inline constexpr char MinigameSmile[] = "Minigame.Smile";
inline constexpr char MinigameSyntax[] = "Minigame.Syntax";
inline constexpr char MinigameConstructor[] = "Minigame.Constructor";
// Begins with the whole code of the first constructor game, as "Minigame.Cats2" does with
// "Minigame.Cats". Codes therefore have to be compared in full and not by their beginning.
inline constexpr char MinigameConstructor2[] = "Minigame.Constructor2";
inline constexpr char MinigameCats[] = "Minigame.Cats";
inline constexpr char MinigameCats2[] = "Minigame.Cats2";
inline constexpr char MinigameHidden[] = "Minigame.Hidden";
inline constexpr char MinigamePainting[] = "Minigame.Painting";
inline constexpr char VideoSorvenhalki[] = "Video.Sorvenhalki";
inline constexpr char VideoPellun[] = "Video.Pellun";
// The words stand the other way round in the enumerator, EducationVideo, so a code cannot be
// derived from the enumerator's name.
inline constexpr char VideoEducation[] = "Video.Education";
inline constexpr char BonusReward[] = "Bonus.Reward";
inline constexpr char AudioFairytales[] = "Audio.Fairytales";
inline constexpr char CasualAfloat[] = "Casual.Afloat";
}

// Hidden, Painting, SpeechRecognition and Cartoon are not converted either way. Letter case counts.
namespace ContentTypeConverter {
// Returns a Result because not each code has a kind to give: "Minigame.Hidden" has a constant
// above and is still not converted.
engine::Result<ContentType> ConvertFromCode(std::string_view code);
// Fails for kinds that are not converted, so check the Result before using the text.
// SpeechRecognition and Cartoon have no constant above at all.
engine::Result<std::string> ConvertToCode(ContentType type);
}

}
