// The text codes by which the API knows the kinds of content.
#pragma once
#include "engine/base/Result.h"
#include "kit/content/ContentType.h"

namespace app {

using kit::ContentType;

namespace ContentCode {
// These are constant arrays, so the constexpr table in ContentType.cpp can hold views of them. The
// texts are part of the exchange with the API; changing one breaks the match with what it sends.
inline constexpr char MinigameMath[] = "Minigame.Math";
inline constexpr char MinigameReading[] = "Minigame.Reading";
inline constexpr char MinigameSmile[] = "Minigame.Smile";
inline constexpr char MinigameSyntax[] = "Minigame.Syntax";
inline constexpr char MinigameConstructor[] = "Minigame.Constructor";
inline constexpr char MinigameConstructor2[] = "Minigame.Constructor2";
inline constexpr char MinigameCats[] = "Minigame.Cats";
inline constexpr char MinigameCats2[] = "Minigame.Cats2";
// Hidden and Painting have codes but no row in the conversion table, so converting
// "Minigame.Hidden" fails.
inline constexpr char MinigameHidden[] = "Minigame.Hidden";
inline constexpr char MinigamePainting[] = "Minigame.Painting";
inline constexpr char VideoSorvenhalki[] = "Video.Sorvenhalki";
inline constexpr char VideoPellun[] = "Video.Pellun";
inline constexpr char VideoEducation[] = "Video.Education";
// Stands for ContentType::Artifact, despite the different name.
inline constexpr char BonusReward[] = "Bonus.Reward";
inline constexpr char AudioFairytales[] = "Audio.Fairytales";
inline constexpr char CasualAfloat[] = "Casual.Afloat";
}

// Hidden, Painting, SpeechRecognition and Cartoon are not converted either way. Letter case counts.
namespace ContentTypeConverter {
// An unknown code gives a Failure, not a default type, so check the result before using it.
engine::Result<ContentType> ConvertFromCode(std::string_view code);
// Gives back the code that ConvertFromCode accepts for the same type.
engine::Result<std::string> ConvertToCode(ContentType type);
}

}
