/*
 * Draws small scenes through the whole engine and checks the pixels that come out, the sort order,
 * the dirty areas and the number of atlas pages. Most tests use the Drawing fixture, whose camera
 * shows ten pixels to the unit: they add squares and masks, change something and ask At for the
 * colour at a world point. Squares made later lie in front if nothing else sets them apart, so the
 * order of the calls matters.
 */
#include "engine/TestScene.h"
#include "engine/drawing/Hidden.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/storage/Files.h"
#include <future>
#include <gmock/gmock.h>

using namespace engine;

namespace {

constexpr Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, black{0, 0, 0}, white, nothing{0, 0, 0, 0};

MATCHER_P(Looks, wanted, "") {
    *result_listener << "is " << arg.r << " " << arg.g << " " << arg.b << " " << arg.a;
    // Allows less than 0.03 in each channel, almost 8 steps of 255, so that rounding does not
    // count.
    return std::max({std::abs(arg.r - wanted.r), std::abs(arg.g - wanted.g), std::abs(arg.b - wanted.b),
                     std::abs(arg.a - wanted.a)}) < 0.03f;
}

// A screen of 200 by 100 pixels that shows the world from -10,-5 to 10,5.
struct Drawing : testing::Test, TestScene {
    Drawing() { screenSize = {200, 100}; }
    SpriteRenderer& Square(Color color, Vector at = {}, float side = 2, Object* below = nullptr) {
        auto& square = (below ? *below : *top).Add("Square", at).Add<SpriteRenderer>();
        square.object->scale = Vector::Both(side);
        square.sprite = Sprite::White();
        square.color = color;
        return square;
    }
    SpriteMask& Mask(Vector at, Object* below = nullptr) {
        auto& mask = (below ? *below : *top).Add("Mask", at).Add<SpriteMask>();
        mask.sprite = Sprite::White();
        return mask;
    }
    Color At(Vector world) { return screen.ColorAt(camera.WorldToScreen(world)); }

    Screen& screen = Get<Screen>();
    Camera& camera = Make<Camera>();
};

TEST_F(Drawing, SpritesStandWhereTheirObjectsAreAndTheRightWayUp) {
    // At 100 pixels to the unit the flag is 4 by 2, with its pivot at the lower left. Red fills
    // the upper left quarter, so a flag drawn upside down would show blue at 2, 2.5.
    const auto flag =
        Sprite::FromBytes("flag", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 200" data-pivot="0 200">
        <rect width="400" height="200" fill="#00f"/><rect width="200" height="100" fill="#f00"/></svg>)");
    auto& renderer = Make<SpriteRenderer>();
    renderer.sprite = *flag;
    renderer.object->position = {1, 1};
    EXPECT_EQ(renderer.WorldBounds(), (Box{{1, 1}, {5, 3}}));
    EXPECT_THAT(At({2, 2.5f}), Looks(red));
    EXPECT_THAT(At({2, 1.5f}), Looks(blue));
    EXPECT_THAT(At({0.5f, 2.5f}), Looks(black));
    // Mirrors about the pivot at x = 1, which puts the bounds to the left of it and the red part
    // between -1 and 1.
    renderer.flipX = true;
    EXPECT_EQ(renderer.WorldBounds(), (Box{{-3, 1}, {1, 3}}));
    EXPECT_THAT(At({0, 2.5f}), Looks(red));
    EXPECT_THAT(At({-2, 2.5f}), Looks(blue));
}

TEST_F(Drawing, OrderIsLayerThenNumberThenDepthThenTreeAndGroupsCountAsOne) {
    // The letters are the places that the objects are to have. Layers outweigh even the huge order
    // numbers of h and i. The group counts as order 1, between d and h; g's layer and f's -99
    // matter just within their own groups. A zScale of 0 flattens b and c to one depth, so the
    // tree decides. Depth 3 puts a farthest back, and -0.5 puts d in front.
    Load(R"({ "children": [
        { "name": "i", "SpriteRenderer": { "sortingLayer": "Foreground", "order": -2000000000 } },
        { "name": "h", "SpriteRenderer": { "order": 2000000000 } },
        { "name": "Group", "Group": { "order": 1 }, "children": [
            { "name": "g", "SpriteRenderer": { "sortingLayer": "UI" } },
            { "name": "Inner", "Group": {}, "children": [ { "name": "f", "SpriteRenderer": { "order": -99 } } ] },
            { "name": "e", "SpriteRenderer": { "order": -5 } } ] },
        { "name": "d", "z": -0.5, "SpriteRenderer": {} },
        { "name": "Flat", "zScale": 0, "children": [
            { "name": "b", "z": -7, "SpriteRenderer": {} },
            { "name": "c", "z": 7, "SpriteRenderer": {} } ] },
        { "name": "Hidden", "SpriteRenderer": { "shown": false } },
        { "name": "Off", "active": false, "SpriteRenderer": {} },
        { "name": "a", "z": 3, "SpriteRenderer": {} } ] })");
    const auto names = [&] {
        std::string all;
        const DrawList& list = screen.List();
        for (std::size_t i = 0; i < list.Count(); ++i) all += list[i].object->name;
        return all;
    };
    EXPECT_EQ(names(), "abcdefghi");
    Find<Group>()->order = -1;
    EXPECT_EQ(names(), "efgabcdhi");
    Find<Group>()->object->Destroy();
    EXPECT_EQ(names(), "abcdhi");
}

