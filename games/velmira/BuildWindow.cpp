/*
 * Runs one choice of a building, from fading the window in to answering with a name. Choose fills
 * the options through Open, then waits for the first tap on an option or on the close button. Just
 * the latter leads to Close; after a choice the window stays up for the caller to leave behind.
 */
#include "games/velmira/BuildWindow.h"
#include "common/scene/TouchLock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/flow/FirstRaised.h"
#include "engine/scene/Settings.h"
#include "games/shared/maps/Velmira.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TapHandler.h"
#include "games/velmira/Speaker.h"

using namespace engine;
using namespace shared;

namespace velmira {

static constexpr float fadeTime = 0.45f;

void BuildWindow::Settings(SettingList& list) {
    list("options", options)("closeButton", closeButton)("speaker", speaker)("notFound", notFound)("speeches", speeches);
}

Task<std::string> BuildWindow::Choose(std::vector<std::string> offers, std::string zone) {
    Open(offers, zone);
    FadeTo(1);
    std::vector<Event<>*> taps;
    // The order of the taps carries the meaning: options come first, at the same indices as their
    // offers, and the close button last. With two offers, 0 and 1 choose and 2 closes.
    for (std::size_t index = 0; index < offers.size(); ++index) taps.push_back(&options[index]->Get<TapHandler>().OnTap);
    taps.push_back(&closeButton->Get<Button>().clicked);

    const std::size_t chosen = co_await FirstRaised(*this, taps);
    if (chosen == offers.size()) {
        Close();
        co_return "";
    }
    options[chosen]->PunchScale({0.2f, 0.2f}, 0.5f, 0.5f);
    co_return offers[chosen];
}

Ref<Object> BuildWindow::AnyOption() const {
    const Ref<Object> any = Random(options);
    // With fewer offers than options the draw may hit a hidden one. The first option is shown
    // whenever there is an offer at all, so it stands in.
    return any->ActiveSelf() ? any : options.front();
}

void BuildWindow::Open(const std::vector<std::string>& offers, const std::string& zone) {
    object->SetActive(true);
    for (std::size_t index = 0; index < options.size(); ++index) {
        options[index]->SetActive(index < offers.size());
        if (index >= offers.size()) continue;
        const Sprite picture = LoadBuildingMain(GetScope().resources, offers[index], zone);
        options[index]->At("Building")->Get<SpriteRenderer>().sprite = picture ? picture : notFound;
    }
    speaker->BeHeroOf(zone);
    speaker->ComeAndSay(zone + "/speech_" + std::to_string(RandomInteger(0, speeches) + 1));
}

void BuildWindow::Close() {
    speaker->Leave();
    Voice::Of(*this).Stop();
    // The object stays active until the fade ends, or the window would vanish at once.
    FadeTo(0).OnComplete([this] { object->SetActive(false); });
}

Tween BuildWindow::FadeTo(float alpha) {
    StopTweens();
    common::TouchLock::Of(*this).Settle(fadeTime); // further taps must neither choose nor open the place that lies below
    return Animate(*this, object->Get<Opacity>().alpha, alpha, fadeTime).Unscaled();
}

}
