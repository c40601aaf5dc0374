#include "games/chef/level/BurgerHero.h"
#include "engine/base/Approach.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace chef {

void BurgerHero::Settings(SettingList& list) {
    list("face", face)("stack", stack)("sparkEffect", sparkEffect);
}

void BurgerHero::LateUpdate() {
    laggingX = SmoothDamp(laggingX, object->position.x, laggingSpeed, 0.12f, FrameTime());
    const float lean = std::clamp(laggingX - object->position.x, -3.f, 3.f);
    for (int i = 0; i < Stacked(); ++i) {
        ingredients[i]->object->position = {lean * 0.03f * float(i + 1), layerHeight * float(i)};
        ingredients[i]->object->rotation = -lean * 0.5f * float(i + 1);
    }
}

Task<> BurgerHero::JumpIn(const std::string& skin, Vector place) {
    face->SetSkins({skin});
    laggingX = goalX = place.x;
    PlayOnce("jump");
    co_await object->MoveTo(place, 1, Ease::OutCubic);
    obeys = true;
}

void BurgerHero::MoveToX(float x) {
    if (!obeys || (moving.Running() && x == goalX)) return;
    Sounds& sounds = Sounds::Of(*this);
    const bool isThere = std::abs(x - object->position.x) < 0.1f;
    if (!isThere) sounds.Stop("ketchup");
    sounds.Play(isThere ? "burgerTap" : "burgerMove");

    goalX = x;
    face->Loop("step");
    moving.Stop();
    moving = Animate(*this, object->position.x, x, 0.5f, Ease::InOutExpo).OnComplete([this] {
        if (face->Playing() == "step") face->Loop("idle");
    });
}

Vector BurgerHero::DropPoint() const {
    const float top = ingredients.empty() ? 0 : layerHeight * float(Stacked() - 1) + 0.35f;
    return object->position + Vector{0, top - 0.5f};
}

Task<> BurgerHero::Catch(Ref<Ingredient> piece) {
    piece->resolved = true;
    piece->object->SetParent(*stack, Object::Keep::Local);
    ingredients.push_back(piece);

    Sounds::Of(*this).Play("ingridientCatch");
    Sounds::Of(*this).Play("ketchup");
    PlayOnce("lick", 1.5f);
    object->Parent()->Add(sparkEffect, DropPoint());
    if (!piece->isTopBun) DropCrumbs(piece->Picture().sprite);

    piece->object->PunchScale({-0.2f, 0.4f}, 0.7f);
    co_await Seconds(0.7);
}

void BurgerHero::DropCrumbs(const Sprite& of) {
    for (int i = 0; i < 5; ++i) {
        Object& crumb = object->Parent()->Add("Crumb", object->position);
        crumb.scale = Vector::Both(Random(0.05f, 0.2f));
        SpriteRenderer& picture = crumb.Add<SpriteRenderer>();
        picture.sprite = of;
        picture.order = 6;
        const float seconds = Random(0.4f, 0.7f);
        crumb.MoveTo({goalX + Random(-1.3f, 1.3f), crumb.position.y + Random(-1.6f, -1.4f)}, seconds, Ease::OutBounce);
        CallAfter(crumb, seconds + 0.3f, [&crumb] { crumb.Destroy(); });
    }
}

Ref<Ingredient> BurgerHero::Rob() {
    if (ingredients.empty()) return nullptr;
    PlayOnce("robbed");
    const Ref<Ingredient> top = ingredients.back();
    ingredients.pop_back();
    return top;
}

void BurgerHero::LeaveFor(Vector place, float size) {
    Sounds::Of(*this).Stop("ketchup");
    Sounds::Of(*this).Play("burgerJumpDown");
    PlayOnce("finished");
    moving.Stop();
    moving = object->MoveTo(place, 1, Ease::OutCubic);
    object->ScaleTo(Vector::Both(size), 1, Ease::OutCubic);
    object->Get<Group>().order += 2; // in front of the next one
}

void BurgerHero::JumpOutAndDance(float y, const std::string& dance) {
    face->PlayThenLoop("jump", dance);
    moving.Complete();
    Animate(*this, object->position.y, y, 1, Ease::OutCubic);
    object->ScaleTo({1, 1}, 1, Ease::OutCubic);
}

void BurgerHero::PlayOnce(std::string_view animation, float speed) {
    face->Play(animation, {.speed = speed});
    face->Queue("idle", {.loop = true});
}

}
