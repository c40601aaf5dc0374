// Sizes the camera on its object for the screen's shape, and again whenever that changes. In between, a game may zoom.
#pragma once
#include "engine/base/Names.h"
#include "engine/scene/Object.h"

namespace shared {

// Width: so much of the world is seen from left to right.  Inside: as much as can be seen without looking beyond a box.
// Blend: one size at a narrow screen, another at a wide one, evenly in between.
NAMED_ENUM(FitRule, Width, Inside, Blend);

class CameraFit : public engine::Component {
public:
    struct Point {
        void Settings(engine::SettingList& list);
        float aspect = 1, size = 5;
    };

    void Settings(engine::SettingList& list) override;
    void Created() override { Fit(); }
    void Update() override;

    // Half the height that is seen. A perspective camera gets the field of view that shows as much at depth 0,
    // but takes the sizes of Blend as degrees.
    float SizeAt(float aspect) const;
    void Fit();
    engine::Event<> fitted;

    FitRule rule = FitRule::Width;
    float width = 17.7f;
    engine::Vector box{16, 12};
    Point narrow{4 / 3.f}, wide{21 / 9.f};
    bool asLandscape = false;          // Blend takes 9:16 for 16:9
    float minSize = 0, maxSize = 1000; // where they cross, the least wins

private:
    float fittedAspect = 0;
};

}
