// The honeycomb, with a cell for every firefly that there is. A tap chooses the room's firefly, and a second one shows its card.
#pragma once
#include "games/giftroom/Collection.h"

namespace shared {
class LevelStrip;
}

namespace giftroom {

class HiveCell;
class HiveDetailsView;

class HiveController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Until back closes it.
    engine::Task<> Open(bool onlyTheRoomFlysCard);

    Flies newFlies; // shadows until the honeycomb has revealed them

private:
    void SayHello();
    engine::Task<> ShowHoneycomb();
    engine::Task<> ChooseCard();
    void UpdateView();
    engine::Task<> RevealNewCells();

    engine::Ref<shared::LevelStrip> strip;
    engine::Ref<HiveDetailsView> details;
    engine::Template<HiveCell> cellTemplate;

    std::vector<engine::Ref<HiveCell>> cells; // as the collection's fireflies
};

}
