/*
 * Translates between the API's text codes and ContentType values. Both directions search the same
 * table from the top, so a new kind needs one new row and no change to the functions. What the
 * table lacks comes back as a Failure with a message that names it.
 */
#include "app/wire/ContentType.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

// Each code and each type occurs once, which makes the two conversions exact inverses. The names
// need not agree: "Bonus.Reward" gives Artifact, and Artifact gives "Bonus.Reward" again.
constexpr std::pair<std::string_view, ContentType> codes[] = {
    {ContentCode::MinigameMath, ContentType::Math},
    {ContentCode::MinigameReading, ContentType::Reading},
    {ContentCode::MinigameSmile, ContentType::Smile},
    {ContentCode::MinigameSyntax, ContentType::Syntax},
    {ContentCode::MinigameConstructor, ContentType::Constructor},
    {ContentCode::MinigameCats, ContentType::Cats},
    {ContentCode::MinigameCats2, ContentType::Cats2},
    {ContentCode::MinigameConstructor2, ContentType::Constructor2},
    {ContentCode::VideoSorvenhalki, ContentType::Sorvenhalki},
    {ContentCode::VideoPellun, ContentType::Pellun},
    {ContentCode::VideoEducation, ContentType::EducationVideo},
    {ContentCode::AudioFairytales, ContentType::Fairytale},
    {ContentCode::BonusReward, ContentType::Artifact},
    {ContentCode::CasualAfloat, ContentType::CasualAfloat},
};

}

Result<ContentType> ContentTypeConverter::ConvertFromCode(std::string_view code) {
    // The whole text must match, so "Minigame.Cats" is never taken for "Minigame.Cats2".
    for (const auto& [knownCode, type] : codes)
        if (knownCode == code) return type;
    return Failure{Format("Контент код '{0}' не поддерживается", code)};
}

Result<std::string> ContentTypeConverter::ConvertToCode(ContentType type) {
    for (const auto& [code, knownType] : codes)
        if (knownType == type) return std::string(code);
    // Reached for types without a row, such as Hidden.
    return Failure{Format("Контент тип '{0}' не поддерживается", type)};
}

}
