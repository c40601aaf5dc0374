// What a level looks like. These only show; places are the grid's, where a cell is one unit.
#pragma once
#include "engine/drawing/Line.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/tindrels/level/Level.h"
#include <deque>

namespace tindrels {

NAMED_ENUM(NodeState, Default, Connected, Invalid, Candidate);

class GameNodeView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void SetState(NodeState next);

private:
    engine::Ref<engine::SpriteRenderer> light;
    engine::Ref<engine::Object> halo; // of a candidate
    std::map<std::string, engine::Color> colors;
    std::optional<NodeState> state;
};

// One straight piece of wire.
class LineView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Lay(engine::Vector from, engine::Vector to);
    engine::Tween MoveEnd(engine::Vector to, float seconds, engine::Ease ease);
    engine::Tween Retract(float seconds) { return MoveEnd(core->points[0], seconds, engine::Ease::Linear); }
    void Paint(engine::Color color) { core->color = color; }

private:
    engine::Ref<engine::LineRenderer> core, rim;
};

// Walks the path behind the finger.
class HeroViewController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void WalkTo(GridNode node);
    void Flinch();
    engine::Task<> WalkBack(NodeSequence path);
    void Rejoice();

private:
    engine::Task<> Walk();

    engine::Ref<engine::Figure> figure;
    std::vector<std::string> characters; // skins; it takes one by chance
    std::deque<GridNode> ahead;
    engine::Task<> walking, walkingBack;
};

class LevelView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override { Fit(); }

    void Build(const Level& shown);
    void ShowPath(const NodeSequence& now, std::optional<GridNode> hovered = {});
    // The loose wire in the child's hand.
    void ShowBand(GridNode from, engine::Vector to, bool blocked);
    void HideBand() { band->object->SetActive(false); }

    void Append(const NodeSequence& now);
    void ShowMistake();
    void ShowDeadEnd(const NodeSequence& failedPath);
    engine::Task<> ShowWin();
    // Draws the whole way, and takes it away again.
    engine::Task<> ShowWay(NodeSequence way);

private:
    void AddOutlet(GridNode at, GridNode facing);
    void AddObstacle(const std::vector<GridNode>& cells, const engine::Sprite& picture);
    void Decorate();
    void Fit();
    LineView& AddWire(const engine::Template<LineView>& kind, GridNode from, GridNode to);
    void RefreshNodes();
    void Deride();
    engine::Task<> Unwind(std::vector<engine::Ref<LineView>> failedWires);
    engine::Task<> ClearMarks();

    engine::Template<GameNodeView> nodeTemplate;
    engine::Template<LineView> wireTemplate, guideTemplate;
    engine::Template<> outletTemplate, sparkles;
    engine::Ref<engine::SpriteRenderer> frame, tracks, casing;
    engine::Ref<LineView> band;
    engine::Ref<HeroViewController> hero;
    engine::Ref<engine::Figure> enemy;
    std::vector<engine::Ref<engine::SpriteRenderer>> decorations; // their places are shares of the frame, from its middle
    std::vector<engine::Sprite> decorationSprites;
    engine::Color wrongColor, winColor;

    Level level;
    std::map<GridNode, engine::Ref<GameNodeView>> nodes;
    std::vector<engine::Ref<LineView>> wires; // of the path
    engine::Ref<LineView> firstWire;
    NodeSequence path, failed;
    std::optional<GridNode> hover;
    engine::Task<> clearingMarks;
};

}
