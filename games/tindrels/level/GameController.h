// One level from its start to its end: the finger, the path, mistakes and hints. It is made anew for every level.
#pragma once
#include "engine/touch/Touch.h"
#include "games/tindrels/level/Views.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace tindrels {

class GameController : public engine::Component, public engine::Touchable {
public:
    engine::Event<> connected; // the path has grown

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override;
    void Dragged(engine::Touch& touch) override;
    void DragEnded(engine::Touch& touch) override;

    void Initialize(int number, bool withTutorial);
    engine::Task<> Completed() const { return completed; }
    // No more touches and hints; and the same as a win.
    void Stop();
    void Finish();

    const Board& GetBoard() const { return level.board; }
    const NodeSequence& Path() const { return path; }
    engine::Vector WorldPosition(GridNode node) const { return view->object->ToWorld(node.Place()); }

private:
    void MoveFinger(engine::Vector world);
    void TryBeginStep(GridNode node);
    void Commit(GridNode node);
    void ShowBand(engine::Vector world);
    void Tell(const std::string& moment, GridNode node);
    engine::Task<> Teach(bool withTutorial);
    void Hint();

    engine::Ref<LevelView> view;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    float snapDistance = 0.5f; // in the world

    Level level;
    NodeSequence path;
    engine::Completion<> completed;
    std::optional<int> finger; // none after a dead end, until the next press
    engine::Vector fingerPlace;
    bool stepBegun = false, stopped = false;
};

}
