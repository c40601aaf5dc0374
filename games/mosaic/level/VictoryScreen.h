// Three photos, of which the child picks the one that the figure shows.
#pragma once
#include "games/mosaic/Database.h"
#include "games/mosaic/level/VictoryCard.h"

namespace mosaic {

class VictoryScreen : public engine::Component {
public:
    engine::Event<> photoIsShining;

    void Settings(engine::SettingList& list) override;

    // Gives the stars: three, less one for each mistake.
    engine::Task<int> ShowPhotos(Names photos, std::string correct);
    engine::Task<> Celebrate();

private:
    engine::Task<> Deal(Names photos);

    std::vector<engine::Ref<VictoryCard>> cards;
    engine::Ref<engine::Object> correctCardPos;
    engine::Ref<engine::Drawable> fader;
    std::vector<engine::Ref<engine::Object>> confettiPlaces;
    engine::Template<> confetti;
    float cardPutDelay = 1, delayBeforeFinish = 1, fadeDuration = 0.2f;

    engine::Ref<VictoryCard> chosen;
};

}
