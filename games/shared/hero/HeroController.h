// The mascot as the in-app games and the bridges game show him: `{ "template": "hero/Hero" }`. He is two units tall, stands
// on his object's place, looks right, and giggles when he is tapped. A PsControllerBase walks him.
#pragma once
#include "engine/touch/Touch.h"
#include "games/shared/hero/HeroShadow.h"
#include "games/shared/hero/HeroSounds.h"

namespace engine {
class Figure;
class ParticleSystem;
}

namespace shared {

NAMED_ENUM(TurnAroundType, Left, Right);
NAMED_ENUM(HeroActionType, NodeAction, TransitionAction, TapAction);

class HeroController : public engine::Component, public engine::Touchable {
public:
    // From the Idle that ends a walk.
    engine::Event<> OnStopedWalking;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    bool Pressed(engine::Touch&) override;

    // He is one Group. An empty name leaves it in its sorting layer.
    void Init(engine::Ref<engine::Object> light, HeroShadowType shadowType, const std::string& sortingLayerName = "",
              TurnAroundType facing = TurnAroundType::Right);
    void SetPosition(engine::Object& node, bool stickToParent);

    void SetTint(bool isDay) { SetColor(isDay ? dayTint : nightTint); }
    void SetColor(engine::Color tint);
    // From night to day.
    engine::Tween Highlight();

    void Idle();
    // His steps are paced to so many units a second.
    void Walk(float speed = 1.5f);
    // With both he stays in the air until Idle. A jump begins with a crouch, and co_await goes on when he pushes off.
    engine::Task<> Jump();
    void Fall();
    void Sleep();
    // These go back to standing. While he walks or flies, only his head and arms take part.
    void Gesture(const std::string& animation);
    void Sniff() { Gesture("sniff"); }
    void Agree() { Gesture("agree"); }
    void Disagree() { Gesture("disagree"); }
    void Tap() { Gesture("tap"); }
    void Rejoice() { Gesture("joy"); }
    void Wave() { Gesture("wave"); }
    // He is mirrored in the middle of a hop, if he does not look that way already.
    void TurnAround(TurnAroundType type);
    void Face(TurnAroundType type);
    TurnAroundType Facing() const { return facing; }

    // Only while he rests on a node, and once in `tapDelay`.
    void OnHeroTap();
    // The seconds until he has got over a tap.
    float TapDelay() const { return ActionType == HeroActionType::TapAction ? std::max(tapTimeLeft, 0.f) : 0; }
    // Where sparks fly to.
    engine::Object& GetBulletTarget() const { return *bulletTarget; }
    engine::Figure& GetFigure() const;

    HeroActionType ActionType = HeroActionType::NodeAction;
    HeroAudioController audio;
    engine::Ref<HeroShadow> shadow;

private:
    enum class Gait { Standing, Walking, Flying };

    void SetGait(Gait next);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> bulletTarget;
    engine::Ref<engine::ParticleSystem> sleepFx;
    engine::Color dayTint, nightTint = engine::Color::Hex(0x8F96D6);
    float highlightTime = 1, turnAroundScaleDelay = 0.5f, tapDelay = 2;

    TurnAroundType facing = TurnAroundType::Right;
    Gait gait = Gait::Standing;
    float tapTimeLeft = 0;
    engine::Tween turning, tinting;
};

}
