/*
 * Checks the packaged letters, words, pictures and voices in both languages, and how configuration
 * and progress cope with bad input. The tests with a language as parameter start a real game and
 * go through every level of its configuration. The others parse changed or hostile texts directly
 * and compare the result with the packaged configuration. A letter added to the data is therefore
 * covered without a new test, provided its files are there too.
 */
#include "devserver/DevServer.h"
#include "engine/base/Strings.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/JsonRecord.h"
#include "engine/touch/TouchArea.h"
#include "games/alphabet/quiz/WordRules.h"
#include "games/alphabet/testing/Child.h"

using namespace engine;
using namespace alphabet;
using testing::ElementsAre;

namespace {

struct AlphabetContent : Child {
    Resources& Files() { return host->scope->resources; }
    std::string ConfigText() { return Files().Text("game_config_en").value(); }
    // Takes the same two steps as the game at its start, parsing and then fitting to the packaged
    // configuration. The text has to be valid JSON, as the parsed result is used unchecked.
    GameProgress Loaded(const std::string& text, const char* language = "en") {
        GameProgress progress = *FromJsonText<GameProgress>(text);
        progress.FitTo(GameConfig::Packaged(Files(), language));
        return progress;
    }
};

struct AlphabetLanguage : AlphabetContent, testing::WithParamInterface<const char*> {
    AlphabetLanguage() {
        // The language has to be in the record before Start, since the game picks its
        // configuration while it begins.
        host->record.Set("language", GetParam());
        Start();
    }
    // Looks for a voice file in the folder of the tested language, so a line recorded in the other
    // language alone does not count.
    bool Spoken(const std::string& id) {
        return AudioClip::FindFile(Files(), Format("voice/{0}/{1}", GetParam(), id)).has_value();
    }
};

}

TEST_P(AlphabetLanguage, EveryLetterHasItsLevelWithPicturesAndVoices) {
    GameSettings& settings = Settings();
    const GameConfig& config = settings.config;
    std::string alphabet;
    for (const LevelConfig& level : config.levels) {
        const std::string letter = ToLower(config.LetterStringById(level.Letter()));
        SCOPED_TRACE(letter);
        alphabet += letter;
        for (const std::string& line : settings.Description(level.Letter())) EXPECT_TRUE(Spoken(line)) << line;
        const std::string& trophy = config.WordStringById(level.trophy);
        // The hard sign, the soft sign, ы and x need only occur somewhere in the trophy's name;
        // every other letter has to begin it.
        EXPECT_TRUE(Contains("ъыьx", letter) ? Contains(trophy, letter)
                                             : trophy.starts_with(letter)); // x begins no word as it sounds
        EXPECT_TRUE(settings.WordPicture(level.trophy) && Spoken(Word(level.trophy)));
        for (const QuizWordConfig& word : level.quiz_words) {
            EXPECT_TRUE(settings.WordPicture(word.word) && Spoken(Word(word.word))) << word.word;
            // Room for 99 stones means that none is cut, so the checks see all of a word's stones.
            // The level's letter has to come first and occur just once among them.
            const auto stones = StonesOf(word, config.Spell(word.word), 99);
            EXPECT_EQ(stones.front(), level.Letter()) << word.word;
            EXPECT_EQ(std::ranges::count(stones, level.Letter()), 1) << word.word;
            for (const std::string& id : config.Spell(word.word)) EXPECT_TRUE(settings.Shape(id).rimmed);
        }
    }
    // The letters are gathered in level order, so this proves that none is missing or doubled and
    // that the levels follow the alphabet.
    EXPECT_EQ(alphabet, settings.language == "en" ? "abcdefghijklmnopqrstuvwxyz" : "абвгдеёжзийклмнопрстуфхцчшщъыьэюя");
    for (const auto& [priority, id] : ParseDictionary(*Files().Text("voiceover_priority"))) EXPECT_TRUE(Spoken("minecart/" + id));
}

