// The ride between two stages: the cart rolls by itself, and a tap anywhere makes it jump.
#pragma once
#include "games/alphabet/minecart/Ride.h"
#include "games/alphabet/minecart/RidePhrases.h"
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
        engine::Color rocks;
        std::vector<engine::Sprite> crystals; // a ride has one of them
    };

    engine::Task<> Play() override;
    void Hint() override;
    int& TrackIdx() const;
    void LoadLevel();
    void Furnish(const Track& track);
    void OnTap();
    void OnEnterSegment(int index);
    void OnCrystal(int index);
    void OnCrash(int index);
    void RideOn();
    void AdjustCamera();
    engine::Task<> Interlude();
    engine::Task<> FadeTo(float alpha);

    std::vector<Cave> caves;
    engine::Ref<Cart> cart;
    engine::Ref<TrackView> trackView;
    engine::Ref<engine::Object> world, things;
    engine::Ref<engine::SpriteRenderer> background, fade;
    std::vector<engine::Ref<engine::Drawable>> rockLayers;
    engine::Template<engine::SpriteRenderer> crystalTemplate;
    std::map<std::string, engine::Template<>> obstacleTemplates;
    engine::Template<> stationTemplate, lampTemplate;
    engine::Template<Rollercoaster> rollercoasterTemplate;

    std::vector<std::vector<std::string>> tracks;
    std::optional<Ride> ride;
    std::optional<RidePhrases> phrases;
    engine::Sprite crystalSkin;
    std::map<int, engine::Ref<engine::SpriteRenderer>> crystals; // by segment
    std::map<int, engine::Ref<engine::Object>> obstacles;
    std::vector<engine::Ref<engine::Object>> stations; // those not passed yet
    float lookAhead = 0.3f, shakeLeft = 0;
    bool riding = false;
};

}
