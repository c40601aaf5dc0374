// The gift box that comes before an island grows: it waits for a tap, opens, and shows what will be built.
#pragma once
#include "app/catalog/CatalogSession.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/figures/Figure.h"

namespace app::catalog {

class GiftBoxPromoPopupManager : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    // Ends when the popup has closed.
    engine::Task<> ShowGiftPopup(int islandIndex, int nextLevel, std::string islandTechName);
    bool IsOpen() const { return object->ActiveSelf(); }

private:
    engine::Task<> HintLoop();
    engine::Task<> Tapped();
    engine::Task<> Open(engine::Sprite award);
    engine::Task<> Leave();

    engine::Ref<engine::Figure> _skeleton;
    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Image> _imagePrize;
    engine::Ref<engine::Drawable> _shade;
    engine::Ref<engine::Object> _confetti;

    engine::Completion<> tap;
};

}
