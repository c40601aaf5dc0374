// A test's scene with the shared resources and components, and a camera that sees ten units from bottom to top.
#pragma once
#include "engine/TestScene.h"
#include "engine/drawing/Camera.h"
#include "engine/sound/Mixer.h"
#include "games/shared/Shared.h"
#include "kit/CindralBridge.h"
#include <gmock/gmock.h>

namespace shared {

struct SharedScene : testing::Test {
    SharedScene() {
        kit::AddKitComponents(game.components);
        AddSharedComponents(game.components);
        camera = game.Make<engine::Camera>();
    }

    // Objects as a file would list them.
    engine::Object& Load(const std::string& children) {
        scene = game.Load(R"({ "uses": "shared", "children": [)" + children + "] }");
        game.Frame();
        return *scene;
    }
    engine::Object& At(std::string_view path) const { return *scene->At(path); }
    template <class T> T& Get(std::string_view path) const { return At(path).Get<T>(); }
    engine::Vector OnScreen(engine::Vector inWorld) const { return camera->WorldToScreen(inWorld); }
    int TimesPlayed(std::string_view clip) const { return game.Get<engine::Mixer>().TimesPlayed(clip); }

    engine::TestScene game{"games/shared/resources"};
    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::Object> scene;
};

}
