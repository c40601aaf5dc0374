/*
 * Runs one level: Play loads it, introduces it, and repeats the search until it is won. FindAll
 * waits for a tap through awaitedTap, which OnHideoutClick completes; while it is empty the
 * controller is busy, and taps open nothing. Load rebuilds hideouts, figures, tools and icons for
 * each try, and the list of characters to find decides when the search is won. Rustle runs beside
 * all this until Stop ends the waiting tasks.
 */
#include "games/seek/level/LevelController.h"
#include "common/scene/TouchLock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/KovinksAnalytics.h"
#include "games/seek/Sound.h"
#include "games/seek/level/DecorationsSwitcher.h"
#include "games/seek/level/GravikController.h"
#include "games/seek/level/Icons.h"
#include "games/seek/level/LevelScrollController.h"
#include "games/seek/level/LevelTutorialController.h"
#include "games/seek/tools/SearchController.h"

using namespace engine;

namespace seek {

static constexpr float inlineDistance = 8;
static constexpr int searchBounces = 2;
static const std::string hideoutClick = "kovinks_location_shelter_press";

void LevelController::Settings(SettingList& list) {
    list("hideoutLayers", hideoutLayers)("toolPanel", toolPanel)("search", search)("introIcons", introIcons);
    list("progressBar", progressBar)("scroll", scroll)("gravik", gravik)("decorations", decorations)("tutorial", tutorial);
    list("frame", frame)("flash", flash)("shaken", shaken);
}

Task<> LevelController::Play(LevelData data, int index, bool completedPreviously, KovinksAnalytics& reportTo) {
    // Kept as a pointer, so the analytics must outlive the level.
    analytics = &reportTo;
    common::TouchLock::Of(*this).AnswerAtOnce(*object);
    // Before the loop, since a subscription for each try would report things twice.
    Connect();
    scroll->SetWidth(float(data.Width) * levelUnit);
    // Drawn once and handed to every Load, so a new try hides the figures alike.
    const unsigned seed = RandomInteger(0, INT_MAX);
    Load(data, index, seed);
    // Needs the width and the hideouts, as he looks for a free place among them.
    gravik->StandAtDock();
    // Not awaited, because it never finishes by itself.
    Rustle();
    for (bool isFirstTry = true;; isFirstTry = false) {
        analytics->OnGameStart(index, data.SearchTypes);
        co_await Introduce(isFirstTry);
        tutorial->Begin(index == 0 && !completedPreviously);
        const bool won = co_await FindAll();
        tutorial->End();
        analytics->OnGameEnd();
        if (won) break;
        co_await Lose();
        Load(data, index, seed);
    }
    co_await Win();
}

void LevelController::Connect() {
    toolPanel->selected.Subscribe(*this, [this](SearchTool& tool) { analytics->OnToolSelected(tool.Kind()); });
    toolPanel->deselected.Subscribe(*this, [this](SearchTool& tool) { analytics->OnToolDeselected(tool.Kind()); });
    search->correctInspection.Subscribe(*this, [this](Hideout& hideout) {
        analytics->OnCorrectInspection(hideout);
        // While a hideout is being opened, this would break into his jump or his search.
        if (!Busy()) gravik->Play("nuvi_idea2");
    });
}

void LevelController::Stop() {
    // Makes the controller busy, so a late tap is still reported but opens nothing.
    awaitedTap.reset();
    tutorial->End();
    toolPanel->Withdraw();
    EndWaitingTasks();
}

void LevelController::Load(const LevelData& level, int index, unsigned seed) {
    // The figures are children of their hideouts and go with them.
    for (const Ref<Object>& layer : hideoutLayers) layer->DestroyChildren();
    hideouts.clear();
    charactersToFind.clear();
    std::vector<std::size_t> clickable;
    for (const HideoutData& data : level.Hideouts) {
        const Ref<Hideout> hideout = Create(data);
        // The index is noted before the hideout is added, so it is the one it is about to get.
        if (hideout && hideout->Clickable) clickable.push_back(hideouts.size());
        // A failed one is kept as null: hidings name their hideout by its index in the record, and
        // leaving a gap out would shift all later ones.
        hideouts.push_back(hideout);
    }

    std::vector<Ref<Hideout>> occupied;
    for (const Hiding& hiding : HideFigures(level, clickable, seed)) {
        Hideout& hideout = *occupied.emplace_back(hideouts[hiding.hideout]);
        Character& figure = hideout.object->Add(GetScope().LoadTemplate<Character>("Kovinks/Characters/" + hiding.figure));
        // The name must be set before IsSpider is asked, as that compares it.
        figure.object->name = hiding.figure;
        figure.Hide(hideout, hiding.tool);
        // The spider isn't among those to find, so a level can be won without ever meeting it.
        if (!figure.IsSpider()) charactersToFind.push_back(figure);
    }
    toolPanel->Initialize(level.SearchTypes);
    search->Initialize(occupied);
    introIcons->Load(charactersToFind);
    progressBar->Load(charactersToFind);
    // The index serves as the seed here, so a level's decorations look the same in every game.
    decorations->Set(level.Style, index);
}

Ref<Hideout> LevelController::Create(const HideoutData& data) {
    const Template<Hideout> original = GetScope().LoadTemplate<Hideout>("Kovinks/Hideouts/" + data.Name);
    if (!original || data.Layer < 0 || data.Layer >= std::ssize(hideoutLayers)) {
        LogError(data.Name + ": there is no such template, or no such layer");
        return nullptr;
    }
    Hideout& hideout = hideoutLayers[data.Layer]->Add(original, data.Position * levelUnit);
    hideout.object->name = data.Name;
    hideout.object->rotation = data.Rotation;
    hideout.object->scale = Vector::Both(data.Scale);
    // Scenery lies slightly behind the things that can be tapped in its layer.
    hideout.object->z = hideout.Clickable ? 0 : 0.05f;
    hideout.clicked.Subscribe(*this, &LevelController::OnHideoutClick);
    return hideout;
}

// The reverse of Create: positions are divided by the level unit, and scale.x stands for both
// axes. A layer that doesn't exist throws.
std::vector<HideoutData> LevelController::Export(int layer, std::optional<int> widthCap) const {
    std::vector<HideoutData> records;
    for (const Ref<Hideout>& hideout : hideoutLayers.at(layer)->FindAllBelow<Hideout>()) {
        const Object& thing = *hideout->object;
        const Vector at = thing.position / levelUnit;
        // The cap is in level units, like the width of a level, hence the factor. Without a cap,
        // positions below 0 are exported too.
        if (widthCap && (at.x < 0 || thing.position.x > float(*widthCap) * levelUnit))
            LogError(Format("{0} with position X:{1} was not exported (outside boundaries)", thing.name, at.x));
        else records.push_back({thing.name, at, thing.rotation, thing.scale.x, layer});
    }
    return records;
}

Task<> LevelController::Introduce(bool isFirstTry) {
    if (!isFirstTry) {
        co_await progressBar->SetShown(true);
        co_return;
    }
    gravik->Play("nuvi_icons");
    const Task<> told = PlayVoice(*this, Brand::Of(*this).startVoice);
    co_await introIcons->SetShown(true);
    co_await told;
    // Not awaited: the large icons shrink while the small ones appear.
    introIcons->SetShown(false);
    co_await progressBar->SetShown(true);
}

Task<bool> LevelController::FindAll() {
    // With nobody to find, this is won at once.
    while (!charactersToFind.empty()) {
        toolPanel->Offer();
        // From here until the tap, Busy is false.
        const Task<Ref<Hideout>> tap = awaitedTap.emplace();
        const Ref<Hideout> hideout = co_await tap;
        toolPanel->Block();

        // Taken out of the hideout, so that opening it again finds it empty and Rustle no longer
        // favours it.
        const Ref<Character> figure = std::exchange(hideout->AssignedCharacter, nullptr);
        search->RemoveFromSearch(*hideout);
        if (figure) figure->SetFoundState();
        // An empty hideout or the spider erases nothing, so completed is raised once, by the last
        // find.
        if (std::erase(charactersToFind, figure) > 0 && charactersToFind.empty()) completed.Raise();
        co_await Open(hideout, figure);
        // Leaves before the icons are updated, as Load will replace them anyway.
        if (figure && figure->IsSpider()) co_return false;
        progressBar->ShowFinds();
    }
    co_return true;
}

// Now and then something stirs, there most often where somebody hides.
Task<> LevelController::Rustle() {
    while (true) {
        co_await Seconds(Random(1.5f, 3));
        // A hideout with somebody in it is entered three times: beside two empty ones in view, it
        // is picked three times in five.
        std::vector<Ref<Hideout>> stirring;
        for (const Ref<Hideout>& hideout : hideouts)
            if (hideout && hideout->Clickable && scroll->InView(*hideout->object))
                stirring.insert(stirring.end(), hideout->AssignedCharacter ? 3 : 1, hideout);
        if (!Busy() && !stirring.empty()) Random(stirring)->Rustle();
    }
}

void LevelController::OnHideoutClick(Hideout& hideout) {
    analytics->OnHideoutClick(hideout);
    PlaySound(*this, hideoutClick);
    tutorial->OnHideoutClick(hideout);
    // Emptied before it is completed, so the controller is already busy when FindAll goes on, and
    // a second quick tap finds nothing to complete.
    if (const auto tap = std::exchange(awaitedTap, std::nullopt)) tap->Complete(Ref(hideout));
}

Task<> LevelController::Open(Ref<Hideout> hideout, Ref<Character> figure) {
    PlayVoice(*this, "kovinks_hideout_check", 3);
    const bool clearsView = Brand::Of(*this).clearsView;
    // One of two ways to make the hideout visible: here it becomes the last child of its layer,
    // otherwise what stands before it is switched off after the jump.
    if (!clearsView) hideout->object->SetSiblingIndex(int(hideout->object->Parent()->Children().size()) - 1);
    // Not awaited, so the camera flies while he jumps. It locks the scrolling until ResetDepth
    // below.
    scroll->GoTo(hideout->object->ToWorld(hideout->Markers.SonarDock), hideout->object->World().z);
    co_await gravik->JumpTo(*hideout);
    const auto hidden = clearsView ? ClearViewOf(*hideout) : std::vector<Ref<Hideout>>();

    gravik->SetSearchLoop();
    if (figure) figure->PlayHideAnimation();
    for (int bounce = 0; bounce < searchBounces; ++bounce) {
        PlaySound(*this, hideoutClick);
        co_await hideout->Squash();
    }

    std::vector<Task<>> shows;
    if (!figure) shows = {gravik->Play("nuvi_not detect"), PlayVoice(*this, "kovinks_level_hideout_nothing", 2)};
    else if (figure->IsSpider()) shows = {gravik->Play("nuvi_spider"), PlayVoice(*this, "kovinks_level_hideout_find_spider", 3)};
    else shows = {gravik->Play("nuvi_cam_front"), PlayVoice(*this, "kovinks_level_hideout_find_kovink", 2)};
    if (figure) shows.push_back(figure->PlayFindAnimation());
    // Animation, voice and figure run together, and the longest of them decides when the camera
    // goes back.
    co_await AllOf(*this, shows);

    scroll->ResetDepth();
    // Whatever ClearViewOf switched off must come back here, or it could no longer be tapped.
    for (const Ref<Hideout>& one : hidden) one->object->SetActive(true);
}

// Gives those that it has switched off.
std::vector<Ref<Hideout>> LevelController::ClearViewOf(Hideout& hideout) {
    std::vector<Ref<Hideout>> hidden;
    for (const Ref<Hideout>& other : hideouts) {
        if (!other) continue;
        // Smaller z is closer to the camera. The hideout itself and its whole layer give 0 and
        // stay.
        const float nearer = hideout.object->Parent()->World().z - other->object->Parent()->World().z;
        const float aside = Distance(hideout.object->WorldPosition(), other->object->WorldPosition());
        // A layer 3 nearer and 6 aside is about 6.7 away and goes; at 7.5 aside it is about 8.1
        // and stays.
        if (nearer > 0 && std::hypot(nearer, aside) < inlineDistance) hidden.emplace_back(other)->object->SetActive(false);
    }
    return hidden;
}

Task<> LevelController::Lose() {
    toolPanel->Withdraw();
    std::vector<Task<>> shows{gravik->ReturnToDock(scroll->Middle()), progressBar->PlayLose()};
    // Those not yet found show themselves too, which has to happen before Load destroys them.
    for (const Ref<Character>& figure : charactersToFind) shows.push_back(figure->PlayHideAnimation());
    co_await AllOf(*this, shows);
    gravik->Play("Dance-7");
    PlayVoice(*this, "kovinks_level_restart"); // the search goes on meanwhile
}

Task<> LevelController::Win() {
    toolPanel->Withdraw();
    // Like the icons below, it runs beside the voice, which alone sets the pace.
    gravik->PlayWinAnimation();
    introIcons->SetShown(true);
    co_await PlayVoice(*this, "kovinks_level_finish", 2);
    PlaySound(*this, "kovinks_location_level_finish");
    frame->SetActive(true);
    shaken->Shake({0.3f, 0.3f}, 0.85f, 5);
    co_await Seconds(1);
    flash->SetActive(true);
    flash->ScaleTo({5, 5}, 0.5f, Ease::OutExpo);
    // As long as the flash grows, so Play ends with it at full size.
    co_await Seconds(0.5);
}

}