TEST_P(AlphabetLanguage, EveryLetterCanBeTracedAndNoStrokeTracesAnother) {
    MapController& map = Await<MapController>();
    Surface& surface = map.object->Add("Before the map").Add<Surface>();
    // The radius is far larger than a letter, so that every stroke lands on this surface wherever
    // it begins.
    surface.object->Add<TouchArea>().radius = 50;
    Wand& wand = map.object->Add(host->scope->LoadTemplate<Wand>("parts/WandFire"));
    for (const Capitalization form : {Capitalization::Capital, Capitalization::Small})
        for (const std::string& letter : Settings().config.alphabet) {
            // The form is set before Shape is asked, as the same letter id stands for both the
            // capital and the small shape.
            Settings().capitalization = form;
            SCOPED_TRACE(Settings().Shape(letter).plain.Name());
            TracingSymbol& symbol = map.object->Add(host->scope->LoadTemplate<TracingSymbol>("tracing/Symbol"));
            const Task<> tracing = symbol.Trace(letter, wand, surface, game.Find<shared::Hand>());
            for (int stroke = 0; stroke < std::ssize(Settings().Shape(letter).strokes); ++stroke) {
                // Checked before each stroke: had the one before also passed for this one, the
                // judge would already be further on.
                ASSERT_EQ(symbol.Judge().StrokeIdx(), stroke);
                Follow(shared::Path(symbol.Judge().Stroke()));
            }
            // One more frame lets the tracing task notice the last stroke and finish.
            game.Frame();
            EXPECT_TRUE(tracing.Succeeded());
            symbol.object->Destroy();
        }
    EXPECT_EQ(host->properties["Omissions_Tracing"], 0);
}

INSTANTIATE_TEST_SUITE_P(, AlphabetLanguage, testing::Values("en", "ru"), [](const auto& info) { return info.param; });

TEST_F(AlphabetContent, AConfigurationThatCannotBePlayedIsRefused) {
    // Each pair spoils one place of a valid configuration: a path in a name, too few symbols,
    // broken JSON, an index beyond the word, a missing letter. The left text must occur in the
    // packaged file, or nothing is changed and the expectation fails.
    const std::pair<const char*, const char*> changes[] = {
        {R"("trophy": "apple")", R"("trophy": "../../secret")"},
        {R"("tracing_symbols": ["1", "1", "1"])", R"("tracing_symbols": ["1", "../1"])"},
        {R"("tracing_symbols": ["1", "1", "1"])", R"("tracing_symbols": [])"},
        {R"([{"symbol": "1"}, )", "["},
        {R"("main": "1", "index": 1)", R"("main": "1", "index": 6)"},
        {R"("alphabet": ["1", )", R"("alphabet": [)"},
    };
    for (const auto& [from, to] : changes) EXPECT_FALSE(GameConfig::Parse(Replace(ConfigText(), from, to), Files(), "en")) << to;
    // Spaces stay in the key but are trimmed from the value, empty lines are skipped, and a third
    // field is dropped.
    EXPECT_THAT(ParseDictionary(" 1, a \r\n\n2,b,c\n"), ElementsAre(std::pair(" 1", "a"), std::pair("2", "b")));
}

TEST_F(AlphabetContent, ADownloadThatFailsLeavesThePackagedConfiguration) {
    // The first trophy tells which configuration was used: "cat" is the served one and "apple" the
    // packaged one.
    const auto firstTrophy = [&](const std::string& url) {
        return game.Await(GameConfig::Download(*host->scope, url, "en")).levels.front().trophy;
    };
    host->Content().Serve("/other", Replace(ConfigText(), R"("trophy": "apple")", R"("trophy": "cat")"));
    host->Content().Serve("/broken", "{}");
    EXPECT_EQ(firstTrophy(host->Content().Url("/other")), "cat");
    EXPECT_EQ(firstTrophy(host->Content().Url("/broken")), "apple");
    EXPECT_EQ(firstTrophy(host->Content().Url("/missing")), "apple");
    EXPECT_EQ(firstTrophy("file:///etc/hostname"), "apple");
    EXPECT_EQ(game.Logged("no web address"), 1);
}

