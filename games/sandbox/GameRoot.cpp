#include "games/sandbox/GameRoot.h"
#include "common/scene/TouchLock.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace sandbox {

void SandboxAnalyticProperties::Describe(JsonMembers& members) {
    members("GameName", GameName);
    members("Interactions", Interactions);
    members("TimeToFirstInteraction", TimeToFirstInteraction);
}

std::string SandboxTypeOf(const kit::InitializeDto& record) {
    // The record itself holds the child's name and tokens, and stays out of the log.
    const auto unreadable = [](const std::string& reason) {
        LogError("Failed to get SandboxType from DTO: " + reason);
        return "park";
    };
    if (!record.webgame || !record.webgame->gameParams["params"].IsList()) return unreadable("no params");
    std::string type;
    for (const Json& entry : record.webgame->gameParams["params"].Items()) {
        if (entry["name"].AsText() != "type") continue;
        if (!entry["value"]["text"].IsText()) return unreadable("the type has no text");
        type = entry["value"]["text"].AsText();
    }
    return ToLower(type);
}

void GameRoot::Variant::Settings(SettingList& list) {
    list("scene", scene)("ambient", ambient)("music", music);
}

void GameRoot::Settings(SettingList& list) {
    list("variants", variants);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    analytics = &visit.Link<kit::Analytics<SandboxAnalyticProperties>>();
    progress = &visit.Link<kit::GameProgress<SandboxProgressData>>();
    const Pausing backgroundOnly{.channels = {Channel::Music, Channel::Ambient}};
    co_await visit.Begin(backgroundOnly);
    if (const auto& levels = visit.Record().soundSettings) Sounds::Of(*this).SetLevel(Channel::Ambient, levels->FXLevel);
    GetScope().multiTouch = false;
    visit.TakeBackButton();

    const auto variant = variants.find(SandboxTypeOf(visit.Record()));
    if (variant == variants.end()) {
        LogError("Failed to resolve game scene name");
        co_return visit.Leave();
    }
    analytics->Properties.GameName = variant->first;
    while (true) {
        Begin(variant->second);
        co_await visit.BackPressed();
        analytics->GameFinished("Finished");
        visit.Leave();
        co_await visit.Continued();
    }
}

void GameRoot::Begin(const Variant& variant) {
    SceneSwap& scenes = object->Get<SceneSwap>();
    const Ref<GameLoop> loop = scenes.Load<GameLoop>(variant.scene);
    common::TouchLock::Of(*this).AnswerAtOnce(*loop->object);
    loop->interacted.Subscribe(*this, &GameRoot::OnInteraction);
    scenes.Uncover();
    analytics->GameStart(true);
    Sounds::Of(*this).Play(variant.ambient);
    Sounds::Of(*this).Play(variant.music);
    Voice::Of(*this).Say(progress->Data.launches++ == 0 ? "welcome" : "return");
    progress->Save();
    Visit::Of(*this).ReportStarted();
}

void GameRoot::OnInteraction() {
    SandboxAnalyticProperties& properties = analytics->Properties;
    if (properties.Interactions++ == 0) properties.TimeToFirstInteraction = int(std::nearbyint(GetClock().time));
    analytics->Achieved(200, true);
}

}
