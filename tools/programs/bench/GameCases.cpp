// The catalog and each of its games in the real app, under a random finger, in a window on the software renderer.
#include "app/root/testing/RealProgram.h"
#include "common/widgets/Iris.h"
#include "engine/RandomFinger.h"
#include "engine/device/Window.h"
#include "engine/drawing/Batches.h"
#include "engine/drawing/Screen.h"
#include "engine/touch/TouchRouter.h"
#include "program/testing/WholeApp.h"
#include "tools/programs/bench/BareQuads.h"
#include "tools/programs/bench/Bench.h"
#include <GLES3/gl3.h>
#include <thread>

using namespace engine;

namespace bench {

namespace {

using Time = std::chrono::steady_clock;
constexpr float secondsOfPlay = 10;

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
    Visit(const std::string& tile, bool inWindow) : tile(tile) {
        app.SignIn(7);
        Require(app.StartsToCatalog());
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

void WholeFrames(Bench& bench, const std::string& longestName, const std::string& wholeName, const std::string& tile) {
    Visit visit(tile, true);
    const Vector size = visit.app->screenSize;
    const BareQuads bare(Pixels(int(size.x), int(size.y), 0xff808080), std::vector<Vector>(4), size);
    std::vector<double> ours, bareTimes;
    bool wasCovered = false;
    visit.Play([&](double milliseconds) {
        // Scenes are exchanged behind a closed iris, where nobody sees how long that takes.
        const bool covered = std::ranges::any_of(AllScenes().FindAllBelow<common::Iris>(), &common::Iris::HidesAll);
        if (std::exchange(wasCovered, covered) || covered) return;
        ours.push_back(milliseconds);
        if (ours.size() % 20) return;
        const auto began = Time::now();
        bare.Frame();
        bareTimes.push_back(MillisecondsSince(began));
    });
    bench.Measure(longestName, 33, "ms", [&] { return std::ranges::max(ours); });
    bench.Measure(wholeName, 2, "x", [&] { return Median(ours) / Median(bareTimes); });
}

}

void MemoryCases(Bench& bench) {
    bench.Measure("the catalog: the program's memory", 250, "MB", [] {
        const app::TestDataFolder data;
        app::TestApp::SkipOnboarding();
        const app::RealProgram program;
        const auto showsCatalog = [] { return app::RealProgram::Count("= mvu.Model+OnCatalog") > 0; };
        if (!app::RealProgram::Until(showsCatalog)) throw std::runtime_error("the program does not reach the catalog");
        std::this_thread::sleep_for(std::chrono::seconds(10));
        return ResidentMegabytes(program.Id());
    });
}

void GameCases(Bench& bench) {
    std::vector<std::string> tiles{""};
    for (const std::string& tile : program::WholeApp::TileNames())
        if (!std::ranges::count(tiles, tile)) tiles.push_back(tile);
    for (const std::string& tile : tiles) {
        const std::string name = (tile.empty() ? "the catalog" : "game " + tile) + ": ";
        bench.Measure(name + "processor time a frame", 2, "ms", [&] { return MeanProcessorTime(tile); });
        const std::string longest = name + "longest frame", whole = name + "whole frame beside four pictures";
        if (bench.Wants(longest) || bench.Wants(whole)) WholeFrames(bench, longest, whole, tile);
    }
}

}
