/*
 * Asks for a missing letter word by word. Each round raises a picture, lays out the word with its
 * gaps and the loose stones, waits for a stone to be dropped on a fitting gap, and fills it. A
 * touch goes through NextDrop, where fingers become holds, then Carry moves the stones and LetGo
 * picks out a drop, which AwaitMatch judges as a match or a miss. Play returns with the last match
 * found but not filled, and Celebrate does that first. `wordSymbols` and `stones` hold the current
 * word's letters and are emptied by Fill.
 */
#include "games/alphabet/quiz/QuizController.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/parts/Developer.h"
#include "games/alphabet/quiz/WordRules.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;
using shared::Busy;
using shared::Voice;

namespace alphabet {

static constexpr float dragRadius = 2, pictureRadius = 2, anywhere = 100;
static constexpr Vector holdOffset{-0.5f, 0.5f};
static constexpr float wonLetterScale = 1.6f;

void QuizController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("symbol", symbolTemplate)("variantAnchors", variantAnchors)("anchorWord", anchorWord);
    list("trophyTopAnchor", trophyTopAnchor)("trophyLowAnchor", trophyLowAnchor)("triggerDistance", triggerDistance);
    list("trophy", trophy)("trophyImage", trophyImage)("rocketship", rocketship);
}

Task<> QuizController::Play() {
    OnDeveloperKey(*this, 'F', [this] { SkipToFlight(); });
    GiveHandACursor("quiz/Outline");
    if (Game().IsFullTransitions()) Tell(*this, {Phrase("quiz_start")});
    co_await Seconds(1);
    // Lives as long as Play, so the picture answers between the matches too, but no longer once
    // Celebrate runs.
    const Subscription listening = surface->touched.Subscribe([this](const Touch& finger) { OnPress(finger.InWorld()); });
    const int words = int(Game().Level().quiz_words.size());
    // The end is tested after the match, so there must be at least one word, and the index still
    // points at the last word when Celebrate fills it.
    for (wordIdx = 0;; ++wordIdx) {
        if (wordIdx == 2) Reach("LastWord");
        RaisePicture(CurrentWord().word);
        co_await Seconds(3);
        RevealWord();
        // Not awaited, so a stone can be taken while the question is still being spoken.
        AskForWord();
        lastMatch = co_await AwaitMatch();
        idle->Stop();
        if (wordIdx + 1 == words) break;
        co_await Fill(lastMatch);
    }
}

Task<> QuizController::SkipToFlight() {
    // Celebrate sets the same flag, so the flight starts neither twice nor during the celebration.
    if (std::exchange(ending, true)) co_return;
    idle->Stop();
    surface->SetEnabled(false);
    co_await rocketship->Fly(trophy, camera);
    Stop();
}

void QuizController::RaisePicture(const std::string& wordId) {
    Sound("trophyAppear");
    trophyImage->sprite = Game().WordPicture(wordId);
    // Tweens left from the last picture would go on pulling at the position and scale set below.
    trophy->StopTweens();
    trophy->position = trophyLowAnchor;
    trophy->scale = {};
    trophy->MoveTo(trophyTopAnchor, 1.5f, Ease::InOutSine);
    trophy->ScaleTo({1, 1}, 1.5f, Ease::InOutSine);
}

void QuizController::ShowWonLetter() {
    const std::string& letter = Game().Level().Letter();
    for (const auto& [form, x] : {std::pair{Capitalization::Capital, -0.8f}, {Capitalization::Small, 0.8f}}) {
        const Glyph& glyph = Game().Shape(letter, form);
        SpriteRenderer& picture = rocketship->object->Add(GetScope().LoadTemplate<SpriteRenderer>("quiz/WonLetter"));
        picture.sprite = glyph.rimmed;
        picture.color = Between(Game().ColorOf(letter), Color::Hex(0xFFFFFF), 0.2f);
        // Taking off each glyph's baseline before scaling puts both letters on one line, at -0.45
        // * 1.6 = -0.72.
        picture.object->position = {x, (-glyph.baseline - 0.45f) * wonLetterScale};
        picture.object->scale = {};
        picture.object->ScaleTo(Vector::Both(wonLetterScale), 0.9f, Ease::OutElastic).After(1);
    }
}

