// The catalog and each of its games in the real app, under a random finger, in a window on the software renderer.
#include "app/accounts/timer/TimerController.h"
#include "common/widgets/Iris.h"
#include "engine/RandomFinger.h"
#include "engine/drawing/Batches.h"
#include "engine/drawing/Screen.h"
#include "engine/touch/TouchRouter.h"
#include "engine/window/Window.h"
#include "program/testing/WholeApp.h"
#include "tools/programs/bench/BareQuads.h"
#include "tools/programs/bench/Bench.h"
#include <GLES3/gl3.h>
#include <ctime>

using namespace engine;

namespace bench {

namespace {

using Time = std::chrono::steady_clock;
constexpr float secondsOfPlay = 10;

// Of all threads, also those of a software renderer. Whoever else loads the machine hardly changes it.
double ProcessorMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

double MillisecondsSince(Time::time_point then) {
    return std::chrono::duration<double, std::milli>(Time::now() - then).count();
}

// Calls `ended` with the milliseconds of each frame, while it lives. What `ended` itself takes is not counted.
class FrameWatch : public System {
public:
    using System::System;
    void Begin(std::function<void(double)> call) { ended = std::move(call), began = Time::now(); }
    void FrameEnded() override {
        if (ended) ended(MillisecondsSince(began));
        began = Time::now();
    }

private:
    std::function<void(double)> ended;
    Time::time_point began;
};

class Visit {
public:
    // Without a tile it stays in the catalog.
    Visit(const std::string& tile, bool inWindow, bool timeIsOver = false) : tile(tile) {
        app.SignIn(7);
        Require(app.StartsToCatalog());
        if (timeIsOver) {
            app.Find<app::TimerController>()->Start(1);
            app.Play(61);
        }
        if (inWindow) OpenWindow();
        if (tile.empty()) app.Play(2);
        else Require(app.Enter(tile));
    }
    ~Visit() { app->Get<FrameWatch>().Begin(nullptr); }

    void Play(std::function<void(double)> frameEnded) {
        RandomFinger finger(*app, 1);
        finger.avoids = [this](const Object& touched) {
            const Vector fromCorner = app->ScreenPointOf(touched) - Vector{0, app->screenSize.y};
            return fromCorner.Length() < 120; // the back button
        };
        const Clock& clock = app->App().GetClock();
        app->Get<FrameWatch>().Begin(std::move(frameEnded));
        for (const double end = clock.realTime + secondsOfPlay; clock.realTime < end && app.Plays() != tile.empty();) {
            if (tile.empty()) app->Drag(app->screenSize * Vector{0.9f, 0.5f}, app->screenSize * Vector{0.3f, 0.5f});
            else finger.Touch();
            app->Play(tile.empty() ? 1 : finger.Share() * finger.Share());
        }
    }

    // Lets it run for some seconds as it does in front of a person who only looks on, and answers the share of a core that it
    // takes, in percent.
    double IdleShare() {
        constexpr double secondsToSettle = 8, secondsWatched = 10;
        const auto began = Time::now();
        std::optional<double> before;
        double share = 0;
        window->Run([&] {
            const double seconds = MillisecondsSince(began) / 1000;
            if (!before && seconds > secondsToSettle) before = ProcessorMilliseconds();
            if (seconds < secondsToSettle + secondsWatched) return false;
            share = (ProcessorMilliseconds() - *before) / (seconds - secondsToSettle) / 10;
            app->Quit();
            return false;
        });
        return share;
    }

    program::WholeApp app;

private:
    // Nobody looks into it, so nothing else would make the driver finish a frame.
    void OpenWindow() {
        window = std::move(*Window::Open(*app, "Bench"));
        Screen& screen = app->Get<Screen>();
        screen.show = [show = screen.show] { show(), glFinish(); };
    }

    std::string tile;
    std::unique_ptr<Window> window;
};

// All that a frame does but call the graphics driver.
double MeanProcessorTime(const std::string& tile) {
    Visit visit(tile, false);
    Screen& screen = visit.app->Get<Screen>();
    Painting painting;
    std::vector<Batches> batches;
    double sum = 0, frames = 0;
    visit.Play([&](double milliseconds) {
        const auto began = Time::now();
        const_cast<DrawList&>(screen.List()).Paint(painting, {});
        painting.Finish();
        batches.resize(screen.Views().size());
        for (std::size_t i = 0; const View& view : screen.Views()) batches[i++].Follow(painting, view);
        sum += milliseconds + MillisecondsSince(began);
        ++frames;
    });
    return sum / frames;
}

struct FrameNames {
    std::string longest, beside, processor;
};

void WholeFrames(Bench& bench, const FrameNames& names, const std::string& tile) {
    Visit visit(tile, true);
    const Vector size = visit.app->screenSize;
    const BareQuads bare(Pixels(int(size.x), int(size.y), 0xff808080), std::vector<Vector>(4), size);
    std::vector<double> ours, bareTimes, processorTimes;
    bool wasCovered = false;
    double processorTime = ProcessorMilliseconds();
    visit.Play([&](double milliseconds) {
        // Scenes are exchanged behind a closed iris, where nobody sees how long that takes.
        const bool covered = std::ranges::any_of(AllScenes().FindAllBelow<common::Iris>(), &common::Iris::HidesAll);
        const double taken = ProcessorMilliseconds() - std::exchange(processorTime, ProcessorMilliseconds());
        if (std::exchange(wasCovered, covered) || covered) return;
        ours.push_back(milliseconds);
        processorTimes.push_back(taken);
        if (ours.size() % 20) return;
        const auto began = Time::now();
        bare.Frame();
        bareTimes.push_back(MillisecondsSince(began));
        processorTime = ProcessorMilliseconds();
    });
    bench.Measure(names.longest, 33, "ms", [&] { return std::ranges::max(ours); });
    bench.Measure(names.beside, tile.empty() ? 1.5 : 2, "x", [&] { return Median(ours) / Median(bareTimes); });
    bench.Measure(names.processor, 16, "ms", [&] { return Median(processorTimes); });
}

}

// What an open window takes while nobody touches it, on a laptop that has other things to do.
void IdleCases(Bench& bench) {
    bench.Measure("idle: the catalog, of a core", 40, "%", [] { return Visit("", true).IdleShare(); });
    bench.Measure("idle: the catalog without the focus, of a core", 20, "%", [] {
        Visit visit("", true);
        visit.app->SetFocus(false);
        return visit.IdleShare();
    });
    bench.Measure("idle: the night panel, of a core", 10, "%", [] {
        Visit visit("", true, true);
        if (!visit.app.Find<app::TimerController>()->IsBlocked()) throw std::runtime_error("the play-time limit does not come");
        return visit.IdleShare();
    });
}

void GameCases(Bench& bench) {
    std::vector<std::string> tiles{""};
    for (const std::string& tile : program::WholeApp::TileNames())
        if (!std::ranges::count(tiles, tile)) tiles.push_back(tile);
    for (const std::string& tile : tiles) {
        const std::string name = (tile.empty() ? "the catalog" : "game " + tile) + ": ";
        bench.Measure(name + "processor time a frame", 2, "ms", [&] { return MeanProcessorTime(tile); });
        const FrameNames names{name + "longest frame", name + "whole frame beside four pictures", name + "whole frame"};
        if (bench.Wants(names.longest) || bench.Wants(names.beside) || bench.Wants(names.processor))
            WholeFrames(bench, names, tile);
    }
}

}
