#include "games/ordering/SyntaxAudioView.h"
#include "common/scene/Chance.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;
using common::QuorvaneRandom::CalcProbability;

namespace ordering {

namespace {

constexpr float breath = 0.3f, colorProbability = 20;
constexpr int largestSpokenNumber = 10;

// Empty if it has none.
std::string NameOf(const SyntaxStarInfo& star) {
    static const std::map<std::string, std::string> signs{
        {">", "signs_bolshe"}, {"<", "signs_menshe"}, {"=", "signs_ravno"}, {"+", "signs_plus"}, {"-", "signs_minus"}};
    // By the colour sets of the configuration; its first two run through several hues.
    static const std::map<int, std::string> colors{
        {2, "colors_colors_14"}, {3, "colors_colors_12"}, {4, "colors_colors_8"}, {5, "colors_colors_10"}};

    if (star.IsBlank()) return colors.contains(star.ColorId) && CalcProbability(colorProbability) ? colors.at(star.ColorId) : "";
    if (!star.Text.empty()) return signs.contains(star.Text) ? signs.at(star.Text) : "";
    return star.Amount() > largestSpokenNumber ? "" : NumberPhrase(star.Amount());
}

}

void SyntaxAudioView::Settings(SettingList& list) {
    list("startLevelProbability", startLevelProbability)("cheeringProbability", cheeringProbability);
    list("unactivityDelay", unactivityDelay)("countingFrom", countingFrom);
}

void SyntaxAudioView::Startup(Constellation& constellation) {
    Sounds::Of(*this).Play("music_music_syntax");
    constellation.LevelStarted.Subscribe(*this, [this] { Sounds::Of(*this).Play("fx_sfx15"); });
    constellation.StartHighlight.Subscribe(*this, [this] { Sounds::Of(*this).Play("fx_sfx17"); });
    constellation.RowFilled.Subscribe(*this, [this] { idleTime = 0; });
    constellation.StarTouched.Subscribe(*this, [this](Star& star) { SayStar(star.info); });
    constellation.StarPinned.Subscribe(*this, [this](Star& star) {
        if (star.IsInRightSlot() && CalcProbability(cheeringProbability)) Say({"cheering"});
    });
}

void SyntaxAudioView::Update() {
    idleTime += FrameTime();
    if (idleTime < unactivityDelay) return;
    idleTime = 0;
    if (reminds && Voice::Of(*this).MayRemind("unactivity")) Say({"unactivity"});
}

Task<> SyntaxAudioView::Say(Phrase phrase, Busy busy, float gap) {
    co_await Seconds(breath);
    co_await SayPhrase(*this, phrase, gap, busy);
}

void SyntaxAudioView::SayStar(const SyntaxStarInfo& star) {
    const std::string name = NameOf(star);
    if (name.empty()) return;
    if (star.IsBlank()) Say({name});
    else SayPhrase(*this, {name}, 0, Busy::Cut);
}

void SyntaxAudioView::PlayUniversalStartPhrases(int levelNumber) {
    const Phrase counting{"tutorial_syntax_tutorial_syntax_18", "tutorial_syntax_tutorial_syntax_14"};
    const Phrase ordering{"tutorial_syntax_tutorial_syntax_4", "tutorial_syntax_tutorial_syntax_7"};
    Say(levelNumber >= countingFrom ? counting : ordering, Busy::Skip, breath);
}

void SyntaxAudioView::OnNextLevelStarted() {
    if (CalcProbability(startLevelProbability)) Say({"start_level"});
}

void SyntaxAudioView::OnLastConstellationCompleted() {
    reminds = false;
    Sounds::Of(*this).Play("fx_sfx18");
    Say({"win"}, Busy::Wait);
}

}