// The picture says its word.
void QuizController::OnPress(Vector at) {
    // A press within reach of a stone belongs to that stone, even on top of the picture; NextDrop
    // deals with it.
    if (Distance(at, trophy->position) > pictureRadius || shared::Nearest(stones, at, dragRadius)) return;
    trophyImage->object->StopTweens();
    // The next shake starts upright, even if a quick second press broke off the one before.
    trophyImage->object->rotation = 0;
    trophyImage->object->PunchRotation(10, 0.5f, 2);
    Tell(*this, {Word(CurrentWord().word)});
}

void QuizController::RevealWord() {
    const std::vector<std::string> letters = Game().config.Spell(CurrentWord().word);
    const std::vector<int> gaps = GapsOf(CurrentWord(), letters);
    std::vector<float> widths;
    for (int place = 0; place < std::ssize(letters); ++place) {
        QuizSymbol& symbol = *wordSymbols.emplace_back(object->Add(symbolTemplate, anchorWord));
        symbol.Configure(letters[place], std::ranges::count(gaps, place) ? QuizSymbolState::Gap : QuizSymbolState::Constant);
        widths.push_back(symbol.Width());
    }
    const std::vector<float> middles = LayOutWord(widths, gaps);
    // Each symbol was added at the word's anchor, and the middles can be reckoned only when all
    // widths are known, so the letters are spread out in a second pass.
    for (std::size_t i = 0; i < middles.size(); ++i) wordSymbols[i]->object->position.x += middles[i];

    // The stones keep the order in which StonesOf names them, which Hint relies on, so the places
    // are shuffled instead.
    Shuffle(variantAnchors);
    for (const std::string& letter : StonesOf(CurrentWord(), letters, variantAnchors.size())) {
        // The number of stones so far picks the anchor, which needs the list to be empty at the
        // start; Fill leaves it so.
        stones.push_back(object->Add(symbolTemplate, variantAnchors[stones.size()]));
        stones.back()->Configure(letter, QuizSymbolState::Floating);
    }
}

Task<> QuizController::AskForWord() {
    if (ending) co_return;
    const std::string word = Word(CurrentWord().word);
    if (wordIdx > 0) {
        ExpectTouch(7, 10, 7);
        co_return Tell(*this, {Phrase(wordIdx == 2 ? "quiz_item_3" : "quiz_item_2"), word});
    }
    ExpectTouch(12.5f, 10, 7);
    // Waits for the opening words to end, unless the child picks up a stone first; then the
    // tutorial is dropped.
    co_await Until([this] { return firstInput || !Voice::Of(*this).Speaking(); });
    if (firstInput) co_return;
    Tell(*this,
         {Phrase("quiz_tutorial_start_1"), word, Phrase("quiz_tutorial_start_2"), Game().LetterSound(stones[0]->letterID)});
}

void QuizController::Hint() {
    // The first stone must have a gap that wants its letter, since the result of GapFor is used
    // unchecked. Miss removes only stones that fit nowhere, so this one stays in front.
    const QuizSymbol& right = *stones.front();
    hand->Drag(*right.object, *GapFor(right, anywhere)->object);
    Remind(*this,
           {Phrase("quiz_tutorial_1"), Game().LetterSound(right.letterID), Phrase("quiz_tutorial_2"), Word(CurrentWord().word)});
}

// No stone can be picked up during the pause after a miss, nor once a gap is taken.
Task<QuizController::Match> QuizController::AwaitMatch() {
    while (true) {
        const Ref<QuizSymbol> stone = co_await NextDrop();
        // The distance is measured from the stone, which lies beside the finger, and not from the
        // finger.
        if (const Ref<QuizSymbol> gap = GapFor(*stone, triggerDistance)) co_return Match{stone, gap};
        Miss(stone);
        co_await Seconds(1.5);
    }
}

