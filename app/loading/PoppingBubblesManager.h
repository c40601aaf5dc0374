// The loading scene's game: bubbles rise, a tap pops one, and each that is popped or has left the view is replaced.
// The camera's middle is the origin of the world, and of this object.
#pragma once
#include "app/loading/LoadingSceneController.h"
#include "app/sound/views/ClipIdString.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/touch/Touch.h"

namespace app {

class Bubble : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;

    // Its whole life: over when it has passed that height, or a second after it was popped.
    engine::Task<> Rise(float screenTopY, float speed, bool withSound);
    void Fade(float seconds);
    engine::Box GetRect() const { return _spriteRenderer->WorldBounds(); }

private:
    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
    engine::Ref<engine::ParticleSystem> _poppingParticles;
    ClipIdString _bubbleAppearAudioClip, _bubbleBurstAudioClip;
    engine::Tween rising;
};

// The middle of a cell of the grid that overlaps none of the boxes; the origin if there is no such cell.
engine::Vector RandomFreePosition(const engine::Box& area, engine::Vector cellSize, const std::vector<engine::Box>& occupied);

class PoppingBubblesManager : public engine::Component, public ILoadingMiniGame {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> StartMiniGame() override;
    engine::Task<> Terminate() override;

private:
    engine::Task<> KeepOneInPlay(bool withSound);
    engine::Vector FreePosition() const;

    engine::Ref<engine::Camera> _camera;
    engine::Template<Bubble> _bubble;
    float _gridTopPadding = 0, _gridBottomPadding = 0, _gridLeftPadding = 0, _gridRightPadding = 0;
    engine::Vector _gridCellSize{1, 1};
    int _maxBubbles = 5;
    engine::Range _bubbleScale{1, 1}, _bubbleSpeed{1, 1};
    float _fadeTime = 0.4f;
    bool terminated = false;
};

}
