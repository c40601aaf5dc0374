/*
 * Runs one level: the cats arrive while the voices load, then the bubbles appear and are handed to
 * the cats, and Play waits until every cat is deactivated. Cats and bubbles report through events,
 * which are passed on to the narrator, the report and the idle timer. Mistakes are counted on the
 * way and are the result of Play. The tutorial, at index 0, keeps its bubbles locked while Teach
 * shows what to do.
 */
#include "games/cats/level/CatsLevel.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/cats/sound/CatsAudioView.h"
#include "games/cats/sound/SpeakQueue.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/RemoteSounds.h"

using namespace engine;
using namespace shared;

namespace cats {

static constexpr int startWeight = 3;
static constexpr float spawnDelay = 0.5f;

// Keeps the first places of a row, and brings them to the middle.
static void ShortenRow(Object& row, std::size_t count) {
    for (Object* place : row.Children())
        if (std::size_t(place->SiblingIndex()) >= count) place->SetActive(false);
    const std::vector<Object*> places = row.Children();
    // Centres on the middle between the first and the last place kept. With places at -3, -1, 1
    // and 3 and a count of 2, the row moves to 2, which puts the two at -1 and 1. The row needs at
    // least one place.
    row.position.x = -(places.front()->position.x + places[std::clamp<std::size_t>(count, 1, places.size()) - 1]->position.x) / 2;
}

void CatsLevel::Settings(SettingList& list) {
    list("monsterTemplate", monsterTemplate)("bubbleTemplate", bubbleTemplate)("confetti", confetti)("breeds", breeds);
    list("spawnPoints", spawnPoints)("slots", slots)("bubbleContainer", bubbleContainer);
    list("backdrop", backdrop)("backdrops", backdrops)("hand", hand)("idle", idle)("activateWinDelay", activateWinDelay);
    list.Operation("Question", [this] { HintForFeedCloud(); });
}

Task<int> CatsLevel::Play(const CatsMinigamesConfig& config, int index, CatsAudioView& audioView) {
    const CatsMinigameLevelConfig& level = config.minigameData.levels[index];
    // Narrator and isTutorial are set first because the subscription and PlayerActive below use
    // them.
    narrator = audioView;
    isTutorial = index == 0;
    backdrop->sprite = InTurn(*this, backdrops, level.stage);
    idle->due.Subscribe(*narrator, &CatsAudioView::PlayInactivityPhrases);
    PlayerActive();
    if (!isTutorial) narrator->PlayStartPhrases();

    const std::vector<CatsBubbleInfo> infos = GenerateBubbles(config, level);
    ShortenRow(*slots, infos.size());
    RemoteSounds::Ids voices;
    for (const CatsBubbleInfo& info : infos) voices.insert(voices.end(), {info.clip.IdCat, info.clip.Id});
    const Task<> fetched = RemoteSounds::Of(*this).Prepare(Channel::Voice, voices); // while the cats arrive
    // The count is kept from 1 to 3, so a record with 0 still brings one cat.
    co_await SpawnMonsters(config, std::clamp(level.catCount, 1, 3));
    // The bubbles wait for both the landings and the voices, whichever takes longer.
    co_await fetched;
    SpawnBubbles(infos);
    // The cats get the list only now that it is complete.
    for (const Ref<Monster>& monster : monsters) monster->BubblesSpawned(bubbles);
    if (isTutorial) Teach();
    co_await Until([this] { return std::ranges::all_of(monsters, [](const Ref<Monster>& one) { return one->Deactivated(); }); });
    idle->SetEnabled(false);
    co_return seriesOfMistakes;
}

Task<> CatsLevel::Celebrate() {
    object->Add(confetti, Vector{-4, 2});
    object->Add(confetti, Vector{4, 2});
    co_await Seconds(activateWinDelay);
}

Task<> CatsLevel::SpawnMonsters(const CatsMinigamesConfig& config, int count) {
    ShortenRow(*spawnPoints, count);
    Shuffle(breeds);
    std::vector<Task<>> landings;
    for (Object* point : spawnPoints->Children()) {
        // ShortenRow switched off the end of the row, so the first inactive point means that no
        // more follow.
        if (!point->ActiveSelf()) break;
        const int place = int(monsters.size());
        Monster& monster = point->Add(monsterTemplate);
        monsters.push_back(monster);
        monster.object->Get<Group>().order = place;
        monster.View().SetBreed(InTurn(*this, breeds, place));
        Watch(monster);
        // The cats set off 0, 0.5 and 1 second from now. The landings are collected instead of
        // awaited one by one, so that they overlap.
        landings.push_back(monster.Arrive({.startWeight = startWeight,
                                           .maxWeight = config.monsterWeightConfig.WeightMax,
                                           .wrongCountForError = config.errorHandlingLevelMistakeCountMax,
                                           .startDelay = float(place) * spawnDelay}));
    }
    if (isTutorial) monsters.front()->View().showMiddle.Subscribe(*this, [this] { narrator->PlayTutorPhrases(0); });
    return AllOf(*this, landings);
}

void CatsLevel::Watch(Monster& monster) {
    monster.clicked.Subscribe(*this, &CatsLevel::PlayerActive);
    monster.View().swallowed.Subscribe(*this, [this] { narrator->PlayCheeringPhrases(); });
    monster.fed.Subscribe(*this, [this] { Report::Of(*this).Reach("CatEat"); });
    monster.mistaken.Subscribe(*this, [this] {
        // Adds up over all the cats; feeding one does not reset it.
        ++seriesOfMistakes;
        narrator->PlayMistakePhrases();
        Report::Of(*this).Reach("Omission");
    });
}

void CatsLevel::SpawnBubbles(const std::vector<CatsBubbleInfo>& infos) {
    for (const Ref<Slot>& slot : slots->FindAllBelow<Slot>()) {
        Bubble& bubble = bubbleContainer->Add(bubbleTemplate);
        // The number of bubbles so far is the index of the next info, so the bubble is added to
        // the list at the end of the round. There must be an info for each slot found, or at()
        // throws.
        bubble.Init(infos.at(bubbles.size()), *slot);
        bubble.SetLocked(isTutorial);
        bubble.pressed.Subscribe(*this, [this] {
            Report::Of(*this).Reach("BubbleDrag");
            PlayerActive();
        });
        // The clip's id is copied into the function, as it may have to wait its turn in the queue
        // before it plays.
        bubble.tapped.Subscribe(*this, [this, id = bubble.Info().clip.Id] {
            SpeakQueue::Of(*this).EnterFirst(*this, [this, id] { RemoteSounds::Of(*this).Play(Channel::Voice, id); });
        });
        bubbles.push_back(bubble);
    }
}

// When the cats have asked, the hand comes in one second, and then goes along with the bubble.
Task<> CatsLevel::Teach() {
    co_await Until([this] { return std::ranges::all_of(monsters, [](const Ref<Monster>& one) { return one->HasSpoken(); }); });
    const Ref<Monster> cat = monsters.front();
    // Asked for only after the cats have spoken, so that the hand shows a bubble that answers the
    // first cat's wish.
    const Ref<Bubble> bubble = cat->BubbleToEat();
    narrator->PlayTutorPhrases(1);
    co_await Seconds(1);
    const Vector mouth = cat->View().GetCenterPosition();
    hand->Drag({bubble->object->WorldPosition(), mouth});
    bubble->RunHintPulsation();
    // Neither lift is awaited: both run alongside the steps below. Their 2.5 seconds cover the one
    // second of waiting and the bubble's flight of 1.5.
    LiftForHint(bubble->object);
    LiftForHint(cat->object);
    co_await Seconds(1);
    bubble->AutoMoveBubble(mouth);
    co_await Seconds(1);
    narrator->PlayTutorPhrases(2);
    // The flight has half a second left here, so the child can already catch the bubble on its
    // way.
    for (const Ref<Bubble>& one : bubbles) one->SetLocked(false);
}

Task<> CatsLevel::LiftForHint(Ref<Object> lifted) {
    // Sets the new layer and keeps the old one in a single step, to be put back afterwards.
    const SortingLayer before = std::exchange(lifted->Get<Group>().sortingLayer, SortingLayer::Named(GetScope(), "Tutorial"));
    co_await Seconds(2.5);
    lifted->Get<Group>().sortingLayer = before;
}

void CatsLevel::HintForFeedCloud() {
    PlayerActive();
    // Picks the first cat that is still there and whose cloud is hidden. If there is none, the
    // request just counts as activity.
    const auto cat = std::ranges::find_if(
        monsters, [](const Ref<Monster>& one) { return !one->View().Cloud().Shown() && !one->Deactivated(); });
    if (cat != monsters.end()) (*cat)->Hint();
}

void CatsLevel::PlayerActive() {
    // The tutorial never restarts the timer here, so that its own phrases lead the child.
    if (!isTutorial) idle->Restart();
}

}