Task<Ref<QuizSymbol>> QuizController::NextDrop() {
    std::vector<Hold> holds;
    // The lambda holds `holds` by reference. Both live in this task, and the subscription,
    // declared later, ends first.
    const Subscription taking = surface->touched.Subscribe([&](const Touch& finger) {
        const Vector at = finger.InWorld();
        const Ref<QuizSymbol> stone = shared::Nearest(stones, at, dragRadius);
        if (!stone || finger.unseen) return;
        PickUp(*stone);
        holds.push_back({finger.Keep(), stone, at});
    });
    Ref<QuizSymbol> dropped;
    // Starts above 0.2 so that nothing sounds before a stone moves; after that the sound bridges
    // gaps shorter than 0.2 seconds.
    for (float sinceMove = 1; !dropped; sinceMove += FrameTime()) {
        Loop("moveLetter", sinceMove < 0.2f);
        co_await NextFrame();
        // Carry comes before LetGo, so that a stone is judged at the place where its finger
        // lifted.
        if (Carry(holds)) sinceMove = 0;
        dropped = LetGo(holds);
    }
    Loop("moveLetter", false);
    co_return dropped;
}

bool QuizController::Carry(std::vector<Hold>& holds) const {
    bool heard = false;
    std::ranges::stable_sort(holds, {}, &Hold::Rank); // of several on one stone, the last moves it
    for (Hold& hold : holds) {
        if (FrameTime() == 0 || !hold.finger->dragged) continue;
        const Vector at = hold.finger->InWorld();
        // A finger at (2, 1) holds its stone at (1.5, 1.5).
        hold.stone->object->position = at + holdOffset;
        if (Distance(at, hold.heardAt) < 0.1f) continue; // the wobble of a hand that rests
        // From 0, a finger at 0.2 moves the mark to 0.14. The 0.06 that remain are too little to
        // be heard, so a finger that stops there falls silent, while one that creeps on soon
        // reaches 0.1 again.
        hold.heardAt = Between(at, hold.heardAt, 0.7f);  // it trails the finger, so that a slow one is heard on
        heard = true;
    }
    return heard;
}

Ref<QuizSymbol> QuizController::LetGo(std::vector<Hold>& holds) const {
    const auto drops = [&](const Hold& hold) {
        // A touch that was broken off, or that ended in a pause, drops nothing; its stone goes
        // home below.
        if (hold.finger->down || hold.finger->cancelled || FrameTime() == 0) return false;
        const auto doesAsMuch = [&](const Hold& other) { return other.Carries() >= hold.Carries(); };
        // The count includes the hold itself, so 1 means that no other carries as much. With a
        // rival, the lift counts only if the stone is over a gap.
        return std::ranges::count_if(holds, doesAsMuch) == 1 || OverGap(*hold.stone);
    };
    const auto drop = std::ranges::find_if(holds, drops);
    const Ref<QuizSymbol> dropped = drop == holds.end() ? nullptr : drop->stone;
    // Holds to keep move to the front. After a drop none are kept, as the caller stops listening.
    const auto over = std::ranges::stable_partition(holds, [&](const Hold& hold) { return hold.finger->down && !dropped; });
    // A stone goes home unless it was dropped or another finger still holds it.
    for (const Hold& hold : over)
        if (hold.stone != dropped && !std::ranges::count(holds.begin(), over.begin(), hold.stone, &Hold::stone))
            hold.stone->ReturnToOrigin();
    holds.erase(over.begin(), over.end());
    return dropped;
}

void QuizController::PickUp(QuizSymbol& stone) {
    firstInput = true;
    Reach("QuizSymbolTap");
    Tell(*this, {Game().LetterSound(stone.letterID)});
    stone.object->StopTweens();
    stone.object->ScaleTo(Vector::Both(1.2f), 0.1f);
    stone.object->SetSiblingIndex(int(object->Children().size()) - 1);
}

static bool IsGapNear(const QuizSymbol& symbol, const QuizSymbol& stone, float reach) {
    return symbol.state == QuizSymbolState::Gap && Distance(symbol.object->position, stone.object->position) < reach;
}

// The letter must fit as well as the distance, while OverGap takes a gap of any letter. With
// `anywhere` as reach the question is in effect whether the letter is wanted at all.
Ref<QuizSymbol> QuizController::GapFor(const QuizSymbol& stone, float reach) const {
    for (const Ref<QuizSymbol>& symbol : wordSymbols)
        if (symbol->letterID == stone.letterID && IsGapNear(*symbol, stone, reach)) return symbol;
    return nullptr;
}

