/*
 * Shows a level, its growing path, and the hero and enemy who answer to it. Build must come first:
 * it copies the level, adds the objects and sizes the frame. From then on the node looks are
 * derived afresh from path, failed and hover whenever one of these changes. Wire i joins path
 * nodes i and i + 1, so wires and path start over together at a dead end. A failed path is still
 * being unwound while the next one grows, and so keeps wires and nodes of its own.
 */
#include "games/tindrels/level/Views.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace tindrels {

// The hero's way back, the wires and the marks share rewindPerNode, so that they retreat at one
// pace.
static constexpr float rewindPerNode = 0.2f, advanceDuration = 0.4f, moveDelay = 0.3f;
static constexpr float winLinesDuration = 2;
static constexpr Vector leastFrame{7, 4};
// Round nodes and outlets. Hero and enemy stand on nodes, so their heads stay on the screen.
static constexpr Vector marginBelow{0.75f, 0.7f}, marginAbove{0.75f, 1.05f};

void GameNodeView::Settings(SettingList& list) {
    list("light", light)("halo", halo)("colors", colors);
}

void GameNodeView::SetState(NodeState next) {
    // RefreshNodes comes here at each move of the finger, and without this the pop would begin
    // again every time. The state starts out empty, so the first call goes through.
    if (std::exchange(state, next) == next) return;
    light->color = colors.at(NameOf(next));
    halo->SetActive(next == NodeState::Candidate);
    object->StopTweens();
    object->scale = Vector::Both(next == NodeState::Default ? 1 : 1.3f);
    object->ScaleTo({1, 1}, 0.3f, Ease::OutBack);
}

void LineView::Settings(SettingList& list) {
    list("core", core)("rim", rim);
}

void LineView::Lay(Vector from, Vector to) {
    core->points = rim->points = {from, to};
}

// Needs an earlier Lay, which gives the line its two points.
Tween LineView::MoveEnd(Vector to, float seconds, Ease ease) {
    return Animate(*this, [this] { return core->points[1]; }, [this](Vector at) { Lay(core->points[0], at); }, to, seconds, ease);
}

void HeroViewController::Settings(SettingList& list) {
    list("figure", figure)("characters", characters);
}

void HeroViewController::Created() {
    figure->SetSkins({Random(characters)});
}

void HeroViewController::WalkTo(GridNode node) {
    ahead.push_back(node);
    if (walking.Done()) walking = Walk();
}

Task<> HeroViewController::Walk() {
    co_await walkingBack;
    co_await Seconds(moveDelay);
    // A node leaves the queue only once he has arrived, so the one he is walking to still counts
    // as ahead. WalkBack relies on that.
    for (; !ahead.empty(); ahead.pop_front()) {
        figure->Play("track_move_ahead", {.track = 1});
        Sounds::Of(*this).Play("charMove");
        // It hurries after a quick finger, so that it is there for the celebration.
        co_await object->MoveTo(ahead.front().Place(), ahead.size() > 3 ? rewindPerNode : advanceDuration, Ease::InOutSine);
    }
}

void HeroViewController::Flinch() {
    Sounds::Of(*this).Play("lineWrong");
    figure->PlayThenLoop("action_wrong", "idle");
    figure->Play("track_move_back", {.track = 1});
}

// Of 5 nodes with 2 still ahead, he goes back over the first 3. With none ahead he stands on the
// last, and the first 4 remain. The clamp needs a path of at least 2 nodes, which a dead end has,
// as Commit has just added one.
Task<> HeroViewController::WalkBack(NodeSequence path) {
    EndWaitingTasks();
    object->StopTweens();
    // Walk waits for this, as a new path may begin while he is still on his way back.
    const Completion<> home;
    walkingBack = home;
    // From where it has come to, which may be short of the path's end.
    path.resize(path.size() - std::clamp<std::size_t>(ahead.size(), 1, path.size() - 1));
    // Only after its size has been used, and before the first wait, during which WalkTo may
    // already add nodes of the new path.
    ahead.clear();
    figure->Loop("track_move_back", 1);
    for (; !path.empty(); path.pop_back()) co_await object->MoveTo(path.back().Place(), rewindPerNode, Ease::Linear);
    figure->Stop(1);
    home.Complete();
}

