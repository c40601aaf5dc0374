#include "games/shapes/level/GameLoop.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "games/shapes/level/GravikAnimation.h"
#include "games/shapes/level/LevelForm.h"
#include "games/shapes/level/RopeShape.h"
#include "games/shapes/level/Row.h"
#include "games/shapes/level/ShapeKinds.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace shapes {

static constexpr float cornerWidth = 2.3f; // of the back button on the left, and of the houses that count on the right

void GameLoop::Settings(SettingList& list) {
    list("mainCamera", mainCamera)("night", night)("stars", stars);
    list("levelAnchor", levelAnchor)("drawing", drawing)("ceiling", ceiling);
    list("progressMark", progressMark)("markTemplate", markTemplate)("gravik", gravik)("hand", hand)("idle", idle);
    list("ropeTemplate", ropeTemplate)("sparkles", sparkles)("confetti", confetti);
}

void GameLoop::LateUpdate() {
    const Box view = mainCamera->WorldBounds();
    ceiling->position.y = view.max.y;
    ceiling->scale = Vector::Both(std::min(1.f, (view.Size().x / 2 - cornerWidth) / halfRow));
    progressMark->position = view.max - Vector{1.4f, 1.3f};
}

Task<> GameLoop::Play(int level, GameConfig tuning) {
    config = tuning;
    SetUp(level);
    const auto phases = levelForm->Phases();
    int remaining = int(phases.size());
    for (int i = 0; i < remaining; ++i) progressMark->Add(markTemplate, Vector{0, -1.25f * float(i)});
    ShowRemaining(remaining);
    for (const Ref<PhaseContainer>& next : phases) {
        const bool first = !phase;
        phase = next;
        phaseBuilt = {};
        ShowOutlines(first ? 0.1f : 2);
        if (!first) {
            PraisePhase(remaining);
            co_await RaiseRow();
        }
        LowerRow();
        co_await phaseBuilt;
        ShowRemaining(--remaining);
    }
}

void GameLoop::SetUp(int level) {
    levelForm = LevelForm::Add(*levelAnchor, level);
    LevelForm::Add(*drawing, level).ShowAll(ShapeState::Completed, 0.2f);
    object->Add(GetScope().LoadTemplate(levelForm->backdrop));
    idle->laterDelay = idle->delay = config.tutorialDelay;
    idle->due.Subscribe(*this, &GameLoop::Hint);
    idle->touched.Subscribe(*hand, &Hand::Hide);
    idle->Restart();
}

void GameLoop::LowerRow() {
    const auto slots = phase->Slots();
    std::vector<std::string> kinds;
    for (const Ref<Shape>& slot : slots) kinds.push_back(slot->kind);

    std::vector<float> widths;
    for (const Hanging& hanging : MakeRow(kinds, ShapeKinds::Of(*this).Names(), phase->ropesAmount)) {
        RopeShape& rope = ceiling->Add(ropeTemplate);
        rope.Hang(hanging.kind, config);
        if (hanging.slot) rope.slot = slots[*hanging.slot];
        rope.tapped.Subscribe(*this, [this, &rope] { OnTap(rope); });
        rope.Lower(Random(0, 0.5f), config.ropeAppearTime);
        widths.push_back(rope.shape->Bounds().Size().x);
        ropes.push_back(rope);
    }
    const std::vector<float> offsets = RopeOffsets(widths, config.shapeDistance);
    for (std::size_t i = 0; i < ropes.size(); ++i) ropes[i]->object->position.x = offsets[i];
    halfRow = offsets.back() + std::max(widths.front(), widths.back()) / 2;
}

Task<> GameLoop::RaiseRow() {
    const auto leaving = std::exchange(ropes, {});
    for (const Ref<RopeShape>& rope : leaving) rope->Raise(Random(0.1f, 0.3f), config.ropeDisappearTime);
    co_await Seconds(config.ropeDisappearTime);
    for (const Ref<RopeShape>& rope : leaving) rope->object->Destroy();
}

Task<> GameLoop::ShowOutlines(float delay) {
    co_await Seconds(delay);
    for (const Ref<Shape>& slot : phase->Slots()) {
        if (slot->state != ShapeState::Hidden) continue;
        slot->state = ShapeState::Waiting;
        slot->order = 1; // over what is built
        slot->object->PunchScale({0.06f, 0.06f}, 0.4f);
    }
}

