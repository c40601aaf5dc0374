// The tractor's paints, and a bucket of one that tips over towards it.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace tractor {

// In the order in which buckets and fuel hoses are offered.
struct Paint {
    const char* id;
    unsigned rgb;
};
inline constexpr Paint paints[] = {
    {"blue", 0x5FAEF0}, {"red", 0xF0594F}, {"yellow", 0xFFD047}, {"green", 0x6FCD7A}, {"orange", 0xF58C08}};

class ColoringBucket : public engine::Component, public engine::Touchable {
public:
    engine::Event<> poured;

    void Fill(const Paint& paint, engine::Vector target);
    bool Pressed(engine::Touch&) override;

private:
    engine::Task<> Pour();

    engine::Vector paintTarget;
    bool pouring = false;
};

}
