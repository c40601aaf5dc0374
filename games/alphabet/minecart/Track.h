// The ground of a ride: segments from left to right, which turn the cart's x into a height and a slope.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"

namespace engine {
class SettingList;
}

namespace alphabet {

NAMED_ENUM(PathSegmentType, Line, ClimbStart, Climb, ClimbEnd, DiveStart, Dive, DiveEnd, EndStation);
NAMED_ENUM(PathEvenTrigger, None, PlayDivePhrase, PlayClimbPhrase, PlayLinePhrase, TutorialCrystal, TutorialRack);
NAMED_ENUM(ObstacleType, None, Barrel, Box, Rack);
NAMED_ENUM(CrystalType, None, Upper, Lower);
// Carries the cart high over the next segments, rails or none.
NAMED_ENUM(Launcher, None, Spring, Geyser, Balloons);
// Stands beside the rails, and answers the cart as it passes.
NAMED_ENUM(WaysideType, None, Bell, Fish, Glowcap, Friend, Word);

// Its obstacle and its crystal are at its middle.
struct PathSegment {
    static constexpr float width = 4;

    float HeightAt(float x) const;
    // Degrees, nose up.
    float RotationAt(float x) const;
    engine::Vector Middle() const { return {start.x + width / 2, HeightAt(start.x + width / 2)}; }

    PathSegmentType type = PathSegmentType::Line;
    PathEvenTrigger eventTrigger = PathEvenTrigger::None;
    ObstacleType obstacle = ObstacleType::None;
    CrystalType crystal = CrystalType::None;
    Launcher launcher = Launcher::None;
    WaysideType wayside = WaysideType::None;
    bool water = false;      // through which the cart rolls
    bool visible = true;     // else it is a gap, over which the cart hops by itself
    bool cameraStop = false; // the view stays behind here, and the roller coaster follows
    engine::Vector start;
};

// A line of the file "minecart/Tracks".
struct WrittenTrack {
    void Settings(engine::SettingList& list);

    std::string place; // in which of the caves it lies
    std::vector<std::string> path;
};

class Track {
public:
    // Segments are parted by commas: "Line, Line Barrel, DiveStart PlayDivePhrase, …". Throws for an unknown word.
    // An end station is added if there is none.
    explicit Track(const std::vector<std::string>& written);
    // Level and downhill segments at random, as a start for writing a track.
    static std::string GeneratePath(int amount);

    // Before its start and beyond its end, the first and the last.
    int IndexAt(float x) const;
    // How high above the rails the cart flies over a gap, or after a launcher; none elsewhere.
    std::optional<float> HopAt(float x) const;
    // What carries it there.
    Launcher LauncherAt(float x) const;
    // Where the view stops, in order; the last is at the end station.
    std::vector<float> CameraStops() const;

    std::vector<PathSegment> path;

private:
    struct Flight {
        float from, to, height;
        Launcher by;
    };
    const Flight* FlightAt(float x) const;

    std::vector<Flight> flights;
};

// After the last track comes the second: the first teaches the ride, once.
int NextTrack(int index, int tracks);

}