Task<> GameLoop::PraisePhase(int remaining) {
    Report::Of(*this).Reach("FirstStage");
    if (remaining == 1) Report::Of(*this).Reach("LateStage");
    co_await Seconds(1);
    Voice::Of(*this).Say("praise");
}

void GameLoop::ShowRemaining(int phases) {
    const auto marks = progressMark->Children();
    for (int i = 0; i < std::ssize(marks); ++i) {
        const bool built = i >= phases;
        SpriteRenderer& mark = marks[i]->Get<SpriteRenderer>();
        if (built && mark.color.a < 1) marks[i]->PunchScale({0.4f, 0.4f}, 0.6f);
        mark.color.a = built ? 1 : 0.35f;
    }
}

void GameLoop::OnTap(RopeShape& rope) {
    Report::Of(*this).Reach("FirstMove");
    Sounds::Of(*this).Play("figurefly");
    Shape& shape = rope.LetGo(rope.slot ? *rope.slot->object->Parent() : *object, config.ropeDisappearTime / 2);
    if (rope.slot) Place(shape, rope.slot);
    else Drop(shape);
}

Task<> GameLoop::Place(Ref<Shape> shape, Ref<Shape> slot) {
    Sounds& sounds = Sounds::Of(*this);
    slot->state = ShapeState::Completing;
    const Vector from = shape->object->position, to = slot->object->position;
    AnimateShare(*shape, 1, Ease::OutElastic, [shape, from, to](float share) {
        shape->object->position = Between(from, to, std::min(share, 1.f)); // beyond its place a low one would leave the view
    });
    shape->object->TurnTo(slot->object->rotation, 1, Ease::OutElastic);
    shape->object->ScaleTo({1, 1}, 0.3f);
    Animate(*shape, [shape] { return shape->Size(); }, [shape](float now) { shape->Resize(now); }, slot->Size(), 0.3f);
    co_await Seconds(0.6);
    sounds.Play("figurestay");
    co_await Seconds(0.4);

    sounds.Play("piu");
    shape->object->Destroy();
    slot->state = ShapeState::Completed;
    slot->order = 0;
    object->Add(sparkles, slot->object->WorldPosition());
    if (phase->Completed()) Completion<>(phaseBuilt).Complete(); // a copy, for the next phase begins inside this call
    co_await Seconds(0.5);
    sounds.Play("positive");
    gravik->PlayYes();
}

Task<> GameLoop::Drop(Ref<Shape> shape) {
    Sounds& sounds = Sounds::Of(*this);
    const Box view = mainCamera->WorldBounds();
    Voice::Of(*this).Say("mistake");
    sounds.Play("piu");
    shape->object->ScaleTo(shape->object->scale * config.failAnimSize1, config.failAnimSpeed, Ease::OutElastic);
    shape->object->TurnTo(-45, 0.6f, Ease::InExpo);
    shape->object->MoveInWorldTo({view.max.x - 0.2f * view.Size().x, view.min.y}, 0.6f, Ease::InExpo);
    co_await Seconds(1);
    sounds.Play("negative");
    gravik->PlayNo();
    co_await Seconds(0.1);
    sounds.Play("upal");
    gravik->Attract(shape->object);
}

void GameLoop::Hint() {
    const auto fitting = std::ranges::find_if(ropes, [](const Ref<RopeShape>& rope) { return rope->shape && rope->slot; });
    if (fitting == ropes.end()) return;
    hand->Tap(*(*fitting)->shape->object);
    Voice::Of(*this).Remind("tutorial");
}

Task<> GameLoop::Celebrate() {
    idle->Stop();
    hand->Hide();
    RaiseRow();
    levelForm->Finish();
    object->Add(confetti, levelAnchor->ToWorld({0, 5}));
    Voice::Of(*this).Say("finish");
    co_await Seconds(1);

    Report::Of(*this).Reach("Victory");
    Sounds::Of(*this).Play("nightfall");
    co_await Seconds(1);
    gravik->GoHome(levelForm->Entrance());
    co_await Seconds(0.3);
    levelForm->LightUpWindows();
    co_await Seconds(0.7);
    levelForm->ShowGravikInWindow();
    night->FadeTo(1, 2, Ease::Linear);
    stars->SetActive(true);
    Opacity& starlight = stars->Get<Opacity>();
    Animate(starlight, starlight.alpha, 1, 2, Ease::Linear);
    co_await Seconds(3.6);
}

void GameLoop::Stop() {
    EndWaitingTasks();
    StopTweens();
    idle->Stop();
}

}
