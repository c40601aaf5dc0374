#include "games/dots/GameManager.h"
#include "common/widgets/Iris.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "games/dots/Catalog.h"
#include "games/dots/Easel.h"
#include "games/dots/SceneTransitionManager.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"

using namespace engine;
using namespace shared;

namespace dots {

bool Seldom::Due() {
    if (toSkip-- > 0) return false;
    toSkip = skipCount;
    return true;
}

void GameManager::Settings(SettingList& list) {
    switches.Settings(list);
    list("easel", easel)("catalog", catalog)("transitions", transitions)("iris", iris)("sun", sun)("gravik", gravik);
    list("startLoopDelay", startLoopDelay)("showPictureOnMolbertTime", showPictureOnMolbertTime);
    list("RegularLevelLaunchPhraseSkipCount", launchPhrase.skipCount)("MapLaunchPhraseSkipCount", mapPhrase.skipCount);
}

Task<> GameManager::Run() {
    Visit& visit = Visit::Of(*this);
    co_await switches.Begin(visit);
    progress = &visit.Link<kit::GameProgress<UserProgress>>(switches.ProgressClient());
    co_await visit.LoadLate(*progress);
    database = LoadRecord<Database>(GetScope(), "Database").value();
    progress->Data.Actualize(database.Names());
    catalog->SpawnSlots(database);
    transitions->Show(Area::Room);
    Sounds::Of(*this).Play("music");
    Sounds::Of(*this).Play("ambient");
    visit.ReportStarted();
    visit.TakeBackButton();
    sun->PlayThenLoop("start", "idle");
    iris->SetClosed(false);

    co_await Unless(visit.NextBack(), Play());
    EndWaitingTasks();
    visit.Leave();
}

// Ends with the last picture, unless that came up by chance.
Task<> GameManager::Play() {
    const int count = int(database.FigureInfos.size());
    const std::optional<std::string> opened = progress->Data.Opened();
    int index = opened ? database.IndexOf(*opened) : RandomInteger(0, count);
    for (bool byChance = !opened;; byChance = false) {
        co_await DrawPicture(index);
        if (index == count - 1 && !byChance) break;
        index = co_await ChooseNext(index);
    }
    co_await Seconds(0.5);
}

Task<> GameManager::DrawPicture(int index) {
    const FigureInfo& figure = database.FigureInfos[index];
    Report& report = Report::Of(*this);
    report.Set("level", figure.Name);
    report.Reach("GameStart");
    easel->Spawn(figure, database);
    co_await Seconds(startLoopDelay);
    SayStartPhrase(figure);
    gravik->PlayThenLoop("point", "idle");
    co_await easel->ShowDots();
    co_await transitions->ZoomToMolbert();

    co_await easel->Draw(progress->Data.IntroFingerPlayed);
    Complete(figure.Name);
    co_await easel->ShowImage();
    report.Reach("GameEnd");
    gravik->PlayThenLoop("joy", "idle");
    Voice::Of(*this).Say("pictures/" + figure.Name);
    co_await Seconds(showPictureOnMolbertTime);
    co_await transitions->HangOnWall();
    report.Reach("Victory");
}

Task<int> GameManager::ChooseNext(int finished) {
    co_await iris->Close();
    easel->Clear();
    transitions->Show(Area::Catalog);
    catalog->InitializeSlots(progress->Data, false);
    MoveCatalogToOpened(finished);
    co_await iris->Open();

    Report::Of(*this).Reach("Catalog");
    catalog->InitializeSlots(progress->Data);
    catalog->Slot(finished).Highlight();
    const Tween phrase = CallAfter(*this, 1.2f, [this] {
        if (mapPhrase.Due()) Voice::Of(*this).Say("openMap");
    });
    const Ref<Object> buttons = Visit::Of(*this).Record().dev ? &AddDeveloperButtons() : nullptr;
    const int chosen = co_await catalog->Choose();
    phrase.Stop();
    if (buttons) buttons->Destroy();

    co_await iris->Close();
    transitions->Show(Area::Room);
    co_await iris->Open();
    Report::Of(*this).Set("launchFrom", "GameMetaScreen");
    co_return chosen;
}

// Each of the two introductions is heard once on a device.
void GameManager::SayStartPhrase(const FigureInfo& figure) {
    const bool single = figure.Parts.size() == 1;
    const char* key = single ? "Dots_was_single_color_tutor_played" : "Dots_was_many_color_tutor_played";
    if (OnceOnThisDevice(key)) {
        launchPhrase.toSkip = launchPhrase.skipCount;
        Voice::Of(*this).Say(single ? "start_single_color" : "start_many_color");
    } else if (launchPhrase.Due()) Voice::Of(*this).Say("levelLaunch");
}

void GameManager::Complete(const std::string& name) {
    if (progress->Data.Complete(name, database.Names())) progress->Save();
}

void GameManager::MoveCatalogToOpened(int otherwise) {
    const std::optional<std::string> opened = progress->Data.Opened();
    catalog->MoveTo(opened ? database.IndexOf(*opened) : otherwise);
}

Object& GameManager::AddDeveloperButtons() {
    const auto refresh = [this] {
        catalog->InitializeSlots(progress->Data);
        MoveCatalogToOpened(0);
    };
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*object);
    buttons.unlockNext.Subscribe(*this, [this, refresh] {
        Complete(progress->Data.Opened().value_or(""));
        refresh();
    });
    buttons.resetProgress.Subscribe(*this, [this, refresh] {
        progress->ResetData();
        progress->Data.Actualize(database.Names());
        progress->Save();
        refresh();
    });
    return *buttons.object;
}

}
