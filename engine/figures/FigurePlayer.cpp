/*
 * Turns what the tracks play into placed joints and a list of pictures. Each step begins at the
 * rest pose, lets the tracks lay theirs over it in order, adds the wobbles and then places the
 * parts, parents first, with loose ones swinging on springs. Advance cuts a frame into such steps
 * and blinks after the last, since a step builds the pose anew. What tracks report gathers in the
 * notices until someone takes them.
 */
#include "engine/figures/FigurePlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"

namespace engine {

namespace {

constexpr float stepsPerSecond = 120; // springs like small steps
constexpr float blinkSeconds = 0.13f;
constexpr float mostSwingDegrees = 50, mostSwingStretch = 0.2f;

Placement Turned(float degrees) {
    const Vector towards = Vector::Towards(degrees);
    return {towards.x, towards.y, -towards.y, towards.x};
}

Placement Scaled(float x, float y) {
    return {.a = x, .d = y};
}

// Small values pass almost unchanged, large ones near the limit without a jolt: with a limit of
// 50, 10 gives 9.9 and 100 gives 48.
float SoftlyLimited(float value, float limit) {
    return limit * std::tanh(value / limit);
}

}

// The sizes are read from data, not from the moved parameter; this works because data is declared
// before joints and tips.
FigurePlayer::FigurePlayer(std::shared_ptr<const FigureData> figure)
    : data(std::move(figure)), joints(data->parts.size()), tips(data->parts.size()) {
    age = Random(0, 10); // a crowd neither breathes nor blinks as one
    blinkAt = age + Random(1, 4);
    Reset();
}

void FigurePlayer::Reset() {
    for (FigureTrack& track : tracks) track.Stop(notices);
    tracks.clear();
    // Has to come before the step, which then puts the loose tips at rest instead of letting them
    // swing there. Skins and held joints stay as they are.
    moving = false;
    Step(0);
}

// Asking for track 2 also makes 0 and 1. A deque that grows at its end leaves earlier references
// valid; they last until Reset clears the tracks.
FigureTrack& FigurePlayer::Track(int number) {
    while (std::ssize(tracks) <= number) tracks.emplace_back(tracks.empty() ? data->rest : stances, tracks.empty());
    return tracks.at(number);
}

// Who waits for the end of a missing animation must not wait for ever.
FigureTrack::Entry FigurePlayer::EntryFor(std::string_view animation, FigurePlay play) {
    const FigureTrack::Entry entry{data->FindAnimation(animation), play};
    if (entry.animation) return entry;
    LogError(Format("{0}: no animation '{1}'", data->name, animation));
    notices.push_back({FigureNotice::Kind::Ended, play.track, std::string(animation)});
    entry.waiters.Complete();
    return entry;
}

Task<> FigurePlayer::Start(std::string_view animation, FigurePlay play) {
    // Must happen before the entry takes its copy of play. With a delay the rest pose is seen
    // first, so there the fade stays.
    if (!moving && play.delay <= 0) play.mix = 0;
    const FigureTrack::Entry entry = EntryFor(animation, play);
    if (entry.animation) Track(play.track).Start(entry, notices);
    if (!moving) Step(0); // it may be drawn before its time first passes
    return entry.waiters;
}

Task<> FigurePlayer::Queue(std::string_view animation, FigurePlay play) {
    const FigureTrack::Entry entry = EntryFor(animation, play);
    if (entry.animation) Track(play.track).Queue(entry);
    return entry.waiters;
}

void FigurePlayer::SetSkins(const std::vector<std::string>& names) {
    skin.clear();
    for (const std::string& name : names) {
        const auto found = data->skins.find(name);
        if (found == data->skins.end()) LogError(Format("{0}: no skin '{1}'", data->name, name));
        else
            for (const auto& [picture, other] : found->second) skin[picture] = other;
    }
}

void FigurePlayer::Advance(float seconds) {
    seconds = std::max(seconds, 0.f);
    // The 0.01 absorbs rounding: a frame of 1/60 second gives 2 steps, even if the product comes
    // out a little above 2.
    const int steps = std::max(1, int(std::ceil(seconds * stepsPerSecond - 0.01f)));
    for (int step = 0; step < steps; ++step) Step(seconds / float(steps));
    Blink();
}

void FigurePlayer::Step(float seconds) {
    age += seconds;
    const Stances* below = &data->rest;
    for (FigureTrack& track : tracks) {
        track.Advance(seconds, notices);
        below = &track.Over(*below, age);
    }
    // A copy, because wobbles add to what they find: neither the rest pose nor a track's may
    // collect them from step to step.
    stances = *below;
    for (const FigureWobble& wobble : data->wobbles) wobble.AddTo(stances, age);
    for (const int part : data->fromRoot) PlaceJoint(part, seconds);
    // Set only after the joints are placed, so the first step that takes time still starts the
    // tips from rest.
    moving |= seconds > 0;
}

void FigurePlayer::Blink() {
    if (data->blinks.empty() || age < blinkAt) return;
    // An animation that shows another picture here, such as closed eyes, is left alone.
    for (const auto& [part, picture] : data->blinks)
        if (stances[part].picture == data->rest[part].picture) stances[part].picture = picture;
    // Comes after the picture is set, so a blink shows at least once even if a long frame skips
    // its whole span. The next follows in 1.5 to 4.5 seconds: at age 10, 73 modulo 3 is 1, which
    // gives 12.5.
    if (age > blinkAt + blinkSeconds) blinkAt = age + 1.5 + std::fmod(age * 7.3, 3); // leaves the game's chance alone
}

void FigurePlayer::PlaceJoint(int index, float seconds) {
    static const Joint ground;
    const FigureData::Part& part = data->parts[index];
    const Stance& stance = stances[index];
    const Joint& parent = part.parent < 0 ? ground : joints[part.parent];
    Joint& joint = joints[index];

    // A held heading is the figure's, not the parent's: held at 90 on a parent that stands at 30,
    // the part turns by 60.
    const float turn = joint.heldHeading ? *joint.heldHeading - Vector{parent.frame.a, parent.frame.b}.Angle() : stance.turn;
    const Vector at = joint.heldAt.value_or(parent.place(part.at + Vector{stance.x, stance.y}));
    joint.frame = parent.frame * Turned(turn) * Scaled(stance.size, stance.size);
    joint.frame.x = at.x;
    joint.frame.y = at.y;

    // Swing also turns joint.frame, so it must run before the place is worked out from it.
    // Children inherit that turn, but of the stretch only the shift.
    const Placement loose = part.swing > 0 ? Swing(index, seconds) : Placement{};
    // Width makes up for height: a stretch of 0.25 draws 1.25 tall and 0.8 wide. The lower bound
    // keeps the part from turning over or dividing by 0.
    const float taller = std::max(1 + stance.stretch, 0.01f);
    joint.place = joint.frame * loose * Scaled((part.mirrored ? -1 : 1) / taller, taller);
}

// The tip is a weight on a spring. The part turns and stretches to reach it: that gives all lag, overshoot and squash.
// Turns the joint's frame, and answers the stretch.
Placement FigurePlayer::Swing(int index, float seconds) {
    const FigureData::Part& part = data->parts[index];
    Placement& frame = joints[index].frame;
    Tip& tip = tips[index];
    const Vector rest = frame(part.tip);
    if (!moving || joints[index].heldHeading) tip = {rest, {}, rest};
    if (seconds > 0) {
        const float pull = 2 * pi * std::min(part.swing, 12.f); // a stiffer spring would outrun the steps
        const float brake = 2 * pull * std::clamp(0.11f * part.swing, 0.2f, 0.6f);
        // The brake works on the speed relative to the resting point, so a part carried along
        // evenly does not trail. Speed changes before position, which keeps the spring steady in
        // steps of this size.
        tip.speed += (rest - tip.at) * (pull * pull * seconds) + (rest - tip.rest - tip.speed * seconds) * brake;
        tip.at += tip.speed * seconds;
        tip.rest = rest;
    }

    const Vector toRest = rest - frame(Vector{}), toTip = tip.at - frame(Vector{});
    // A tip that lies on its joint has no direction, and its length is a divisor below.
    if (toRest.Length() < 1e-6f) return {};
    // Takes the short way round: a tip at 170 and a rest at -170 differ by -20, not 340.
    const float lag = std::remainder(toTip.Angle() - toRest.Angle(), 360.f);
    frame = frame * Turned(SoftlyLimited(lag, mostSwingDegrees));
    const float longer = 1 + SoftlyLimited(toTip.Length() / toRest.Length() - 1, mostSwingStretch);
    const float along = part.tip.Angle();
    // Turns the line to the tip onto the x axis, stretches there and turns back.
    return Turned(along) * Scaled(longer, 1 / longer) * Turned(-along);
}

std::vector<int> FigurePlayer::DrawingOrder() const {
    std::vector<int> order;
    order.reserve(stances.size());
    for (int part = 0; part < std::ssize(stances); ++part)
        if (stances[part].over < 0) order.push_back(part);
    for (int part = 0; part < std::ssize(stances); ++part) {
        if (stances[part].over < 0) continue;
        const auto below = std::ranges::find(order, stances[part].over);
        // With 1 over 2, the parts 0 to 3 are drawn as 0, 2, 1, 3. If two parts name the same one,
        // the later comes directly above it, below the earlier. One whose target is not placed yet
        // goes on top.
        order.insert(below == order.end() ? below : below + 1, part);
    }
    return order;
}

std::vector<FigurePlayer::Shown> FigurePlayer::Pictures() const {
    std::vector<Shown> shown;
    shown.reserve(stances.size());
    for (const int index : DrawingOrder()) {
        const FigureData::Part& part = data->parts[index];
        // Compares the pose's picture, before skins: a skin on the parent does not hide the parts
        // that go with it.
        if (part.with >= 0 && part.parent >= 0 && stances[part.parent].picture != part.with) continue;
        // Looked up once, not in a chain: if 3 becomes 5 and 5 becomes 7, a 3 is shown as 5.
        const auto other = skin.find(stances[index].picture);
        const int picture = other == skin.end() ? stances[index].picture : other->second;
        if (picture >= 0) shown.push_back({index, picture});
    }
    return shown;
}

}
