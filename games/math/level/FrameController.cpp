/*
 * Runs the frame around a task: a row of number slots or a set of answer buttons, and a row of
 * lamps that fill with fireflies. InitialConfigure() hangs the lamps and must come before the
 * first FreeFly(). After that ConfigureCount() or ConfigureButtons() sets up a round, and each
 * clears away what the other had shown. Presses are passed on through buttonPressed; whether an
 * answer is right is decided by the listener.
 */
#include "games/math/level/FrameController.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace math {

static constexpr float unlitNumberAlpha = 0.5f;

// In a row whose middle is at 0.
static Vector PlaceInRow(int index, int count, float spacing) {
    // Three items with a spacing of 2 stand at -2, 0 and 2; four stand at -3, -1, 1 and 3.
    return {spacing * (float(index) - float(count - 1) / 2), 0};
}

void FrameButton::Settings(SettingList& list) {
    list("figure", figure)("text", text)("color", color)("rightColor", rightColor);
}

bool FrameButton::Pressed(Touch& touch) {
    // An unseen touch raises nothing, though the result is true either way.
    if (!touch.unseen) pressed.Raise();
    return true;
}

void FrameButton::Configure(int number, int type) {
    value = number;
    // Has to be set before Bounce(), which builds the skin's name from it: place 2 gives
    // "Button-Active-2".
    place = type;
    text->text = std::to_string(number);
    // Buttons are used again from round to round, so the colour and outline of a right answer are
    // undone here.
    text->color = color;
    text->outline = 0;
    Bounce("Button-Active-");
}

// Both kinds of answer get the inactive skin; only the right one has its number coloured and
// outlined.
void FrameButton::ShowAnswer(bool right) {
    Bounce("Button-No-Active-");
    if (!right) return;
    text->color = rightColor;
    text->outline = 0.07f;
}

void FrameButton::Bounce(const std::string& skin) {
    figure->SetSkins({skin + std::to_string(place)});
    figure->PlayThenLoop("tap", "idle");
}

void FrameController::Settings(SettingList& list) {
    list("buttons", buttons)("buttonsContainer", buttonsContainer);
    list("buttonsAlone", buttonsAlone)("buttonsAfterProblem", buttonsAfterProblem);
    list("operationContainer", operationContainer)("sign", sign)("sum1", sum1)("sum2", sum2);
    list("numbersContainer", numbersContainer)("numberSlot", numberSlot)("numberSpacing", numberSpacing)("rowWidth", rowWidth);
    list("lampsContainer", lampsContainer)("lamp", lamp)("lampSpacing", lampSpacing);
    list("gates", gates)("fly", fly)("sparkles", sparkles);
}

void FrameController::Created() {
    // Each button's press is raised again with the button itself, so a listener needs just one
    // subscription.
    for (const Ref<FrameButton>& button : buttons)
        button->pressed.Subscribe(*this, [this, button] { buttonPressed.Raise(*button); });
}

void FrameController::InitialConfigure(int lampCount, std::vector<std::string> colors) {
    // The list must not be empty, because FreeFly() falls back on its last colour.
    flyColors = colors.empty() ? std::vector<std::string>{"yellow"} : std::move(colors);
    // Lamps are added to those already there, so this is meant to be called once per frame.
    for (int i = 0; i < lampCount; ++i) lamps.push_back(lampsContainer->Add(lamp, PlaceInRow(i, lampCount, lampSpacing)));
}

void FrameController::ConfigureButtons(std::vector<int> values, std::optional<ProblemData> problem) {
    numbersContainer->DestroyChildren();
    buttonsContainer->SetActive(true);
    // Buttons move to make room when a problem is shown beside them.
    buttonsContainer->position = problem ? buttonsAfterProblem : buttonsAlone;
    operationContainer->SetActive(problem.has_value());
    sign->SetActive(problem.has_value());
    if (problem) {
        sum1->text = std::to_string(problem->variableA);
        sum2->text = std::to_string(problem->variableB);
    }
    // Shuffles this function's own copy, so the order in which the caller lists the numbers gives
    // nothing away.
    Shuffle(values);
    for (int i = 0; i < int(buttons.size()); ++i) {
        // With fewer numbers than buttons, those left over are hidden; two numbers leave a third
        // button out.
        buttons[i]->object->SetActive(i < int(values.size()));
        if (i < int(values.size())) buttons[i]->Configure(values[i], i + 1);
    }
}

void FrameController::ConfigureCount(const std::vector<int>& numbers) {
    for (const Ref<Object>& other : {buttonsContainer, operationContainer, sign}) other->SetActive(false);
    numbersContainer->DestroyChildren();
    const int count = int(numbers.size());
    // Shrinks a row that is too long but does not enlarge a short one. With a rowWidth of 6 and a
    // spacing of 1, ten numbers get a scale of 0.6 and four keep 1.
    numbersContainer->scale = Vector::Both(std::min(1.f, rowWidth / (numberSpacing * float(count))));
    for (int i = 0; i < count; ++i) {
        Figure& slot = numbersContainer->Add(numberSlot, PlaceInRow(i, count, numberSpacing));
        Text& text = *slot.object->FindBelow<Text>();
        text.text = std::to_string(numbers[i]);
        text.color.a = unlitNumberAlpha;
        // Filed by the number shown, not by its place, so LightNumber() works for a reversed row
        // too.
        numberSlots[numbers[i]] = slot;
    }
}

// The number must be one given to ConfigureCount(), as at() throws for an unknown one. The slot's
// place in the world is returned for the caller to use.
Vector FrameController::LightNumber(int number) {
    Figure& slot = *numberSlots.at(number);
    slot.Play("light");
    slot.object->FindBelow<Text>()->color.a = 1;
    return slot.object->WorldPosition();
}

Task<> FrameController::FreeFly() {
    // When colours run out, the last one repeats: with red and blue, the third lamp is blue as
    // well.
    const std::string color = flyColors[std::min(lampsLit, int(flyColors.size()) - 1)];
    // The lamp is claimed before the flight begins, so a second firefly freed meanwhile heads for
    // the next one. There must be a lamp left, or at() throws.
    const Ref<Figure> goal = lamps.at(lampsLit++);
    Sounds::Of(*this).Play("gates");
    gates->PlayThenLoop("Track-Flash", "idle");

    // The firefly becomes a child of the frame, so the gates' place is converted to the frame's
    // own coordinates.
    const Ref<Figure> freed = object->Add(fly, object->ToLocal(gates->object->WorldPosition()));
    freed->SetSkins({color});
    freed->Play("start-to-lamp");
    freed->object->scale = {0.2f, 0.2f};
    // Two passes of 0.55 seconds, out and back, fill the 1.1 seconds of the flight.
    freed->object->ScaleTo({1.3f, 1.3f}, 0.55f).PingPong().Times(2);
    co_await freed->object->MoveInWorldTo(goal->object->WorldPosition(), 1.1f, Ease::InOutSine);
    freed->object->Destroy();

    // The lamp lights up only now, when the firefly has arrived and its flying figure is gone.
    Sounds::Of(*this).Play("Position");
    goal->SetSkins({color});
    goal->Play("Light-On");
    goal->object->Add(sparkles);
}

}