void HeroViewController::Rejoice() {
    Sounds::Of(*this).Play("levelEnd");
    figure->PlayThenLoop("action_win", "idle");
}

void LevelView::Settings(SettingList& list) {
    list("node", nodeTemplate)("wire", wireTemplate)("guide", guideTemplate)("outlet", outletTemplate);
    list("sparkles", sparkles)("frame", frame)("tracks", tracks)("casing", casing)("band", band);
    list("hero", hero)("enemy", enemy)("decorations", decorations)("decorationSprites", decorationSprites);
    list("wrongColor", wrongColor)("winColor", winColor);
}

void LevelView::Build(const Level& shown) {
    level = shown;
    const Board& board = level.board;
    Box field = Box{level.StartOutlet().Place(), level.StartOutlet().Place()}.With(level.EndOutlet().Place());
    for (const GridNode node : board.nodes) {
        nodes[node] = object->Add(nodeTemplate, node.Place());
        field = field.With(node.Place());
    }
    for (const auto& [letter, cells] : level.cells) {
        AddObstacle(cells, level.obstacles.at(letter));
        for (const GridNode cell : cells) field = field.With(cell.Place() - Vector::Both(0.5f));
    }
    AddOutlet(level.StartOutlet(), board.start);
    AddOutlet(level.EndOutlet(), board.end);
    firstWire = AddWire(wireTemplate, level.StartOutlet(), board.start);
    hero->object->position = board.start.Place();
    enemy->object->position = board.end.Place();

    // Nodes from (0,0) to (2,1) with outlets at (-1,1) and (3,0) make a field of 4 by 1. The
    // margins bring it to 5.5 by 2.75, and leastFrame raises the frame to 7 by 4.
    field = {field.min - marginBelow, field.max + marginAbove};
    frame->object->position = field.Centre();
    frame->size = {std::max(field.Size().x, leastFrame.x), std::max(field.Size().y, leastFrame.y)};
    tracks->size = frame->size - Vector::Both(0.6f);
    frame->color = level.plate;
    casing->color = level.casing;
    // Decorate and Fit read the frame's place and size, so those are set before.
    Decorate();
    Fit();
    ShowPath({board.start});
}

void LevelView::AddOutlet(GridNode at, GridNode facing) {
    if (at == facing) return; // the level has none
    object->Add(outletTemplate, at.Place()).At("Plug")->rotation = (facing.Place() - at.Place()).Angle();
}

void LevelView::AddObstacle(const std::vector<GridNode>& cells, const Sprite& picture) {
    Box covered{cells.front().Place(), cells.front().Place()};
    // Cells (1,1) and (2,1) cover (0,0) to (2,1), so the picture's middle is (1,0.5). A cover
    // taller than wide turns it.
    for (const GridNode cell : cells) covered = covered.With(cell.Place()).With(cell.Place() - Vector{1, 1});
    SpriteRenderer& obstacle = object->Add("Obstacle", covered.Centre()).Add<SpriteRenderer>();
    obstacle.sprite = picture;
    if (covered.Size().y > covered.Size().x) obstacle.object->rotation = 90;
}

void LevelView::Decorate() {
    const std::size_t shown = Camera::Main()->Aspect() < 2 ? 3 : 2;
    Shuffle(decorations);
    for (std::size_t i = 0; i < decorations.size(); ++i) {
        Object& wire = *decorations[i]->object;
        wire.SetActive(i < shown);
        // Replaces a share of the frame by a place, so it must not run twice.
        wire.position = frame->object->position + wire.position * frame->size;
        decorations[i]->sprite = Random(decorationSprites);
    }
}

void LevelView::Fit() {
    // For each axis, the scale at which the frame just fills the view; the smaller shows it whole.
    // A view of 16 by 9 and a frame of 7 by 4 give 2.29 and 2.25. The object's own scale is left
    // out, so repeating this every frame changes nothing.
    const Vector room = Camera::Main()->WorldBounds().Size() / object->Parent()->WorldScale() / frame->size;
    object->scale = Vector::Both(std::min(room.x, room.y));
    object->position = -frame->object->position * object->scale;
}

LineView& LevelView::AddWire(const Template<LineView>& kind, GridNode from, GridNode to) {
    LineView& wire = object->Add(kind);
    wire.Lay(from.Place(), to.Place());
    return wire;
}