TEST_F(Drawing, ColoursOfDrawableMaterialAndOpacitiesMultiply) {
    Object& faded = Make<Opacity>().object->Add("Inner");
    auto& square = Square({1, 1, 0}, {}, 2, &faded);
    square.OwnMaterial().Set("_Color", Color{1, 0, 1});
    auto& twin = Square(white, {4, 0});
    twin.material = square.material;
    // The material has two holders here, so the twin gets a copy and the first square stays red.
    twin.OwnMaterial().color = green;
    EXPECT_THAT(At({}), Looks(red));
    EXPECT_THAT(At({4, 0}), Looks(green));
    // Two opacities of 0.5 leave 0.25 of the red over black. The blue square added next stands
    // outside them and adds its full blue.
    faded.Add<Opacity>().alpha = 0.5f;
    faded.Parent()->Get<Opacity>().alpha = 0.5f;
    EXPECT_THAT(At({}), Looks(Color{0.25f, 0, 0}));
    Square(blue).OwnMaterial().blend = Blend::Additive;
    EXPECT_THAT(At({}), Looks(Color{0.25f, 0, 1}));
}

TEST_F(Drawing, EffectsShowWhatTheirValuesSay) {
    struct Case {
        Effect effect;
        const char* name;
        Value value;
        Vector changedAt;
        Color changed;
        std::optional<Vector> untouchedAt;
    };
    const Case cases[] = {
        {Effect::Grey, "_Amount", 1, {}, {0.3f, 0.3f, 0.3f}},
        {Effect::Darken, "_Area", {0, 0, 1, 0.5f}, {0, -2}, {0.5f, 0, 0}, Vector{0, 2}},
        {Effect::Ring, "_Share", {0.25f, 0, 1}, {-1, 1}, black, Vector{1, 1}},
        {Effect::Shine, "_ShineColor", green, {}, green, Vector{3, 0}},
        {Effect::Iris, "_Iris", {0.25f, 0.5f, 0.2f, 0}, {-2, 0}, black, Vector{2, 0}},
        {Effect::Silhouette, "", {}, {}, white},
    };
    auto& square = Square(white, {}, 8);
    square.sprite = Sprite::FromPixels("red", Pixels(1, 1, Premultiplied(red)), 1);
    for (const Case& one : cases) {
        SCOPED_TRACE(NameOf(one.effect));
        // A whole new material, so no value of the case before is left over.
        square.OwnMaterial() = {.effect = one.effect};
        square.material->Set(one.name, one.value);
        EXPECT_THAT(At(one.changedAt), Looks(one.changed));
        if (one.untouchedAt) EXPECT_THAT(At(*one.untouchedAt), Looks(red));
    }
}

