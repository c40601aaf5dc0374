// The onboarding's settings and texts, from the section "kidscore_config" of the configuration in force.
#pragma once
#include "app/loop/GlobalModel.h"
#include "app/onboarding/kit/OnboardingContext.h"

namespace app {

namespace ConfigKeyMap {
inline constexpr char Onboarding[] = "onboarding", L10N[] = "l10n", Landing[] = "landing";
}

namespace ConfigProvider {
// The key is a path. What is missing is logged, and reads as null.
engine::Json GetConfig(IGlobalModel& global, const std::string& key);
BirthDateConfig GetBirthDateConfig(IGlobalModel& global);
}

// Keys are paths into the "l10n" object as it was when this was made. The configuration is stored at the first start, so for
// a text that it lacks, or if it speaks another language than the app now does, the built-in one answers.
class Localizer : public common::ILocalizer {
public:
    explicit Localizer(IGlobalModel& global);

    // The key itself if there is no such text.
    std::string Localize(const std::string& key) override;
    engine::Json LocalizeValue(const std::string& key) override;

private:
    const engine::Json* Find(const std::string& key);

    IGlobalModel& global;
    const engine::Json configured;
    std::map<Language, engine::Json> builtIn;
};

}