void LevelView::ShowPath(const NodeSequence& now, std::optional<GridNode> hovered) {
    path = now;
    hover = hovered;
    RefreshNodes();
}

void LevelView::RefreshNodes() {
    const bool open = path.back() != level.board.end;
    for (const auto& [node, view] : nodes) {
        // The first match counts. Marks of a failed path cover the new one until ClearMarks takes
        // them away, and the hovered node shows as a candidate even if the board refuses it.
        if (std::ranges::count(failed, node)) view->SetState(NodeState::Invalid);
        else if (std::ranges::count(path, node)) view->SetState(NodeState::Connected);
        else if (open && (node == hover || level.board.Refusal(path, node).empty())) view->SetState(NodeState::Candidate);
        else view->SetState(NodeState::Default);
    }
}

void LevelView::ShowBand(GridNode from, Vector to, bool blocked) {
    band->object->SetActive(true);
    band->Lay(from.Place(), to);
    band->Paint(blocked ? wrongColor : Color{});
}

// Needs at least two nodes, the last being the new one. The wire is added before the pitch is
// worked out: the first step sounds at 2^(1/12), about 1.06, and the twelfth and later ones at 2.
void LevelView::Append(const NodeSequence& now) {
    wires.push_back(AddWire(wireTemplate, now[now.size() - 2], now.back()));
    hero->WalkTo(now.back());
    ShowPath(now);
    // Each step sounds a little higher than the last.
    Sounds::Of(*this).Play("dotConnect").pitch = std::exp2(float(std::min<std::size_t>(wires.size(), 12)) / 12);
}

void LevelView::Deride() {
    enemy->PlayThenLoop("action_deride", "idle");
}

void LevelView::ShowMistake() {
    hero->Flinch();
    Deride();
}

void LevelView::ShowDeadEnd(const NodeSequence& failedPath) {
    Sounds::Of(*this).Play("lineWrong2");
    hero->WalkBack(failedPath);
    Deride();
    // Empties the list at once, so that the next path can add its wires while these retract.
    Unwind(std::exchange(wires, {}));
    failed = failedPath;
    ShowPath({level.board.start});
    // An earlier ClearMarks would also take marks from the new list, which would then vanish too
    // fast.
    clearingMarks.Stop();
    clearingMarks = ClearMarks();
}

Task<> LevelView::Unwind(std::vector<Ref<LineView>> failedWires) {
    for (const Ref<LineView>& wire : failedWires) wire->Paint(wrongColor);
    for (; !failedWires.empty(); failedWires.pop_back()) {
        co_await failedWires.back()->Retract(rewindPerNode);
        failedWires.back()->object->Destroy();
    }
}

Task<> LevelView::ClearMarks() {
    while (!failed.empty()) {
        co_await Seconds(rewindPerNode);
        failed.pop_back();
        RefreshNodes();
    }
}

Task<> LevelView::ShowWin() {
    hero->Rejoice();
    enemy->Play("action_losin");
    LineView& lastWire = AddWire(wireTemplate, path.back(), path.back());
    lastWire.MoveEnd(level.EndOutlet().Place(), 0.4f, Ease::InOutQuad).After(0.1f);
    firstWire->Paint(winColor);
    for (std::size_t i = 0; i < wires.size(); ++i) {
        wires[i]->Paint(winColor);
        object->Add(sparkles, path[i + 1].Place()).scale = {0.5f, 0.5f};
        // The wires share the 2 seconds evenly: 8 of them get 0.25 each.
        co_await Seconds(winLinesDuration / float(wires.size()));
    }
    lastWire.Paint(winColor);
    object->Add(sparkles, level.EndOutlet().Place());
}

Task<> LevelView::ShowWay(NodeSequence way) {
    std::vector<Ref<LineView>> guides;
    for (std::size_t i = 1; i < way.size(); ++i) {
        guides.push_back(AddWire(guideTemplate, way[i - 1], way[i - 1]));
        guides.back()->MoveEnd(way[i].Place(), 0.3f, Ease::Linear);
        // As long as a guide takes to grow, so the next sets out when this one has arrived.
        co_await Seconds(0.3);
    }
    co_await Seconds(3);
    for (; !guides.empty(); guides.pop_back()) {
        guides.back()->object->Destroy();
        co_await Seconds(0.05);
    }
}

}