TEST_F(Drawing, OwnShadersTakeOwnThenMaterialsThenGlobalValuesUntilTheirScopeEnds) {
    auto& square = Square(white);
    Material& material = square.OwnMaterial();
    material.shader = std::make_shared<Shader>("ink", "uniform vec4 _Ink; vec4 Shade(vec2 at) { return _Ink * Second(at); }");
    material.second = Sprite::White();
    // From here on the value is set at one nearer place after another, and the nearest is to win:
    // the app, the game's scope, the material, the drawable itself. The game's green goes when its
    // scope ends, which brings the app's red back.
    GlobalValues(App()).Set("_Ink", red);
    Scope& game = OpenScope("engine/test-resources");
    GlobalValues(game).Set("_Ink", green);
    EXPECT_THAT(At({}), Looks(green));
    game.End();
    EXPECT_THAT(At({}), Looks(red));
    material.Set("_Ink", blue);
    EXPECT_THAT(At({}), Looks(blue));
    square.values.Set("_Ink", green);
    EXPECT_THAT(At({}), Looks(green));

    material.shader = std::make_shared<Shader>("broken", "nonsense");
    EXPECT_THAT(At({}), Looks(white));
    EXPECT_THAT(TakeFaults(), testing::ElementsAre(testing::HasSubstr("shader 'broken'")));
}

TEST_F(Drawing, EachMaskActsOnItsRangeAndWithinItsGroup) {
    constexpr int count = 6; // more than a page of masks holds
    const auto placeOf = [](int order) { return Vector{float(order * 2 - 6), 0}; };
    const auto colorOf = [](int order) { return Color{1, float(order) / count, 0}; };
    for (int order = 0; order < count; ++order) {
        auto& sheet = Square(colorOf(order), {}, 20);
        sheet.masked = Masked::Inside;
        auto& mask = Mask(placeOf(order));
        // The mask reaches just the sheet of its own number, though the sheets lie over one
        // another across the whole screen.
        sheet.order = mask.fromOrder = mask.toOrder = order;
    }
    // This mask has its group to itself, and so must open no sheet outside it.
    Mask({0, 3}, Make<Group>().object);
    for (int order = 0; order < count; ++order) EXPECT_THAT(At(placeOf(order)), Looks(colorOf(order)));
    EXPECT_THAT(At({0, 3}), Looks(black));

    // Lies in front of the last sheet, as both have order 5 and this one came later. Of the masks
    // only the last reaches it, so it has one hole, at x = 4, and covers the place of the first.
    auto& cover = Square(blue, {}, 20);
    cover.masked = Masked::Outside;
    cover.order = count - 1;
    EXPECT_THAT(At(placeOf(0)), Looks(blue));
    EXPECT_THAT(At(placeOf(count - 1)), Looks(colorOf(count - 1)));
}

TEST_F(Drawing, AStencilShapesThoseWithItsNumber) {
    // What marks a stencil is not seen itself. Red shows inside number 1, at -3; blue leaves out
    // number 2, at 3, where neither is seen and the background stays black.
    Square(white, {-3, 0}).OwnMaterial() = {.stencilUse = StencilUse::Marks, .stencil = 1};
    Square(white, {3, 0}).OwnMaterial() = {.stencilUse = StencilUse::Marks, .stencil = 2};
    Square(blue, {}, 20).OwnMaterial() = {.stencilUse = StencilUse::Outside, .stencil = 2};
    Square(red, {}, 20).OwnMaterial() = {.stencilUse = StencilUse::Inside, .stencil = 1};
    EXPECT_THAT(At({-3, 0}), Looks(red));
    EXPECT_THAT(At({}), Looks(blue));
    EXPECT_THAT(At({3, 0}), Looks(black));
}

TEST_F(Drawing, PointsConvertBothWaysAndAgreeWithThePicture) {
    EXPECT_EQ(camera.WorldBounds(), (Box{{-10, -5}, {10, 5}}));
    camera.object->z = -10;
    camera.fieldOfView = 90;
    // The eye is 20 units from depth 10 and at 90 degrees sees 20 units up and down, so 100 pixels
    // stand for 40 units. Ten units are then 25 pixels, counted from the middle at 100.
    EXPECT_NEAR(camera.WorldToScreen({10, 0}, 10).x, 125, 0.01);
    camera.object->position = {1, 2};
    camera.object->rotation = 30;
    camera.aspect = 1.5f;
    EXPECT_LT(Distance(camera.ScreenToWorld(camera.WorldToScreen({6, -4}, 10), 10), {6, -4}), 0.001f);

    Square(red, {12, -4}).object->z = 10;
    Square(blue, {}, 100).object->z = -11; // behind the eye
    EXPECT_THAT(screen.ColorAt(camera.WorldToScreen({12, -4}, 10)), Looks(red));
    EXPECT_THAT(screen.ColorAt(camera.WorldToScreen({14, -4}, 10)), Looks(black));
}

