/*
 * Runs the farm station as one sequence of awaited steps: arrive, celebrate if this is a finish
 * farm, choose an animal, choose a colour. Input callbacks do the actual work on the tractor and
 * set loaded or painted, which the sequence waits for. Each choice then raises completed and waits
 * for the continue button, so the child can still change it until then. The pen or panel is
 * cleared away afterwards.
 */
#include "games/tractor/stations/FarmMiniGame.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/tractor/stations/ColoringBucket.h"
#include "games/tractor/vehicle/Animal.h"

using namespace engine;
using namespace shared;

namespace tractor {

constexpr Vector belowTheScreen{0, -3.5f};

void FarmMiniGame::Settings(SettingList& list) {
    Station::Settings(list);
    list("finish", finish)("animals", animals)("minAnimals", minAnimals)("minBuckets", minBuckets);
    list("setAnimalDistance", setAnimalDistance)("animalTemplate", animalTemplate)("bucketTemplate", bucketTemplate);
}

// A finish farm is also the next level's first.
void FarmMiniGame::Initialize(TractorProgressData& data) {
    Station::Initialize(data);
    object->At("Gravik")->SetActive(finish);
    if (!finish) return;
    tutorial = false;
    // The raised level goes into OfferedCount for both animals and buckets, so the offer already
    // fits the coming level.
    ++level;
}

Task<> FarmMiniGame::Play() {
    co_await Arrive(Condition::Normal);
    if (finish) co_await Celebrate();
    co_await ChooseAnimal();
    started.Raise({"", tractor->AnimalId()});
    co_await ChooseColor();
    // Raised after the continue button, so it reports the last colour chosen and not the first.
    achieved.Raise({"", tractor->ColorId()});
}

Task<> FarmMiniGame::Celebrate() {
    constexpr float seconds = 4;
    levelFinished.Raise();
    Sounds::Of(*this).Play("cheer");
    object->Add(GetScope().LoadTemplate("effects/Confetti"), Vector{0, 1});
    object->Add(GetScope().LoadTemplate("Tractor/Balloons"), Vector{0, -8});
    tractor->visuals->Loop("11_scene_win");
    tractor->visuals->LoopAfter(seconds, pose::idle);
    Applaud("dance", seconds);
    co_await Seconds(seconds);
    // The old animal stays for the dance and leaves before the new choice begins.
    tractor->ClearAnimal();
}

Task<> FarmMiniGame::ChooseAnimal() {
    const int count = OfferedCount(level, minAnimals, int(animals.size()), Beyond::ByChance);
    for (int i = 0; i < count; ++i) pen.push_back(Offer(i, count));
    co_await Seconds(0.6);
    Voice::Of(*this).Say(tutorial ? "hw_animal_tutor" : "animal");
    Hint([this] { HintDrag(*pen.front()->object, tractor->feedPoint->WorldPosition()); });
    co_await Until([this] { return loaded; });

    completed.Raise(id);
    co_await AwaitContinue();
    for (const Ref<Tool>& animal : pen) {
        // Disabling ends further dragging, and stopping the tweens keeps a slide home from
        // competing with the way down.
        animal->SetEnabled(false);
        animal->object->StopTweens();
        animal->object->MoveTo(animal->home + belowTheScreen, 0.35f, Ease::Linear).OnComplete([animal] {
            animal->object->Destroy();
        });
    }
}

Tool& FarmMiniGame::Offer(int index, int count) {
    // The smallest offer is spread wider: two animals of a minimum of two stand at -1.5 and 1.5,
    // three at -2.1, 0 and 2.1.
    const float spacing = count == minAnimals ? 3 : 2.1f;
    Tool& animal = object->At("Pen")->Add(animalTemplate, Vector{(float(index) - float(count - 1) / 2) * spacing, 0});
    animal.object->FindBelow<Animal>()->Become(animals[index]);
    animal.grabbed.Subscribe(*this, [this] { HideHint(); });
    animal.released.Subscribe(*this, [this, index] { Load(index); });
    // It cannot be grabbed until it has risen from below the screen to its home.
    animal.SetEnabled(false);
    animal.object->position += belowTheScreen;
    animal.object->MoveTo(animal.home, 0.6f, Ease::OutBack).OnComplete([&animal] { animal.SetEnabled(true); });
    return animal;
}

// The one that was in the trailer is in the pen again.
void FarmMiniGame::Load(int index) {
    // A drop too far from the trailer changes nothing here; the tool slides home by itself after
    // released.
    if (Distance(pen[index]->object->WorldPosition(), tractor->feedPoint->WorldPosition()) > setAnimalDistance) return;
    tractor->SetNewAnimal(animals[index]);
    // Pen and animals share their indices. Only the chosen one is hidden, which brings back one
    // chosen earlier.
    for (int i = 0; i < int(pen.size()); ++i) pen[i]->object->SetActive(i != index);
    loaded = true;
}

Task<> FarmMiniGame::ChooseColor() {
    const int count = OfferedCount(level, minBuckets, int(std::size(paints)), Beyond::ByLevel);
    Ref<Object> anotherColor;
    for (int i = 0; i < count; ++i) {
        ColoringBucket& bucket = Panel().Add(bucketTemplate, i, count).Get<ColoringBucket>();
        bucket.Fill(paints[i], tractor->Middle());
        bucket.poured.Subscribe(*this, [this, i] {
            tractor->SetColor(paints[i].id);
            painted = true;
        });
        // The hint should lead to a visible change, so it takes the first bucket of another
        // colour: for a blue tractor the second, red one.
        if (!anotherColor && tractor->ColorId() != paints[i].id) anotherColor = bucket.object;
    }
    co_await Panel().Show();
    Voice::Of(*this).Say(tutorial ? "hw_color_tutor_2" : "color");
    Hint([this, anotherColor] { HintTap(*anotherColor); });
    co_await Until([this] { return painted; });

    completed.Raise(id);
    co_await AwaitContinue();
    // Stops new pours while the panel slides out.
    for (const Ref<ColoringBucket>& bucket : object->FindAllBelow<ColoringBucket>()) bucket->SetEnabled(false);
    co_await Panel().Hide();
}

}
