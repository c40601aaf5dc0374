/*
 * Leads the visit in a loop: show the map, wait for a choice, play the dish, return to the map.
 * The back button cuts in through a Cancellation taken anew for the map and for the level; on the
 * map it ends the visit, in a level it leads back to the map. The saved progress decides on
 * greeting, lesson and tuning.
 */
#include "games/chef/GameRoot.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Settings.h"
#include "games/chef/level/GameLoop.h"
#include "games/chef/level/TuningSliders.h"
#include "games/chef/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace chef {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes)("report", report);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<GameProgress>>();
    co_await visit.Begin();
    common::DebugTarv::Log("Client", "[webglgame] DTO loaded: " + visit.GameId() + ", user language: " + visit.Record().language);
    visit.TakeBackButton();
    report->Reach("Config");

    // The start of the visit is reported with the first map alone.
    for (bool arriving = true;; arriving = false) {
        const Ref<MapController> map = co_await scenes->Show<MapController>("GravikChef_2_0_MapScene");
        map->Display(progress->Data);
        Sounds::Of(*this).Play("backgroundMusic");
        TellReportOfProgress();
        report->Reach("Map");
        report->Reach("Taps");
        if (arriving) visit.ReportStarted();

        const Task<> greeting = Greet(map);
        const Cancellation back = visit.NextBack();
        const std::optional<DishKind> kind = co_await Unless(back, map->Choose());
        // The greeting runs beside the choice and must not speak or hint once that is settled.
        greeting.Stop();
        map->StopHinting();
        if (kind) CountTap(*kind);
        // Also fails when back ended the choice, so past this line kind has a value.
        if (!co_await Unless(back, Seconds(0.5))) co_return visit.Leave(WayOut::Recommend);

        co_await scenes->Cover(map->PlaceOf(*kind));
        while (co_await PlayLevel(*kind)) {
        }
    }
}

Task<> GameRoot::Greet(Ref<MapController> map) {
    co_await Seconds(1);
    if (!progress->Data.metaTutorialPlayed) {
        Voice::Of(*this).Say("chefgravik_first_start");
        co_await Seconds(4.5);
        map->Hint();
        // Set only after the hint, 5.5 seconds in; a child who chooses earlier is greeted again on
        // the next map.
        progress->Data.metaTutorialPlayed = true;
        progress->Save();
    }
    map->HintWhenIdle();
}

void GameRoot::CountTap(DishKind kind) {
    ++progress->Data.Of(kind).taps; // rides along with the next save
    TellReportOfProgress();
    report->Reach("Taps");
    report->Reach("OpenTap");
}

Task<bool> GameRoot::PlayLevel(DishKind kind) {
    Visit& visit = Visit::Of(*this);
    const Dish dish = Dish::Load(GetScope(), kind);
    Tuning& tuning = Tuning::Of(dish, progress->Data.Of(kind).completed);
    const Ref<GameLoop> loop = co_await scenes->Show<GameLoop>("GravikChef_2_0_GameScene");
    const Task<> playing = loop->Play(dish, &tuning);
    if (visit.Record().dev) AddTuningSliders(*loop, tuning, [playing] { playing.Stop(); });

    const Cancellation back = visit.NextBack();
    if (co_await Unless(back, Seconds(0.3))) {
        // Has to come before AnnounceLevel, which sets the flag.
        if (!progress->Data.levelTutorialPlayed) loop->LeadByHand();
        AnnounceLevel(dish);
        report->Reach("Start");
    }
    const bool won = co_await Unless(back, playing);
    if (won) {
        // Counted before the celebration, so going back during it keeps the win.
        CountWin(kind);
        if (co_await Unless(back, loop->Celebrate())) report->Reach("Victory");
    }
    loop->Stop();
    if (back.Cancelled()) report->Reach("Left");
    co_await scenes->Cover(loop->BurgerPlace());
    // Neither won nor left means that playing was stopped, as the tuning sliders do; Run then
    // plays the dish again.
    co_return !won && !back.Cancelled();
}

void GameRoot::AnnounceLevel(const Dish& dish) {
    Voice& voice = Voice::Of(*this);
    // The first announcement ever is the lesson's; later ones alternate between the dish's own
    // phrase and the general one, beginning with the dish's.
    if (std::exchange(progress->Data.levelTutorialPlayed, true)) voice.Say(levelsAnnounced++ % 2 ? "start" : dish.startPhrase);
    else {
        voice.Say("chefgravik_freemode");
        progress->Save();
    }
}

void GameRoot::CountWin(DishKind kind) {
    ++progress->Data.Of(kind).completed;
    ++progress->Data.metaScreenIterations;
    progress->Save();
    TellReportOfProgress();
    report->Reach("AllCompleted");
    report->Reach("Won");
}

void GameRoot::TellReportOfProgress() {
    GameProgress& data = progress->Data;
    report->Set("iterations", data.metaScreenIterations);
    report->Set("allCompleted", data.AllLevelsCompleted());
    // Gives keys such as tapsOnBurger.
    for (const DishKind kind : {DishKind::Burger, DishKind::Cake, DishKind::Waffle})
        report->Set("tapsOn" + NameOf(kind), data.Of(kind).taps);
}

}