TEST_F(Drawing, CamerasShowTheirLayersInTurnAndTheOverlayLiesOverAll) {
    auto& front = Make<Camera>();
    // Draws after the first camera and leaves its picture standing, as it does not clear. So red
    // wins over blue in the middle, though blue has the greater order.
    front.order = 1;
    front.clears = false;
    front.layers = LayerMask::Of({"Front"});
    camera.layers = camera.layers.Without(Layer("Front"));
    Square(red).object->layer = Layer("Front");
    Square(blue, {}, 8).order = 9;
    auto& overlay = Make<Group>();
    overlay.overlay = true;
    // In an overlay units are pixels: the square is 20 pixels wide around the lower left corner,
    // so 5, 5 lies in it. It needs no camera, which the end of the test shows.
    Square(green, {0, 0}, 20, overlay.object);
    EXPECT_THAT(At({}), Looks(red));
    EXPECT_THAT(At({3, 0}), Looks(blue));
    EXPECT_THAT(At({6, 0}), Looks(black));
    camera.Destroy();
    front.Destroy();
    EXPECT_THAT(screen.ColorAt({5, 5}), Looks(green));
}

TEST_F(Drawing, EachCameraTellsWhenSomethingBecomesVisible) {
    Make<Camera>("Far").object->position = {100, 0};
    Object& walker = *Square(red, {50, 0}).object;
    auto& watcher = walker.Add<VisibilityWatcher>();
    std::string told;
    watcher.becameVisible.Subscribe(walker, [&](Camera& by) { told += "+" + by.object->name; });
    watcher.becameInvisible.Subscribe(walker, [&](Camera& by) { told += "-" + by.object->name; });
    // The square reaches 1 unit to each side, and the view ends at 10. At 11.5 its edge is at
    // 10.5, unseen; at 10.5 it is at 9.5, seen; at 0 nothing changes; at 100 it has left this view
    // for Far's.
    for (const float x : {11.5f, 10.5f, 0.f, 100.f}) {
        walker.position.x = x;
        Frame();
        told += ".";
    }
    EXPECT_EQ(told, ".+Camera..-Camera+Far.");
}

TEST_F(Drawing, ARenderTextureKeepsWhatIsDrawnAndSpritesShowIt) {
    RenderTexture sheet(40, 40, 10);
    const View view = sheet.ViewOf({{-2, -2}, {2, 2}});
    Object& stamp = *Square(red, {-1, 1}).object;
    // Inactive, so the screen leaves it out; the sheet still draws it, as roots are taken even
    // then.
    stamp.SetActive(false);
    sheet.Draw({&stamp}, view);
    const Mesh wedge{{{{0, -2}}, {{2, -2}}, {{2, 0}}}, {0, 1, 2, 0, 1, 99}};
    const Material inBlue{.color = blue};
    sheet.Paint(
        view, [&](Painter& painter) { wedge.Paint(painter, {}); }, &inBlue);

    const auto saved = Pixels::Decode(*sheet.Read().Png());
    EXPECT_THAT(saved->At({10, 30}), Looks(red));
    EXPECT_THAT(saved->At({22, 18}), Looks(nothing));
    // The sprite reaches 2 units to each side of 5, 0, with the stamp in its upper left quarter
    // and the wedge in its lower right corner.
    Square(white, {5, 0}, 1).sprite = sheet.GetSprite();
    EXPECT_THAT(At({4, 1}), Looks(red));
    EXPECT_THAT(At({6.5f, -1.5f}), Looks(blue));

    const Material eraser{.blend = Blend::Erase};
    sheet.Draw({&stamp}, view, &eraser);
    EXPECT_THAT(At({4, 1}), Looks(black));
}

