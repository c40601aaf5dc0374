#include "games/diner/restaurant/Gravik.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace diner {

void Gravik::Settings(SettingList& list) {
    list("area", area)("pathEat1", pathEat1)("pathEat2", pathEat2);
}

void Gravik::Launch() {
    object->Get<Figure>().PlayThenLoop("wave", "idle");
}

Task<> Gravik::Eat(Ref<Object> dish) {
    co_await dish->MoveInWorldTo(object->ToWorld(pathEat1), 0.4f);
    object->Get<Figure>().PlayThenLoop("eat", "idle");
    shared::Sounds::Of(*this).Play("gravikEat");
    DinerRoot& root = DinerRoot::Of(*this);
    root.Analytics.Properties.GravikFed = ++root.Progress.Data.GravikFed;
    root.Progress.Save();

    dish->ScaleTo({}, 0.6f, Ease::InQuad);
    co_await dish->MoveInWorldTo(object->ToWorld(pathEat2), 0.4f, Ease::InOutQuad).After(0.2f);
    dish->Destroy();
}

}
