/*
 * Turns touches, collisions and slider changes into motion and sound. The components hand the work
 * to the engine's physics, tweens, mixer and animator, mostly on their own object or on children
 * found by name. The rain of animals and the lanes also run by themselves, in coroutines begun in
 * Started. The lamp answers only to objects that carry the Tumbler component.
 */
#include "engine/animator/Animator.h"
#include "engine/base/Random.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Contacts.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/text/Text.h"
#include <deque>

using namespace engine;

namespace gallery {

// A body that a finger pulls about and throws.
class Tumbler : public Component, public Touchable, public ContactListener {
public:
    bool Pressed(Touch& touch) override {
        // The touch is kept beyond this call, because each physics step reads its position and
        // whether it is still down.
        finger = touch.Keep();
        return true;
    }
    void PhysicsStep() override {
        constexpr float pull = 14;
        // The speed follows the distance left: half a unit from the finger gives 7, so the body
        // slows as it arrives. When the finger lifts, the last velocity is simply left in place,
        // and that is the throw.
        if (finger && finger->down) object->Get<Body>().velocity = (finger->InWorld() - object->WorldPosition()) * pull;
    }
    void CollisionEntered(const Contact& contact) override {
        // Only the speed along the contact's normal counts, so sliding past a surface is quiet. A
        // blow of 2 or less makes no sound, 5 plays at half volume, and 10 or more at full.
        const float blow = Dot(contact.relativeVelocity, contact.normal);
        const auto sound = object->Find<AudioSource>();
        if (sound && blow > 2) sound->PlayOneShot(sound->clip, std::min(1.f, blow / 10));
    }

private:
    std::shared_ptr<const Touch> finger;
};

// Drops animals by itself and where it is tapped; the oldest make room.
class AnimalRain : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("tumbler", tumbler); }
    void Started() override {
        // The sprites must be there before Rain begins, since Drop takes a remainder by their
        // number, which must not be zero.
        for (const auto& [kind, sprite] : Sprite::LoadAll(GetScope().resources, "animals")) sprites.push_back(sprite);
        Rain();
    }
    bool Pressed(Touch& touch) override {
        Drop(touch.InWorld());
        return true;
    }

private:
    static constexpr std::size_t mostAnimals = 14;

    Task<> Rain() {
        do Drop({Random(-6.f, 6.f), 6});
        while (co_await Seconds(0.9));
    }
    void Drop(Vector at) {
        Object& animal = object->Parent()->Add(tumbler, at);
        animal.Get<SpriteRenderer>().sprite = sprites[dropped++ % sprites.size()];
        animals.push_back(animal);
        if (animals.size() <= mostAnimals) return;
        // The fifteenth animal pushes out the first. It leaves the queue before it starts to
        // shrink, so it is no longer counted and cannot be chosen twice; the callback holds its
        // own reference to destroy it by.
        const Ref<Object> oldest = animals.front();
        animals.pop_front();
        oldest->ScaleTo({}, 0.4f, Ease::InBack).OnComplete([oldest] { oldest->Destroy(); });
    }

    Template<> tumbler;
    std::vector<Sprite> sprites;
    std::deque<Ref<Object>> animals;
    std::size_t dropped = 0;
};

// A trigger without a body that a finger carries. It glows while a tumbler is in it.
class Lamp : public Component, public Touchable, public ContactListener {
public:
    void Settings(SettingList& list) override { list("glow", glow); }
    bool DragBegins(Touch&) override { return true; }
    void Dragged(Touch& touch) override { object->SetWorldPosition(touch.InWorld()); }
    void TriggerEntered(const Contact& contact) override {
        if (!contact.Other<Tumbler>()) return;
        guests.push_back(contact.other);
        object->Get<AudioSource>().Play();
        Shine();
    }
    void TriggerExited(const Contact& contact) override {
        // No test for a Tumbler is needed here: erasing a collider that was never let in changes
        // nothing.
        std::erase(guests, contact.other);
        Shine();
    }

private:
    void Shine() {
        // A fade still under way is stopped first, or two tweens would pull at the glow when a
        // tumbler quickly comes and goes. With two guests inside, the light stays on until both
        // have left.
        glow->StopTweens();
        glow->FadeTo(guests.empty() ? 0 : 1, guests.empty() ? 0.6f : 0.1f);
    }

