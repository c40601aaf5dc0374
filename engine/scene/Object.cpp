/*
 * Keeps the tree of objects, the lives of their components, and the tweens that move them. A
 * change of activity or parent ends in Wake, which works out anew what is active below, creates
 * components and then enables or disables them. Destroying only retires and silences things and
 * lists them for the engine, which frees them later, so plain pointers held during a callback stay
 * usable. TreeChanged tells the engine that lists made from the tree are old. Most of this goes
 * through Engine::Current, so an engine must exist.
 */
#include "engine/scene/Object.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

// An empty path means that a component was sought, and its type is named instead. Without a living
// `from`, the place is left out.
void FoundNothing(const Ref<const Object>& from, const std::type_info& type, const std::string& path) {
    const std::string wanted = path.empty() ? NameOf(type) : "object '" + path + "'";
    throw std::logic_error("no " + wanted + (from ? " at " + from->Whereabouts() : ""));
}

void Component::Call(void (Component::*callback)()) {
    try {
        (this->*callback)();
    } catch (...) {
        // The failure ends here, so one throwing component does not keep Wake from reaching the
        // others.
        LogFailure(std::current_exception(), object->Whereabouts() + ": " + NameOf(type->info));
    }
}

void Component::Create() {
    // Under an inactive object `created` stays false, and a later Wake tries again.
    if (created || Ended() || !object->Active()) return;
    // Set before the callback: if Created itself sets off a Wake, the component is not created
    // twice.
    created = true;
    Engine::Current().Enlist(*this);
    Call(&Component::Created);
}

void Component::FollowState() {
    const bool should = enabled && object->Active();
    // `running` is what the component was last told, so it hears only of real changes. Before
    // creation SetEnabled just stores its flag; the FollowState that comes after Create makes up
    // for it.
    if (!created || Ended() || running == should) return;
    // Changed before the callback, so that a SetEnabled inside Enabled or Disabled is compared
    // with the new state.
    running = should;
    Engine::Current().TreeChanged();
    if (running && !started) Engine::Current().starting.push_back(this);
    Call(running ? &Component::Enabled : &Component::Disabled);
}

void Component::SetEnabled(bool on) {
    enabled = on;
    FollowState();
}

void Component::Destroy() {
    if (!Alive()) return;
    Retire();
    SilenceAll();
    Engine::Current().doomedComponents.push_back(this);
    Engine::Current().TreeChanged();
}

Task<> Component::StartRoutine(Task<> task) {
    engine::StartRoutine(*this, task);
    // Asks about the object, not about `enabled`: a switched-off component on an active object can
    // still run routines.
    if (!object->Active()) StopRoutines();
    return task;
}

Object::Object(Clock& of) {
    clock = &of;
}

Object::~Object() {
    // Without recursion: chains may be deep.
    auto leaving = std::move(children);
    while (!leaving.empty()) {
        const auto one = std::move(leaving.back());
        leaving.pop_back();
        // Each object gives up its children before it dies, so its own destructor finds none and
        // the calls do not nest with the depth of the tree.
        for (auto& child : one->children) leaving.push_back(std::move(child));
        one->children.clear();
    }
}

Object& AllScenes() {
    return Engine::Current().Root();
}

Placement Object::Local() const {
    return Local(rotation == 0 ? Vector{1, 0} : Vector::Towards(rotation));
}

Placement Object::World() const {
    Placement world = Local();
    for (const Object* up = parent; up; up = up->parent) world = up->Local() * world;
    return world;
}

Vector Object::WorldPosition() const {
    return parent ? parent->ToWorld(position) : position;
}

Vector Object::WorldScale() const {
    Vector all = scale;
    for (const Object* up = parent; up; up = up->parent) all = all * up->scale;
    return all;
}

// A mirrored parent turns its children the other way round.
static float Handedness(Vector scale) {
    // Scale {-1, 1} gives -1, but {-1, -1} gives 1: mirroring both ways is only a half turn.
    return scale.x * scale.y < 0 ? -1 : 1;
}

float Object::WorldRotation() const {
    float degrees = rotation;
    // A rotation of 30 under a parent turned by 90 with scale {-1, 1} gives 90 - 30 = 60.
    for (const Object* up = parent; up; up = up->parent) degrees = up->rotation + degrees * Handedness(up->scale);
    return degrees;
}

