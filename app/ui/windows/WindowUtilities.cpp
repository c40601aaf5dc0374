/*
 * Detects swipes and idle time from the current fingers, runs a callback after a timeout and
 * paints text in a colour gradient. SwipeListener remembers where each finger started, raises its
 * events and then pauses for a delay. InputIdleNotifier and TimeoutHandler count the frame times
 * passed to their Update, so they stand still when it is not called.
 */
#include "app/ui/windows/WindowUtilities.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace app {

static const std::vector<Finger>& Fingers() {
    return Engine::Current().Get<Input>().Fingers();
}

void SwipeListener::Settings(SettingList& list) {
    list("_minSwipeDistance", _minSwipeDistance)("_resetDelay", _resetDelay);
}

void SwipeListener::Update() {
    if (Fingers().empty()) return Reset();
    // During the delay after a swipe no finger is followed; SoftReset then sets new starting
    // points.
    if (pendingReset.Running()) return;
    Vector votes;
    bool swiped = false;
    for (const Finger& finger : Fingers()) {
        if (finger.phase == FingerPhase::Began) _touches.emplace(finger.id, finger.at);
        if (finger.phase == FingerPhase::Ended) _touches.erase(finger.id);
        if (finger.phase != FingerPhase::Moved || !_touches.contains(finger.id)) continue;
        const Vector way = finger.at - _touches[finger.id];
        const float across = std::abs(way.x), along = std::abs(way.y);
        if (across == along || std::max(across, along) <= _minSwipeDistance) continue;
        // Each finger votes one step along its longer axis. With a minimum of 50, a way of (80,
        // -30) votes (1, 0). A second finger at (-90, 10) cancels that: no event comes, but the
        // delay still starts. An exact diagonal does not vote.
        votes += across > along ? Vector{way.x / across, 0} : Vector{0, way.y / along};
        swiped = true;
    }
    if (!swiped) return;
    pendingReset = CallAfter(*this, _resetDelay, [this] { SoftReset(); });
    // One finger going up and another going right raise both events.
    if (votes.y != 0) (votes.y > 0 ? OnSwipeUp : OnSwipeDown).Raise();
    if (votes.x != 0) (votes.x > 0 ? OnSwipeRight : OnSwipeLeft).Raise();
}

void SwipeListener::Reset() {
    _touches.clear();
    pendingReset.Stop();
}

void SwipeListener::SoftReset() {
    Reset();
    // A finger still held down is measured from where it is now, so a long drag must cover the
    // distance again for another swipe.
    for (const Finger& finger : Fingers()) _touches[finger.id] = finger.at;
}

InputIdleNotifier::InputIdleNotifier(float firstInterval, float interval, std::function<void()> handler) {
    Initialize(firstInterval, interval, std::move(handler));
}

void InputIdleNotifier::Initialize(float firstInterval, float interval, std::function<void()> handler) {
    _handlerCallback = std::move(handler);
    _interval = interval;
    // Starts the count partway: with 5 and 30 it begins at 25, so the first call comes after 5
    // seconds. A touch sets it to 0, and then the full 30 are needed.
    _elapsed = interval - firstInterval;
}

void InputIdleNotifier::Update(float frameTime) {
    if (_suspended) return;
    // Only a new touch counts as input, not a finger that is held or moved.
    if (std::ranges::count(Fingers(), FingerPhase::Began, &Finger::phase)) {
        _elapsed = 0;
        InputReceived.Raise();
    }
    if ((_elapsed += frameTime) <= _interval) return;
    if (Repeat) _elapsed = 0;
    if (_handlerCallback) _handlerCallback();
}

void InputIdleNotifier::SetSuspended(bool suspended) {
    _suspended = suspended;
    // Resuming starts from 0 too, so the full interval must pass again.
    _elapsed = 0;
}

void TimeoutHandler::Update(float frameTime) {
    // The callback is cleared before it runs, so it runs once, and a new one that it sets is not
    // lost.
    if (_callback && (left -= frameTime) <= 0) std::exchange(_callback, nullptr)();
}

std::string RichTextGradient::Paint(const std::vector<std::string>& colors, std::string_view text) {
    if (colors.empty()) return std::string(text);
    const auto color = [&](std::size_t index) {
        // Indexes past the end give the last colour. An unreadable colour paints black, since its
        // zero alpha is not written out.
        return ParseColor(colors[std::min(index, colors.size() - 1)]).value_or(Color{0, 0, 0, 0});
    };
    // Decoded first, so that a tag cannot split a character of several bytes.
    const std::u32string characters = DecodeUtf8(text);
    std::string painted;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        // Two colours over four characters give the places 0, 0.5, 1 and 1.5: the first colour, an
        // even blend, then the second colour twice.
        const float place = float(colors.size() * i) / float(characters.size());
        const Color blend = Between(color(std::size_t(place)), color(std::size_t(place) + 1), place - std::floor(place));
        char hex[7];
        std::snprintf(hex, sizeof hex, "%02lX%02lX%02lX", std::lround(blend.r * 255), std::lround(blend.g * 255),
                      std::lround(blend.b * 255));
        painted += Format("<color=#{0}>{1}</color>", std::string(hex), characters[i]);
    }
    return painted;
}

}
