// The mascot with his camera. After each gesture he stands idle again.
#pragma once
#include "engine/figures/Figure.h"

namespace mosaic {

class GravikPhoto : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void PlayStart();
    void PlayYes();
    void PlayNo() { Play("refuse"); }
    // The flash goes off meanwhile. The task ends half a second before the gesture does.
    engine::Task<> TakePhoto();
    engine::Tween MoveDown();

private:
    void Play(const std::string& gesture);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Drawable> flash;
    std::vector<std::string> yesAnims;
    float hiddenY = -13, hideTime = 0.2f;
};

}
