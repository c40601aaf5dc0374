#include "games/animalpuzzle/PortraitRow.h"
#include "engine/scene/Settings.h"
#include "games/animalpuzzle/AnimalPortrait.h"

using namespace engine;

namespace animalpuzzle {

void PortraitRow::Settings(SettingList& list) {
    list("PORTRAITS_AMOUNT", PORTRAITS_AMOUNT)("portraitTemplate", portraitTemplate);
    list("portraitFirstAnchor", portraitFirstAnchor)("portraitLastAnchor", portraitLastAnchor);
}

void PortraitRow::reconfigurePortraits() {
    object->DestroyChildren();
    portraits.clear();
    const int count = PORTRAITS_AMOUNT;
    for (int i = 0; i < count; ++i) {
        const float along = float(i) / float(std::max(count - 1, 1));
        portraits.push_back(object->Add(portraitTemplate, Between(portraitFirstAnchor, portraitLastAnchor, along)));
        portraits.back()->object->scale = Vector::Both(count < 6 ? 1 : 5.f / float(count + 2));
    }
}

int PortraitRow::lockedPortraitsAmount() const {
    return int(std::ranges::count_if(portraits, &AnimalPortrait::Locked));
}

Ref<AnimalPortrait> PortraitRow::Next() const {
    const auto at = std::ranges::find_if(portraits, &AnimalPortrait::Locked);
    return at == portraits.end() ? nullptr : *at;
}

}
