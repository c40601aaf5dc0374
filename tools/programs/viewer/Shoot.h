// A run on the virtual clock: when fingers are played, and when pictures are taken.
#pragma once
#include "engine/Rehearsal.h"
#include "engine/base/Result.h"
#include <chrono>

namespace viewer {

struct Shoot {
    // In fractions of the picture, from its top left.
    struct Stroke {
        float start = 0, seconds = 0;
        engine::Vector from, to;
        std::string object; // in place of the points: its name, or the end of its path
    };

    // FILE.png and the options of tools/picture.
    static engine::Result<Shoot> Parse(const std::vector<std::string>& words);
    // With several moments and no sheet, FILE-SECONDS.png.
    std::filesystem::path FileAt(float moment) const;
    // Downloads and other work on threads take no game time: each frame waits for them.
    engine::Result<> Play(engine::Rehearsal& game) const;

    std::filesystem::path file;
    std::set<float> moments;
    std::vector<Stroke> strokes;
    std::set<float> pauses; // each pauses the engine, or lets it go on again
    std::map<float, std::string> typed;
    std::map<float, engine::Vector> resizes; // of the window
    bool keepsShape = false; // the screen does not turn
    bool sheet = false;      // all moments in one picture
    engine::Vector size{1280, 720};
    // After one wait of this length, no more frames wait.
    std::chrono::milliseconds patience{20'000};
};

}
