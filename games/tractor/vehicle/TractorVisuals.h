// The tractor's looks: its figure with paint and dirt, its wheels, dust and splashes.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class ParticleSystem;
}

namespace tractor {

// How it arrives at a station.
enum class Condition { Normal, Dirty, Tired, Broken };
enum class Side { Front, Back };

// Animations that more than one file asks for.
namespace pose {
inline constexpr std::string_view idle = "4_scene_idle", run = "0_loop", tiredIdle = "tired/10_tired_loop_stop",
                                  dirtyIdle = "soiled/10_soiled_loop_stop", miniWin = "11_scene_win_mini";
}

class TractorVisuals : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    void UpdateSkin(const std::string& color, bool dirt);
    void Loop(std::string_view animation);
    void Play(std::string_view once, std::string_view thenLoop = pose::idle);
    // Unless something else is played before.
    void LoopAfter(float seconds, std::string_view animation);

    void SetRunning(bool inPuddle);
    void RollOut(Condition condition);
    void FitWheel(Side side, const engine::Sprite& sprite);
    engine::Vector WheelPosition(Side side) const { return Wheel(side).WorldPosition(); }

private:
    engine::Object& Wheel(Side side) const { return *wheels.at(std::size_t(side)); }
    void SetBroken(Side side, bool broken);

    engine::Ref<engine::Figure> figure, marker; // itself, and small on the progress bar
    std::vector<engine::Ref<engine::Object>> wheels; // front, back, the trailer's
    engine::Ref<engine::ParticleSystem> dust;
    std::map<std::string, std::string> colorSkins;
    float runWheelRotationSpeed = 300;

    float wheelRotationSpeed = 0;
    engine::Tween later, braking;
};

}
