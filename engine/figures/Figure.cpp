/*
 * Plays a figure's animations through a FigurePlayer, draws the posed parts and ties other objects
 * to its joints. Advance moves the player on, then carries the riders, and last tells the handlers
 * and waiters what happened. A FigureJoint is a handle by name that reads a joint's place or
 * changes it through the same player. Targets pull joints, and riders are moved by them, so
 * targets come first.
 */
#include "engine/figures/Figure.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

void Figure::Tie::Settings(SettingList& list) {
    list("joint", joint);
    list("object", object);
    list("turns", turns);
}

void Figure::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("file", file);
    list("animation", animation);
    list("loop", loop);
    list("skins", skins);
    list("riders", riders);
    list("targets", targets);
    list("speed", speed);
    list("byHand", byHand);
    list("flipX", flipX);
    list("pixelsPerUnit", pixelsPerUnit);
}

// Made on first use: other components may ask before this one is created, or while its object is inactive.
FigurePlayer& Figure::Player() {
    if (player) return *player;
    // Stored before BeginAsSet runs, because that calls Play, which comes back here. Without a
    // file the player gets empty data, so callers need not ask whether there is one.
    player = std::make_unique<FigurePlayer>(file ? file->data : std::make_shared<FigureData>());
    if (!Ended()) Keep(farewell);
    if (file) BeginAsSet();
    return *player;
}

void Figure::BeginAsSet() {
    const FigureData& data = *file->data;
    // Logs what is missing and returns true for it, so that erase_if drops it. A wrong tie is thus
    // reported here once and not by Joint in each frame.
    const auto lacks = [&](bool has, std::string_view kind, const std::string& name) {
        if (!has) Log(LogLevel::Fault, Format("{0}: Figure: {1} has no {2} '{3}'", object->Path(), data.name, kind, name));
        return !has;
    };
    const auto lacksJoint = [&](const Tie& tie) { return lacks(data.FindPart(tie.joint) >= 0, "part", tie.joint); };
    std::erase_if(riders, lacksJoint);
    std::erase_if(targets, lacksJoint);
    std::erase_if(skins, [&](const std::string& skin) { return lacks(data.skins.contains(skin), "skin", skin); });
    player->SetSkins(skins);
    if (!animation.empty() && !lacks(Has(animation), "animation", animation)) Play(animation, {.loop = loop});
}

// The animation, skins and ties name things of the old file, so they are cleared before the new
// player could begin with them.
void Figure::SetFile(std::shared_ptr<const FigureFile> other) {
    file = std::move(other);
    animation.clear();
    skins.clear();
    riders.clear();
    targets.clear();
    // Moved out so that Player() makes a new one. The old player's notices are told at the very
    // end, when handlers already meet the new file.
    const std::unique_ptr<FigurePlayer> last = std::move(player);
    if (file) Player();
    if (!last) return;
    last->Reset();
    for (const FigureNotice& notice : last->TakeNotices()) Tell(notice);
}

Task<> Figure::Play(std::string_view name, FigurePlay how) {
    return Player().Start(name, how);
}

// The task is the gesture's alone. The loop waits behind it on the same track and is not part of
// what the caller awaits.
Task<> Figure::PlayThenLoop(std::string_view gesture, std::string_view loop, FigurePlay how) {
    const Task<> played = Play(gesture, how);
    Queue(loop, {.track = how.track, .loop = true});
    return played;
}

Task<> Figure::Queue(std::string_view name, FigurePlay how) {
    return Player().Queue(name, how);
}

std::string Figure::Playing(int track) {
    return Track(track).Playing() ? Track(track).Animation()->name : "";
}

float Figure::Length(std::string_view name) const {
    return Has(name) ? file->data->FindAnimation(name)->Length() : 0;
}

void Figure::SetSkins(std::vector<std::string> names) {
    // The player is told before the names are moved away, as they would be empty afterwards.
    Player().SetSkins(names);
    skins = std::move(names);
}

FigureJoint Figure::Joint(std::string_view name) {
    const FigureData& data = Player().Data();
    // Only logs: the joint is returned all the same. Without its part it stands at the figure's
    // own place, and changes to it do nothing.
    if (data.FindPart(name) < 0) LogError(Format("{0}: no part '{1}'", data.name, name));
    return {*this, name};
}

void Figure::Update() {
    if (!byHand) Advance(FrameTime() * speed);
}

// Once more, as updates and tweens may have moved the figure or its targets since.
void Figure::LateUpdate() {
    FollowTargets();
    CarryRiders();
}

// The riders are placed before the notices go out, so handlers find them where the new pose has
// put them.
void Figure::Advance(float seconds) {
    Player().Advance(seconds);
    CarryRiders();
    for (const FigureNotice& notice : player->TakeNotices()) Tell(notice);
}

void Figure::Tell(const FigureNotice& notice) {
    using Kind = FigureNotice::Kind;
    // Any kind other than Ended and Replaced goes to eventReached.
    const auto& event = notice.kind == Kind::Ended ? ended : notice.kind == Kind::Replaced ? replaced : eventReached;
    try {
        if (!Ended()) event.Raise(notice);
    } catch (...) { // a failing handler must leave nobody waiting
        LogFailure(std::current_exception(), object->Path());
    }
    // Ended() is asked again here, since a handler may have changed the answer. Waiters are
    // completed only when the animation ran to its end; in all other cases they are cancelled.
    if (notice.kind == Kind::Ended && !Ended()) notice.waiters.Complete();
    else notice.waiters.Cancel();
}

