// Texts in several languages with their plural forms, as the translation service exports them.
#pragma once
#include "engine/base/Names.h"
#include "engine/base/Result.h"
#include "engine/storage/Json.h"
#include <map>

namespace app {

NAMED_ENUM(TranslationStatus, UNKNOWN, APPROVED, GENERATED, EXPIRED, REQUIRES_TRANSLATION, TRANSLATED);

// A form that is not given is empty.
struct PluralForms {
    std::string Singular, Dual, Few, Many, Zero, Other;
};

struct Translation {
    PluralForms Payload;
    std::string Language;
    TranslationStatus Status{};
};

struct KeysetItem {
    std::string Name;
    bool Plural = false;
    std::map<std::string, Translation> Translations; // by language code
};

struct Keyset {
    // Fails for an item without a name, a name that comes twice, and members of the wrong kind.
    static engine::Result<Keyset> From(const engine::Json& exported);

    std::map<std::string, KeysetItem> Items;
};

}
