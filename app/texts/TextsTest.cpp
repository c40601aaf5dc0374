/*
 * Checks the text tables, the plural forms and the keysets, mostly through the functions that the
 * app itself calls. The tests share state that outlives each of them: the cache on disk and in
 * memory, the table in LocalizationUI and the setup of LocalizationProvider. A test that reads
 * such state therefore sets it first, and the one that writes the cache clears it at its end.
 */
#include "app/texts/BasicLocalizer.h"
#include "app/texts/CachedTextData.h"
#include "app/texts/KeysetTexts.h"
#include "app/texts/LocalizationSystem.h"
#include "app/texts/LocalizationUI.h"
#include "app/texts/PluralLocalizer.h"
#include "common/log/LogRecorder.h"
#include "common/services/LocalizationProvider.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace app;
using namespace engine;

TEST(Texts, BothLanguagesHaveEveryKey) {
// Turns the list of keys into strings, so a key added to APP_TEXT_KEYS is checked here without
// further work.
#define NAME(Key) #Key,
    const std::vector<std::string> named{APP_TEXT_KEYS(NAME)};
    const TextConfig english = LocalTextDatabase::GetData(Language::Eng).value();
    // Not const, because the loop below uses operator[], which adds an empty text for a missing
    // key and so makes the check fail with that key's name.
    TextConfig russian = LocalTextDatabase::GetData(Language::Rus).value();
    for (const std::string& key : named) EXPECT_TRUE(english.contains(key)) << key;
    for (const auto& [key, text] : english) EXPECT_FALSE(text.empty() || russian[key].empty()) << key;
    // By now the Russian table has each English key, so equal sizes mean that it has no key beyond
    // them.
    EXPECT_EQ(english.size(), russian.size());
}

TEST(Texts, ASoundCacheWinsOverTheLanguageAndAnyOtherIsPassedOver) {
    const common::LogRecorder log;
    CachedTextData& cache = CachedTextData::Instance();
    const auto cancelInRussian = [] {
        LocalizationSystem::LoadExistingText(Language::Rus);
        return LocalizationUI::Cancel();
    };
    cache.SaveHash("a hash without a file");
    EXPECT_EQ(cancelInRussian(), "Отмена");
    // The hash saved above still stands, so this time the file's content is what disqualifies the
    // cache.
    ASSERT_TRUE(WriteFile(cache.GetFilePath(), "{ broken"));
    EXPECT_EQ(cancelInRussian(), "Отмена");
    // The second round shows that saving also replaces the copy in memory, not just the file.
    for (const std::string text : {"Older", "Newer"}) {
        cache.SaveToDisk({{"Cancel", text}}, "1");
        EXPECT_EQ(cancelInRussian(), text);
    }
    // The cached table holds nothing but Cancel, and its gaps are not filled from the packaged
    // one.
    EXPECT_EQ(LocalizationUI::Loading(), "");
    EXPECT_EQ(log.Count("TextDatabase doesn't contain key Loading"), 1);
    // The file is still there, but without a hash it does not count.
    cache.ResetHash();
    EXPECT_EQ(cancelInRussian(), "Отмена");
    std::filesystem::remove(cache.GetFilePath());
    EXPECT_FALSE(cache.TryToLoadFromDisk()); // and so the next test finds no copy in memory
}

TEST(PluralLocalizer, ChoosesTheFormOfTheCount) {
    // {x} has no digits, so it must come through unchanged.
    const auto russian = [](Json::List args) {
        return PluralLocalizer::Localize("{0} {0:кот|кота|котов} {x}", PluralLocalizer::GetPluralFactory(Language::Rus), args)
            .Or("failed");
    };
    // These reach each branch of the Russian rule: 101 ends in 1 outside the teens, 22 ends in 2,
    // and 11 and 112 are teens.
    const std::pair<int, std::string> cases[] = {{1, "кот"},    {101, "кот"},   {22, "кота"}, {0, "котов"},
                                                 {11, "котов"}, {112, "котов"}, {-1, "котов"}};
    for (const auto& [count, form] : cases) EXPECT_EQ(russian({count}), std::to_string(count) + " " + form + " {x}");
    // Without an argument the plain {0} stays, while the mark with forms takes the count 0.
    EXPECT_EQ(russian({}), "{0} котов {x}");
    EXPECT_EQ(russian({"many"}), "failed");
    const auto english = PluralLocalizer::GetPluralFactory(Language::Eng);
    // The marks may come in any order: {1:...} reads the 1 and gives "is", {0:...} reads the 3 and
    // gives "apples".
    EXPECT_EQ(*PluralLocalizer::Localize("{1:is|are} {0:apple|apples}", english, {3, 1}), "is apples");
    // 3 asks for the form at place 1, and just place 0 is listed.
    EXPECT_FALSE(PluralLocalizer::Localize("{0:apple}", english, {3}));
}

TEST(BasicLocalizer, AnswersInItsLanguageAndKeepsItsKeysetWhenAnUpdateIsBad) {
    const Json exported = *Json::Parse(R"({"items": [{"name": "cats", "meta": {"plural": true}, "translations": {
        "ru": {"payload": {"singular_form": "one", "few_form": "few", "many_form": "many", "other_form": "other"}}}}]})");
    // The language code is accepted with spaces around it and in capitals.
    const auto localizer = *BasicLocalizer::FromJobject(exported, " RU ");
    // Amounts are texts here. An empty one gives the singular, and a fraction the other form.
    const std::pair<const char*, const char*> cases[] = {{"", "one"},    {"21", "one"}, {"104", "few"},
                                                         {"12", "many"}, {"0", "many"}, {"1.5", "other"}};
    for (const auto& [amount, form] : cases) EXPECT_EQ(localizer->GetString("cats", amount), form) << amount;
    // In turn: a name that comes twice, an item without a name, and translations given as a list.
    for (const char* bad : {R"([{"name": "a"}, {"name": "a"}])", "[{}]", R"([{"name": "a", "translations": []}])"})
        EXPECT_FALSE(localizer->UpdateFromJobject(Json::Members{{"items", *Json::Parse(bad)}})) << bad;
    // "cats" still answers, so the refused updates have left the first keyset in place.
    EXPECT_EQ(localizer->Localize("cats"), "one");
    localizer->SetCurrentLanguage("en");
    // The item has no English translation, so its key is the answer.
    EXPECT_EQ(localizer->Localize("cats"), "cats");
}

TEST(KeysetTexts, ServeTheSharedPopups) {
    SetUpKeysetTexts(Language::Eng);
    EXPECT_EQ(common::LocalizationProvider::Localize("understand_label"), "Got it");
}

TEST(KeysetTexts, AreRussianWhereTheyHaveNoEnglish) {
    const Json keyset =
        *Json::Parse(R"({"items": [{"name": "cat", "translations": {"ru": {"payload": {"singular_form": "Кот"}}}}]})");
    SetUpKeysetTexts(Language::Eng, std::vector<Json>(1, keyset));
    // The localizer is set to English and finds the Russian text under "en", where WithEnglish has
    // put it.
    EXPECT_EQ(common::LocalizationProvider::Localize("cat"), "Кот");
}
