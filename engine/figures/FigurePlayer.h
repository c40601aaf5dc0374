// Moves a figure's parts: tracks, springs, blinking, skins. It knows no object and draws nothing; games use Figure.
#pragma once
#include "engine/figures/FigureTrack.h"

namespace engine {

class FigurePlayer {
public:
    // In the figure's own terms.
    struct Joint {
        Placement frame; // children are carried along by a part's stretch, but not deformed
        Placement place; // with the stretch: as the picture is drawn
        std::optional<Vector> heldAt;
        std::optional<float> heldHeading;
        Color color;
    };
    struct Shown {
        int part, picture;
    };

    explicit FigurePlayer(std::shared_ptr<const FigureData> data);
    const FigureData& Data() const { return *data; }

    Task<> Start(std::string_view animation, FigurePlay play);
    Task<> Queue(std::string_view animation, FigurePlay play);
    void Stop(int track) { Track(track).Stop(notices); }
    // Stops all tracks, and stands at rest at once.
    void Reset();
    FigureTrack& Track(int number);
    void SetSkins(const std::vector<std::string>& names);

    void Advance(float seconds);
    // What happened since the last call, in order. Whoever takes them settles their waiters.
    FigureNotices TakeNotices() { return std::exchange(notices, {}); }

    Joint& JointOf(int part) { return joints[part]; }
    const Joint& JointOf(int part) const { return joints[part]; }
    // From back to front.
    std::vector<Shown> Pictures() const;

private:
    // The weight at the end of a loose part.
    struct Tip {
        Vector at, speed, rest;
    };

    FigureTrack::Entry EntryFor(std::string_view animation, FigurePlay play);
    void Step(float seconds);
    void Blink();
    void PlaceJoint(int part, float seconds);
    Placement Swing(int part, float seconds);
    std::vector<int> DrawingOrder() const;

    std::shared_ptr<const FigureData> data;
    std::deque<FigureTrack> tracks;
    Stances stances;
    std::vector<Joint> joints;
    std::vector<Tip> tips;
    FigureData::Skin skin;
    FigureNotices notices;
    double age = 0, blinkAt = 0;
    bool moving = false; // until time first passes, there is nothing to fade or swing from
};

}
