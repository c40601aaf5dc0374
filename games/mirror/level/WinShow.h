// The picture behind the dust, and what happens when it is clean: the mascot jumps in, and turns up there in a fitting hat.
// Who lives in the picture peeks through the dust, and hops for joy when the mascot comes.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/mirror/ContentManager.h"

namespace engine {
class Figure;
}

namespace mirror {

class WinShow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void SetContent(LocationContent given);
    engine::Task<> Play();

private:
    float ZoomOnPhoto() const;
    engine::Task<> KeepPhotoInView();
    void ContinuePhoto();
    engine::Task<> JumpIntoMirror();
    engine::Task<> AppearInPicture();
    engine::Task<> PlayWinGameSounds();

    engine::Ref<engine::SpriteRenderer> photo, blurryPhoto, frame, hat;
    std::vector<engine::Ref<engine::SpriteRenderer>> beyondPhoto; // to its left, right, bottom and top
    engine::Ref<engine::Figure> mascot, guests, peeking;          // the same guests, and only their eyes
    engine::Template<> portal, confetti;
    engine::Vector placeInPicture;
    float scaleInPicture = 1;
    LocationContent content;
};

}
