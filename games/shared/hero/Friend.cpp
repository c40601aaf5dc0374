/*
 * Dresses a waiting figure in a skin that its neighbours do not wear, and lets it wave at random
 * intervals until it is thanked.
 */
#include "games/shared/hero/Friend.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void Friend::Settings(SettingList& list) {
    list("figure", figure)("kinds", kinds)("hearts", hearts);
}

// No kind is there twice.
void Friend::Created() {
    // Looks through everything below the parent, so friends that have dressed already strike their
    // skins from this one's choice.
    for (const Ref<Friend>& other : object->Parent()->FindAllBelow<Friend>())
        for (const std::string& taken : other->figure->Skins()) std::erase(kinds, taken);
    if (!kinds.empty()) figure->SetSkins({Random(kinds)});
    Wait();
}

Task<> Friend::Wait() {
    while (true) {
        co_await Seconds(Random(1.5f, 4.f));
        co_await figure->PlayThenLoop("wave", "idle");
    }
}

bool Friend::Pressed(Touch&) {
    // A touch is taken in any case, but does not cut the joy short.
    if (figure->Playing() != "joy") figure->PlayThenLoop("wave", "idle");
    return true;
}

void Friend::Thank() {
    // Ends the endless loop of Wait, or its next wave would break into the joy.
    EndWaitingTasks();
    figure->PlayThenLoop("joy", "idle");
    object->Add(hearts, Vector{0, 3});
}

}
