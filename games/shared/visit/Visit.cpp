#include "games/shared/visit/Visit.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Camera.h"
#include "engine/touch/TouchRouter.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Lasting.h"
#include "kit/CindralBridge.h"
#include "kit/GameProgress.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;
using common::TouchLock;
namespace GameProtocol = kit::GameProtocol;

namespace shared {

Task<> Visit::Begin(Pausing what) {
    FollowPauses(std::move(what));
    Link<kit::BridgeInitialzier>();
    const Completion<> begun;
    integration.emplace(linker.GetModules());
    integration->Initialize([this, begun] {
        TakeRecord(*integration->GetDto());
        begun.Complete();
    });
    return begun;
}

Task<> Visit::LoadLate(kit::IGameProgress& progress) {
    co_await NextFrame();
    const Completion<> loaded;
    progress.Load([loaded] { loaded.Complete(); });
    co_await loaded;
}

Task<> Visit::BeginWithoutHandshake(Pausing what) {
    FollowPauses(std::move(what));
    co_await Until(GameProtocol::HasHost); // what is said before is lost
    TakeRecord(kit::LocalJsonLoader::LoadFromAsset<kit::InitializeDto>(kit::CindralBridge::PeekStartRecord()));
}

void Visit::BeginInApp(const kit::InitializeDto& given) {
    pausing = {.clock = false, .touches = false};
    TakeRecord(given);
}

void Visit::TakeRecord(const kit::InitializeDto& given) {
    record = given;
    if (!record.soundSettings) return;
    Sounds& sounds = Sounds::Of(*this);
    sounds.SetLevel(Channel::FX, record.soundSettings->FXLevel);
    sounds.SetLevel(Channel::Voice, record.soundSettings->VoiceLevel);
    sounds.SetLevel(Channel::Music, record.soundSettings->MusicLevel);
    sounds.SetLevel(Channel::Ambient, record.soundSettings->AmbientLevel);
}

std::string Visit::Language() const {
    const std::string language = ToLower(record.language);
    return language == "rus" || language == "ru" ? "ru" : "en";
}

std::optional<int> Visit::MapLevel() const {
    if (!kit::LaunchType::FromDto(&record).FromMap()) return std::nullopt;
    return record.webgame->GetGameMapLevel();
}

Task<> Visit::Follow(Task<> root) {
    try {
        co_await root;
    } catch (const std::exception&) {
        LogFailure(std::current_exception(), "the game's root");
        Leave(WayOut::Exit);
    }
}

void Visit::ReportStarted() const {
    if (integration) integration->HideHTMLSplashScreen();
}

void Visit::TakeBackButton() {
    GameProtocol::HideHTMLBackButton();
    if (backButton) return;
    Button& button = *GetScope().Kept().Add(GetScope().LoadTemplate("BackButton")).FindBelow<Button>();
    button.clicked.Subscribe(*this, &Visit::PressBack);
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, [this](const Touch& touch) { tapsOn = touch.tapsOn; });
    backButton = button.object;
    TouchLock::Of(*this).Spare(*backButton);
}

Vector Visit::BackButtonPlace() const {
    return Camera::Main()->ScreenToWorld(backButton->WorldPosition());
}

void Visit::PressBack() {
    if (Left() || PressesOn()) return;
    Sounds::Of(*this).Play("click");
    std::exchange(nextBack, {}).Cancel();
}

// A small child presses twice, and on, and would leave what the first press has only just led to, be it another visit's.
bool Visit::PressesOn() const {
    struct Press {
        double at = -INFINITY;
    };
    constexpr double leastSeconds = 1, mostSeconds = 3;
    const double now = Engine::Current().App().GetClock().unscaledTime;
    double& heard = Lasting<Press>().at;
    if (now - heard < (tapsOn ? mostSeconds : leastSeconds)) return true;
    heard = now;
    return false;
}

void Visit::Leave(WayOut way) {
    switch (way) {
    case WayOut::Recommend: return LeaveBy(GameProtocol::ShowRecommendWithoutCatalogBtn);
    case WayOut::RecommendWithCatalog: return LeaveBy(GameProtocol::ShowRecommendWithCatalogBtn);
    case WayOut::Exit: return LeaveBy(GameProtocol::ExitGame);
    }
}

void Visit::LeaveToMap(bool success) {
    LeaveBy([success] { GameProtocol::ExitToMap(success); });
}

void Visit::LeaveBy(const std::function<void()>& tellHost) {
    if (Left()) return;
    leftLock = TouchLock::Of(*this).Take();
    tellHost();
}

Task<> Visit::Continued() {
    const Completion<> asked;
    const Subscription listening = GameProtocol::OnGameContinued.Subscribe([asked](auto) { asked.Complete(); });
    co_await asked;
    leftLock = nullptr;
}

void Visit::FollowPauses(Pausing what) {
    pausing = std::move(what);
    GameProtocol::Paused.Subscribe(*this, [this] { SetPaused(true); });
    GameProtocol::UnPaused.Subscribe(*this, [this] { SetPaused(false); });
}

void Visit::SetPaused(bool now) {
    if (std::exchange(paused, now) == now) return;
    if (pausing.clock) {
        float& scale = GetClock().scale;
        if (paused) scaleBeforePause = scale;
        scale = paused ? 0 : scaleBeforePause;
    }
    if (pausing.touches) pauseLock = paused ? TouchLock::Of(*this).Take() : nullptr;
    for (const Channel channel : pausing.channels) Sounds::Of(*this).SetPaused(channel, paused);
    pauseChanged.Raise(paused);
}

}
