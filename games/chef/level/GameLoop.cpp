#include "games/chef/level/GameLoop.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/chef/level/BurgerHero.h"
#include "games/chef/level/IndicatorPanel.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace chef {

constexpr float plateBelowBurger = 1.4f;
constexpr float waitingForBurger = 0.2f; // the share of its speed that a piece keeps while the burger hurries to it

void GameLoop::Settings(SettingList& list) {
    list("mainCamera", mainCamera)("kitchen", kitchen)("playfield", playfield)("burgerAnchor", burgerAnchor);
    list("gravik", gravik)("indicatorPanel", indicatorPanel)("idle", idle)("hand", hand);
    list("pieceTemplate", pieceTemplate)("spiderTemplate", spiderTemplate)("burgerTemplate", burgerTemplate);
    list("plateTemplate", plateTemplate)("confetti", confetti);
}

Task<> GameLoop::Play(Dish toCook, Tuning* withTuning) {
    dish = std::move(toCook);
    tuning = withTuning;
    kitchen->sprite = dish.kitchen;
    idle->due.Subscribe(*this, [this] {
        Voice::Of(*this).Remind("chefgravik_freemode");
        LeadByHand();
    });
    idle->Restart();

    for (burgerIndex = 0;; ++burgerIndex) {
        LayTable();
        while (!burger->IsCovered()) {
            co_await NextFrame();
            FollowWindow();
            SpawnWhenDue();
            if (burger->Stacked() < tallestStack) LowerPieces();
            else Catch(AddFood(dish.top, plates.Under(burger->object->position.x)));
            if (leading) ShowPlate();
        }
        Serve();
        if (indicatorPanel->IsFull()) co_return;
        Report::Of(*this).Reach("FirstStage");
        if (burgerIndex + 1 == 4) Report::Of(*this).Reach("LateStage");
        co_await Seconds(2);
    }
}

void GameLoop::MeasureTable() {
    const Box view = mainCamera->WorldBounds();
    measuredAspect = mainCamera->Aspect();
    indicatorPanel->LayOut(tuning->levelsAmount, view);
    plates = {view.min.x, view.Size().x, Config().platesCount};
}

// The window may change its shape in the middle of a burger.
void GameLoop::FollowWindow() {
    if (mainCamera->Aspect() == measuredAspect) return;
    const Plates before = plates;
    MeasureTable();
    const auto placeNow = [&](const Object& one) { return plates.X(before.Under(one.position.x)); };
    for (const Ref<Object>& plate : plateObjects) {
        plate->StopTweens();
        plate->position.x = placeNow(*plate);
        plate->scale = Vector::Both(plates.Scale());
    }
    for (const Ref<Ingredient>& piece : currents)
        if (piece && !piece->resolved) piece->object->position.x = placeNow(*piece->object);
    burger->MoveToX(placeNow(*burger->object));
}

void GameLoop::LayTable() {
    MeasureTable();
    const float y = burgerAnchor->position.y;
    for (const Ref<Object>& plate : std::exchange(plateObjects, {})) plate->Destroy();
    for (int i = 0; i < plates.count; ++i) {
        Object& plate = playfield->Add(plateTemplate, Vector{plates.X(i), y - plateBelowBurger});
        plate.scale = Vector::Both(plates.Scale());
        plate.PunchScale({0.1f, 0.1f}, 0.4f);
        plateObjects.push_back(plate);
    }
    const float x = plates.X(plates.ToBeginOn());
    burger = playfield->Add(burgerTemplate, Vector{x, mainCamera->WorldBounds().min.y - 2});
    burger->JumpIn(dish.skin, {x, y});
}

bool GameLoop::Pressed(Touch& touch) {
    const int plate = plates.Under(touch.InWorld().x);
    Sounds::Of(*this).Play("plateTap");
    Object& tapped = *plateObjects.at(plate);
    tapped.StopTweens();
    tapped.scale = Vector::Both(plates.Scale());
    tapped.PunchScale({0.12f, 0.12f}, 0.3f);
    if (burger) burger->MoveToX(plates.X(plate));
    return true;
}

void GameLoop::SpawnWhenDue() {
    std::erase(currents, nullptr);
    if (int(currents.size()) >= Config().density) return;
    sinceSpawn += FrameTime();
    if (sinceSpawn <= Config().spawnInterval) return;
    sinceSpawn = 0;

    const int plate = plates.AnyBut(plates.Under(burger->object->position.x));
    if (rhythm.NextIsTop(burger->Stacked(), Config())) AddFood(dish.top, plate);
    else if (spider || Random(0, 1) >= Config().spiderChance) AddFood(Random(dish.fillings), plate);
    else {
        spider = playfield->Add(spiderTemplate, StartAbove(plate));
        currents.push_back(spider);
        Sounds::Of(*this).Play("spiderAppear");
    }
}

