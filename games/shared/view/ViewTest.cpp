#include "common/scene/TouchLock.h"
#include "engine/TestScene.h"
#include "engine/drawing/Camera.h"
#include "games/shared/Shared.h"
#include "games/shared/touch/CameraPan.h"
#include "games/shared/view/Face.h"

using namespace engine;

TEST(CameraFit, FollowsTheWindowByItsRule) {
    const std::tuple<const char*, float, float> cases[] = {
        // the sizes at 1:1 and at 2:1
        {R"({ "width": 16 })", 8, 4},
        {R"({ "width": 16, "minSize": 5, "maxSize": 6 })", 6, 5},
        {R"({ "minSize": 7, "maxSize": 6 })", 7, 7},
        {R"({ "rule": "Inside", "box": [16, 12] })", 6, 4},
        {R"({ "rule": "Blend", "narrow": { "aspect": 1.5, "size": 7 }, "wide": { "aspect": 2.5, "size": 5 } })", 7, 6}};
    for (const auto& [settings, square, wide] : cases) {
        TestScene game;
        shared::AddSharedComponents(game.components);
        game.screenSize = {500, 500};
        game.Load(R"({ "uses": "shared", "Camera": {}, "CameraFit": )" + std::string(settings) + "}");
        EXPECT_FLOAT_EQ(game.Find<Camera>()->size, square) << settings;
        game.screenSize = {1000, 500};
        game.Frame();
        EXPECT_FLOAT_EQ(game.Find<Camera>()->size, wide) << settings;
    }
}

TEST(CoverView, LeavesNoEdgeOfTheViewBare) {
    TestScene game("games/shared/resources");
    shared::AddSharedComponents(game.components);
    game.screenSize = {1000, 500};
    const Ref<Object> scene = game.Load(R"({ "uses": "shared", "Camera": { "size": 5 }, "children": [
        { "name": "Picture", "SpriteRenderer": { "sprite": "animals/lion" }, "CoverView": {} },
        { "name": "Half", "scale": 0.5, "children": [{ "name": "Veil", "CoverView": { "size": 1, "stretch": true } }] }] })");
    game.Frame();
    EXPECT_LT(Distance(scene->At("Picture")->scale, {10, 10}), 1e-3f);
    EXPECT_LT(Distance(scene->At("Half/Veil")->scale, {40, 20}), 1e-3f);
}

TEST(Face, FitsWithinItsShape) {
    TestScene game("games/shared/resources");
    Object& object = game.top->Add(game.scope->LoadTemplate("Face"));
    Figure& face = object.Get<Figure>();
    const std::vector<Vector> cases[] = {{{-1, -1}, {1, -1}, {0, 1}},
                                         {{0, 0}, {0, 4}, {-1, 0}},
                                         {{5, 0}, {6, 1}, {3, 4}, {2, 3}},
                                         {{0, 0}, {5, 0}, {4, 1}, {1, 1}}};
    for (std::vector<Vector> outline : cases) {
        outline.push_back(outline.front());
        shared::FitFace(face, outline);
        EXPECT_GT(object.scale.x, 0.15f);
        const Vector reach = face.WorldBounds().Size() / object.scale / 2;
        for (const Vector end : {Vector{-reach.x, 0}, {reach.x, 0}, {0, -reach.y}, {0, reach.y}}) {
            float turns = 0; // seen from inside, the outline goes once round
            for (std::size_t i = 1; i < outline.size(); ++i)
                turns += std::remainder(
                    (outline[i] - object.ToWorld(end)).Angle() - (outline[i - 1] - object.ToWorld(end)).Angle(), 360.f);
            EXPECT_NEAR(std::abs(turns), 360, 1) << end.x;
        }
    }
}

TEST(CameraPan, GlidesAsFarWithFewFramesAsWithMany) {
    std::vector<float> ways;
    for (const int frames : {60, 20}) {
        TestScene game;
        shared::AddSharedComponents(game.components);
        game.scope->frameRate = frames;
        game.Load(R"({ "uses": "shared", "children": [{ "name": "Camera", "Camera": {} },
            { "CameraPan": { "camera": "/Camera", "limits": [-99, 0, 99, 0], "inertia": 0.5 } }] })");
        game.Drag({900, 300}, {300, 300}, 0.5f);
        const float letGo = Camera::Main()->object->position.x;
        game.Play(1);
        ways.push_back(Camera::Main()->object->position.x - letGo);
    }
    EXPECT_GT(ways[0], 5);
    EXPECT_NEAR(ways[1], ways[0], ways[0] * 0.1f);
}

TEST(CameraPan, ATapOnWhatHasOnlyJustComeIsNone) {
    TestScene game;
    shared::AddSharedComponents(game.components);
    game.Load(R"({ "uses": "shared", "children": [{ "name": "Camera", "Camera": {} }, { "CameraPan": { "camera": "/Camera" } }] })");
    int taps = 0;
    game.Find<shared::CameraPan>()->tapped.Subscribe(*game.top, [&](Vector) { ++taps; });
    common::TouchLock::Of(*game.scope).Settle(0.5f);
    game.Tap(Vector{300, 300});
    EXPECT_EQ(taps, 0);
    game.Play(1);
    game.Tap(Vector{300, 300});
    EXPECT_EQ(taps, 1);
}