bool QuizController::OverGap(const QuizSymbol& stone) const {
    return std::ranges::any_of(wordSymbols, [&](const auto& symbol) { return IsGapNear(*symbol, stone, triggerDistance); });
}

void QuizController::Miss(Ref<QuizSymbol> stone) {
    Reach("QuizMistake");
    Sound("wrongLetter");
    // A letter that is wanted but missed its gap goes back and can be tried again. One that fits
    // no gap vanishes below and leaves `stones`, so it cannot be picked up any more.
    if (GapFor(*stone, anywhere)) return stone->ReturnToOrigin();
    Sound("whoosh");
    stone->DisappearAnimated();
    std::erase(stones, stone);
    Voice::Of(*this).Say("keys_mistake", Busy::Wait);
    rocketship->PlayIncorrect();
    ShakeCamera(0.33f);
    trophy->ScaleTo({0.5f, 0.5f}, 0.4f, Ease::InOutQuad).PingPong().Times(2);
}

Task<> QuizController::Fill(Match match) {
    Sound("rockStuck");
    rocketship->PlayCorrect();
    trophy->ScaleTo({1.3f, 1.3f}, 1.5f);
    std::erase(stones, match.stone);
    // The stone takes the gap's place in the word, so that the widths below include it and it
    // disappears with the other letters.
    std::ranges::replace(wordSymbols, match.gap, match.stone);
    co_await match.stone->SettleIn(match.gap);
    Sound("sparkles");
    Sparkle(match.stone->object->position);
    Tell(*this, {Word(CurrentWord().word)});

    co_await Seconds(1);
    std::vector<float> widths;
    for (const Ref<QuizSymbol>& symbol : wordSymbols) widths.push_back(symbol->Width());
    // No gaps are passed now, so the word closes up around its new letter.
    const std::vector<float> middles = LayOutWord(widths, {});
    for (std::size_t i = 0; i < middles.size(); ++i)
        wordSymbols[i]->object->MoveTo(anchorWord + Vector{middles[i], 0}, 0.5f, Ease::InOutQuad);

    co_await Seconds(1);
    if (wordIdx == 0) Reach("FirstWord");
    // The first two words have phrases of their own, "quiz_stage_1" and "quiz_stage_2"; later ones
    // share one.
    Voice::Of(*this).Say(Phrase(wordIdx < 2 ? "quiz_stage_" + std::to_string(wordIdx + 1) : "keys_correct"), Busy::Queue);

    co_await Seconds(2);
    ShowProgress(wordIdx + 1, int(Game().Level().quiz_words.size()));
    Sound("whoosh");
    trophy->MoveTo(trophyLowAnchor, 1.5f, Ease::InOutSine);
    trophy->ScaleTo({}, 1.5f, Ease::InOutSine);
    // Both lists are emptied before the symbols vanish, so a touch finds no stone among them and
    // the next word starts afresh.
    for (auto* symbols : {&wordSymbols, &stones})
        for (const Ref<QuizSymbol>& symbol : std::exchange(*symbols, {})) symbol->DisappearAnimated();
    // Longer than the 1.5 seconds in which the picture sinks, so it is gone before the next one
    // rises.
    co_await Seconds(2);
}

Task<> QuizController::Celebrate() {
    ending = true;
    // Finishes the match that ended Play, with the index still on its word.
    co_await Fill(lastMatch);
    Reach("Victory");
    RaisePicture(Game().Level().trophy);
    trophy->At("Rays")->SetActive(true);
    ShowWonLetter();
    Tell(*this, {Phrase("trophy"), Word(Game().Level().trophy)});
    co_await Seconds(1);
    Sound("cheer");
    Sparkle(trophyTopAnchor, "effects/Confetti");
    // In the catalog, or with shortened transitions, the stage ends here without the flight.
    if (!Game().IsFullGame() || !Game().IsFullTransitions()) {
        co_await Seconds(3.5);
        co_return;
    }
    co_await Seconds(1);
    completionBar->object->Destroy();
    co_await rocketship->Fly(trophy, camera);
}

}
