/*
 * Runs one stay on the map as two routines side by side. Run links the saved records, reads the
 * configuration, starts Travel and waits for the back button. Travel settles what the last game or
 * gift brought, builds the map, greets the child and launches what is tapped. Both work on the
 * same progress->Data, so a change must be saved before the visit is left. Travel's task is kept
 * in travelling, where Run and ReloadMapScene can stop it.
 */
#include "games/gamemap/GameRoot.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"
#include "engine/flow/FirstRaised.h"
#include "engine/scene/Settings.h"
#include "games/gamemap/scene/MapController.h"
#include "games/shared/maps/QAButtons.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace gamemap {

// A launch that says nothing of success is kept apart from a loss, because Greet and ShouldAnimate
// answer the two differently.
static Arrival ArrivalOf(const kit::InitializeDto::WebGameInfo& launch) {
    if (!launch.ContainsSuccessParam()) return Arrival::FromCatalog;
    return launch.GetGameSuccess() ? Arrival::Won : Arrival::NotWon;
}

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    // The records are linked before Begin, and their data is read only after it.
    analytics = &visit.Link<MapAnalytics>();
    progress = &visit.Link<kit::GameProgress<MapProgressData>>();
    gifts = &visit.Link<kit::MetaProgress>();
    co_await visit.Begin();
    visit.TakeBackButton();

    const auto launch = visit.Record().webgame.value_or(kit::InitializeDto::WebGameInfo{});
    const Result<MapConfig> given = MapConfig::ParseFromGameParams(launch.gameParams);
    if (!given) co_return GiveUp(given.Why());
    config = *given;
    if (visit.Record().dev) AddQAButtons();
    travelling = Travel(ArrivalOf(launch));

    co_await visit.BackPressed();
    // Travel is stopped first, so that it cannot launch a game while the visit closes. VisitEnds
    // adds the play time to the data, hence the save after it.
    StopRoutine(travelling);
    analytics->Exit();
    analytics->VisitEnds(progress->Data);
    progress->Save();
    visit.Leave(WayOut::Exit);
}

Task<> GameRoot::Travel(Arrival arrival) {
    MapProgressData& data = progress->Data;
    // Comes before the map is built: closing an iteration changes the number of games, and with it
    // the layout.
    co_await Settle(arrival);
    if (!BuildMap()) co_return GiveUp(Format("The game map has no layout for {0} games", progression->GamesCount()));
    scenes->Uncover();
    Sounds::Of(*this).Play("music");
    Sounds::Of(*this).Play("ambient");
    Visit::Of(*this).ReportStarted();
    analytics->MapShown(data, *progression);
    Greet(arrival);
    // Keeps the chosen layout, the checkpoints already sent and the cleared FirstStart.
    progress->Save();

    // Awaited only on the way to the gift; otherwise the loop below listens for taps at once.
    const Task<> sailing = map->SailToCurrentItem(ShouldAnimate(arrival));
    if (progression->IsGiftReached()) {
        co_await sailing;
        co_await map->HandOverGift();
        co_await LaunchGame(config.MetaGame);
        co_return;
    }
    // A launch that fails leaves the map as it was.
    while (!Visit::Of(*this).Left()) {
        co_await FirstRaised(*this, {&map->currentTapped});
        analytics->GameLaunch(data);
        // The index is in range: Initialize keeps GamesCompleted from 0 to the count, and at the
        // count itself the gift branch has returned.
        co_await LaunchGame(progression->CurrentIteration().Games[data.GamesCompleted]);
    }
}

Task<> GameRoot::Settle(Arrival arrival) {
    // Made anew for each Travel, so IsGiftCollected speaks of this arrival alone. It refers to
    // progress->Data and config, which must outlive it.
    progression.emplace(progress->Data, config).Initialize(arrival, gifts->Data);
    if (!progression->NeedsOffer(gifts->Data)) co_return;
    progress->Save(); // the win counts, however long the host takes
    gifts->UnlockNextGift();
    // Offered needs the host's answer, so the gifts are loaded again first.
    co_await LoadGifts();
    progression->Offered(arrival, gifts->Data);
}

Task<> GameRoot::LoadGifts() {
    const Completion<> loaded;
    gifts->Load([loaded](const kit::MetaInfo&) { loaded.Complete(); });
    return loaded;
}

