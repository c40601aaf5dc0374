// Walks the hero from node to node. A scope has one controller; its transitions stand in the scene, or are generated.
#pragma once
#include "games/shared/hero/HeroController.h"

namespace shared {

NAMED_ENUM(PsNodeType, Start, Default, Finish);
NAMED_ENUM(PsNodeActionType, Idle, Sniff, Sleep);
NAMED_ENUM(PsTransitionActionType, Walk, Jump);

class PsNodeBase : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // The hero's arrival: he stops, this becomes the current node, and he does what it says.
    void DoAction();

    PsNodeType Type = PsNodeType::Default;
    PsNodeActionType AtionType = PsNodeActionType::Idle;
};

class PsTransition : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Only if it is of this type, and the hero is at its start.
    void DoAction(PsTransitionActionType type, float delay);
    // After the delay he turns if he must, sets off, and arrives. Nothing happens while it runs already.
    void DoAction(float delay);
    // He stays where he is; the next start begins at the first point again.
    void StopMove();
    bool InAction() const { return !moving.Done(); }
    // Fixes the path to where its two nodes are now.
    void GenerateLinearPath();

    PsTransitionActionType actionType = PsTransitionActionType::Walk;
    HeroAudioPresetType AudioPresetType = HeroAudioPresetType::None;
    engine::Ref<PsNodeBase> startNodeBase, endNodeBase;
    float Speed = 1, TurnAroundDelay = 1.8f, PrepareToMoveDelay = 0.2f;
    std::vector<engine::Vector> PathPoints; // in the world; none: straight between the nodes, wherever they are at the start

private:
    engine::Task<> Move(float delay);

    engine::Task<> moving;
};

class PsControllerBase : public engine::Component {
public:
    // The newest of the scope.
    static engine::Ref<PsControllerBase> Of(const engine::Owner& owner);

    // After OnNodeReached, for those who do not derive.
    engine::Event<PsNodeBase&> nodeReached;

    // A derived class calls both too.
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Puts him on the first Start node, or else on the first Default one.
    virtual void Init(HeroController& walker, bool stickToParent);
    // Any transition of this type from the current node, as soon as he has got over a tap.
    virtual void SetTrigger(PsTransitionActionType type);
    virtual void StopTrigger();
    // May set off again at once.
    virtual void OnNodeReached() { hero->ActionType = HeroActionType::NodeAction; }

    // Both stop a walk. The first makes straight ones from each node to the next, at `generatedSpeed`.
    void GenerateTransitions(const std::vector<engine::Ref<PsNodeBase>>& nodes, PsTransitionActionType type,
                             HeroAudioPresetType preset);
    void DestroyTransitions();
    engine::Ref<PsTransition> GetRandomOrDefaultTransitionOfNode(const engine::Ref<PsNodeBase>& node,
                                                                 PsTransitionActionType type) const;
    engine::Ref<PsNodeBase> GetFirstOrDefaultNodeByType(PsNodeType type) const;

    std::vector<engine::Ref<PsTransition>> Transitions;
    engine::Ref<HeroController> hero;
    engine::Ref<PsNodeBase> CurrentNodeBase;
    float generatedSpeed = 1;

private:
    engine::Ref<PsTransition> lastTransition;
};

// For trying a path out: puts a copy of the hero on it.
class TestManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { PsControllerBase::Of(*this)->Init(object->Add(Gravik), false); }

private:
    engine::Template<HeroController> Gravik;
};

}
