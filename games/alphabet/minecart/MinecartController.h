// The ride between two stages: the cart rolls by itself, and a tap anywhere makes it jump.
#pragma once
#include "games/alphabet/minecart/Ride.h"
#include "games/alphabet/minecart/RidePhrases.h"
#include "games/alphabet/minecart/Roadside.h"
#include "games/alphabet/minecart/Rollercoaster.h"
#include "games/alphabet/minecart/TrackView.h"
#include "games/alphabet/parts/Stage.h"

namespace alphabet {

class MinecartController : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Celebrate() override;

    const Ride& GetRide() const { return *ride; }

private:
    struct Cave {
        void Settings(engine::SettingList& list);

        engine::Sprite background;
        engine::Color rocks;                          // above and below; invisible under the open sky
        std::vector<engine::Sprite> crystals;         // a ride has one of them
        std::vector<engine::Sprite> pillars, friends; // below the rails, and beside them
        engine::Color beams;
        engine::Template<> weather;
        bool dark = false; // but for the cart's lamp
    };

    engine::Task<> Play() override;
    void Hint() override;
    int& TrackIdx() const;
    void LoadLevel();
    void OnTap();
    void OnEnterSegment(int index);
    void OnCrystal(int index);
    void OnCrash(int index);
    void RideOn();
    void AdjustCamera();
    engine::Task<> Interlude();
    engine::Task<> FadeTo(float alpha);

    std::map<std::string, Cave> caves;
    engine::Ref<Cart> cart;
    engine::Ref<TrackView> trackView;
    engine::Ref<Roadside> roadside;
    engine::Ref<engine::Object> world;
    engine::Ref<engine::SpriteRenderer> background, fade, darkness;
    std::vector<engine::Ref<engine::Drawable>> rockLayers;
    engine::Template<Rollercoaster> rollercoasterTemplate;

    std::vector<WrittenTrack> tracks;
    const LevelConfig* level = nullptr; // whose letter and words are met on the way
    std::optional<Ride> ride;
    std::optional<RidePhrases> phrases;
    engine::Ref<engine::Object> weather;
    float lookAhead = 0.3f, shareOfJump = 0.3f, shakeLeft = 0;
    bool riding = false;
};

}