TEST_F(Drawing, WhatWasDrawnIntoATextureIsStillCutByTheClipsAboveIt) {
    struct Frame : Clip {
        Box Area() const override { return Box::Around({}, object->name == "Narrow" ? Vector{2, 2} : Vector{9, 9}); }
    };
    Object& inner = Make<Frame>("Narrow").object->Add("Wide");
    inner.Add<Frame>();
    Square(red, {}, 8, &inner);
    EXPECT_THAT(At({3, 0}), Looks(black));
    RenderTexture sheet(8, 8);
    // Here the list begins at the inner object, so its clip gets no outer one and Narrow does not
    // cut. That link is kept in the component, which the screen uses too, so it has to be restored
    // before the screen's next picture.
    sheet.Draw({&inner}, sheet.ViewOf({{-4, -4}, {4, 4}}));
    EXPECT_THAT(sheet.Read().At({7, 4}), Looks(red));
    EXPECT_THAT(At({3, 0}), Looks(black));
}

TEST_F(Drawing, SlicedRimsKeepTheirSizeAndTilesRepeat) {
    auto& frame = Make<SpriteRenderer>();
    frame.sprite = *Sprite::FromBytes("frame", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 300" data-border="100">
        <rect width="300" height="300" fill="#f00"/><rect x="100" y="100" width="100" height="100" fill="#00f"/></svg>)");
    frame.mode = SpriteMode::Sliced;
    frame.size = {16, 6};
    EXPECT_THAT(At({7.5f, 0}), Looks(red));
    EXPECT_THAT(At({6.5f, 0}), Looks(blue));
    frame.mode = SpriteMode::Tiled;
    // Tiles of 3 units begin at the left edge, -8. So -3.5 is 1.5 into the second tile, its blue
    // middle, and -2.5 is 2.5 into it, its red rim; 8.5 is past the edge.
    EXPECT_THAT(At({-3.5f, 1.5f}), Looks(blue));
    EXPECT_THAT(At({-2.5f, 1.5f}), Looks(red));
    EXPECT_THAT(At({8.5f, 1.5f}), Looks(black));
}

TEST_F(Drawing, ATrailFollowsItsObjectAndFadesAway) {
    auto& trail = Make<TrailRenderer>();
    trail.stroke.width = 1;
    trail.seconds = 0.5f;
    // Eight units in one second, of which the trail keeps the last half: it reaches from 4 to 8,
    // and half a unit up and down. At 3 it has faded already, and after 0.6 seconds at rest
    // nothing is left.
    trail.object->MoveTo({8, 0}, 1, Ease::Linear);
    Play(1);
    EXPECT_THAT(At({5, 0}), Looks(white));
    EXPECT_THAT(At({5, 0.8f}), Looks(black));
    EXPECT_THAT(At({3, 0}), Looks(black));
    Play(0.6f);
    EXPECT_THAT(At({8, 0}), Looks(black));
}

TEST_F(Drawing, WhatIsShownSmallBlendsItsPixelsInsteadOfSkippingThem) {
    Pixels stripes(160, 160, Premultiplied(black));
    // Eight divides the row of 160, so this makes one white column in eight. The square is 20
    // screen pixels wide, each of them 8 by 8 picture pixels, which average to 0.125.
    for (std::size_t pixel = 0; pixel < stripes.rgba.size(); pixel += 8) stripes.rgba[pixel] = Premultiplied(white);
    Square(white, {}, 1).sprite = Sprite::FromPixels("stripes", stripes, 80);
    EXPECT_THAT(At({}), Looks(Color{0.125f, 0.125f, 0.125f}));
}

TEST_F(Drawing, PixelsAreMadeOnlyWhenDrawnAndFinerWhenShownLarger) {
    std::vector<float> asked;
    const auto picture = std::make_shared<Picture>();
    picture->size = {10, 10};
    picture->scalable = true;
    picture->pixels = [&](float magnification) {
        asked.push_back(magnification);
        return Pixels(1, 1);
    };
    auto& square = Square(white, {}, 1);
    square.sprite = Sprite(picture, 10);
    Play(0.1f);
    screen.List();
    EXPECT_TRUE(asked.empty());
    for (const float scale : {1.f, 2.f, 3.f, 3.5f, 1.f}) {
        square.object->scale = Vector::Both(scale);
        screen.Render();
    }
    // Each is 1.5 times the one before. Scale 3.5 makes do with 3.375, and going back to 1 keeps
    // the finest.
    EXPECT_EQ(asked, (std::vector<float>{1.5f, 2.25f, 3.375f}));
}

