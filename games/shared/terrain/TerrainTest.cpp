/*
 * Checks the ground against a second one made of a single block under random cuts, against a hole
 * worked out by hand, and checks the picture tool with two pixels that are not quite black.
 */
#include "games/shared/terrain/Terrain.h"
#include "engine/TestScene.h"
#include "engine/base/Random.h"
#include "engine/drawing/Mesh.h"
#include "engine/physics/Collider.h"
#include "games/shared/terrain/ImageMeshGenerator.h"

using namespace engine;
using namespace shared;

TEST(Terrain, BlocksAddUpToOneUncutPieceAndLeaveNoColliderOnASeam) {
    TestScene game;
    Terrain &inBlocks = game.Make<Terrain>(), &inOne = game.Make<Terrain>();
    inBlocks.object->position = inOne.object->position = {-3, 1};
    inBlocks.stopsBodies = true;
    inBlocks.Startup(4, 3);
    inOne.blockSize = {8, 6};
    inOne.Startup(1, 1);
    // The ground covers -3 to 5 across and 1 to 7 up, so cuts and questions also fall up to one
    // unit beside it.
    const auto anywhere = [] { return Vector{Random(-4.f, 6.f), Random(0.f, 8.f)}; };
    Brush brush;
    for (int cut = 0; cut < 200; ++cut) {
        // Every third outline is a circle and every other cut fills, so circles and capsules both
        // cut and fill. Too short a move gives both grounds an empty outline.
        const Outline outline = cut % 3 ? brush.Follow(anywhere()).value_or(Outline{}) : brush.Begin(anywhere());
        for (Terrain* terrain : {&inBlocks, &inOne}) terrain->ExecuteClip(outline, cut % 2 ? ClipType::Add : ClipType::Sub);
        ASSERT_NEAR(inBlocks.SolidShare(), inOne.SolidShare(), 1e-4f);
        const Vector at = anywhere();
        ASSERT_EQ(inBlocks.IsSolid(at), inOne.IsSolid(at));
    }
    const auto colliders = inBlocks.object->FindAllBelow<EdgeCollider>();
    EXPECT_GT(colliders.size(), 12u);
    // A side at 2, 4 or 6 inside the ground would be a seam; at 0 and at the far end it is a real
    // edge.
    const auto seam = [](float a, float b, float end) { return a == b && a > 0 && a < end && std::fmod(a, 2) == 0; };
    for (const Ref<EdgeCollider>& edge : colliders)
        for (std::size_t i = 1; i < edge->points.size(); ++i) {
            const Vector a = edge->points[i - 1], b = edge->points[i];
            EXPECT_FALSE(seam(a.x, b.x, 8) || seam(a.y, b.y, 6));
        }
}

TEST(Terrain, AHoleHasItsAreaAndItsEdges) {
    TestScene game;
    Terrain& terrain = game.Make<Terrain>();
    terrain.Startup(3, 3);
    EXPECT_FALSE(terrain.ExecuteClip(ClipShape{}.At({-2, 3}, 2), ClipType::Sub));
    EXPECT_EQ(terrain.ExecuteClip(ClipShape{.segmentCount = 4}.At({3, 3}, 1.2f), ClipType::Sub).value().yMin, 1);
    // A rhombus 1.2 wide and high has an area of 1.2 * 1.2 / 2 = 0.72, out of 6 * 6.
    EXPECT_NEAR(terrain.SolidShare(), 1 - 0.72f / 36, 1e-5f);
    EXPECT_FALSE(terrain.IsSolid({3.5f, 3}));
    EXPECT_TRUE(terrain.IsSolid({3.5f, 3.5f}));
    // At 0.1 above its middle the hole begins 0.5 left of it, at 2.5, which is 2 from the start.
    EXPECT_NEAR(terrain.DistanceToEdge({0.5f, 3.1f}, {1, 0}).value(), 2, 1e-4f);
    EXPECT_NEAR(terrain.DistanceToEdge({0.5f, 1}, {1, 0}).value(), 5.5f, 1e-4f);
}

TEST(ImageMeshGenerator, OnlyPureBlackIsCutAway) {
    TestScene game;
    Pixels pixels(4, 2);
    std::ranges::fill(pixels.rgba, Premultiplied(Color::Hex(0)));
    pixels.Row(0)[1] = pixels.Row(0)[2] = Premultiplied(Color::Hex(0x010101));
    ImageMeshGenerator& generator = game.Make<ImageMeshGenerator>();
    generator.oldTexture = Sprite::FromPixels("land", pixels);
    game.Frame();
    const Box outline = generator.object->Get<EdgeCollider>().Bounds();
    EXPECT_LT(Distance(outline.min, {0.1f, 0.1f}) + Distance(outline.max, {0.3f, 0.2f}), 1e-5f);
    // The two pixels form one rectangle, so there are four walls of two triangles each.
    EXPECT_EQ(generator.object->Get<MeshRenderer>().mesh.triangles.size(), 4u * 6);
}
