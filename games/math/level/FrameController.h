// The frame that all mini-games answer in: buttons or a row of numbers, and a lamp for each round, which a firefly lights.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Figure;
class Text;
}

namespace math {

struct ProblemData {
    int variableA, variableB;
};

class FrameButton : public engine::Component, public engine::Touchable {
public:
    engine::Event<> pressed;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;

    // `type` is its place, from 1.
    void Configure(int number, int type);
    int Value() const { return value; }
    // It stays pressed in, and can be pressed again.
    void ShowAnswer(bool right);

private:
    void Bounce(const std::string& skin);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Text> text;
    engine::Color color = engine::Color::Hex(0xCA4C0B), rightColor = engine::Color::Hex(0xFFFF00);

    int value = 0, place = 1;
};

class FrameController : public engine::Component {
public:
    engine::Event<FrameButton&> buttonPressed;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    // With too few colours the last one goes on; with none, all are yellow.
    void InitialConfigure(int lampCount, std::vector<std::string> colors);
    // In any order.
    void ConfigureButtons(std::vector<int> values, std::optional<ProblemData> problem);
    void ConfigureCount(const std::vector<int>& numbers);
    // Says where in the world that number stands.
    engine::Vector LightNumber(int number);
    // The gates open, and a firefly flies to the next lamp.
    engine::Task<> FreeFly();

private:
    std::vector<engine::Ref<FrameButton>> buttons;
    engine::Ref<engine::Object> operationContainer, buttonsContainer, numbersContainer, lampsContainer;
    engine::Ref<engine::Object> sign; // between the two groups of a sum
    engine::Ref<engine::Text> sum1, sum2;
    engine::Ref<engine::Figure> gates;
    engine::Template<engine::Figure> numberSlot, lamp, fly;
    engine::Template<> sparkles;
    engine::Vector buttonsAlone, buttonsAfterProblem;
    float numberSpacing = 1, rowWidth = 9, lampSpacing = 1.1f;

    std::vector<std::string> flyColors;
    std::vector<engine::Ref<engine::Figure>> lamps;
    std::map<int, engine::Ref<engine::Figure>> numberSlots;
    int lampsLit = 0;
};

}
