#include "common/scene/TouchLock.h"
#include "engine/TestScene.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Camera.h"
#include "engine/touch/TouchArea.h"

using namespace engine;
using common::TouchLock;

TEST(TouchLock, HoldsUntilTheLastTokenGoesAndOnlyInItsScope) {
    TestScene game;
    game.Make<Camera>();
    std::vector<Ref<Object>> buttons;
    std::string heard;
    const auto add = [&](Object& parent, std::string name) -> Object& {
        Object& button = parent.Add(name, {2 * float(buttons.size()), 0});
        button.Add<TouchArea>().radius = 0.5f;
        button.Add<Button>().clicked.Subscribe(button, [&heard, name] { heard += name; });
        buttons.push_back(button);
        return button;
    };
    const auto tapAll = [&] {
        for (const auto& button : buttons) game.Tap(*button);
        return std::exchange(heard, "");
    };
    TouchLock& lock = TouchLock::Of(*game.scope);
    add(*game.top, "piece ");
    Object& tray = game.top->Add("Tray");
    add(tray, "excepted ");
    lock.Spare(add(*game.top, "back "));
    add(game.App().AddEmptyScene("Host"), "popup");

    auto most = lock.Take({tray}), all = lock.Take();
    EXPECT_EQ(tapAll(), "back popup");
    all.reset();
    EXPECT_EQ(tapAll(), "excepted back popup");
    EXPECT_TRUE(lock.Locked());
    most.reset();
    EXPECT_EQ(tapAll(), "piece excepted back popup");
    EXPECT_FALSE(lock.Locked());
}
