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

TEST(TouchLock, WhatHasOnlyJustComeIsChosenByNobodyWhoTapsOn) {
    const struct {
        std::vector<float> taps; // in seconds after it began to come, and it stands half a second later
        int chosen;
    } children[] = {
        {{0.2f}, 0},
        {{0.6f}, 1},                                     // who waits is never held up
        {{0.1f, 0.6f, 1, 1.9f}, 0},                      // who taps on may not choose
        {{0.1f, 0.6f, 1.7f, 1.9f}, 2},                   // until the fingers have rested
        {{0, 0.4f, 0.8f, 1.2f, 1.6f, 2, 2.4f, 2.8f}, 1}, // or it has stood there for long enough
        {{0.35f, 0.45f, 0.7f}, 1},                       // who has looked and is only too early waits until it stands
    };
    TestScene game;
    game.Make<Camera>();
    int clicks = 0, presses = 0, toys = 0;
    struct Thing : Component, Touchable {
        bool Pressed(Touch&) override { return ++*presses; }
        void Clicked(Touch&) override { ++*clicks; }
        int *presses = nullptr, *clicks = nullptr;
    };
    const auto add = [&](Vector at, int& counter) -> Object& {
        Object& object = game.top->Add("Thing", at);
        object.Add<TouchArea>().radius = 0.5f;
        Thing& thing = object.Add<Thing>();
        thing.presses = &presses;
        thing.clicks = &counter;
        return object;
    };
    Object &tile = add({0, 0}, clicks), &toy = add({3, 0}, toys);
    TouchLock::Of(*game.scope).AnswerAtOnce(toy);
    for (const auto& child : children) {
        SCOPED_TRACE(child.taps.back());
        game.Play(5);
        clicks = presses = 0;
        TouchLock::Of(*game.scope).Settle(0.5f);
        const double began = game.scope->GetClock().unscaledTime;
        for (const float at : child.taps) {
            game.PlayUntil([&] { return game.scope->GetClock().unscaledTime > began + at; });
            game.Tap(tile);
        }
        EXPECT_EQ(clicks, child.chosen);
        EXPECT_EQ(presses, std::ssize(child.taps));
    }
    TouchLock::Of(*game.scope).Settle(0.5f);
    game.Tap(toy);
    EXPECT_EQ(toys, 1);

    game.Play(1);
    clicks = 0;
    TouchLock::Of(*game.scope).Settle();
    game.Tap(tile);
    EXPECT_EQ(clicks, 1) << "it stands at once";
}
