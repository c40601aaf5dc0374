/*
 * Measures the engine's work on 10,000 objects on the processor: moving and painting sprites,
 * placing chains of children, and preparing a frame in which nothing moves. The first two are
 * compared with plain loops that do the same arithmetic into a flat array, the last has a limit in
 * milliseconds. The sprite cases share the Crowd, which builds the scene and gathers its draw list
 * once, before any timing.
 */
#include "engine/Rehearsal.h"
#include "engine/base/Random.h"
#include "engine/drawing/Batches.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tools/programs/bench/Bench.h"

using namespace engine;

namespace bench {

namespace {

constexpr int objectCount = 10'000;
constexpr Vector nudge{0.001f, 0.002f};

// Sprites of 50 pictures in mixed orders and depths, with their pictures packed.
struct Crowd {
    Crowd() {
        scene.Add("Camera").Add<Camera>();
        std::vector<Sprite> pictures;
        for (int i = 0; i < 50; ++i) pictures.push_back(Sprite::FromPixels(std::to_string(i), Pixels(8, 8, ~0u)));
        for (int i = 0; i < objectCount; ++i) {
            Object& one = scene.Add("One", {Random(-8.f, 8.f), Random(-5.f, 5.f)});
            // Whole numbers make many sprites share a depth, so that their order has to decide
            // among them.
            one.z = std::floor(Random(0.f, 4.f));
            auto& renderer = one.Add<SpriteRenderer>();
            renderer.sprite = pictures[std::size_t(i) % pictures.size()];
            renderer.order = int(Random(0.f, 100.f));
            sprites.push_back(&renderer);
        }
        // The picture is rendered once before the timing, because the bare loop reads each
        // picture's packing.
        game.Get<Screen>().Render();
        list.Gather(std::array{&scene});
    }

    // Members are built in this order: the scene comes from the game, so the game has to stand
    // first. It is also destroyed last.
    Rehearsal game{{.screenSize = {320, 180}}};
    Object& scene = game.App().AddEmptyScene("Crowd");
    std::vector<SpriteRenderer*> sprites;
    DrawList list;
    Painting painting;
};

void MovingSprites(Bench& bench) {
    Crowd crowd;
    const auto ours = [&] {
        for (SpriteRenderer* one : crowd.sprites) one->object->position += nudge;
        // Flipping the lowest bit swaps the order between two neighbours, such as 6 and 7, so it
        // never drifts away over the turns.
        crowd.sprites[0]->order ^= 1; // else the sorting would be spared
        crowd.list.Place();
        crowd.list.Paint(crowd.painting, {});
    };
    std::vector<Vertex> vertices(objectCount * 4);
    const auto bare = [&] {
        Vertex* next = vertices.data();
        for (SpriteRenderer* one : crowd.sprites) {
            Object& object = *one->object;
            object.position += nudge;
            const Vector turn = object.rotation == 0 ? Vector{1, 0} : Vector::Towards(object.rotation);
            // The parent is the scene itself, which does not move, so its stored placement can be
            // used as it is.
            const Placement placed = object.placed = object.Parent()->placed * object.Local(turn);
            const Box box = one->sprite.Bounds();
            const Picture::Packing packing = one->sprite.Source()->packing;
            // Writes one vertex and steps on. The four calls go round the box, and the spot in the
            // packed picture goes round with them: an origin of 0.25 and a span of 0.125 give 0.25
            // and 0.375.
            const auto put = [&](Vector corner, Vector uv) { *next++ = {placed(corner), uv, placed.z, ~0u, {}}; };
            put(box.min, packing.origin);
            put({box.max.x, box.min.y}, packing.origin + Vector{packing.span.x, 0});
            put(box.max, packing.origin + packing.span);
            put({box.min.x, box.max.y}, packing.origin + Vector{0, packing.span.y});
        }
        Use(vertices.data());
    };
    bench.Compare("10,000 moving sprites", 3, ours, bare);
}

void Chains(Bench& bench) {
    constexpr std::size_t depth = 10;
    Rehearsal game;
    Object& scene = game.App().AddEmptyScene("Chains");
    std::vector<Object*> objects;
    std::vector<Placement> locals;
    for (std::size_t i = 0; i < objectCount; ++i) {
        // Indices 0, 10, 20 and so on hang from the scene and the others from the object before
        // them, which makes 1,000 chains of ten.
        Object& one = (i % depth ? *objects.back() : scene).Add("Link", {1, 0});
        one.rotation = Random(0.f, 90.f);
        objects.push_back(&one);
        locals.push_back(one.Local());
    }
    DrawList list;
    list.Gather(std::array{&scene});
    const auto ours = [&] {
        for (Object* one : objects) one->position += nudge;
        list.Place();
    };
    std::vector<Placement> worlds(locals.size());
    const auto bare = [&] {
        for (std::size_t i = 0; i < locals.size(); ++i) {
            locals[i].x += nudge.x;
            locals[i].y += nudge.y;
            // A parent always has the lower index, so its world placement is already computed in
            // this turn when the child needs it.
            worlds[i] = (i % depth ? worlds[i - 1] : scene.placed) * locals[i];
        }
        Use(worlds.data());
    };
    bench.Compare("10,000 placements in chains 10 deep", 3, ours, bare);
}

// All that a frame in a window does before it calls the graphics driver.
void IdleFrame(Bench& bench) {
    Crowd crowd;
    Screen& screen = crowd.game.Get<Screen>();
    // One for each view, kept across the turns so that what they hold can be used again.
    std::vector<Batches> batches(screen.Views().size());
    bench.Time("an idle frame with 10,000 sprites", 0.3, [&] {
        crowd.game.Frame(); // places the objects
        crowd.list.Paint(crowd.painting, {});
        // The painting must be finished before the batches follow it, as each view reads the same
        // finished one.
        crowd.painting.Finish();
        for (std::size_t i = 0; const View& view : screen.Views()) batches[i++].Follow(crowd.painting, view);
    });
}

}

void DrawingCases(Bench& bench) {
    MovingSprites(bench);
    Chains(bench);
    IdleFrame(bench);
}

}
