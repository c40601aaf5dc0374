/*
 * Registers named operations by which an animator's states and clips reach sounds, the voice,
 * figures and the object itself. The simple ones act at once; RandomizeParameter and PlayFigure
 * read a Json table of options, in which a missing number falls back to a default.
 */
#include "games/shared/scenery/AnimatorCalls.h"
#include "engine/animator/Animator.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;

namespace shared {

static float Number(const Json& json, float otherwise = 0) {
    return json.IsNull() ? otherwise : float(json.AsNumber());
}

void AnimatorCalls::Settings(SettingList& list) {
    list.Operation("PlaySfx", [this](const Json& id) { Sounds::Of(*this).Play(id.AsText()); });
    list.Operation("StopSfx", [this](const Json& id) { Sounds::Of(*this).Stop(id.AsText()); });
    list.Operation("PlayClip", [this](const Json& id) { Voice::Of(*this).Say(id.AsText(), Busy::Queue); });
    list.Operation("DestroyObject", [this] { object->Destroy(); });
    list.Operation("RandomizeParameter", [this](const Json& how) { RandomizeParameter(how); });
    list.Operation("PlayFigure", [this](const Json& how) { PlayFigure(how); });
}

void AnimatorCalls::RandomizeParameter(const Json& how) {
    // With "whole" the draw is rounded, so 0.4 gives 0 and 1.3 gives 1; the parameter is a float
    // all the same.
    const float value = Random(Number(how["min"]), Number(how["max"], 1));
    object->Get<Animator>().SetFloat(how["name"].AsText(), how["whole"] == Json(true) ? std::nearbyint(value) : value);
}

// The options are taken by value, since the coroutine still reads them after its wait, when the
// caller's Json may be gone.
Task<> AnimatorCalls::PlayFigure(Json how) {
    const Ref<Object> holder = object->At(how.Find("path") ? how["path"].AsText() : ".");
    const Ref<Figure> figure = holder ? holder->Find<Figure>() : Ref<Figure>();
    const std::string name = how.Find("animation") ? how["animation"].AsText() : object->Get<Animator>().ClipName();
    if (!figure || name.empty()) co_return;
    holder->SetActive(true);
    if (how.Find("skin")) figure->SetSkins({how["skin"].AsText()});

    // [0, 2] draws a delay between the two; in [1] front and back are the same, which gives just
    // 1.
    const Json::List& delay = how["delay"].Items();
    const FigurePlay play{.loop = how["loop"] == Json(true),
                          .speed = Number(how["speed"], 1),
                          .delay = delay.empty() ? 0 : Random(Number(delay.front()), Number(delay.back()))};
    const bool finished = co_await figure->Play(name, play);
    // The holder may have been destroyed during the wait, so it is tested again. The object of
    // this component is not switched off here, even when asked.
    if (finished && how["disableWhenFinished"] == Json(true) && holder && holder.Get() != object) holder->SetActive(false);
}

}