void Object::SetWorldPosition(Vector at) {
    const Vector local = parent ? parent->ToLocal(at) : at;
    // An infinite or NaN position would spoil World for everything below, so the old one stays.
    if (std::isfinite(local.x) && std::isfinite(local.y)) position = local;
}

void Object::SetWorldRotation(float degrees) {
    // Undoes WorldRotation: 60 in the world, under a mirrored parent at 90, gives (60 - 90) * -1 =
    // 30.
    rotation = parent ? (degrees - parent->WorldRotation()) * Handedness(parent->WorldScale()) : degrees;
}

void Object::SetActive(bool active) {
    // Setting the state it already has wakes nothing.
    if (std::exchange(activeSelf, active) != active) Wake();
}

// Created for all of the tree, in order, before the first Enabled.
void Object::Wake() {
    Engine::Current().TreeChanged();
    // Listed before any callback runs, since callbacks may add, move or destroy objects while the
    // loops below go on.
    std::vector<Object*> asleep;
    std::vector<Component*> all;
    Walk(Search::All, [&](Object& one) {
        // Walk visits parents first, so the parent's flag is already the new one here.
        one.activeInTree = one.activeSelf && one.parent && one.parent->activeInTree;
        if (!one.activeInTree) asleep.push_back(&one);
        for (const auto& component : one.components) all.push_back(component.get());
        return true;
    });
    for (Object* one : asleep)
        if (!one->Active()) one->StopRoutines();
    for (Component* one : all) one->Create();
    // Active is asked afresh for each component, because an earlier Created or Enabled may have
    // switched its object off.
    for (Component* one : all) {
        if (!one->object->Active()) one->StopRoutines();
        one->FollowState();
    }
}

void Object::WakeOne(Component& component) {
    component.Create();
    component.FollowState();
}

// Covers this object alone; Destroy walks the tree and calls it for each one below.
void Object::Doom() {
    Retire();
    SilenceAll();
    for (const auto& one : components) {
        one->Retire();
        one->SilenceAll();
    }
}

void Object::Destroy() {
    if (!Alive()) return;
    Walk(Search::All, [](Object& one) {
        one.Doom();
        return true;
    });
    // Listing the top is enough, since it owns all that lies below it.
    Engine::Current().doomedObjects.push_back(this);
    Engine::Current().TreeChanged();
}

void Object::DestroyChildren() {
    for (Object* child : Children()) child->Destroy();
}

void Object::KeepAcrossScenes() {
    SetParent(GetScope().Kept());
}

void Object::SetParent(Object& newParent, Keep keep) {
    if (!Alive() || parent == &newParent) return;
    // Nothing can live on under a destroyed parent, so the object goes with it.
    if (!newParent.Alive()) return Destroy();
    // Parents own their children, so a loop would be cut off from the tree. An object without a
    // parent has no list to be moved out of and is refused too.
    if (!parent || &newParent == this || newParent.IsBelow(*this)) throw std::logic_error(Path() + " cannot lie below itself");
    if (newParent.clock != clock) throw std::logic_error(Path() + " cannot leave its scope");
    // Read before the move, while the old parents still decide them.
    const Placement world = World();
    const Vector worldScale = WorldScale();
    const float worldRotation = WorldRotation();

    const auto at = std::ranges::find(parent->children, this, &std::unique_ptr<Object>::get);
    // The two lists differ, since the present parent was turned away above, so push_back leaves
    // `at` valid.
    newParent.children.push_back(std::move(*at));
    parent->children.erase(at);
    parent = &newParent;

    if (keep == Keep::World) {
        SetWorldPosition({world.x, world.y});
        SetWorldRotation(worldRotation);
        const Placement above = parent->World();
        const Vector scaleAbove = parent->WorldScale();
        // For each axis, a world scale of 2 under a parent's 4 becomes 0.5. If the parent's is 0
        // on either axis, the local scale stays as it was.
        if (scaleAbove.x != 0 && scaleAbove.y != 0) scale = worldScale / scaleAbove;
        // World z 7 below a parent at z 1 with zScale 2 gives (7 - 1) / 2 = 3.
        if (above.zScale != 0) z = (world.z - above.z) / above.zScale;
    }
    // The new parent may be active where the old one was not, or the reverse.
    Wake();
}

std::vector<Object*> Object::Children() const {
    std::vector<Object*> living;
    for (const auto& child : children)
        if (!child->Ended()) living.push_back(child.get());
    return living;
}