TEST_F(Drawing, AWindowShowsACoarsePictureRatherThanWaitForAFineOne) {
    std::promise<void> slowDone;
    const auto picture = std::make_shared<Picture>();
    picture->size = {1000, 1000};
    picture->scalable = true;
    picture->pixels = [done = slowDone.get_future().share()](float magnification) {
        // The fine picture waits until the test lets it go, so it must be made beside the test's
        // own thread: if Play waited for it, the promise could not be kept and the thirty seconds
        // would run out.
        if (magnification > 0.9f) EXPECT_EQ(done.wait_for(std::chrono::seconds(30)), std::future_status::ready);
        return Pixels(1, 1);
    };
    Square(white, {}, 1).sprite = Sprite(picture, Camera::Main()->GetView().PixelsPerUnit());
    screen.show = [] {};
    Play(0.2f);
    EXPECT_TRUE(picture->packing.texture);
    EXPECT_LT(picture->packing.sharpUpTo, 1);
    slowDone.set_value();
    EXPECT_TRUE(WaitUntil([&] { return picture->packing.sharpUpTo >= 1; }));
}

TEST_F(Drawing, WhatLiesBehindSomethingOpaqueIsLeftOutAndWhatShowsThroughIsNot) {
    screenSize = {800, 400};
    const auto frame = Sprite::FromBytes("frame", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 400">
        <path d="M100 0h600v400h-600zM300 100h200v200h-200z" fill="#f00" fill-rule="evenodd"/></svg>)");
    Square(blue, {0, 0}, 1);      // seen through the frame's middle
    Square(green, {-4.5f, 0}, 1); // behind its left side
    Square(green, {-9, 0}, 1);    // beside it
    auto& framed = Make<SpriteRenderer>();
    framed.sprite = *frame;
    // Eight by four units become 20 by 10, the whole view. The red then spans -7.5 to 7.5, with a
    // hole from -2.5 to 2.5.
    framed.object->scale = {2.5f, 2.5f};
    const auto squaresDrawn = [&] {
        screen.Render();
        Painting painting;
        painting.atlas = &screen.GetRenderer().atlas;
        const_cast<DrawList&>(screen.List()).Paint(painting, {.pixelsPerUnit = camera.GetView().PixelsPerUnit()});
        LeaveOutHidden(painting, screen.Views());
        // Counts the squares left in the sequence by the colour of their first corner; the frame
        // and the cover have others.
        return std::ranges::count_if(painting.sequence, [&](std::uint32_t piece) {
            const std::uint32_t color = painting.vertices[painting.pieces[piece].first * 4].color;
            return color == Premultiplied(blue) || color == Premultiplied(green);
        });
    };
    EXPECT_EQ(squaresDrawn(), 2);
    EXPECT_THAT(At({0, 0}), Looks(blue));
    EXPECT_THAT(At({0, 2}), Looks(black));
    EXPECT_THAT(At({-4.5f, 0}), Looks(red));
    EXPECT_THAT(At({-9, 0}), Looks(green));
    // Half transparent, the frame hides nothing any more, and the square behind it counts too. The
    // same goes for a cover of alpha 0.99, while an opaque one hides all three.
    framed.color.a = 0.5f;
    EXPECT_EQ(squaresDrawn(), 3);

    auto& cover = Square(white, {}, 30);
    EXPECT_EQ(squaresDrawn(), 0);
    cover.color.a = 0.99f;
    EXPECT_EQ(squaresDrawn(), 3);
}

TEST_F(Drawing, TwoCloudsCostNoSkyBetweenThem) {
    Pixels sky(640, 160);
    const auto paint = [&](int x, int y) { sky.Row(y)[x] = 0xffffffff; };
    // Two slanting lines at the far ends of the picture. Each takes 60 of 640 pixels, 0.094 of the
    // width; one box round both would be as wide as the sky.
    for (int i = 0; i < 60; ++i) paint(i, 20 + i), paint(580 + i, 60 + i / 2);
    const std::vector<Box> islands = Regions(sky).islands;
    ASSERT_EQ(islands.size(), 2u);
    for (const Vector cloud : {Vector{0, 0.5f}, Vector{0.09f, 0.6f}, Vector{0.91f, 0.6f}, Vector{0.99f, 0.45f}})
        EXPECT_EQ(std::ranges::count_if(islands, [&](const Box& box) { return box.Contains(cloud); }), 1) << cloud.x;
    for (const Box& island : islands) EXPECT_LT(island.Size().x, 0.15f);
}

