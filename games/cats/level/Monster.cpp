/*
 * Runs the cat's meals as a chain of states, driven from two sides: Update asks WatchBubbles frame
 * by frame whether the mouth should open or close, and a bubble's freed event calls Feed. Arrive
 * has to finish before BubblesSpawned, since its last step sets the state to Idle. From there a
 * request leads to a meal or a refusal, and both end in a new request, unless the cat is full.
 */
#include "games/cats/level/Monster.h"
#include "engine/scene/Settings.h"
#include "games/cats/BubbleSelector.h"
#include "games/cats/level/MonsterDetector.h"
#include "games/cats/level/MonsterView.h"
#include "games/cats/sound/SpeakQueue.h"

using namespace engine;

namespace cats {

void Monster::Settings(SettingList& list) {
    list("view", view)("detector", detector);
}

Task<> Monster::Arrive(Context given) {
    context = given;
    weight = context.startWeight;
    view->SetSize(weight + context.maxWeight);
    co_await Seconds(context.startDelay);
    co_await view->FlyIn();
    state = State::Idle;
}

void Monster::BubblesSpawned(std::vector<Ref<Bubble>> all) {
    bubbles = std::move(all);
    for (const Ref<Bubble>& bubble : bubbles) bubble->freed.Subscribe(*this, [this, bubble] { Feed(*bubble); });
    ChooseBubble();
    DeclareRequirement();
}

void Monster::ChooseBubble() {
    if (const auto place = RandomBubbleSelector().GetNextBubble(int(bubbles.size()))) wanted = bubbles[*place];
}

bool Monster::Pressed(Touch&) {
    if (state == State::StartingFlight || view->Speaking()) return true;
    clicked.Raise();
    if (state == State::Idle) DeclareRequirement();
    return true;
}

void Monster::Hint() {
    if (!wanted) return;
    Speak();
    view->Cloud().BubbleShow(wanted->Info());
}

Ref<Bubble> Monster::WatchBubbles() {
    const Ref<Bubble> over = detector->LookAt(bubbles);
    const bool waits = state == State::Idle || state == State::DeclareRequirement; // for a ball, even while it speaks
    // Acts on a change alone: a bubble arriving at a waiting cat, or none left before an open
    // mouth. A request that ended meanwhile has set wishIsKnown, so closing then leads to Idle.
    if (over ? waits : state == State::OpenMouth) {
        state = over ? State::OpenMouth : wishIsKnown ? State::Idle : State::DeclareRequirement;
        view->SetMouthOpen(bool(over));
    }
    return over;
}

void Monster::Feed(const Bubble& bubble) {
    // The look comes first because it can still change the state tested after it.
    if (WatchBubbles().Get() != &bubble || state != State::OpenMouth) return;
    if (bubble.Info().Satisfies(wanted->Info())) Eat(bubble.Info().Color);
    else if (wishIsKnown) RefuseToEat();
    else view->Cloud().BubbleShow(wanted->Info()); // nobody could know
}

Task<> Monster::Eat(Color color) {
    state = State::Eat;
    // A shown cloud ignores a new wish, so it must go before the next one can appear.
    view->Cloud().BubbleHide();
    ++weight;
    ChooseBubble();
    wrongCount = 0;
    SpeakQueue::Of(*this).Leave(*this); // it asks when it has swallowed
    co_await view->Eat(color);

    state = State::GrowFat;
    view->Grow(weight + context.maxWeight);
    co_await Seconds(0.5);
    // From startWeight 1 to maxWeight 3 takes two meals: at 2 it asks again, at 3 it flies.
    if (weight < context.maxWeight) DeclareRequirement();
    else FlyAway();
}

Task<> Monster::RefuseToEat() {
    state = State::RefuseToEat;
    // With wrongCountForError 2 the second refusal in a row raises mistaken and the count starts
    // anew; with 0 each refusal does.
    if (++wrongCount >= context.wrongCountForError) {
        wrongCount = 0;
        mistaken.Raise();
        view->Cloud().BubbleShow(wanted->Info());
    }
    co_await view->Refuse();
    DeclareRequirement();
}

void Monster::DeclareRequirement() {
    state = State::DeclareRequirement;
    wishIsKnown = false;
    voice.Stop(); // the end of an earlier request is not the end of this one
    Speak();
}

void Monster::Speak() {
    if (!wanted) return;
    SpeakQueue::Of(*this).Enter(*this, [this] {
        voice.Stop();
        voice = PlayVoice();
    });
}

// The wish counts as known only when Say has ended. With the mouth open the state is left to
// WatchBubbles.
Task<> Monster::PlayVoice() {
    co_await view->Say(wanted->Info().clip);
    hasSpoken = wishIsKnown = true;
    if (state == State::DeclareRequirement) state = State::Idle;
}

void Monster::FlyAway() {
    state = State::FlyAway;
    SpeakQueue::Of(*this).Leave(*this);
    view->Cloud().BubbleHide();
    view->FlyAway();
    fed.Raise();
}

}
