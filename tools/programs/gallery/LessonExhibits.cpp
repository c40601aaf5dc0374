// What the in-app games stand on: the exhibits hints, walk-graph, scenery and bubbles.
#include "engine/base/Random.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"
#include "games/shared/Shared.h"
#include "games/shared/bubbles/Bubbles.h"
#include "games/shared/graph/Hero.h"
#include "games/shared/lessons/CameraController.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/lessons/ShapeInfo.h"
#include "games/shared/lessons/SpriteHighlight.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/scenery/Landscape.h"
#include "games/shared/scenery/SceneryComponents.h"
#include "games/shared/scenery/Timing.h"
#include "games/shared/scenery/TintController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace gallery {

// Its buttons lie below "Buttons/Row".
class ButtonShow : public Component {
protected:
    // The name completes the path, so it must be that of an existing object with a Button. The
    // subscription belongs to this component.
    void On(const std::string& button, std::function<void()> action) {
        object->At("Buttons/Row/" + button)->Get<Button>().clicked.Subscribe(*this, std::move(action));
    }
};

// Shows one kind of tutorial hint for each button. The commands are built once, when the scene
// starts, and a tap hands the prepared command to the TutorialController.
class LessonHints : public ButtonShow {
    void Started() override {
        InputEventSystem::Of(*this).EnableTapResponse();
        const Ref<Object> bubble = object->At("Bubble"), slot = object->At("Slot");
        Offer("Tap", HintTapCommand{bubble});
        Offer("Dark", HintHighlightDarkCommand{slot});
        Offer("Drag", HintDraggingCommand{bubble, slot});
        Offer("Swipe", HintSwipeTentaclesCommand{slot, bubble});
        Offer("Line", HintLineCommand{bubble, slot});
        Offer("Trail", HintTrailCommand{bubble, slot});
        Offer("Pulse", HintAnimationCommand{bubble->Get<TutorialVisualAnimation>(), false});
        Offer("Flash", HintHighlightCommand{slot->FindBelow<TutorialVisualHighlight>(), false});
        // Differs from the others: this hint starts through its own method, and the same tap
        // collects the key.
        On("Key", [this] {
            TutorialController::Of(*this).StartTutorialHintUi(*object->At("Hero/Heart"), false);
            key.CollectKey();
        });
        // Puts out the key at the start, so that there is one to collect when the button is
        // tapped.
        key.SpawnKey(*object->At("KeyPlace"));
    }
    template <class Command> void Offer(const std::string& button, Command command) {
        // The lambda holds its own copy of the command, since the parameter is gone after Started,
        // and the same button can start the hint again and again.
        On(button, [=, this] { TutorialController::Of(*this).StartTutorialHintCommand(command); });
    }

    KeyCollectorInstance key;
};

// A tap on a flag sends the hero there, and the camera with him.
class GraphWalk : public ButtonShow {
    void Started() override {
        // Held as Refs because the lambdas below copy them and run long after Started has
        // returned.
        const Ref<CameraController> camera = object->FindBelow<CameraController>();
        const Ref<graph::Hero> hero = object->FindBelow<graph::Hero>();
        hero->Controller().shadow->light = object->At("Sun");
        for (const Ref<InteractableObject>& flag : object->FindAllBelow<InteractableObject>())
            flag->interacted.Subscribe(*this, [=] {
                hero->StartMoveToGraphPosition(flag->object->Get<graph::Node>().GetAnyGraphPosition());
                camera->MoveTo(flag->object->WorldPosition(), 0.3f);
            });
        // The confetti appears where the hero stands when the level finishes, as the position is
        // read inside the callback.
        object->Get<graph::LevelGraph>().OnLevelFinish.Subscribe(
            *this, [=, this] { object->Add(GetScope().LoadTemplate("effects/Confetti"), hero->object->WorldPosition()); });
        // Switches between 1 and 1.5. What SetZoom returns is kept, and the next tap decides by
        // that value.
        On("Zoom", [=, this] { zoom = camera->SetZoom(zoom > 1 ? 1 : 1.5f); });
        On("Kick", [=] { hero->Kick(); });
        On("Sleep", [=] { hero->Sleep(); });
        On("Wake", [=] { hero->WakeUp(); });
    }

    float zoom = 1;
};