    Ref<SpriteRenderer> glow;
    std::vector<Ref<Collider>> guests;
};

// Rings when a finger comes down on it, or slides onto it.
class XylophoneBar : public Component, public Touchable {
public:
    void Entered(Touch&) override {
        auto& sound = object->Get<AudioSource>();
        sound.PlayOneShot(sound.clip);
        // Brings a swing still under way to its end, so that the next punch starts from rest and
        // quick strikes do not add up to a tilt.
        swing.Complete();
        swing = object->PunchRotation(9, 0.7f);
    }

private:
    Tween swing;
};

// Makes its slider the level of a mixer's group, for as long as the exhibit lasts.
class Fader : public Component {
public:
    void Settings(SettingList& list) override { list("group", group); }
    void Started() override {
        object->Get<Slider>().changed.Subscribe(*this, &Fader::SetLevel);
        // Sets the mixer and the label at once, since the subscription acts only when the slider
        // changes.
        SetLevel(0);
    }
    void Destroyed() override { Mixer::Current().SetDecibels(group, 0); }

private:
    void SetLevel(float decibels) {
        // The slider's lowest value means silence, not its own number: with a minimum of -40, -40
        // reads "off", while -39.6 stays a real level that the label rounds to "-40 dB".
        const bool off = decibels <= object->Get<Slider>().min;
        Mixer::Current().SetDecibels(group, off ? Mixer::silence : decibels);
        object->Parent()->FindBelow<Label>()->text = group + ": " + (off ? "off" : std::to_string(std::lround(decibels)) + " dB");
    }

    std::string group;
};

// Its runner goes out by one ease and hops home, for ever; a tap makes it turn a somersault on the way.
class Lane : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("ease", ease)("animal", animal)("length", length); }
    void Started() override {
        object->At("Name")->Get<Text>().text = NameOf(ease);
        object->At("Runner/Picture")->Get<SpriteRenderer>().sprite = animal;
        Run();
    }
    bool Pressed(Touch&) override {
        // The old turn is completed before the angle is reset, so that it cannot write over the
        // new one. The reset is needed because a turn ends at -360, from where another turn to
        // -360 would not move. Only the picture turns, so the moves that Run gives its parent go
        // on undisturbed.
        somersault.Complete();
        Object& picture = *object->At("Runner/Picture");
        picture.rotation = 0;
        somersault =
            Sequence(*this).Append(picture.TurnTo(-360, 0.7f, Ease::OutBack)).Join(picture.PunchScale({0.3f, 0.3f}, 0.7f));
        return true;
    }

private:
    Task<> Run() {
        const Ref<Object> runner = object->At("Runner");
        while (true) {
            co_await runner->MoveTo({length, 0}, 2, ease).After(0.4f);
            co_await runner->JumpTo({}, 0.5f, 1.6f, 4).After(0.4f);
        }
    }

    Ease ease = Ease::Linear;
    Sprite animal;
    float length = 1;
    Tween somersault;
};

// All that the frog does stands in its animator's file; this only sets the trigger and shows the state.
class Jumper : public Component, public Touchable {
public:
    void Created() override {
        // The label follows what the animator reports, not the tap, so a trigger that leads to no
        // new state leaves it as it was.
        object->Get<Animator>().stateEntered.Subscribe(
            *this, [this](const std::string& state) { object->At("State")->Get<Text>().text = "Animator: " + state; });
    }
    bool Pressed(Touch&) override {
        object->Get<Animator>().SetTrigger("Jump");
        return true;
    }
};

void AddMotionExhibits(Components& components) {
    components.Add<Tumbler, AnimalRain, Lamp, XylophoneBar, Fader, Lane, Jumper>();
}

}
