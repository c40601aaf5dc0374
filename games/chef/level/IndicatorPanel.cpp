#include "games/chef/level/IndicatorPanel.h"
#include "engine/scene/Settings.h"
#include "games/chef/level/BurgerHero.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace chef {

void IndicatorPanel::Settings(SettingList& list) {
    list("mark", mark);
}

static constexpr Vector aboveMark{0, 0.35f};

void IndicatorPanel::LayOut(int places, const Box& view) {
    while (std::ssize(marks) < places) marks.push_back(object->Add(mark));
    for (int i = 0; i < places; ++i) {
        marks[i]->position = view.min + Vector{view.Size().x / float(places + 1) * float(places - i), 0.48f};
        if (i < std::ssize(burgers)) burgers[i]->object->position = marks[i]->position + aboveMark;
    }
}

// Small and whole, at the front of the table.
void IndicatorPanel::AddOne(BurgerHero& burger) {
    Object& place = *marks.at(burgers.size());
    burgers.push_back(burger);
    burger.LeaveFor(place.position + aboveMark, 0.5f);
    place.ScaleTo({}, 0.5f, Ease::InBack);
}

Task<> IndicatorPanel::FinalDance(float y) {
    CallAfter(*this, 0.2f, [this] { shared::Sounds::Of(*this).Play("burgerDance"); });
    for (std::size_t i = 0; i < burgers.size(); ++i) {
        burgers[i]->JumpOutAndDance(y, i % 2 ? "dance1" : "dance2");
        co_await Seconds(0.2);
    }
}

}
