// A fixture that knows how each stage is played, by what it sees and with a real finger.
#pragma once
#include "games/alphabet/Games.h"
#include "games/alphabet/leaves/LeavesController.h"
#include "games/alphabet/map/MapController.h"
#include "games/alphabet/minecart/MinecartController.h"
#include "games/alphabet/puzzle/PuzzleController.h"
#include "games/alphabet/quiz/QuizController.h"
#include "games/alphabet/tracing/TracingController.h"
#include "games/shared/testing/GameTest.h"

namespace alphabet {

// Plays the stages from a test by finding objects in the scene, turning their world positions into
// screen points and pressing there. Await lets the game run until a condition holds and throws
// when time runs out, so a stuck stage fails at the step where it stopped. Start comes first; the
// stage helpers then wait for their own stage to appear before they act.
struct Child : shared::GameTest {
    using Vector = engine::Vector;

    Child() : GameTest(Games().front()) {}

    void Start(const std::string& type = "full") {
        // The type goes into the JSON unescaped, so it must not hold quotes or backslashes.
        const std::string params = R"([{ "name": "type", "value": { "text": ")" + type + "\" } }]";
        host->record.FindPath("webgame.gameParams")->Set("params", *engine::Json::Parse(params));
        host->Start();
        Await([&] { return host->Count("game.bi.game_started") == 1; });
    }
    GameSettings& Settings() { return GameSettings::Of(*host->scope); }
    const std::string& Letter() { return Settings().Level().Letter(); }
    bool Heard(const std::string& event) const { return std::ranges::count(host->Events(), event) > 0; }

    // The condition is checked while the game plays, and some callers use it to act as well,
    // tapping whenever the moment is right.
    void Await(const std::function<bool()>& condition, float seconds = 60) {
        if (!game.PlayUntil(condition, seconds)) throw std::runtime_error("the game did not go on");
    }
    // The reference is good only as long as that object stays in the scene, so fetch it again
    // after a change of stage.
    template <class T> T& Await() {
        Await([&] { return bool(game.Find<T>()); });
        return *game.Find<T>();
    }
    void Touch(Vector inWorld) { game.Tap(OnScreen(inWorld)); }
    // Both points are in the world. A resting thumb is finger 1, held down for the whole drag, so
    // the stage sees two touches at once.
    void Drag(Vector from, Vector to) {
        if (thumb) game.Press(OnScreen(*thumb), 1);
        game.Drag(OnScreen(from), OnScreen(to));
        if (thumb) game.Release(1);
    }
    std::optional<Vector> thumb; // it comes down before each drag, and leaves after it

    MapItem& Item(int level) {
        for (const auto& item : Await<MapController>().object->FindAllBelow<MapItem>())
            if (item->levelIdx == level) return *item;
        throw std::runtime_error("the page does not show that letter");
    }
    void ChooseOnMap(int level) {
        Await<MapController>();
        game.Play(1); // to look
        Touch(Item(level).object->position);
        // The choice has been taken once the map is gone.
        Await([&] { return !game.Find<MapController>(); });
    }

    void RubLeaves() {
        Await<LeavesController>();
        game.Press(OnScreen({-3, 2.5f}));
        // Four rows of seven points, from x = -3 to 3 and from y = 2.5 down to -0.5. Point 9, for
        // example, lies at (-1, 1.5).
        for (int i = 0; i < 28; ++i) {
            game.Move(OnScreen({float(i % 7 - 3), 2.5f - float(i / 7)}));
            game.Play(0.12f);
        }
        game.Release();
        // A wand in the scene is the sign that enough leaves are gone.
        Await<Wand>();
        game.Play(0.6f);
    }
    // Tells the right letter by its sprite and touches the first wand that fits. If none fits,
    // nothing is touched and nothing is thrown.
    void TouchKey(bool right) {
        for (const auto& wand : game.FindAll<Wand>()) {
            const auto& letter = *wand->object->Children().back()->At("Letter");
            if ((letter.Get<engine::SpriteRenderer>().sprite == Settings().Shape(Letter()).rimmed) == right)
                return Touch(letter.WorldPosition());
        }
    }