TEST_F(AlphabetContent, OldAndHostileProgressIsMadeToFit) {
    const GameProgress old = Loaded(R"({ "maxLevelIdx": 3, "symbolPlays": { "2": 2, "gone": 5 }, "standaloneQuiz": null })");
    EXPECT_EQ(old.maxLevelIdx, 3);
    // The 26 letters are filled up and the unknown id "gone" is kept, which makes 27. The null
    // standaloneQuiz is replaced by a full set of its own.
    EXPECT_EQ(old.symbolPlays.size(), 27u);
    EXPECT_EQ(old.standaloneQuiz.symbolPlays.size(), 26u);
    EXPECT_EQ(old.NextLevelIdx(GameConfig::Packaged(Files(), "en")), 1) << "played, but never replayed";

    const GameProgress hostile = Loaded(R"({ "maxLevelIdx": 26, "selectedLevelIdx": -1, "lastPlayedLevelIdx": 99,
        "lastPlayedStandaloneTracingIdx": -5, "lastPlayedStandaloneQuizIdx": 26, "symbolProgress": { "1": 9 } })");
    // Every index out of range falls back to its default, so the result equals progress that never
    // had them. 26 is already too high, as the last index is 25.
    EXPECT_EQ(ToJsonText(hostile), ToJsonText(Loaded(R"({ "symbolProgress": { "1": 9 } })")));
    EXPECT_EQ(hostile.Stars("1"), 0);

    // The largest int cannot be counted up without overflow, yet the letter must still be played
    // afterwards. The negative count is taken as 0 and becomes 1.
    GameProgress countless = Loaded(R"({ "symbolPlays": { "1": 2147483647 }, "symbolReplays": { "1": -5 } })");
    countless.FinishSelected(GameConfig::Packaged(Files(), "en"), false);
    EXPECT_TRUE(countless.Played("1"));
    EXPECT_EQ(countless.symbolReplays["1"], 1);
}

// Ids of the other alphabet are kept while English is loaded, and they restore the place
// afterwards: Ы has index 28, so the furthest letter is the one after it, 29.
TEST_F(AlphabetContent, ALookIntoTheShorterAlphabetLocksNothingInTheLonger) {
    const std::string russian = R"({ "maxLevelIdx": 30, "symbolPlays": { "101": 1, "446": 1 } })"; // А and Ы
    const GameProgress english = Loaded(russian);
    EXPECT_EQ(english.maxLevelIdx, 0);
    EXPECT_EQ(Loaded(ToJsonText(english), "ru").maxLevelIdx, 29);
}

TEST_F(AlphabetContent, OnlyTheFurthestLetterUnlocksAnother) {
    const struct {
        int furthest, finished, thenFurthest, justUnlocked;
    } cases[] = {{0, 0, 1, 1}, {4, 2, 4, -1}, {25, 25, 25, 26}};
    for (const auto& one : cases) {
        GameProgress progress =
            Loaded(Format(R"({{ "maxLevelIdx": {0}, "selectedLevelIdx": {1} }})", one.furthest, one.finished));
        progress.FinishSelected(GameConfig::Packaged(Files(), "en"), false);
        EXPECT_EQ(progress.maxLevelIdx, one.thenFurthest);
        EXPECT_EQ(progress.justUnlockedIdx, one.justUnlocked);
    }
}

TEST(AlphabetWord, TheGapsStonesComeFirstWhereRoomIsShort) {
    const QuizWordConfig word{.main = "a", .variants = {"x", "y", "z"}};
    // "bana" has two gaps for "a", which take two of the three places; the first variant gets the
    // last one, and "y" and "z" are left out.
    EXPECT_THAT(StonesOf(word, {"b", "a", "n", "a"}, 3), ElementsAre("a", "a", "x"));
    // A given index counts from 1 and outweighs the letter: 3 makes a gap at position 2, the "n",
    // and none at either "a".
    EXPECT_THAT(GapsOf({.main = "a", .index = 3}, {"b", "a", "n", "a"}), ElementsAre(2));
}
