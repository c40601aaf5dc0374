/*
 * Runs a visit as one coroutine: Begin loads the tuning and links the progress, then the loop
 * shows the map, plays a level and returns to the map. The map is loaded at the start of each
 * turn, also when LevelWithoutMap then skips it. Three members carry news onward: justBuilt and
 * inNewSector to the map and its greeting, explainsLevels to the next level. A back press on the
 * map ends the visit; in a level it leads to the map, unless the game map asked for that level.
 */
#include "games/shapes/GameRoot.h"
#include "engine/base/Random.h"
#include "games/shapes/level/GameLoop.h"
#include "games/shapes/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace shapes {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes)("report", report);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    co_await Begin();
    for (bool arriving = true;; arriving = false) {
        const Ref<MapController> map = LoadMap();
        if (arriving) visit.ReportStarted();
        co_await Seconds(0.2);

        std::optional<int> level = LevelWithoutMap();
        if (!level) {
            scenes->Uncover();
            Welcome(*map);
            const std::optional<MapChoice> choice = co_await Unless(visit.NextBack(), map->Choose(visit.Record().dev));
            map->EndWaitingTasks();
            if (!choice) co_return visit.Leave(WayOut::Recommend);
            co_await scenes->Cover(choice->place);
            if (choice->kind != MapChoice::House) {
                ObeyDeveloper(*choice);
                // The next turn loads the map anew from the changed progress.
                continue;
            }
            level = choice->level;
        }

        const bool won = co_await PlayLevel(*level);
        if (visit.MapLevel()) co_return visit.LeaveToMap(won);
    }
}

Task<> GameRoot::Begin() {
    Visit& visit = Visit::Of(*this);
    GetScope().frameRate = 30;
    config = LoadRecord<GameConfig>(GetScope(), "ruzirirurevo/game_config").value();
    progress = &visit.Link<kit::GameProgress<GameProgress>>();
    const Pausing allButTheVoice{.channels = {Channel::FX, Channel::Music, Channel::Ambient}};
    co_await visit.Begin(allButTheVoice);
    visit.TakeBackButton();
    report->Reach("Config");
    report->Reach(visit.MapLevel() ? "FromMap" : "FromCatalog");

    Sounds& sounds = Sounds::Of(*this);
    for (const Channel channel : allChannels) sounds.SetLevel(channel, 1); // this game keeps its own levels
    sounds.Play("music");
    sounds.Play("ambient");
}

Ref<MapController> GameRoot::LoadMap() {
    const Ref<MapController> map = scenes->Load<MapController>("RuziriRurevo_2_0_MapScene");
    // Handing justBuilt over empties it, so a later map does not hammer the same house again.
    map->Display(progress->Data, std::exchange(justBuilt, {}));
    inNewSector = false;
    // The stored sector starts at -1: reaching 0 is just noted, while going from 0 to 1 also lifts
    // the fog.
    if (const int sector = map->Sector(); sector > progress->Data.lastUnlockedSector) {
        inNewSector = sector > 0;
        if (inNewSector) map->LiftFog();
        progress->Data.lastUnlockedSector = sector;
        progress->Save();
    }
    TellReportOfProgress();
    report->Reach("Map");
    return map;
}

// A child who has built nothing yet, or comes from the game map, begins in a level.
std::optional<int> GameRoot::LevelWithoutMap() {
    const std::optional<int> asked = Visit::Of(*this).MapLevel();
    if (!asked && progress->Data.lastPlayedLevelIdx != -1) return std::nullopt;
    progress->Data.lastPlayedLevelIdx = 0; // so that back leads to the map
    explainsLevels = true;
    const int level = asked.value_or(1);
    // A number outside 1 to maxLevel, such as 0, gives a random house instead.
    return level >= 1 && level <= config.maxLevel ? level : RandomInteger(1, config.maxLevel + 1);
}

void GameRoot::Welcome(MapController& map) {
    // The flag is cleared and saved here, so the next map is greeted by the voice instead.
    if (std::exchange(progress->Data.firstGameLaunch, false)) {
        map.Introduce();
        progress->Save();
        return;
    }
    // levels holds one entry for a house however often it was played, so its size counts different
    // houses.
    const bool isAllBuilt = std::ssize(progress->Data.levels) >= config.maxLevel;
    Voice::Of(*this).Say(inNewSector ? "sector" : isAllBuilt ? "welcome_again" : "welcome");
}

void GameRoot::ObeyDeveloper(const MapChoice& choice) {
    GameProgress& data = progress->Data;
    if (choice.kind == MapChoice::Reset) progress->ResetData();
    else {
        if (data.MarkLevelAsPlayed(data.lastPlayedLevelIdx + 1)) justBuilt = data.lastPlayedLevelIdx;
        explainsLevels = false;
    }
    progress->Save();
}

Task<bool> GameRoot::PlayLevel(int level) {
    Visit& visit = Visit::Of(*this);
    const Ref<GameLoop> loop = scenes->Load<GameLoop>("RuziriRurevo_2_0_GameScene");
    report->Reach("Start");
    CallAfter(*loop, 0.2f, [this] { scenes->Uncover(); });
    if (explainsLevels) Voice::Of(*this).Say("tutorial");

    // One cancellation serves both waits, so a back press during the game or the celebration is
    // seen below.
    const Cancellation back = visit.NextBack();
    const bool won = co_await Unless(back, loop->Play(level, config));
    if (won) {
        // Counted and saved before the celebration, so that back during it does not cost the win.
        CountWin(level);
        co_await Unless(back, loop->Celebrate());
    }
    loop->Stop();
    std::optional<Vector> centre;
    // After back the cover gets the button's place as its centre; otherwise it gets none.
    if (back.Cancelled()) {
        report->Reach("Left");
        centre = visit.BackButtonPlace();
    }
    co_await scenes->Cover(centre);
    co_return won;
}

void GameRoot::CountWin(int level) {
    GameProgress& data = progress->Data;
    data.fullCycles += level == config.maxLevel;
    ++data.metaScreenIterations;
    if (data.MarkLevelAsPlayed(level)) justBuilt = level;
    progress->Save();
    TellReportOfProgress();
    if (level == config.maxLevel) report->Reach("AllCompleted");
    report->Reach("Won");
}

void GameRoot::TellReportOfProgress() {
    report->Set("iterations", progress->Data.metaScreenIterations);
    report->Set("allCompleted", progress->Data.fullCycles > 0);
}

}
