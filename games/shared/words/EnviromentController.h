// Dresses the river anew for each visit: one sky, one far shore and one layer of clouds, each drawn from its list of pictures.
#pragma once
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

namespace shared {

class EnviromentController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("sky", sky)("shore", shore)("clouds", clouds);
        list("skies", skies)("shores", shores)("cloudLayers", cloudLayers);
    }

    void Created() override {
        Dress(*sky, skies);
        Dress(*shore, shores);
        Dress(*clouds, cloudLayers);
    }

private:
    static void Dress(engine::SpriteRenderer& layer, const std::vector<engine::Sprite>& choice) {
        if (!choice.empty()) layer.sprite = engine::Random(choice);
    }

    engine::Ref<engine::SpriteRenderer> sky, shore, clouds;
    std::vector<engine::Sprite> skies, shores, cloudLayers;
};

}
