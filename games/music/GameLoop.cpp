#include "games/music/GameLoop.h"
#include "engine/figures/Figure.h"
#include "engine/sound/AudioSource.h"
#include "games/music/Hole.h"
#include "games/music/NoteProgress.h"
#include "games/music/VictoryScreen.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/TuningPanel.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace shared;

namespace music {

static constexpr float songVolume = 0.5f, fadeTime = 2;
static constexpr float quietAfterPanther = 2;
static constexpr int triesForAnEmptyHole = 10;

void GameLoop::Settings(SettingList& list) {
    list("meadow", meadow)("backLoop", backLoop)("gravik", gravik)("notes", notes)("victory", victory)("hand", hand);
    list("tapWindTemplate", tapWindTemplate);
}

void GameLoop::Created() {
    levels = LoadRecord<std::vector<LevelConfig>>(GetScope(), "Levels").value();
    allHoles = meadow->FindAllBelow<Hole>(Search::All);
    for (const Ref<Hole>& hole : allHoles) {
        hole->tapped.Subscribe(*this, &GameLoop::onTap);
        hole->caught.Subscribe(*this, &GameLoop::updateProgress);
    }
    // Muted and not paused, so that they stay in time with the back loop, which plays on.
    Visit::Of(*this).pauseChanged.Subscribe(*this, [this](bool paused) {
        for (const Ref<Hole>& hole : allHoles) hole->audioSource->mute = paused;
    });
}

// Until the child has caught one, the hand points at whoever peeks out.
void GameLoop::Update() {
    if (taught || (pointedAt && pointedAt->Peeks())) return;
    if (std::exchange(pointedAt, nullptr)) hand->Hide();
    const auto out = std::ranges::find(holes, HoleState::Shown, &Hole::State);
    if (out == holes.end()) return;
    pointedAt = *out;
    hand->Tap(pointedAt->object->ToWorld({0.7f, 0.75f}));
}

void GameLoop::AddTuning() {
    TuningPanel& panel = TuningPanel::AddTo(*object);
    panel.Add("showTime", config.showTime, 0.5f, 5);
    panel.Add("stepTimeout", config.stepTimeout, 0.2f, 4);
    panel.Add("pantherChance", config.pantherChance, 0, 1);
    panel.Add("amountToShow", config.amountToShow, 1, 6);
    panel.Add("amountToHide", config.amountToHide, 1, 6);
}

Task<> GameLoop::Play(int levelIdx) {
    config = levels.at(levelIdx);
    won = lastOne = false;
    OpenHoles();
    fading.Stop();
    SetVolume(songVolume);
    backLoop->volume = 0;
    backLoop->Play(config.backLoop);
    fading = Animate(*backLoop, backLoop->volume, songVolume, fadeTime, Ease::Linear);
    if (levelIdx == 0) Voice::Of(*this).Say("start");

    for (co_await NextStep(); CaughtCount() < std::ssize(holes); co_await NextStep())
        for (int i = 0; i < levels[levelIdx].amountToShow; ++i)
            showRandomFace(!lastOne && kit::GameUtils::Chance(config.pantherChance));
    won = true;
}

void GameLoop::OpenHoles() {
    holes.clear();
    config.tracks.resize(allHoles.size());
    for (std::size_t i = 0; i < allHoles.size(); ++i) {
        allHoles[i]->SetTrack(config.tracks[i], float(holes.size()) / float(allHoles.size()));
        if (config.tracks[i]) holes.push_back(allHoles[i]);
    }
    notes->SetCount(int(holes.size()));
    updateProgress();
}

Task<> GameLoop::NextStep() {
    do {
        co_await NextFrame();
        if (Visit::Of(*this).Paused()) continue;
        if (pantherTapDecay > 0) pantherTapDecay -= FrameTime();
        else stepElapsed += FrameTime();
    } while (stepElapsed <= config.stepTimeout);
    stepElapsed -= config.stepTimeout;
}

void GameLoop::showRandomFace(bool panther) {
    for (int i = 0; i < triesForAnEmptyHole; ++i) {
        Hole& hole = *Random(holes);
        if (hole.State() != HoleState::Hidden) continue;
        if (!panther) return hole.ShowMonster(config.showTime);
        if (!std::exchange(warned, true)) Voice::Of(*this).Say("panther");
        return hole.ShowPanther(config.showTime);
    }
}

void GameLoop::onTap(Hole& hole, Vector at) {
    if (hole.State() == HoleState::Catched) Sounds::Of(*this).Play("giggle");
    if (won) return;
    if (!std::ranges::count(holes, Ref(hole))) return hole.Rustle();
    object->Add(tapWindTemplate, at);
    if (!hole.Peeks()) return;
    monsterTapped.Raise();
    taught = true;
    hand->Hide();
    if (hole.IsPanther()) return pantherTap(hole);
    Sounds::Of(*this).Play("catch");
    hole.Catch(backLoop->Time());
}

void GameLoop::pantherTap(Hole& pantherHole) {
    pantherTapDecay = quietAfterPanther;
    // Farthest first; in this order they will also go home.
    std::ranges::sort(holes, std::greater(),
                      [&](const Ref<Hole>& hole) { return Distance(hole->object->position, pantherHole.object->position); });
    pantherHole.spookAndHide();
    for (const Ref<Hole>& hole : holes)
        if (const HoleState is = hole->State(); is == HoleState::Showing || is == HoleState::Shown || is == HoleState::Catched)
            hole->hideAnimated();
    updateProgress();
    Sounds::Of(*this).Play("panther");
    Voice::Of(*this).Say("scared");
}

int GameLoop::CaughtCount() const {
    return int(std::ranges::count(holes, HoleState::Catched, &Hole::State));
}

void GameLoop::updateProgress() {
    const int count = CaughtCount();
    if (count + 1 == std::ssize(holes)) lastOne = true;
    notes->setProgress(count);
    if (const char* wanted = count > 0 ? "dance" : "idle"; gravik->Playing() != wanted) gravik->Loop(wanted);
}

void GameLoop::SetVolume(float volume) {
    backLoop->volume = volume;
    for (const Ref<Hole>& hole : holes) hole->audioSource->volume = volume;
}

// It fades from the second second to the fourth; the game goes on after the third.
Task<> GameLoop::HearTheSongOut() {
    notes->Cheer();
    co_await Seconds(2);
    Voice::Of(*this).Say("praise");
    fading.Stop();
    fading = AnimateShare(*this, fadeTime, Ease::Linear, [this](float share) { SetVolume(songVolume * (1 - share)); });
    co_await Seconds(1);
    if (Visit::Of(*this).Paused()) co_await Until([this] { return !Visit::Of(*this).Paused(); });
}

// One after the other, within a second.
Task<> GameLoop::SendMonstersHome() {
    for (const Ref<Hole>& hole : holes) {
        const Task<> hidden = hole->hideAnimated();
        if (hole == holes.back()) co_await hidden;
        else co_await Seconds(1.0 / double(holes.size()));
    }
}

Task<> GameLoop::Celebrate() {
    Object& mascot = *gravik->object;
    mascot.MoveInWorldTo(mascot.WorldPosition() - Vector{0, 10}, 1, Ease::InOutQuad);
    victory->animateWin();
    co_await AllOf(*this, Seconds(6), Voice::Of(*this).Say("victory", Busy::Queue));
}

}
