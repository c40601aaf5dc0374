// The hand that shows a child where to tap or what to drag: `{ "template": "Hand" }` in a scene. A new hint replaces the last.
// When a hint is due is the game's own matter (see common::IdleTimer).
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Opacity;
}
namespace common {
class HintPointer;
enum class HintMode;
}

namespace shared {

class Hand : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Places are the world's. co_await says whether the hint was shown to its end, which one that repeats never is.
    engine::Task<> Tap(engine::Vector at) { return Show({at}); }
    engine::Task<> Tap(const engine::Object& target) { return Tap(target.WorldPosition()); }
    engine::Task<> Drag(std::vector<engine::Vector> through) { return Show(std::move(through)); }
    engine::Task<> Drag(const engine::Object& from, const engine::Object& to) {
        return Drag({from.WorldPosition(), to.WorldPosition()});
    }
    // It fades out.
    void Hide();
    bool Shown() const { return hint.has_value(); }

    float fadeTime = 0.4f;
    float tapTime = 1.1f;             // one tap takes as long
    float dragTime = 1.5f;            // or else:
    std::optional<float> dragSpeed;   // units a second
    std::optional<float> repeatAfter; // seconds between showings, until Hide

private:
    engine::Task<> Show(std::vector<engine::Vector> points);
    engine::Task<> Perform(std::vector<engine::Vector> points, engine::Completion<> shown);
    engine::Vector FromCorner(engine::Vector at) const;
    void Place(engine::Vector at, bool leftHand);
    void Pose(common::HintMode mode);
    engine::Tween FadeTo(float alpha);
    std::optional<engine::Completion<>> Replace(std::optional<engine::Completion<>> next);

    engine::Ref<engine::Object> tip;          // what moves
    engine::Ref<common::HintPointer> pointer; // what turns round it
    engine::Ref<engine::Opacity> opacity;
    engine::Task<> performance;
    std::optional<engine::Completion<>> hint;
};

}
