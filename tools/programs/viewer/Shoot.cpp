/*
 * Turns command words into a Shoot and plays it on a Rehearsal, frame by frame. Before each frame,
 * Play lets worker threads finish, then applies the pauses, resizes and texts that are due, and
 * lets every ScriptedFinger feed its part of a stroke. The fingers share one set of ids in use, so
 * that strokes may overlap. When the clock reaches a moment, the window is captured, and saved at
 * once or kept for the sheet.
 */
#include "tools/programs/viewer/Shoot.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/drawing/Screen.h"
#include "engine/flow/Threads.h"
#include "engine/touch/TouchRouter.h"
#include "tools/programs/viewer/Sheet.h"
#include <cstdio>
#include <thread>

using namespace engine;

namespace viewer {

namespace {

constexpr float usualMoment = 1;
constexpr float touchSeconds = 0.05f;
constexpr float largestSide = 8192;

// The numbers between these separators; none unless the text has just that form.
std::optional<std::vector<float>> Numbers(std::string_view text, std::string_view separators) {
    std::vector<float> numbers;
    // There is one number more than separators, and the last takes all the remaining text. With
    // ":,", the text "1:0.5" fails because no comma is found; with no separators, the whole text
    // must be one number.
    for (std::size_t i = 0; i <= separators.size(); ++i) {
        const std::size_t end = i < separators.size() ? text.find(separators[i]) : text.size();
        const auto number = end == text.npos ? std::nullopt : ParseNumber(text.substr(0, end));
        if (!number || !std::isfinite(*number) || *number < 0) return std::nullopt;
        numbers.push_back(float(*number));
        // After the last number there is no separator to skip, and removing more than the text
        // holds would be undefined.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return numbers;
}

Result<> TakeOption(Shoot& shoot, const std::string& option, const std::string& value) {
    if (option == "--at") {
        const auto n = Numbers(value, "");
        if (!n) return Failure{"--at takes SECONDS"};
        // Moments are a set: one given twice yields one picture, and the order of the options does
        // not matter.
        shoot.moments.insert(n->front());
    } else if (option == "--touch") {
        const auto n = Numbers(value, ":,");
        if (!n) return Failure{"--touch takes SECONDS:X,Y"};
        const Vector at{n->at(1), n->at(2)};
        // A touch is a drag whose two ends are the same point.
        shoot.strokes.push_back({n->at(0), touchSeconds, at, at});
    } else if (option == "--drag") {
        const auto n = Numbers(value, ":,-,:");
        if (!n) return Failure{"--drag takes SECONDS:X,Y-X,Y:SECONDS"};
        shoot.strokes.push_back({n->at(0), n->at(5), {n->at(1), n->at(2)}, {n->at(3), n->at(4)}});
    } else if (option == "--tap" || option == "--type") {
        // Only the first colon separates, so "1:a:b" types "a:b" at second 1.
        const std::size_t colon = value.find(':');
        const auto n = Numbers(value.substr(0, colon), "");
        if (!n || colon == value.npos || colon + 1 == value.size())
            return Failure{option == "--tap" ? "--tap takes SECONDS:OBJECT" : "--type takes SECONDS:TEXT"};
        // A second text for the same time replaces the first.
        if (option == "--type") shoot.typed[n->front()] = value.substr(colon + 1);
        else shoot.strokes.push_back({.start = n->front(), .seconds = touchSeconds, .object = value.substr(colon + 1)});
    } else if (option == "--pause") {
        const auto n = Numbers(value, "");
        if (!n) return Failure{"--pause takes SECONDS"};
        shoot.pauses.insert(n->front());
    } else if (option == "--resize") {
        const auto n = Numbers(value, ":x");
        // The limits are tested before rounding down: 0.5 is refused, and 1.5 becomes 1.
        if (!n || std::min(n->at(1), n->at(2)) < 1 || std::max(n->at(1), n->at(2)) > largestSide)
            return Failure{"--resize takes SECONDS:WIDTHxHEIGHT"};
        shoot.resizes[n->at(0)] = {std::floor(n->at(1)), std::floor(n->at(2))};
    } else if (option == "--size") {
        const auto n = Numbers(value, "x");
        if (!n || std::ranges::min(*n) < 1 || std::ranges::max(*n) > largestSide) return Failure{"--size takes WIDTHxHEIGHT"};
        shoot.size = {std::floor(n->at(0)), std::floor(n->at(1))};
    } else {
        return Failure{"there is no option " + option};
    }
    return {};
}

// Answers are taken in meanwhile, since one often starts the next piece of work. False if time ran out.
bool FinishPendingWork(std::chrono::milliseconds patience) {
    // Patience is measured in real time, as the virtual clock stands still while this waits.
    const auto end = std::chrono::steady_clock::now() + patience;
    while (WorkPending()) {
        if (std::chrono::steady_clock::now() > end) {
            // A warning and not a fault, since TakePictures fails a run that logged faults.
            LogWarning("A worker does not finish; from here on the pictures may differ from run to run.");
            return false;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        RunPosted();
    }
    return true;
}

// In fractions of the picture. Of several of that name (a copy answers to its original's), the first that a finger can reach.
std::optional<Vector> PlaceOf(Engine& game, const std::string& name) {
    const TouchRouter& router = game.Get<TouchRouter>();
    // The leading slash makes only whole parts of a path match: "Canvas/Red" fits the end of
    // "Canvas/Red(Clone)", but not of "OldCanvas/Red".
    const auto plain = [](const std::string& path) { return "/" + Replace(path, "(Clone)", ""); };
    std::optional<Vector> place;
    game.Root().Walk(Search::Active, [&](Object& one) {
        if (!plain(one.Path()).ends_with(plain(name)) && one.name != name) return true;
        const Vector point = router.ScreenPointOf(one);
        const Ref<Drawable> under = router.Under(point).drawable;
        // What lies on top at that point must be the object or something below it, such as the
        // label of a button. Otherwise something else covers it.
        const bool reached = under && (under->object == &one || under->object->IsBelow(one));
        // The first match is kept even if covered, in case no later one can be reached. Screen
        // points count y from the bottom, so it is turned over here, and At turns it back.
        if (reached || !place) place = Vector{point.x, game.screenSize.y - point.y} / game.screenSize;
        return !reached;
    });
    return place;
}

// Plays one stroke over successive frames: a press, then moves until the whole way is covered,
// then a release in a frame of its own. An empty `id` means not yet pressed, and `done` ends it
// for good.
class ScriptedFinger {
public:
    explicit ScriptedFinger(const Shoot::Stroke& stroke) : stroke(stroke) {}

    // Feeds what belongs to the frame that ends at this time. `down` holds the ids that are in use.
    void Feed(Engine& game, float now, std::set<int>& down) {
        if (done || now < stroke.start) return;
        Input& input = game.Get<Input>();
        if (!id) {
            // Aimed only when the stroke is due, because the object may not exist earlier, or may
            // still move.
            if (!stroke.object.empty() && !Aim(game)) return;
            // Takes the lowest id not in use: with 0 held by another stroke, the insertion fails
            // once and this finger gets 1.
            for (id = 0; !down.insert(*id).second;) ++*id;
            input.Press(*id, At(game, 0));
        } else if (share < 1) {
            // A drag of no length in time goes straight to its end instead of dividing by zero.
            share = stroke.seconds > 0 ? std::min(1.f, (now - stroke.start) / stroke.seconds) : 1;
            input.Move(*id, At(game, share));
        } else {
            input.Release(*id);
            down.erase(*id);
            done = true;
        }
    }

private:
    bool Aim(Engine& game) {
        const auto place = PlaceOf(game, stroke.object);
        if (place) stroke.from = stroke.to = *place;
        else Log(LogLevel::Fault, Format("--tap: at {0} s no active object is called {1}", stroke.start, stroke.object));
        // A finger without a target is finished, so the fault is logged once and not in every
        // later frame.
        done = !place;
        return !done;
    }

    Vector At(const Engine& game, float along) const {
        const Vector fromTopLeft = Between(stroke.from, stroke.to, along);
        // On a screen of 200x100, the place (0.1, 0.25) becomes (20, 75). The size is read each
        // time, so a stroke follows a resize.
        return Vector{fromTopLeft.x, 1 - fromTopLeft.y} * game.screenSize;
    }

    Shoot::Stroke stroke;
    std::optional<int> id;
    float share = 0;
    bool done = false;
};

}

Result<Shoot> Shoot::Parse(const std::vector<std::string>& words) {
    Shoot shoot;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word == "--sheet") {
            shoot.sheet = true;
        } else if (word == "--keep-shape") {
            shoot.keepsShape = true;
        } else if (word.starts_with("--")) {
            // Steps over the value as well. A missing value is passed on as empty text, which
            // TakeOption has to refuse.
            const auto taken = TakeOption(shoot, word, ++i < words.size() ? words[i] : "");
            if (!taken) return Failure{taken.Why()};
        } else if (shoot.file.empty()) {
            shoot.file = std::filesystem::absolute(word);
        } else {
            return Failure{"one file is enough: " + word};
        }
    }
    if (shoot.file.empty()) return Failure{"the picture needs a FILE.png"};
    if (shoot.moments.empty()) shoot.moments.insert(usualMoment);
    return shoot;
}

std::filesystem::path Shoot::FileAt(float moment) const {
    // A sheet has the same name whichever moment asks.
    if (sheet || moments.size() == 1) return file;
    return file.parent_path() / (file.stem().string() + "-" + NumberText(moment) + file.extension().string());
}

Result<> Shoot::Play(Rehearsal& game) const {
    constexpr double slack = 1e-4; // sixty sixtieths are a second
    std::vector<ScriptedFinger> fingers(strokes.begin(), strokes.end());
    std::set<int> down;
    bool waitsForWork = true;
    // These three only move forward through sorted times, so that each event happens once in the
    // whole run, not once for each moment.
    auto pause = pauses.begin();
    auto text = typed.begin();
    auto resize = resizes.begin();
    Display& display = game.Get<Display>();
    if (keepsShape) display.reshape = [&](bool) { display.FitInto(size); };
    std::vector<Pixels> taken;
    const Clock& clock = game.App().GetClock();
    for (const float moment : moments) {
        // At least one frame is played before the first picture, even for moment 0. Later moments
        // go on from where the clock stands.
        while (clock.frame == 0 || clock.realTime + slack < moment) {
            // Once patience has run out, this stays false; otherwise every further frame could
            // wait as long again.
            if (waitsForWork) waitsForWork = FinishPendingWork(patience);
            for (; pause != pauses.end() && clock.realTime + slack >= *pause; ++pause) game.SetPaused(!game.Paused());
            for (; resize != resizes.end() && clock.realTime + slack >= resize->first; ++resize) display.FitInto(resize->second);
            for (; text != typed.end() && clock.realTime + slack >= text->first; ++text) game.Get<Input>().Type(text->second);
            for (ScriptedFinger& finger : fingers)
                finger.Feed(game, float(clock.realTime + 1.0 / game.FrameRate() + slack), down);
            game.Frame();
        }
        taken.push_back(game.Get<Screen>().CaptureWindow());
        // A sheet is saved only when the last picture is in; without one, `taken` never holds more
        // than a single picture.
        if (sheet && taken.size() < moments.size()) continue;
        if (auto saved = (sheet ? SheetOf(taken) : taken.back()).Save(FileAt(moment)); !saved) return saved;
        taken.clear();
        std::printf("%s\n", FileAt(moment).c_str());
    }
    return {};
}

}
