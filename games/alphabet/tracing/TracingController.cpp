#include "games/alphabet/tracing/TracingController.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TouchGround.h"
#include "kit/GameProtocol.h"

using namespace engine;

namespace alphabet {

static constexpr float pickDistance = 2, circleRadius = 2.9f, circleSpeed = 15, promptPause = 8;

void TracingController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("symbol", symbolTemplate)("wands", wands)("spawns", spawns)("backgroundAnchors", backgroundAnchors);
    list("gravik", gravik)("waypoints", waypoints)("platform", platform);
}

void TracingController::Update() {
    for (const Ref<Wand>& wand : circling) wand->object->position = wand->object->position.Turned(circleSpeed * FrameTime());
}

Task<> TracingController::Play() {
    GiveHandACursor("tracing/Glow");
    co_await Introduce();
    const std::vector<std::string>& letters = Game().Level().tracing_symbols;
    for (const std::string& letter : letters) {
        if (!symbols.empty()) co_await PutSymbolAway();
        if (!symbols.empty() && &letter == &letters.back()) Reach("LastSymbol");
        const Ref<Wand> wand = co_await PickWand();
        co_await TraceSymbol(letter, wand);
        ShowProgress(int(symbols.size()), int(letters.size()));
    }
}

Task<> TracingController::Introduce() {
    if (!Game().IsFullTransitions()) {
        gravik->object->position = waypoints[0];
        co_return;
    }
    Tell(*this, {Phrase("tracing_start"), Phrase("tracing_tutorial_start"), Phrase("tracing_tutorial_characters")});
    gravik->WalkTo(waypoints[0], 4);
    co_await Seconds(3);
}

void TracingController::Hint() {
    if (shared::Voice::Of(*this).Speaking()) return;
    if (letterInPlay.empty()) {
        Remind(*this, {Phrase("tracing_tutorial_characters")});
        if (!circling.empty()) hand->Tap(circling.front()->object->position.Turned(circleSpeed));
    } else if (std::exchange(promptNamesLetter, !promptNamesLetter)) {
        Remind(*this, {Phrase("tracing_tutorial_letter_2"), Game().LetterName(letterInPlay)});
    } else Remind(*this, {Phrase("tracing_tutorial_letter")});
}

Task<Ref<Wand>> TracingController::PickWand() {
    Sound("spiritsFly");
    ExpectTouch(promptPause, promptPause, promptPause);
    std::vector<Task<>> arrivals;
    for (int i = 0; i < std::ssize(wands); ++i) arrivals.push_back(CallIn(i));
    Ref<Wand> picked;
    while (!picked) {
        const Vector at = co_await surface->NextPress();
        picked = shared::Nearest(circling, at, pickDistance);
    }
    Reach("BrushPick");
    for (const Task<>& arrival : arrivals) arrival.Stop();
    circling.clear();
    float direction = 1;
    for (const Ref<Wand>& wand : wands)
        if (wand != picked) wand->AnimateTo(Random(spawns), Random(1.5f, 2), direction = -direction);
    picked->object->StopTweens();
    picked->object->ScaleTo(Vector::Both(0.75f), 0.5f);
    co_return picked;
}

Task<> TracingController::CallIn(int index) {
    co_await Seconds(0.4 * index);
    const Ref<Wand> wand = wands[index];
    wand->object->position = Random(spawns);
    wand->AnimateAppear(1.4f);
    const Vector place = Vector::Towards(90 + 360 * float(index) / float(wands.size())) * circleRadius;
    wand->AnimateTo(place, Random(1.5f, 2), index % 2 ? 1 : -1);
    circling.push_back(wand);
}

Task<> TracingController::TraceSymbol(std::string letterId, Ref<Wand> wand) {
    letterInPlay = letterId;
    if (symbols.empty()) ExpectTouch(1, promptPause, promptPause);
    symbols.push_back(object->Add(symbolTemplate));
    co_await symbols.back()->Trace(letterId, wand, surface, hand);
    letterInPlay.clear();
    idle->Stop();
    Reach("SymbolComplete");
    Sound("ghostHappy");
    Sparkle(wand->object->position);
    Tell(*this, Game().Description(letterId));
    wand->AnimateTo(Random(spawns), 1, 1);
}

Task<> TracingController::PutSymbolAway() {
    co_await Seconds(Game().IsFullTransitions() ? 1.5 : 0.5);
    const bool last = symbols.size() == Game().Level().tracing_symbols.size();
    shared::Voice::Of(*this).Say(last ? "tracing_final" : "tracing_stage", shared::Busy::Queue);
    const Task<> vanishing = symbols.back()->AnimateCompletion();
    if (Game().IsFullTransitions()) co_await vanishing;
    co_await MoveGravik();
    co_await vanishing;
}

Task<> TracingController::MoveGravik() {
    if (symbols.size() == 1) {
        Sound("stoneDoor");
        co_await platform->MoveTo(waypoints[1], 1, Ease::OutBack);
    } else if (symbols.size() == 2) co_await gravik->JumpTo(waypoints[1], 1);
    else if (symbols.size() == 3) JumpOffAndLeave();
}

Task<> TracingController::JumpOffAndLeave() {
    co_await gravik->JumpTo(waypoints[2], 1);
    gravik->WalkTo(waypoints[3], 5);
}

Task<> TracingController::Celebrate() {
    co_await PutSymbolAway();
    if (!Game().IsFullGame()) Reach("Victory");
    Sound("magicOpen");
    for (std::size_t i = 0; i < std::min(symbols.size(), backgroundAnchors.size()); ++i)
        symbols[i]->AnimateToBackground(*backgroundAnchors[i]);
    co_await Seconds(3.8);
    kit::GameProtocol::OnProgressChanged(Game().progress->selectedLevelIdx + 1);
    if (!Game().IsFullGame()) ShowTrophy();
    co_await Seconds(!Game().IsFullGame() ? 5.2 : Game().IsFullTransitions() ? 3.2 : 1.2);
}

}
