// The ride between two stages: the cart rolls by itself, and a tap anywhere makes it jump.
#pragma once
#include "games/alphabet/minecart/Ride.h"
#include "games/alphabet/minecart/RidePhrases.h"
#include "games/alphabet/minecart/Rollercoaster.h"
#include "games/alphabet/minecart/TrackView.h"
#include "games/alphabet/minecart/Wayside.h"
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
    void Furnish(const Track& track);
    void AddWayside(const PathSegment& segment);
    // Every other crystal is the letter itself.
    static bool IsLetter(int number) { return number % 2 == 0; }
    engine::SpriteRenderer& Hang(engine::Object& parent, engine::Vector at, int number);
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
    engine::Ref<engine::Object> world, things;
    engine::Ref<engine::SpriteRenderer> background, fade, darkness;
    std::vector<engine::Ref<engine::Drawable>> rockLayers;
    engine::Template<engine::SpriteRenderer> crystalTemplate, letterTemplate;
    std::map<std::string, engine::Template<>> obstacleTemplates;
    std::map<std::string, engine::Template<Wayside>> waysideTemplates; // by type, those of launchers too
    engine::Template<Wayside> stationTemplate;
    engine::Template<> lampTemplate, waterTemplate, shoreTemplate;
    engine::Template<Rollercoaster> rollercoasterTemplate;

    std::vector<WrittenTrack> tracks;
    const LevelConfig* level = nullptr; // whose letter and words are met on the way
    std::optional<Ride> ride;
    std::optional<RidePhrases> phrases;
    engine::Sprite crystalSkin;
    std::map<int, engine::Ref<engine::SpriteRenderer>> crystals; // by segment
    std::map<int, bool> letters;                                 // which of them are letters
    std::map<int, engine::Ref<engine::Object>> obstacles;
    std::vector<engine::Ref<Wayside>> waysides; // those not passed yet
    std::map<std::string, int> waysideCounts;   // by type
    engine::Ref<engine::Object> weather;
    float lookAhead = 0.3f, shareOfJump = 0.3f, shakeLeft = 0;
    bool riding = false;
};

}