void Figure::FollowTargets() {
    for (const Tie& target : targets)
        if (target.object) Joint(target.joint).SetWorldPosition(target.object->WorldPosition());
}

void Figure::CarryRiders() {
    // Riders whose object is gone are dropped first, because the loop uses the object without
    // asking.
    std::erase_if(riders, [](const Tie& rider) { return !rider.object; });
    for (const Tie& rider : riders) {
        const FigureJoint joint = Joint(rider.joint);
        rider.object->SetWorldPosition(joint.WorldPosition());
        if (rider.turns) rider.object->SetWorldRotation(joint.WorldRotation());
    }
}

void Figure::Draw(Painter& painter) const {
    // Drawing is const and cannot make the player, so nothing shows until something else has asked
    // for it.
    if (!player) return;
    const Placement toWorld = painter.Placed() * Scaling();
    for (const auto [part, picture] : player->Pictures()) {
        const FigurePlayer::Joint& joint = player->JointOf(part);
        const Sprite& sprite = file->sprites[picture];
        painter.Quad(sprite, toWorld * joint.place, sprite.Bounds(), joint.color);
    }
}

Box Figure::Bounds() const {
    if (!player) return {};
    std::optional<Box> bounds;
    for (const auto [part, picture] : player->Pictures()) {
        if (!file->sprites[picture]) continue;
        const Box box = (Scaling() * player->JointOf(part).place)(file->sprites[picture].Bounds());
        // The first box starts the union by itself. Starting from an empty box would always draw
        // 0,0 into the bounds.
        bounds = bounds.value_or(box).With(box.min).With(box.max);
    }
    return bounds.value_or(Box{});
}

FigureJoint::FigureJoint(Figure& figure, std::string_view name) : figure(figure), name(name) {}

// Looked up by name at each use, so the handle still fits after SetFile has replaced the player
// and its data.
int FigureJoint::Part() const {
    return figure->Player().Data().FindPart(name);
}

Placement FigureJoint::Frame() const {
    const int part = Part();
    return part < 0 ? figure->ToWorld() : figure->ToWorld() * figure->Player().JointOf(part).frame;
}

void FigureJoint::Change(const std::function<void(FigurePlayer::Joint&)>& change) {
    const int part = Part();
    if (part < 0) return;
    change(figure->Player().JointOf(part));
    // No time passes, but the player takes up the change now, so places read right afterwards
    // include it.
    figure->Player().Advance(0);
}

Vector FigureJoint::WorldPosition() const {
    return Frame()(Vector{});
}

// Told by where its up points, so that a mirrored figure's joints do not stand on their heads.
float FigureJoint::WorldRotation() const {
    const Placement frame = Frame();
    // This is the up axis {c, d} turned back by a quarter. Unturned it gives {1, 0} and so 0
    // degrees, also when a is -1, where the right axis would give 180.
    return Vector{frame.d, -frame.c}.Angle();
}

void FigureJoint::SetWorldPosition(Vector at) {
    const Vector inFigure = figure->ToWorld().Inside(at);
    // A place that comes out as nan within the figure is not held, and the joint stays as it was.
    if (!std::isnan(inFigure.x)) Change([&](FigurePlayer::Joint& joint) { joint.heldAt = inFigure; });
}

void FigureJoint::SetWorldRotation(float degrees) {
    const Placement toWorld = figure->ToWorld();
    // Turns a direction of the world into one of the figure, by way of a point one unit from its
    // origin. In a figure turned by 30, a wish for 50 puts up at 140 in the world and 110 inside,
    // which gives a heading of 20.
    const Vector up = toWorld.Inside(toWorld(Vector{}) + Vector::Towards(degrees + 90));
    if (!std::isnan(up.x)) Change([&](FigurePlayer::Joint& joint) { joint.heldHeading = up.Angle() - 90; });
}

void FigureJoint::Follow(Object& target) {
    // Takes away an earlier target of this joint, so it never has two that pull in turn, and a
    // held heading as well.
    LetGo();
    if (*this) figure->targets.push_back({name, target});
    figure->FollowTargets();
}

void FigureJoint::LetGo() {
    // The ties must go too, or the next FollowTargets would hold the joint again.
    std::erase_if(figure->targets, [&](const Figure::Tie& target) { return target.joint == name; });
    Change([](FigurePlayer::Joint& joint) {
        joint.heldAt.reset();
        joint.heldHeading.reset();
    });
}

void FigureJoint::Carry(Object& rider, bool turns) {
    // Removes the rider from whatever joint of this figure it hung on, so that it has one place at
    // a time.
    Drop(rider);
    if (*this) figure->riders.push_back({name, rider, turns});
    figure->CarryRiders();
}

void FigureJoint::Drop(Object& rider) {
    std::erase_if(figure->riders, [&](const Figure::Tie& tie) { return tie.object.Get() == &rider; });
}

void FigureJoint::SetColor(Color color) {
    Change([&](FigurePlayer::Joint& joint) { joint.color = color; });
}

}
