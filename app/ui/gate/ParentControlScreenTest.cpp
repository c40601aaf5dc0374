/*
 * Plays the number gate through a test UI, with taps on its keys and with text from the computer's
 * keyboard. The Gate fixture opens the screen, collects what Answer reports and finds the number
 * asked for from the words on show. The tests play time in steps chosen around the half second of
 * checking, the second after a wrong answer and the growing rest.
 */
#include "app/ui/gate/ParentControlScreen.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/gate/GateKeeper.h"
#include "app/ui/gate/NumberToWords.h"
#include "app/ui/testing/TestUI.h"
#include "engine/base/Strings.h"
#include "engine/touch/Input.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::ElementsAre;

struct Gate : TestUI {
    Gate() {
        gate->Answer = [this](bool right) { answers.push_back(right); };
        gate->Show();
        game.Play(0.5f);
    }
    static NumberToWords Words() {
        return {LocalizationUI::ParentControlSlideScreenTaskDigits(), LocalizationUI::ParentControlSlideScreenTaskTens()};
    }
    // As a parent reads it.
    int Asked() {
        const std::string shown = game.Find<ParentControlInput>()->object->At("../Words")->Get<Label>().text;
        for (int number = 10; number < 100; ++number)
            if (Words().Convert(number, true) == shown) return number;
        throw std::runtime_error("no number: " + shown);
    }
    void Press(const std::string& key) { game.Tap(*game.Find<SlideKeyboard>()->object->At(key)); }
    void Type(int number) {
        for (const int digit : {number / 10, number % 10}) Press(ToText(digit));
    }
    // The x must be skipped by HearDigits, which picks the digits out of a text.
    void TypeOnKeyboard(int digit) { Engine::Current().Get<Input>().Type("x" + ToText(digit)); }

    const Ref<ParentControlScreen> gate = screens.Spawn<ParentControlScreen>(ScreenNames::ParentControl);
    std::vector<bool> answers;
};

TEST_F(Gate, WritesNumbersInWords) {
    EXPECT_EQ(Words().Convert(15, false) + Words().Convert(20, false) + Words().Convert(35, true), "fifteen twenty THIRTY FIVE ");
    // 100 is out of range, and empty lists have too few entries for 42, so both give nothing.
    EXPECT_EQ(Words().Convert(100, false) + NumberToWords("", "").Convert(42, false), "");
    LocalizationSystem::LoadExistingText(Language::Rus);
    EXPECT_EQ(Words().Convert(94, true), "ДЕВЯНОСТО ЧЕТЫРЕ ");
}

TEST_F(Gate, AWrongNumberBringsAnotherAndTheRightOneOpensIt) {
    const int first = Asked();
    Type(first == 10 ? 11 : 10);
    Type(first); // too late
    game.Play(1.6f);
    EXPECT_THAT(answers, ElementsAre(false));

    Press("0");
    Press("Clear");
    Press(ToText(Asked() / 10));
    // The first digit went to one layout and the second comes after the turn; the screen keeps the
    // number, not the keyboard.
    screens.ForceRotateScreen(ScreenOrientation::Portrait);
    game.Play(0.2f);
    EXPECT_TRUE(gate->object->At("Card/Upright")->Active());
    TypeOnKeyboard(Asked() % 10);
    game.Play(0.6f);
    EXPECT_THAT(answers, ElementsAre(false, true));
    EXPECT_FALSE(gate || screens.LastOpenScreen());
}

TEST_F(Gate, RestsLongerAfterEachWrongNumberAlsoWhenItIsCalledUpAgain) {
    // The second 0 is dropped, so each round gives 05, which is never asked. The rests are 0.6,
    // 1.2 and 2.4 s; after the last, 0.7 s pass until the text is read, and 1.7 is shown as 2.
    for (int i = 0; i < 3; ++i) {
        TypeOnKeyboard(0);
        TypeOnKeyboard(0);
        TypeOnKeyboard(5);
        game.Play(i < 2 ? 1.6f : 0.1f);
    }
    gate->Close();
    game.Play(0.5f);
    const auto next = screens.Spawn<ParentControlScreen>(ScreenNames::ParentControl);
    next->Show();
    game.Play(0.1f);
    EXPECT_EQ(game.Find<ParentControlInput>()->object->At("../Words")->Get<Label>().text, "Please wait 2 s");
    game.Play(2);
    EXPECT_GE(Asked(), 10);

    // Judge refuses before its first wait, so no time need be played.
    for (int i = 0; i < 20; ++i) GateKeeper::Judge(*next, false, 0, 0);
    EXPECT_LE(GateKeeper::Get().RestLeft(), 60) << "a parent may come after a child's long evening";
}

TEST_F(Gate, CancellingNeverAnswers) {
    int cancels = 0;
    gate->CloseButtonClicked.Subscribe(*game.scope, [&] { ++cancels; });
    Type(Asked());
    // Short of the 0.5 s check, so the right number is still waiting when Cancel ends it.
    game.Play(0.4f);
    game.Tap(*gate->object->At("Card/Lying/Side/Cancel"));
    game.Play(1);
    EXPECT_EQ(cancels, 1);
    EXPECT_TRUE(answers.empty());
    EXPECT_FALSE(gate);
}