bool GameRoot::BuildMap() {
    MapProgressData& data = progress->Data;
    const auto layouts = LoadRecord<std::vector<MapLayout>>(GetScope(), "GameMap/Layouts").value();
    // A saved layout that still fits is kept, so the islands stay the same between visits.
    const MapLayout* layout = GetLayout(layouts, progression->GamesCount(), data.LayoutId, data.LastCompletedLayoutId);
    if (!layout) return false;
    data.LayoutId = layout->id;
    map = scenes->Load<MapController>("GameMap_MainScene");
    map->Initialize(*layout, data.GamesCompleted);
    map->giftTapped.Subscribe(*this, [this] { analytics->GiftTap(progress->Data); });
    return true;
}

// A welcome cuts the phrase before it.
void GameRoot::Greet(Arrival arrival) {
    Voice& voice = Voice::Of(*this);
    if (progression->IsGiftReached()) {
        Sounds::Of(*this).Play("GiftAvailable");
        voice.Say("IterationEnd");
    }
    if (progression->IsGiftCollected()) voice.Say("IterationNext");

    // The exchange clears the flag and Travel saves it, so this phrase comes once per record. A
    // loss gets no welcome.
    if (std::exchange(progress->Data.FirstStart, false)) voice.Say("WelcomeFirstStart");
    else if (arrival == Arrival::Won) voice.Say("WelcomeSuccess");
    else if (arrival == Arrival::FromCatalog) voice.Say("WelcomeRegular");
}

// Says whether the ship has a way to go. After a loss on the first island, ExpectedGameCompletion
// is still set and the ship is already there: false. After an opened gift NextIteration has
// cleared it, so the same NotWon gives true.
bool GameRoot::ShouldAnimate(Arrival arrival) const {
    const MapProgressData& data = progress->Data;
    if (progression->IsGiftReached()) return true;
    if (data.GamesCompleted > 0) return arrival == Arrival::Won;
    return arrival == Arrival::FromCatalog || !data.ExpectedGameCompletion;
}

// Takes the game by value: the level is written into its parameters, and the copy must last
// through the cover.
Task<> GameRoot::LaunchGame(MapConfigGame game) {
    const int level = QALevel100 ? 100 : progression->GetLevelForGame(game);
    MapConfigGamePayload& payload = game.Payload;
    payload.GameParams.Set(kit::InitializeDto::WebGameInfo::GameMapLevel, level);
    progression->LaunchedGame(game, level);
    // Saved before the wait, so a win can be matched to its level later. The second save adds the
    // play time.
    progress->Save();

    co_await scenes->Cover();
    analytics->VisitEnds(progress->Data);
    progress->Save();
    Visit::Of(*this).LeaveBy([&] { kit::GameProtocol::LaunchGame(payload.GameId, payload.ConfigUrl, payload.GameParams); });
}

void GameRoot::GiveUp(const std::string& why) {
    common::Logger::Error(why, true);
    Visit::Of(*this).Leave(WayOut::Exit);
}

void GameRoot::AddQAButtons() {
    QAButtons& buttons =
        QAButtons::AddTo(*object, [this] { return ToJsonText(progress->Data) + "\n" + ToJsonText(gifts->Data); });
    buttons.Add("Reset", [this] {
        analytics->VisitEnds(progress->Data);
        progress->ResetData();
        ReloadMapScene(Arrival::FromCatalog);
    });
    // Feigns a win, so Initialize counts one more island unless the gift is reached.
    buttons.Add("Next", [this] {
        analytics->VisitEnds(progress->Data);
        ReloadMapScene(Arrival::Won);
    });
    buttons.Add("Take gift", [this] {
        gifts->TakeGift();
        LoadGifts();
    });
    level100Label = buttons.Add("LVL100\noff", [this] {
        // LaunchedGame notes the 100 too, so a win is then recorded at that level.
        QALevel100 = !QALevel100;
        level100Label->text = QALevel100 ? "LVL100\nON" : "LVL100\noff";
    });
}

Task<> GameRoot::ReloadMapScene(Arrival arrival) {
    // The old Travel must not go on using the map and progression that the next one replaces. The
    // child may leave during the cover, hence the check after it.
    StopRoutine(travelling);
    co_await scenes->Cover();
    if (!Visit::Of(*this).Left()) travelling = Travel(arrival);
}

}
