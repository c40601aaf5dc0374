// The builder beside the house: he cheers, shakes his head, fetches wrong shapes with a magnet, and moves in at the end.
#pragma once
#include "engine/figures/Figure.h"

namespace shapes {

class GravikAnimation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void PlayYes();
    void PlayNo() { PlayOnce("refuse"); }
    // The thing is gone afterwards.
    engine::Task<> Attract(engine::Ref<engine::Object> thing);
    engine::Task<> GoHome(engine::Vector door);

private:
    void PlayOnce(std::string_view animation);

    engine::Ref<engine::Figure> gravik;
    engine::Ref<engine::Object> magnet;
    int attracted = 0; // things on their way
    bool goingHome = false;
};

}
