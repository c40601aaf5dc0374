// Answers from a keyset in one language. Whatever is missing gives the key itself.
#pragma once
#include "app/texts/Keyset.h"
#include "common/services/ILocalizer.h"
#include "engine/flow/Event.h"

namespace app {

class BasicLocalizer : public common::ILocalizer {
public:
    static engine::Result<std::shared_ptr<BasicLocalizer>> FromJobject(const engine::Json& exported, const std::string& language);

    engine::Event<> OnKeysetUpdated, OnLanguageChanged;

    // After a failure the keyset from before stays.
    engine::Result<> UpdateFromJobject(const engine::Json& exported);
    // A code such as "ru", in any case.
    void SetCurrentLanguage(const std::string& language);

    // `forPlural` is the count in digits, or empty.
    std::string GetString(const std::string& key, const std::string& forPlural) const;
    std::string Localize(const std::string& key) override { return GetString(key, ""); }

private:
    Keyset _keyset;
    std::string _currentLanguage;
};

}