Ingredient& GameLoop::AddFood(const Sprite& sprite, int plate) {
    Ingredient& piece = playfield->Add(pieceTemplate, StartAbove(plate));
    piece.isTopBun = sprite == dish.top;
    piece.Picture().sprite = sprite;
    piece.Picture().object->scale = Vector::Both(dish.pieceScale);
    currents.push_back(piece);
    return piece;
}

Vector GameLoop::StartAbove(int plate) const {
    return {plates.X(plate), mainCamera->WorldBounds().max.y + 2.5f};
}

// At most one catch in a frame, so that nothing lands on a top.
void GameLoop::LowerPieces() {
    for (const Ref<Ingredient>& piece : std::vector(currents)) {
        if (piece->resolved) continue;
        const bool isSpider = piece.Get() == spider.Get();
        Vector& at = piece->object->position;
        const Fall fall = JudgeFall(at - burger->DropPoint());
        float speed = (isSpider ? Config().spiderDescend : Config().fallingSpeed) * mainCamera->WorldBounds().Size().y / 8;
        if (fall != Fall::High && burger->IsMovingThisWay(at.x)) speed *= waitingForBurger;
        at.y -= speed * FrameTime();
        if (!isSpider) piece->object->rotation = 7 * std::sin(at.y);

        if (fall == Fall::Caught) return isSpider ? LoseTo(*spider) : void(Catch(piece));
        if (fall != Fall::Missed) continue;
        if (isSpider) Sounds::Of(*this).Play("spiderUp");
        piece->resolved = true;
        piece->GoAway(2);
    }
}

Task<> GameLoop::Catch(Ref<Ingredient> piece) {
    Report::Of(*this).Reach("FirstMove");
    leading = false;
    hand->Hide();
    co_await burger->Catch(piece);
    std::erase(currents, piece);
}

void GameLoop::LoseTo(Spider& thief) {
    Voice::Of(*this).Say("spider");
    thief.resolved = true;
    std::erase(currents, Ref<Ingredient>(thief));
    thief.Attack(burger->Rob(), Config().spiderAscend);
}

void GameLoop::Serve() {
    indicatorPanel->AddOne(*std::exchange(burger, nullptr));
    Voice::Of(*this).Say("victory");
    PeekIn(indicatorPanel->IsFull());
    for (const Ref<Ingredient>& piece : currents)
        if (piece && !std::exchange(piece->resolved, true)) piece->GoAway(1);
}

Task<> GameLoop::PeekIn(bool toStay) {
    co_await Seconds(1);
    Sounds::Of(*this).Play("gravikHappy");
    const float edge = mainCamera->WorldBounds().max.x;
    gravik->position.x = edge + 3;
    gravik->SetActive(true);
    Animate(*gravik, gravik->position.x, edge - 3, 0.3f, Ease::InOutCubic);
    if (toStay) co_return;
    co_await Seconds(2);
    co_await Animate(*gravik, gravik->position.x, edge + 3, 0.3f, Ease::InOutCubic);
    gravik->SetActive(false);
}

void GameLoop::ShowPlate() {
    if (hand->Shown()) return;
    for (const Ref<Ingredient>& piece : currents) {
        const Vector at = piece->object->position;
        if (piece->resolved || piece.Get() == spider.Get() || at.y < burger->DropPoint().y + 3) continue;
        if (!burger->IsMovingThisWay(at.x)) hand->Tap(*plateObjects[plates.Under(at.x)]);
        return;
    }
}

Task<> GameLoop::Celebrate() {
    idle->Stop();
    Sounds::Of(*this).Stop("backgroundMusic");
    co_await Seconds(1);
    indicatorPanel->FinalDance(burgerAnchor->position.y);
    for (const Ref<Object>& plate : plateObjects) plate->Get<SpriteRenderer>().FadeTo(0, 0.5f);
    for (const float x : {-5.f, 5.f}) playfield->Add(confetti, Vector{x, 2});
    co_await Seconds(3.5);
}

void GameLoop::Stop() {
    EndWaitingTasks();
    idle->Stop();
}

std::optional<Vector> GameLoop::BurgerPlace() const {
    return burger ? std::optional(burger->object->WorldPosition()) : std::nullopt;
}

}