    void Follow(const shared::Path& stroke) {
        game.Press(OnScreen(stroke.At(0)));
        // The last move asks for a point at or beyond the end, so the end is not missed: a stroke
        // of length 1.2 is asked for 0.5, 1 and 1.5.
        for (float along = 0; along < stroke.Length(); along += 0.5f) game.Move(OnScreen(stroke.At(along + 0.5f)));
        game.Release();
    }
    // The next letter to write, after so many; the child picks a wand for it.
    const StrokeJudge& AwaitLetter(std::size_t done = 0) {
        // Waits for one more symbol than the letters already done, or the previous letter's judge
        // would be returned again.
        Await([&] {
            if (const auto wand = game.Find<Wand>(); wand && wand->object->position.Length() < 4) Touch(wand->object->position);
            return game.FindAll<TracingSymbol>().size() > done;
        });
        return game.FindAll<TracingSymbol>().back()->Judge();
    }
    void TraceAll() {
        Await<TracingController>();
        for (std::size_t done = 0; done < Settings().Level().tracing_symbols.size(); ++done) {
            const StrokeJudge& judge = AwaitLetter(done);
            // The judge moves on to its next stroke when one is confirmed, so Stroke is read
            // afresh each time. The limit of ten keeps a refused stroke from looping for ever.
            for (int strokes = 0; !judge.Complete() && strokes < 10; ++strokes) Follow(shared::Path(judge.Stroke()));
        }
    }

    // For crystals, and over whatever stands on the rails.
    static bool ShouldJump(const Ride& ride) {
        // While the ride waits for a tap, nothing is tapped until it stands still.
        if (ride.WaitsForTap()) return ride.Speed() == 0;
        // Looks 0.45 s ahead: at speed 4 that is the segment 1.8 units further on.
        const float ahead = ride.Position().x + ride.Speed() * 0.45f;
        const PathSegment& next = ride.track.path[ride.track.IndexAt(ahead)];
        const bool needsJump =
            next.crystal == CrystalType::Upper || next.obstacle == ObstacleType::Barrel || next.obstacle == ObstacleType::Box;
        // Near the segment's middle only, and not in mid-jump, so one obstacle does not bring a
        // row of taps.
        return needsJump && std::abs(next.Middle().x - ahead) < 0.5f && !ride.Jumping();
    }
    void RideWell() {
        const Ride& ride = Await<MinecartController>().GetRide();
        const auto arrived = [&] {
            if (ShouldJump(ride)) game.Tap(game.screenSize / 2);
            return ride.Arrived();
        };
        Await(arrived, 120);
    }

    void OpenDoors() {
        Await<PuzzleController>();
        for (std::size_t opened = 0; opened < GameConfig::doors; ++opened) {
            // A hint path means that the door can be played. The phase is looked up anew for each
            // door.
            Await([&] { return !game.Find<PuzzlePhase>()->HintPath().empty(); });
            PuzzlePhase& door = *game.Find<PuzzlePhase>();
            // Two drags at most for a door; an empty hint path ends it sooner.
            for (int drags = 0; !door.HintPath().empty() && drags < 2; ++drags) {
                Drag(door.HintPath()[0], door.HintPath()[1]);
                game.Play(0.6f);
            }
            ASSERT_TRUE(door.Solved());
        }
    }

    std::vector<engine::Ref<QuizSymbol>> Symbols(QuizSymbolState state) {
        auto symbols = game.FindAll<QuizSymbol>();
        std::erase_if(symbols, [&](const auto& symbol) { return symbol->state != state; });
        return symbols;
    }
    QuizSymbol& Gap() {
        Await([&] { return !Symbols(QuizSymbolState::Gap).empty(); });
        return *Symbols(QuizSymbolState::Gap).front();
    }
    // With false it picks a stone whose letter differs from that of the first gap. It waits for a
    // gap, but throws at once if no stone fits.
    QuizSymbol& Stone(bool right) {
        const std::string missing = Gap().letterID;
        for (const auto& stone : Symbols(QuizSymbolState::Floating))
            if ((stone->letterID == missing) == right) return *stone;
        throw std::runtime_error("there is no such stone");
    }
    // Lets go half a unit to the right of the gap and half a unit below it, so the stage has to
    // accept a drop that is not exact. fromGap moves that point further.
    void Drop(QuizSymbol& stone, Vector fromGap = {}) {
        Drag(stone.object->position, Gap().object->position + fromGap + Vector{0.5f, -0.5f});
    }
    void CompleteWords() {
        Await<QuizController>();
        for (std::size_t word = 0; word < Settings().Level().quiz_words.size(); ++word) {
            Drop(Stone(true));
            // SettleIn destroys the filled gap after half a second, so the next search does not
            // find the old one.
            game.Play(1);
        }
    }
};

}