TEST_F(Drawing, OnlyWhatLooksDifferentChangesAndSmallStepsAddUp) {
    auto& still = Square(red, {-8, 0});
    auto& moving = Square(green, {0, 0});
    RenderTexture sheet(20, 20);
    Square(white, {8, 0}).sprite = sheet.GetSprite();
    Changes changes;
    const auto areas = [&](float behind = 0) {
        screen.Render();
        changes.Follow(screen.GetRenderer().Taken(), screen.Views(), behind);
        return changes.Areas();
    };
    const auto holds = [&](const std::vector<Box>& some, Vector world) {
        return std::ranges::any_of(some, [&](const Box& box) { return box.Contains(camera.WorldToScreen(world)); });
    };
    areas();
    EXPECT_TRUE(areas().empty());

    moving.object->position.x = 1.2f;
    const std::vector<Box> moved = areas();
    // Both the old place, -1 to 1, and the new one, 0.2 to 2.2, must be drawn again.
    EXPECT_TRUE(holds(moved, {-0.9f, 0}) && holds(moved, {2.1f, 0}));
    EXPECT_FALSE(holds(moved, {-8, 0}) || holds(moved, {8, 0}));

    moving.object->position.x += 0.015f; // a seventh of a pixel
    EXPECT_TRUE(areas().empty());
    // Together the steps make 0.3 of a pixel, as the square is compared with where it was last
    // drawn, not with the frame before.
    moving.object->position.x += 0.015f;
    EXPECT_TRUE(holds(areas(), {1, 0}));

    const auto isPainted = [&](float x) { // the middle of any
        const Painting& painting = screen.GetRenderer().Taken();
        for (std::size_t i = 0; i < painting.quads * 4; i += 4)
            if (std::abs((painting.vertices[i].at.x + painting.vertices[i + 2].at.x) / 2 - x) < 0.001f) return true;
        return false;
    };
    const float before = moving.object->position.x;
    for (int step = 1; step <= 3; ++step) {
        moving.object->position.x = before + float(step) * 0.1f;
        // 0.025 of 100 pixels is 2.5. The steps lead to 1, 2 and 3 pixels, so the first two are
        // put back and the third is shown.
        EXPECT_EQ(areas(0.025f).empty(), step < 3);
        EXPECT_TRUE(isPainted(step < 3 ? before : before + 0.3f));
    }

    // The quad stays as it is, and just what its texture holds has changed.
    sheet.Clear(blue);
    EXPECT_TRUE(holds(areas(), {8, 0}));
    still.shown = false;
    EXPECT_TRUE(holds(areas(), {-8, 0}));
    EXPECT_TRUE(areas().empty());
}

TEST_F(Drawing, PagesAreAddedOnDemandAndFreedWhenTheirScopeEnds) {
    Square(green, {-5, 0});
    screen.Render();
    Scope& game = OpenScope("engine/test-resources");
    Object& level = game.AddEmptyScene("Level");
    const auto svg =
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 480"><path d="M0 0h480v480H0z" fill="red"/></svg>)";
    for (int i = 0; i < 12; ++i)
        Square(white, {float(i), 0}, 1, &level).sprite = Sprite::FromBytes("large", svg)->WithPixelsPerUnit(480);
    EXPECT_THAT(At({5, 0}), Looks(red));
    EXPECT_THAT(At({-5, 0}), Looks(green));
    EXPECT_EQ(screen.GetRenderer().atlas.Pages(), 3);
    game.End();
    Frame();
    EXPECT_THAT(At({-5, 0}), Looks(green));
    EXPECT_EQ(screen.GetRenderer().atlas.Pages(), 1);
}

