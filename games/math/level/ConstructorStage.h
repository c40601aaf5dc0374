// At the camp fire the child carries the fireflies that were earned so far into the level's picture. Any of them fits any slot.
#pragma once
#include "games/math/level/Stage.h"
#include "games/shared/fireflies/FireflyBoard.h"

namespace common {
class IdleTimer;
class Iris;
}
namespace engine {
class Figure;
class ParticleSystem;
}

namespace shared {
class Hand;
}

namespace math {

class ConstructorStage : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void LoadConfig();
    const std::vector<std::string>& GetFirefliesColors() const { return picture.FirefliesColors; }
    bool IsComplete() const { return board->LitParts() > 0 && board->UnlitParts() == 0; }

    bool HasWork() const override { return !picture.Slots.empty() && FliesDue() > int(board->Flies().size()); }
    engine::Task<> Play() override;
    engine::Task<> Show() override { return IsComplete() ? Celebrate() : GoBack(); }
    void Stop() override;

private:
    int FliesDue() const { return std::min(context->FliesCount, int(picture.FirefliesColors.size())); }
    engine::Task<> SetShown(bool shown);
    void Greet();
    void OnDrop(shared::Firefly& fly);
    void ShowHint();
    engine::Task<> GoBack();
    engine::Task<> Celebrate();
    void TapOnGravik();
    void TapOnGuy();

    engine::Ref<engine::Object> constructorObject, minigameObject; // one of them shows
    engine::Ref<common::Iris> iris;
    engine::Ref<shared::FireflyBoard> board;
    engine::Ref<engine::Figure> gravik, back; // the second is the boy and his fire
    engine::Ref<engine::ParticleSystem> stars;
    engine::Ref<common::IdleTimer> idle;
    engine::Ref<shared::Hand> hand;

    shared::ConstuctorConfig picture;
    engine::Completion<> allPlaced;
};

}
