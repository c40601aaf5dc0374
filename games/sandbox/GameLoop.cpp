#include "games/sandbox/GameLoop.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/Attachable.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/touch/CameraPan.h"

using namespace engine;
using shared::Sounds;

namespace sandbox {

void GameLoop::ContainerSlot::Settings(SettingList& list) {
    list("back", back)("attachment", attachment)("front", front);
}

void GameLoop::Settings(SettingList& list) {
    list("camera", camera)("area", area)("sea", sea)("bands", bands)("containerSlots", containerSlots);
    list("puff", puff)("splash", splash)("sandForms", sandForms);
}

void GameLoop::Update() {
    std::vector<Ref<Container>>& ranked = containers.All();
    std::ranges::stable_sort(ranked, {}, [](const Ref<Container>& one) { return RankByHeight(*one->object); });
    for (std::size_t i = 0; i < ranked.size(); ++i) {
        const ContainerSlot& slot = containerSlots.at(std::min(i, containerSlots.size() - 1));
        ranked[i]->Sort(slot.back, slot.attachment, slot.front);
    }
}

bool GameLoop::IsOnScreen(const Object& thing) const {
    return camera->WorldBounds().Contains(thing.WorldPosition());
}

void GameLoop::Play(const std::string& id) const {
    if (!id.empty()) Sounds::Of(*this).Play(id);
}

void GameLoop::PlayIfSeen(const Object& thing, const std::string& id) const {
    if (IsOnScreen(thing)) Play(id);
}

void GameLoop::PlayMeow(const std::string& id) {
    Sounds& sounds = Sounds::Of(*this);
    const std::string next = "meow-" + id;
    if (sounds.IsPlaying(next)) return;
    if (!meow.empty()) sounds.Stop(meow);
    sounds.Play(meow = next);
}

void MapDrag::Settings(SettingList& list) {
    list("pan", pan)("pinnedToTop", pinnedToTop)("sparkles", sparkles);
}

void MapDrag::Created() {
    pan->tapped.Subscribe(*this, [this](Vector at) {
        GameLoop::Of(*this).Play("tapObject");
        object->Add(sparkles, at);
    });
    FitLimits();
}

void MapDrag::FitLimits() {
    pan->limits.max.y = 2 * GameLoop::Of(*this).camera->size;
    pinnedToTop->position.y = pan->limits.max.y;
}

void MapDrag::Update() {
    FitLimits();
    const GameLoop& loop = GameLoop::Of(*this);
    if (!loop.dragged) return;
    const Vector centre = loop.camera->object->WorldPosition();
    const float aside = loop.dragged->Finger().x - centre.x;
    const auto [deadZone, factor] = loop.dragged->Scrolling();
    const float beyond = aside - std::clamp(aside, -deadZone, deadZone);
    pan->JumpTo(centre + Vector{beyond * factor * FrameTime(), 0});
}

}