TEST_F(Drawing, PicturesThatAreGoneMakeRoomBeforeAPageIsAdded) {
    const auto large = [](const std::string& fill) {
        const auto svg = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 480"><path d="M0 0h480v480H0z" fill=")";
        return Sprite::FromBytes("large", svg + fill + R"("/></svg>)")->WithPixelsPerUnit(480);
    };
    std::atomic<int> made = 0;
    for (const float x : {-7.f, -6.f, -5.f, -4.f, -3.f, -2.f}) {
        const auto staying = std::make_shared<Picture>();
        staying->size = {480, 480};
        staying->scalable = true;
        staying->pixels = [&](float) { return ++made, Pixels(480, 480, Premultiplied(red)); };
        Square(white, {x, 0}).sprite = Sprite(staying, 480);
    }
    auto& changing = Square(white, {5, 0});
    // Sixteen large pictures come one after another, each taking the place of the last, beside six
    // that stay. If those that are gone kept their room, 22 would have to fit.
    for (int visit = 0; visit < 16; ++visit) {
        changing.sprite = large(visit % 2 ? "red" : "blue");
        EXPECT_THAT(At({5, 0}), Looks(visit % 2 ? red : blue));
        EXPECT_THAT(At({-5, 0}), Looks(red));
        EXPECT_LE(screen.GetRenderer().atlas.Pages(), 3);
    }
    EXPECT_EQ(made, 6); // those that stay are not made again
}

TEST(Engines, DrawOneAfterAnother) {
    for (const Color color : {red, blue}) {
        // Made and ended within the loop, so the second engine starts after the first has shut
        // down.
        TestScene game;
        game.screenSize = {20, 20};
        game.Make<Camera>();
        auto& square = game.Make<SpriteRenderer>();
        square.sprite = Sprite::White();
        square.color = color;
        EXPECT_THAT(game.Get<Screen>().ColorAt({10, 10}), Looks(color));
    }
}

TEST(Sprites, ComeFromFilesAndAreEqualWhenTheirPictureIs) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Pixels(50, 20, ~0u).Save(folder / "toys/ball.png"));
    ASSERT_TRUE(WriteFile(folder / "toys/doll.svg", R"(<svg stroke-width="3" width="100px" height="300px"/>)"));
    TestScene game(folder.Path());
    // A picture of 50 by 20 pixels at 10 to the unit gives 5 by 2. The missing kite is a fault,
    // yet the ball beside it still loads.
    game.Load(R"({ "SpriteRenderer": { "sprite": { "picture": "toys/ball", "pivot": [0, 0], "pixelsPerUnit": 10 } },
                   "SpriteMask": { "sprite": "toys/kite" } })");
    EXPECT_THAT(game.TakeFaults(), testing::ElementsAre(testing::HasSubstr("no picture 'toys/kite'")));
    const Sprite ball = game.Find<SpriteRenderer>()->sprite;
    EXPECT_EQ(ball.Bounds(), (Box{{0, 0}, {5, 2}}));

    const auto toys = Sprite::LoadAll(game.OpenScope(folder.Path()).resources, "toys");
    // Loaded through another scope and without the pivot and scale given above, and still equal,
    // as the picture alone is compared.
    EXPECT_EQ(toys.at("ball"), ball);
    EXPECT_NE(toys.at("doll"), ball);
    // 100 by 300 pixels at 100 to the unit. The stroke-width that stands first must not be taken
    // for the width.
    EXPECT_EQ(toys.at("doll").Size(), (Vector{1, 3}));
    EXPECT_FALSE(Sprite::FromBytes("torn", "\x89PNG and no more"));
}

TEST(Sprites, APartOfAnSvgIsTrimmedRoundItsJoint) {
    // The leg consists of the shin, 40 by 100, which it uses from elsewhere. Its joint is the
    // origin, and y turns upwards, which gives -10, -100 to 30, 0. The wide arm, the small viewBox
    // and the tag inside the comment must not matter.
    constexpr const char* svg = R"(<svg viewBox="0 0 9 9"><defs><!-- <g> --><g id="arm"><rect width="900" height="9"/></g>
        <g id="leg"><use href="#shin"/></g><rect id="shin" x="-10" y="0" width="40" height="100"/></defs></svg>)";
    const Box bounds = Sprite::FromSvgPart(svg, "leg", 1)->Bounds();
    EXPECT_LT(Distance(bounds.min, {-10, -100}), 4);
    EXPECT_LT(Distance(bounds.max, {30, 0}), 4);
    EXPECT_FALSE(Sprite::FromSvgPart(svg, "wing"));
}

}