int Object::SiblingIndex() const {
    if (!parent) return 0;
    // Only living siblings count. An object that has ended is not among them and gets their number
    // as its index.
    const auto siblings = parent->Children();
    return int(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent || !Alive()) return;
    auto& all = parent->children;
    const auto old = std::ranges::find(all, this, &std::unique_ptr<Object>::get);
    auto self = std::move(*old);
    all.erase(old);
    // The index counts down at living siblings only. Moving A to 1 among A, B, C: A is already
    // out, B lowers the index to 0, and A lands before C. An index too large puts it last.
    const auto place = std::ranges::find_if(all, [&](const auto& one) { return one->Alive() && index-- <= 0; });
    all.insert(place, std::move(self));
    Engine::Current().TreeChanged();
}

bool Object::IsBelow(const Object& other) const {
    for (const Object* up = parent; up; up = up->parent)
        if (up == &other) return true;
    return false;
}

Found<Object> Object::At(std::string_view whole) {
    Object* at = this;
    std::string_view path = whole;
    while (at && !path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        // For "Arm/Hand" the step "Arm" goes together with its slash, 4 characters. The last step
        // has no slash, hence the min. Empty steps are skipped, so a doubled slash does no harm.
        path.remove_prefix(std::min(path.size(), step.size() + 1));
        // Above the root this gives null, which ends the loop with nothing found.
        if (step == "..") at = at->parent;
        else if (!step.empty() && step != ".") {
            const auto found =
                std::ranges::find_if(at->children, [&](const auto& one) { return one->name == step && one->Alive(); });
            at = found == at->children.end() ? nullptr : found->get();
        }
    }
    return {at, *this, whole};
}

std::string Object::Path() const {
    std::string path = name;
    if (isTop) return path;
    // Stops short of the top, whose name Whereabouts puts in front.
    for (const Object* up = parent; up && !up->isTop; up = up->parent) path = up->name + "/" + path;
    return path;
}

std::string Object::Whereabouts() const {
    const Object& top = const_cast<Object*>(this)->Scene();
    return &top == this ? name : top.name + ": " + Path();
}

Object& Object::Scene() {
    Object* at = this;
    while (!at->isTop && at->parent) at = at->parent;
    return *at;
}

Object& Object::Add(std::string childName, Vector at) {
    Object& child = *children.emplace_back(new Object(*clock));
    child.name = std::move(childName);
    child.position = at;
    child.parent = this;
    // A new object has no components to wake, so taking over the parent's flag is enough.
    child.activeInTree = activeInTree;
    if (!Alive()) child.Doom(); // born under a dying parent, it never wakes
    Engine::Current().TreeChanged();
    return child;
}

Component& Object::Adopt(std::unique_ptr<Component> component, const ComponentType& type) {
    Component& one = *components.emplace_back(std::move(component));
    one.object = this;
    one.clock = clock;
    one.type = &type;
    if (!Alive()) Doom();
    return one;
}

// In passes: all objects, then all settings, then Created.
Mortal& Object::AddCopy(const Object& original, const Mortal& wanted, std::optional<Vector> at) {
    std::vector<const Object*> sources; // listed first: the copy may lie below its original
    original.Walk(Search::All, [&](Object& one) {
        sources.push_back(&one);
        return true;
    });
    Copying copying;
    std::vector<std::pair<Component*, Component*>> copied;
    for (const Object* from : sources) {
        // Parents are listed before their children, so the counterpart of the parent exists by
        // now.
        Object& to = from == &original ? Add(from->name + "(Clone)") : copying.Counterpart(from->parent)->Add(from->name);
        copying.became[from] = &to;
        to.position = from->position;
        to.scale = from->scale;
        to.rotation = from->rotation;
        to.z = from->z;
        to.zScale = from->zScale;
        to.layer = from->layer;
        to.tag = from->tag;
        to.activeSelf = from->activeSelf;
        for (const auto& one : from->components) {
            // A type without a default constructor has no `make`, and its components are left out
            // of the copy.
            if (!one->Alive() || !one->type->make) continue;
            Component& made = to.Adopt(one->type->make(), *one->type);
            made.enabled = one->enabled;
            copying.became[one.get()] = &made;
            copied.emplace_back(one.get(), &made);
        }
    }
    // Waits until every counterpart exists, so that a reference can be turned to the copy wherever
    // in the tree it points.
    for (const auto& [from, to] : copied) Copy(*to, *from, copying);
    auto& copy = static_cast<Object&>(*copying.became.at(&original));
    // Set before Wake, so that Created already finds the object in its place.
    if (at) copy.position = *at;
    copy.Wake();
    // `wanted` must be the original or a component that was copied with it; otherwise `at` throws.
    return *copying.became.at(&wanted);
}

