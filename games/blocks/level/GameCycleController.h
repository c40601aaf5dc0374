// One level, from its building to its win: it takes the fingers, judges each drop by letting the blocks fall, and sends the
// hero off. After a failed walk it starts again with the blocks where they lie.
#pragma once
#include "engine/touch/Touch.h"
#include "games/blocks/Database.h"
#include "games/blocks/level/TutorialController.h"
#include "games/blocks/rules/Config.h"

namespace engine {
class SpriteRenderer;
}
namespace common {
class Iris;
}

namespace blocks {

class Block;
class Hero;
class Item;

class GameCycleController : public engine::Component, public engine::Touchable {
public:
    struct Setup {
        const Database& database;
        const engine::Template<>& scenery;
        const LevelConfig& level;
        int index;
        Lesson lesson;
        engine::Template<Hero> hero;
        common::Iris& iris;
    };

    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    void Generate(const Setup& setup);
    // The hero has reached the finish; and then, he has celebrated.
    engine::Task<> Won() const { return won; }
    engine::Task<> Celebrate();
    void WinAtOnce();
    // For good: ends zoom, walk and drop check.
    void StopCycle();

    // Neither a block nor the hero is on the move.
    bool Waiting() const { return phase == Phase::Waiting; }
    bool ShowsFailure() const { return phase == Phase::Failing; }
    // The ground, and the blocks that lie on it.
    Field CurrentField() const;
    const std::vector<engine::Ref<Block>>& Blocks() const { return blocks; }
    Hero& GetHero() const { return *hero; }

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return true; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    engine::Ref<Item> item;
    engine::Ref<TutorialController> tutorial;

private:
    enum class Phase { Waiting, Dragging, Checking, Walking, Failing, Over };
    using BlockList = std::vector<engine::Ref<Block>>;
    using Places = std::vector<std::optional<Cell>>;

    void GenerateObstacles(const Database& database);
    void GenerateBlocks(const Setup& setup);
    void StartCycle();

    void Grab(Block& block, engine::Touch& touch);
    engine::Task<> Drop();
    std::optional<Cell> FreeCellsBelow(const Block& block) const;
    engine::Task<> TryPlacing(engine::Ref<Block> dropped);
    engine::Task<> SettleTheRest();
    engine::Task<Places> Settle(BlockList falling);
    BlockList InField() const;

    engine::Task<> MoveHero();

    engine::Template<engine::SpriteRenderer> obstacle, turf;
    engine::Ref<engine::SpriteRenderer> grid, panel;
    engine::Ref<engine::Camera> camera;
    float BlockOnPanelScale = 0.92f, blocksDistance = 0.25f, mostPanelWidth = 9.5f;
    float GridFadeTime = 0.3f;
    float leastSettleTime = 0.2f, mostSettleTime = 5;
    float enterTrackingTime = 0.5f, camZoomedSize = 2.5f;
    engine::Vector camGravikLocalOffset;
    int GravikAttentionMaxLevel = 0;

    int index = 0;
    Lesson lesson = Lesson::None;
    Field ground;
    BlockList blocks;
    engine::Ref<Hero> hero;
    engine::Ref<common::Iris> iris;
    engine::Completion<> won;
    Phase phase = Phase::Waiting;
    int failures = 0;

    engine::Ref<Block> dragged;
    int finger = 0;
    engine::Vector pointerDelta, cameraHome;
    float tracking = 0; // from 0, the whole field, to 1, close on the hero
};

}
