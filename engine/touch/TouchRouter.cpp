/*
 * Turns finger and wheel events into calls on the Touchable components under them. A press makes a
 * Track for its finger, and the later phases find it by the finger's id, so Press, Move and Lift
 * share one record; a finger whose press was refused has none, and its later phases are dropped.
 * Search finds what lies under a point by walking the Screen's draw list backwards. From the
 * object hit, Offer climbs the parents with a question until somebody takes it, while Tell brings
 * news to a list already gathered.
 */
#include "engine/touch/TouchRouter.h"
#include "engine/base/Log.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"

namespace engine {

// Of the screen's shorter side. A small child's tap wobbles, and two taps in one place lie farther apart.
static constexpr float dragDistance = 0.02f, placeSize = 0.05f;

// Fingers that have come down less than so long ago are still tapping on.
static constexpr double restSeconds = 1;

// For so long, what the app shows under a finger that has just tapped is deaf: a person has not seen it yet.
static constexpr double unseenSeconds = 0.4;

// Measured against the shorter side, so that it holds in both orientations: on a 1280 by 720
// screen a share of 0.02 is 14.4 pixels, and 0.05 is 36.
static bool AreFar(Vector one, Vector other, float share) {
    const Vector screen = Engine::Current().screenSize;
    return Distance(one, other) > share * std::min(screen.x, screen.y);
}

// One that fails has said yes: it may hold the finger by then, and must hear it lifted.
template <class Question> static bool Ask(const Ref<Touchable>& touchable, Question question) {
    const auto* component = dynamic_cast<const Component*>(touchable.Get());
    // A listener that was destroyed or has stopped running since it was gathered counts as a no,
    // so a Track may keep its lists for a whole touch.
    if (!component || !component->Running()) return false;
    try {
        return question(*touchable);
    } catch (...) {
        LogFailure(std::current_exception(), component->object->Whereabouts() + ": " + NameOf(component->Type().info));
        return true;
    }
}

static void Tell(const std::vector<Ref<Touchable>>& listeners, void (Touchable::*news)(Touch&), Touch& touch) {
    for (const Ref<Touchable>& listener : listeners)
        Ask(listener, [&](Touchable& one) {
            (one.*news)(touch);
            return true;
        });
}

static std::vector<Ref<Touchable>> AllUpwards(const Object* from) {
    std::vector<Ref<Touchable>> all;
    for (; from; from = from->Parent()) std::ranges::copy(from->FindAll<Touchable>(), std::back_inserter(all));
    return all;
}

namespace {
struct Takers {
    Ref<Object> object;
    std::vector<Ref<Touchable>> listeners;
};
}

// Asks all touchables of one object, even after one has said yes, and all who did become takers
// together. Only an object without a single yes passes the question to its parent.
template <class Question> static Takers Offer(Object* from, Question question) {
    for (; from; from = from->Parent()) {
        Takers takers{from};
        for (const Ref<Touchable>& one : from->FindAll<Touchable>())
            if (Ask(one, question)) takers.listeners.push_back(one);
        if (!takers.listeners.empty()) return takers;
    }
    return {};
}

static bool Within(const Object* object, const Object* top) {
    return object && top && (object == top || object->IsBelow(*top));
}

static bool IsOfTheApp(const Object* object) {
    return object && &object->GetScope() == &Engine::Current().App();
}

static Object* ObjectOf(const TouchRouter::Hit& hit) {
    return hit.drawable ? hit.drawable->object : nullptr;
}

TouchRouter::TouchRouter(Scope& scope) : System(scope) {
    Input& input = scope.Get<Input>();
    input.fingerChanged.Subscribe(*this, &TouchRouter::OnFinger);
    input.wheelTurned.Subscribe(*this, [this](Vector at, Vector notches) { OnWheel(at, notches); });
}

void TouchRouter::SetLayers(Scope& of, LayerMask layers) {
    std::erase_if(scopeLayers, [&](const auto& one) { return !one.first || one.first.Get() == &of; });
    scopeLayers.emplace_back(of, layers);
}

void TouchRouter::SetGate(Scope& of, std::function<bool(const Object&)> lets) {
    std::erase_if(gates, [&](const auto& one) { return !one.first || one.first.Get() == &of; });
    gates.emplace_back(of, std::move(lets));
}

LayerMask TouchRouter::LayersOf(const Scope& of) const {
    for (const auto& [scope, layers] : scopeLayers)
        if (scope.Get() == &of) return layers;
    return {};
}

// Camera, scope layers, gate and filters must all agree. Filters are looked for upwards, so a
// closed one on a parent shuts off the whole branch below it.
bool TouchRouter::Reachable(const Object& object, const View& view) const {
    if (view.camera && !view.camera->touchLayers.Has(object.layer)) return false;
    if (!LayersOf(object.GetScope()).Has(object.layer)) return false;
    for (const auto& [scope, lets] : gates)
        if (scope.Get() == &object.GetScope() && !lets(object)) return false;
    for (const Object* up = &object; up; up = up->Parent())
        for (const auto& component : up->AllComponents()) {
            const auto* filter = dynamic_cast<const TouchFilter*>(component.get());
            if (filter && component->Running() && !filter->CanBeTouched()) return false;
        }
    return true;
}

// What is drawn last is front-most, hence both loops run backwards. Things that take no touches or
// are not Reachable are skipped, and do not hide what lies behind them.
std::vector<TouchRouter::Hit> TouchRouter::Search(Vector point, std::size_t most) const {
    Screen& screen = Engine::Current().Get<Screen>();
    const DrawList& list = screen.List();
    const std::vector<View> views = screen.Views();
    std::vector<Hit> hits;
    for (auto view = views.rbegin(); view != views.rend(); ++view) {
        for (std::size_t place = list.Count(); place-- > 0;) {
            const DrawList::Item& item = list[place];
            if (!item.drawable->Running() || !item.drawable->TakesTouches()) continue;
            if (!list.Hits(*view, item, point) || !Reachable(*item.object, *view)) continue;
            hits.push_back({item.drawable, *view});
            if (hits.size() == most) return hits;
        }
        if (view->camera && view->camera->clears) break; // it painted over all that came before
    }
    return hits;
}

TouchRouter::Hit TouchRouter::Under(Vector point) const {
    const std::vector<Hit> hits = Search(point, 1);
    return hits.empty() ? Hit{} : hits.front();
}

std::vector<TouchRouter::Hit> TouchRouter::AllUnder(Vector point) const {
    return Search(point, SIZE_MAX);
}

// Where the touchable drawables at and below an object lie on the screen; if it has none, where its other ones do.
static std::vector<Box> ScreenBoxesOf(const Object& object) {
    Screen& screen = Engine::Current().Get<Screen>();
    const DrawList& list = screen.List();
    std::vector<Box> touchable, others;
    for (const View& view : screen.Views())
        for (std::size_t place = 0; place < list.Count(); ++place) {
            const DrawList::Item& item = list[place];
            if (!Within(item.object, &object) || !list.Shows(view, item)) continue;
            (item.drawable->TakesTouches() ? touchable : others)
                .push_back(view.OnScreen(item.object->placed, item.drawable->Bounds()));
        }
    return touchable.empty() ? others : touchable;
}

// Goes from front to back through one point of the object. A hit is a shade if its box holds the
// points one pixel in from two opposite corners, and only shades met before the object count. An
// object that is not met there gives false.
bool TouchRouter::BehindShade(const Object& object) const {
    bool shaded = false;
    for (const Hit& hit : AllUnder(ScreenPointOf(object))) {
        if (Within(ObjectOf(hit), &object)) return shaded;
        const Box box = hit.view.OnScreen(hit.drawable->object->placed, hit.drawable->Bounds());
        shaded |= box.Contains({1, 1}) && box.Contains(Engine::Current().screenSize - Vector{1, 1});
    }
    return false;
}

// Tries 25 points of each box, the centre first, until Under finds the object or something below
// it. In a box 100 pixels wide, x goes 50, 30, 70, 10, 90 before y changes.
Vector TouchRouter::ScreenPointOf(const Object& object) const {
    const std::vector<Box> boxes = ScreenBoxesOf(object);
    constexpr float shares[] = {0.5f, 0.3f, 0.7f, 0.1f, 0.9f};
    for (const Box& box : boxes)
        for (float y : shares)
            for (float x : shares)
                if (const Vector point = box.min + box.Size() * Vector{x, y}; Within(ObjectOf(Under(point)), &object))
                    return point;
    if (!boxes.empty()) return boxes.front().Centre();
    const Ref<Camera> camera = Camera::Main();
    return camera ? camera->WorldToScreen(object.WorldPosition(), object.World().z) : object.WorldPosition();
}

void TouchRouter::OnFinger(const Finger& finger) {
    if (finger.phase == FingerPhase::Began) return Press(finger);
    const auto found = tracks.find(finger.id);
    if (found == tracks.end()) return;
    // Its own share in the record, which Lift still needs after the erase below.
    const std::shared_ptr<Track> track = found->second;
    if (finger.Down()) return Move(*track, finger.at);
    tracks.erase(found);
    const bool cancelled = finger.phase == FingerPhase::Cancelled;
    track->liftedAt = GetClock().unscaledTime;
    const bool brings = !track->pressListeners.empty(); // a tap that missed has brought nothing
    // The list shares the record, so what Lift settles afterwards in `over` and `mayClick` is what
    // MeantForWhatWasThere will read.
    if (brings && !cancelled && !track->dragged && !track->Slipped()) recentTaps.push_back(track);
    Lift(*track, cancelled);
}

void TouchRouter::OnWheel(Vector at, Vector notches) const {
    if (!Blocked()) Offer(ObjectOf(Under(at)), [&](Touchable& one) { return one.WheelTurned(notches); });
}

// The second click of a double one, where the first has brought or uncovered something else. Games are left to their pace.
bool TouchRouter::MeantForWhatWasThere(Vector at) {
    // A tap lifted at 10 s still counts at 10.3 and is dropped at 10.5.
    std::erase_if(recentTaps, [now = GetClock().unscaledTime](const auto& tap) { return now > tap->liftedAt + unseenSeconds; });
    return std::ranges::any_of(recentTaps, [&](const auto& tap) {
        if (AreFar(tap->at, at, placeSize)) return false;
        // Looks under the old tap's point and not the new one, so that a wobble onto a neighbour
        // is not taken for a change. If what the tap met is gone, Within gives false, and that too
        // is a change.
        const Object* here = ObjectOf(Under(tap->at));
        const Ref<Object>& met = tap->mayClick ? tap->pressed : tap->over;
        return (tap->onApp || IsOfTheApp(here)) && !Within(here, met.Get());
    });
}

void TouchRouter::Press(const Finger& finger) {
    const double now = GetClock().unscaledTime;
    // Noted before the return below, so that refused presses count as tapping on too. The very
    // first press comes after an infinite rest.
    const bool tapsOn = now - std::exchange(lastPress, now) < restSeconds;
    if (Blocked() || MeantForWhatWasThere(finger.at)) return;
    const Hit hit = Under(finger.at);
    Track& track = *(tracks[finger.id] = std::make_shared<Track>());
    track.id = finger.id;
    track.at = track.began = finger.at;
    track.touched = ObjectOf(hit);
    track.onApp = IsOfTheApp(track.touched.Get());
    track.view = hit.view;
    track.tapsOn = tapsOn;
    pressing.Raise(track);
    // Set only after `pressing` was raised, since a handler there may mark the touch unseen and so
    // take its click away.
    track.mayClick = !track.unseen;
    Hover(track, track.touched.Get());
    Tell(AllUpwards(track.touched.Get()), &Touchable::TouchedWithin, track);
    Takers takers = Offer(track.touched.Get(), [&](Touchable& one) { return one.Pressed(track); });
    track.pressed = takers.object;
    track.pressListeners = std::move(takers.listeners);
}

void TouchRouter::Move(Track& track, Vector to) const {
    track.moved = to - track.at;
    track.at = to;
    track.movedInFrame = true;
    // Comes before the news, so that the move which starts a drag reaches its new takers as
    // Dragged too. A block stops only the offer; drags under way go on.
    if (!Blocked()) OfferDrag(track);
    Tell(track.dragListeners, &Touchable::Dragged, track);
}

// After Input's turn. A mouse moves many times in a frame, and looking under it is dear.
void TouchRouter::DeliverInput() {
    for (const auto& [id, track] : tracks)
        if (std::exchange(track->movedInFrame, false) && !Blocked()) Hover(*track, ObjectOf(Under(track->at)));
}

void TouchRouter::OfferDrag(Track& track) const {
    if (track.dragOffered || !(track.dragsAtOnce || AreFar(track.at, track.began, dragDistance))) return;
    // One offer for each finger: if nobody takes it, later moves do not ask again.
    track.dragOffered = true;
    // Starts from what the finger touched, which may drag even if it left the press to a parent.
    // Once that is gone, the taker of the press is asked.
    Object* from = track.touched ? track.touched.Get() : track.pressed.Get();
    Takers takers = Offer(from, [&](Touchable& one) { return one.DragBegins(track); });
    track.dragged = takers.object;
    track.dragListeners = std::move(takers.listeners);
    // A drag that another object takes costs the pressed one its click; its own drag does not.
    if (track.dragged && track.dragged != track.pressed) track.mayClick = false;
}

// Hover comes first, as the click depends on what is under the finger now. Then follow Released,
// Clicked, Dropped, DragEnded and Exited. A cancelled or blocked lift brings no click and no drop,
// but the other news still goes out, so that whoever began something can end it.
void TouchRouter::Lift(Track& track, bool cancelled) const {
    track.down = false;
    track.cancelled = cancelled;
    const bool counts = !cancelled && !Blocked();
    if (counts) Hover(track, ObjectOf(Under(track.at)));
    track.mayClick = track.mayClick && counts && Within(track.over.Get(), track.pressed.Get());
    Tell(track.pressListeners, &Touchable::Released, track);
    if (track.mayClick) Tell(track.pressListeners, &Touchable::Clicked, track);
    if (counts && track.dragged) Drop(track);
    Tell(track.dragListeners, &Touchable::DragEnded, track);
    Tell(track.entered, &Touchable::Exited, track);
}

// What is dragged usually lies under the finger itself, so this looks through it.
void TouchRouter::Drop(Track& track) const {
    for (const Hit& hit : AllUnder(track.at)) {
        if (Within(ObjectOf(hit), track.dragged.Get())) continue;
        // Only the front-most thing outside the dragged object is asked, with its parents. If they
        // refuse, nothing further behind is.
        Offer(ObjectOf(hit), [&](Touchable& one) { return one.Dropped(track); });
        return;
    }
}

// Tells only the difference between the old chain of listeners and the new one. When a finger goes
// from a card to the table that is its parent, the card hears Exited, while the table is in both
// chains and hears nothing.
void TouchRouter::Hover(Track& track, Object* over) {
    const auto without = [](Listeners all, const Listeners& some) {
        std::erase_if(all, [&](const Ref<Touchable>& one) { return std::ranges::count(some, one) > 0; });
        return all;
    };
    track.over = over;
    const Listeners before = std::exchange(track.entered, AllUpwards(over));
    Tell(without(before, track.entered), &Touchable::Exited, track);
    Tell(without(track.entered, before), &Touchable::Entered, track);
}

}