void Object::Walk(Search search, const std::function<bool(Object&)>& visit) const {
    std::vector<Object*> open{const_cast<Object*>(this)};
    while (!open.empty()) {
        Object& one = *open.back();
        open.pop_back();
        if (!visit(one)) return;
        // Pushed in reverse, so the first child is popped first and its whole branch comes before
        // the second. Children are read after the visit: those it adds are walked too.
        for (auto child = one.children.rbegin(); child != one.children.rend(); ++child)
            if (!(*child)->Ended() && (search == Search::All || (*child)->activeSelf)) open.push_back(child->get());
    }
}

bool Object::Call(std::string_view operation) {
    return Call(operation, Json());
}

bool Object::Call(std::string_view operation, const Json& argument) {
    bool any = false;
    for (const Ref<Component>& one : FindAll<Component>()) {
        // An operation called earlier in this loop may have destroyed this component.
        if (!one) continue;
        SettingList list;
        one->Settings(list);
        any |= list.Call(operation, argument);
    }
    return any;
}

Tween Object::MoveTo(Vector to, float seconds, Ease ease) {
    return Animate(*this, position, to, seconds, ease);
}

Tween Object::MoveInWorldTo(Vector to, float seconds, Ease ease) {
    // Set in world terms at each step, so the object keeps to its course even if its parent moves
    // meanwhile.
    return Animate(*this, [this] { return WorldPosition(); }, [this](Vector at) { SetWorldPosition(at); }, to, seconds, ease);
}

Tween Object::ScaleTo(Vector to, float seconds, Ease ease) {
    return Animate(*this, scale, to, seconds, ease);
}

Tween Object::TurnTo(float degrees, float seconds, Ease ease) {
    return Animate(*this, rotation, degrees, seconds, ease);
}

// A tween whose course depends on the value that it finds when it starts.
template <class T, class Course> static Tween FromStart(Object& object, T& value, float seconds, Ease ease, Course course) {
    // `start` stays empty until the first step, so the tween begins from the value of that moment,
    // not of its making. It holds a reference to `value`, which must therefore be a field of
    // `object`.
    return AnimateShare(object, seconds, ease, [&value, course, start = std::optional<T>()](float share) mutable {
        if (!start) start = value;
        value = course(*start, share);
    });
}

template <class T> static Tween Punch(Object& object, T& value, T by, float seconds, float swings) {
    return FromStart(object, value, seconds, Ease::Linear,
                     [=](T start, float share) { return start + by * Punched(share, swings); });
}

Tween Object::JumpTo(Vector to, float height, float seconds, int jumps) {
    return FromStart(*this, position, seconds, Ease::Linear, [=](Vector start, float share) {
        const float inJump = std::fmod(share * float(jumps), 1.f);
        // With 2 jumps, share 0.25 gives inJump 0.5 and a lift of height * 4 * 0.25, the full
        // height. At share 1 inJump is 0 again, so it lands on `to`.
        return Between(start, to, share) + Vector{0, height * 4 * inJump * (1 - inJump)};
    });
}

Tween Object::PunchPosition(Vector by, float seconds, float swings) {
    return Punch(*this, position, by, seconds, swings);
}

Tween Object::PunchScale(Vector by, float seconds, float swings) {
    return Punch(*this, scale, by, seconds, swings);
}

Tween Object::PunchRotation(float degrees, float seconds, float swings) {
    return Punch(*this, rotation, degrees, seconds, swings);
}

Tween Object::Shake(Vector strength, float seconds, float shakesPerSecond) {
    // 12 shakes a second for half a second make a sweep of 12 pi, six full swings. The skew slows
    // the y swing, so that the path is not one straight line.
    const float sweep = 2 * pi * shakesPerSecond * seconds, skew = Random(0.7f, 0.9f);
    return FromStart(*this, position, seconds, Ease::Linear, [=](Vector start, float share) {
        // The last factor lets the shaking die down and brings the object back to its start at
        // share 1.
        return start + strength * Vector{std::sin(sweep * share), std::sin(sweep * share * skew)} * (1 - share);
    });
}

}
