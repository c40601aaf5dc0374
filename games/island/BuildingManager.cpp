#include "games/island/BuildingManager.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/island/Analytics.h"
#include "games/island/Building.h"
#include "games/island/BuildingPoint.h"
#include "games/island/ChoiceManager.h"
#include "games/island/Marker.h"
#include "games/island/Replies.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace island {

// On the island nobody is ever interrupted.
static Task<> TryToSay(const Owner& owner, const std::string& line) {
    return Voice::Of(owner).Say(line, Busy::Skip);
}

void BuildingManager::Settings(SettingList& list) {
    list("sequnce", sequnce)("afterSequence", afterSequence)("points", points)("marker", marker);
    list("choiceManager", choiceManager)("replies", replies)("idle", idle)("hand", hand);
}

Task<> BuildingManager::Play(IslandProgressData saved) {
    order = {ReadSequence(sequnce), ReadSequence(afterSequence)};
    record = std::move(saved);
    record.choiceCount = order.Wrapped(record.choiceCount);
    canBuild = record.CanBuild();
    buildingPoints = points->FindAllBelow<BuildingPoint>();
    for (const Ref<BuildingPoint>& point : buildingPoints) {
        point->CreateBuilding(record.StyleOf(point->object->name));
        point->tapped.Subscribe(*this, [this, point](Building& building, bool isRuin) {
            if (canBuild && point == Ref(CurrentPoint())) marker->Tap(); // it shines, and so is tapped itself
            else OnBuildingTap(building, isRuin);
        });
    }
    idle->due.Subscribe(*this, &BuildingManager::PromptIdleChild);
    greeting = Greet();

    if (canBuild) co_await Build(co_await AskForAChoice());
    marker->Show(CurrentPoint().MarkerPlace(), false);
    while (true) {
        co_await marker->NextTap();
        TryToSay(*this, "unavalibleClips");
        Analytics::Current().LevelTap(record.choiceCount, false);
    }
}

void BuildingManager::Stop() {
    EndWaitingTasks();
    idle->Stop();
    Voice::Of(*this).Stop();
}

std::vector<std::string> BuildingManager::ReadSequence(const std::string& path) const {
    const auto file = GetScope().resources.Load<JsonFile>(path);
    if (!file) throw std::runtime_error("no build order '" + path + "'");
    return Split((*file->json)["sequence"].AsText(), ",");
}

BuildingPoint& BuildingManager::CurrentPoint() const {
    return points->At(order.GetCurrentName(record.choiceCount))->Get<BuildingPoint>();
}

IslandProgressData BuildingManager::Record() const {
    IslandProgressData whole = record;
    whole.buildingsNames.emplace();
    whole.buildingsInfo.emplace();
    for (const Ref<BuildingPoint>& point : buildingPoints) {
        whole.buildingsNames->push_back(point->object->name);
        whole.buildingsInfo->push_back(point->GetStyle().ToString());
    }
    return whole;
}

Task<> BuildingManager::Greet() {
    if (record.choiceCount > 0) {
        idle->Restart();
        TryToSay(*this, "hello");
        co_return;
    }
    // The island lives on while the window has no focus, but a line then waits, and would cost the next one.
    co_await AllOf(*this, Seconds(9), TryToSay(*this, "island2_first_start"));
    co_await Until([this] { return !choiceManager->IsOpen(); });
    hand->Tap(*marker->object);
    TryToSay(*this, "island2_stage_open");
}

void BuildingManager::PromptIdleChild() {
    if (!Voice::Of(*this).MayRemind("idle")) return;
    if (choiceManager->IsOpen()) TryToSay(*this, "clips"); // the hammer lies under the windows now
    else TryToSay(*this, canBuild ? "canBuildVoices" : "cantBuildVoices");
}

Task<Style> BuildingManager::AskForAChoice() {
    choiceManager->Preload(CurrentPoint(), order.IsAfterSequence(record.choiceCount));
    marker->Show(CurrentPoint().MarkerPlace(), true);
    while (true) {
        co_await marker->NextTap();
        hand->Hide();
        Analytics::Current().LevelTap(record.choiceCount, true);
        if (const std::optional<Style> choice = co_await choiceManager->CreateChoice()) co_return *choice;
        idle->Restart(); // also on the first day, whose greeting may be over
        Analytics::Current().EndGame();
        Analytics::Current().MetaEnter();
    }
}

Task<> BuildingManager::Build(Style choice) {
    const Ref<BuildingPoint> point = CurrentPoint();
    const bool first = record.choiceCount == 0;
    greeting.Stop();
    if (first) idle->Stop(); // until its end, whose lines would find the voice busy
    marker->Hide();
    canBuild = false;
    point->Choose(choice);
    record.choiceCount = order.Wrapped(record.choiceCount + 1);
    record.lastDateDays = Today();
    chosen.Raise(Record());

    co_await choiceManager->SendChoice();
    const Ref<Building> building = co_await point->Build();
    Analytics::Current().Victory();
    const Task<> named = building->sPhrase.empty() ? Task<>() : Voice::Of(*this).Say(building->sPhrase, Busy::Queue);
    co_await AllOf(*this, Seconds(4), named);
    if (first) EndFirstVisit();
}

// The hand shows the way home, until the child touches anything.
Task<> BuildingManager::EndFirstVisit() {
    co_await AllOf(*this, Seconds(7), TryToSay(*this, "island2_first_build_finish"));
    idle->Restart();
    TryToSay(*this, "island2_finish_first_visit");
    hand->Tap(Visit::Of(*this).BackButtonPlace() + Vector{0.2f, -0.2f});
    idle->touched.Subscribe(*hand, &Hand::Hide);
}

void BuildingManager::OnBuildingTap(Building& building, bool isRuin) {
    replies->GetVoiceQueue(building.sPhrase, building.lPhrase);
    if (isRuin) TryToSay(*this, "ruinsClips");
    if (mascotRun.Done()) mascotRun = building.AnimateGravik(); // one at a time on the whole island
}

}
