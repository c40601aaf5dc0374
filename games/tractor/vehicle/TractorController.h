// The tractor with its trailer: drives by itself, changes lanes, counts what it collects, and lets the stations work on it.
#pragma once
#include "games/tractor/vehicle/TractorVisuals.h"

namespace tractor {

class Animal;
class RunnerInputController;

// Since the level began.
struct Collection {
    int fruits = 0, bonuses = 0, puddles = 0, flowers = 0;
};

class TractorController : public engine::Component {
public:
    // changedLine is raised as a change begins, before the tractor has reached the lane.
    // leftPuddle waits until the last of overlapping puddles is left.
    engine::Event<> changedLine, leftPuddle;

    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;

    // On the first lane.
    void StartRun();
    // Ends the run at once. The returned tween is the roll to the stop, which the caller can
    // await.
    engine::Tween GoToMiniGame(engine::Vector stop, Condition condition);
    // It gathers no more speed.
    void HoldSpeed() { speedTween.Stop(); }
    bool IsRunning() const { return running; }
    // The lane it is heading for, since it is set when the steering starts and not when it ends.
    int Lane() const { return lane; }

    // Places are the world's.
    engine::Vector Front() const { return {visuals->WheelPosition(Side::Front).x, object->position.y}; }
    // body is a box in the tractor's own space, so a world point is converted first and the test
    // moves along with the tractor.
    bool Covers(engine::Vector point) const { return body.Contains(object->ToLocal(point)); }
    engine::Vector Middle() const { return object->ToWorld(body.Centre()); }
    bool Attracts(engine::Vector point) const;

    void EnterPuddle(float speedInIt);
    void ExitPuddle();
    void EatFood();
    engine::Task<> ApplyMagnet(float seconds);

    const std::string& ColorId() const { return color; }
    const std::string& AnimalId() const { return animalId; }
    void SetColor(const std::string& id);
    void SetNewAnimal(const std::string& id);
    void ClearAnimal();
    void Clean();
    void ChangeWheel(Side side, const engine::Sprite& sprite);

    // StartRun does not reset it, so the counts go on across the stations.
    Collection collected;
    engine::Ref<TractorVisuals> visuals;
    engine::Ref<engine::Object> feedPoint, magnetPoint;

private:
    engine::Task<> ChangeToLine(int wanted);
    engine::Task<> SteerTo(int next, float seconds);
    void Cheer();

    engine::Ref<RunnerInputController> input;
    std::vector<engine::Ref<engine::Object>> lanes; // from the top
    engine::Ref<Animal> animal;
    engine::Ref<engine::Object> magnetField;
    engine::Box body;
    float runSpeed = 5, switchLaneDuration = 0.4f, magnetReach = 5;

    // While this is false, Update, lane changes and puddles have no effect.
    bool running = false;
    float speed = 0;
    int lane = 0, puddlesUnder = 0;
    // Kept so that they can be stopped: they write speed and the object's y from frame to frame.
    engine::Tween speedTween, steering;
    // A colour must be a key of the visuals' colorSkins, or the lookup there throws.
    std::string color = "blue", animalId;
};

}