class SceneryShow : public ButtonShow {
    void Started() override {
        const Ref<DayTimeViewer> day = object->Get<DayTimeViewer>();
        const Ref<TextTimer> countdown = object->FindBelow<TextTimer>();
        // Sets the first state without a change over time, which agrees with dark being 0.
        day->SetTimeInstantly(0);
        // The counter goes up as each lambda is made, so Day keeps 0, Evening 1 and Night 2.
        for (int state = 0; const char* name : {"Day", "Evening", "Night"})
            On(name, [=, this, chosen = state++] {
                day->SetTime(chosen);
                // Turns the states 0, 1 and 2 into the shares 0, 0.5 and 1.
                Darken(float(chosen) / 2);
                countdown->Init(5);
                countdown->SetTime(5);
                countdown->Run();
                countdown->object->Get<Fader>().Hide();
            });
        On("Flight", [this] { object->FindBelow<CutSceneManager>()->PlayCutScene(CutSceneType::TestCameraFlight); });
    }
    // Starts from the darkness now shown, not from that of the last button. If Day is tapped when
    // a change to Night has reached 0.6, the scene goes from 0.6 back to 0 without a jump. The
    // older change is stopped first, or both would set the tint.
    void Darken(float to) {
        StopTweens();
        AnimateShare(*this, 5, Ease::Linear, [=, this, from = dark](float share) {
            object->Get<TintController>().Tint(dark = Between(from, to, share));
        });
    }

    // The share that was last given to the tint; each step of the animation updates it.
    float dark = 0;
};

// Answers the bubble system's calls with what can be seen: a glow while it is hovered over, a
// shake after a wrong pin.
class ShapeSlot : public BaseSlot {
    void OnHover(bool isHovered) override {
        SpriteHighlight& glow = *object->FindBelow<SpriteHighlight>();
        isHovered ? glow.Highlight() : glow.StopHighlight();
    }
    void OnWrongPin() override { object->PunchRotation(15, 0.4f); }
};

// Each bubble fits the slot of its shape.
class ShapeBubbles : public BaseBubbleSystem {
    static constexpr int count = 5;

    void Started() override {
        OnPinEvent.Subscribe(*this, &ShapeBubbles::Pinned);
        Deal();
    }
    // Starts a round, the first one as well as each later one, so it first removes what the last
    // round left. The database must hold at least count shapes, since they are read without a
    // check.
    void Deal() {
        std::vector<ShapeInfo> shapes = ShapeInfosDatabase::Of(*this).ShapeInfos;
        // Shuffles a copy, so the order in the shared database stays as it is.
        Shuffle(shapes);
        DestroyBubbles();
        DestroySlots();
        for (int i = 0; i < count; ++i) {
            Dress(*SpawnBubble().object, shapes[i]);
            Object& slot = *SpawnSlot().object;
            // count / 2 is 2 in whole numbers, so the five slots stand at -4.8, -2.4, 0, 2.4 and
            // 4.8, evenly round the middle.
            slot.position = {2.4f * float(i - count / 2), -3};
            Dress(slot, shapes[i]);
        }
    }
    // Gives bubbles and slots the same look and tag. The tag is the shape's voice: CheckOnRightPin
    // compares it, and Pinned speaks it. Two shapes with an equal voice would therefore fit each
    // other's slots.
    static void Dress(Object& holder, const ShapeInfo& shape) {
        holder.tag = shape.voice;
        holder.At("Shape")->rotation = shape.angle;
        holder.At("Shape")->Get<SpriteRenderer>().sprite = shape.sprite;
        // The glow is optional, so one method can dress holders with and without it.
        if (const Ref<Object> glow = holder.At("Shape/Glow")) glow->Get<SpriteRenderer>().sprite = shape.spriteGlow;
    }
    bool CheckOnRightPin(BaseBubble& bubble, BaseSlot& slot) override { return bubble.object->tag == slot.object->tag; }
    Task<> Pinned(BaseBubble& bubble) {
        bubble.Lock(true);
        Voice::Of(*this).Say(bubble.object->tag);
        // Earlier pins end here. Only the one that fills the last slot goes on to the pause, the
        // cheer and the next round.
        if (!IsAllSlotsFilled()) co_return;
        co_await Seconds(1.5);
        Sounds::Of(*this).Play("cheer");
        // Destroys the bubbles, the one passed in as well, so bubble must not be used after this.
        Deal();
    }
};

// Registers the component sets of the games as well, since these exhibits are built from them.
void AddLessonExhibits(Components& components) {
    AddSharedComponents(components);
    AddSceneryComponents(components);
    AddBubbleComponents(components);
    graph::AddGraphComponents(components);
    components.Add<LessonHints, GraphWalk, SceneryShow, ShapeSlot, ShapeBubbles>();
}

}
