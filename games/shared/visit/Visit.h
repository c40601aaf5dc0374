// One visit of a child to a game, as far as the host has a part in it: the handshake, the host's pause, the back button and the
// way out. It ends with the game's scope, so a root has nothing to undo.
//
//     Visit& visit = Visit::Of(*this);
//     auto& progress = visit.Link<kit::GameProgress<Record>>();
//     co_await visit.Begin();
//     visit.ReportStarted();
//     visit.TakeBackButton();
//     co_await Unless(visit.NextBack(), Play());
//     visit.Leave();
#pragma once
#include "common/scene/TouchLock.h"
#include "games/shared/sound/Channel.h"
#include "kit/IntegrationFramework.h"

namespace kit {
class IGameProgress;
}

namespace shared {

// What the host is asked for: its recommendations, without or with a button to the catalog; or just to close the game.
enum class WayOut { Recommend, RecommendWithCatalog, Exit };

// What stands still while the host pauses the game. What sounds on is not heard, and voices wait: the app fades all sound.
struct Pausing {
    static Pausing Nothing() { return {.clock = false, .touches = false, .channels = {}}; }

    bool clock = true, touches = true;
    std::vector<Channel> channels{std::begin(allChannels), std::end(allChannels)};
};

class Visit : public engine::System {
public:
    using System::System;
    static Visit& Of(const engine::Owner& owner) { return owner.GetScope().Get<Visit>(); }

    // Before Begin: a module of the kit (progress, analytics, gifts, downloader), with its usual client or this one.
    template <class Module> Module& Link(std::shared_ptr<typename Module::ClientType> client = nullptr) {
        Module& module = linker.Add<Module>();
        module.InjectClient(std::move(client));
        return module;
    }
    // Goes on when the start record is in and the linked modules have loaded. Sounds then have the parent's levels.
    engine::Task<> Begin(Pausing what = {});
    // After Begin, for a game that lets a frame pass after the start record, and only then asks for its progress.
    engine::Task<> LoadLate(kit::IGameProgress& progress);
    // For a game that the host shall not hear begin. Goes on when the host listens; language and levels are the true ones too.
    engine::Task<> BeginWithoutHandshake(Pausing what = {});
    // For an in-app game, whose host calls instead of sending messages, and holds clock and touches itself.
    void BeginInApp(const kit::InitializeDto& given);
    void SetPaused(bool now);

    const kit::InitializeDto& Record() const { return record; }
    // As the host calls the game that was started; empty if it doesn't say.
    std::string GameId() const { return record.webgame ? record.webgame->id : ""; }
    // "ru" or "en", as the folders of voices are called. Any third language plays in English.
    std::string Language() const;
    // The same as the kit calls it: "rus" or "eng".
    std::string LanguageName() const { return Language() == "ru" ? "rus" : "eng"; }
    // Only if the game was started from the game map.
    std::optional<int> MapLevel() const;

    // The root's task goes through here: should it fail, back would lead nowhere, so the visit ends.
    engine::Task<> Follow(engine::Task<> root);

    // The host takes its loading screen away, and counts the game as played.
    void ReportStarted() const;
    // Hides the host's back button and shows the template "BackButton", which no TouchLock holds.
    void TakeBackButton();
    // None before that. A game may hide it for a while.
    engine::Ref<engine::Object> BackButton() const { return backButton; }
    // Where the main camera has it, for a hand to point at or an iris to close on.
    engine::Vector BackButtonPlace() const;
    // The next press of back cancels this. One that nobody waits for does nothing, nor does one within a second of the last: it
    // was not meant for where that has led.
    engine::Cancellation NextBack() const { return nextBack; }
    // For a root that waits for nothing else.
    engine::Task<> BackPressed() { co_await engine::Unless(nextBack, engine::Completion<>()); }

    // Of all these only the first call counts. The game takes no more touches, and the host ends its scope soon.
    void Leave(WayOut way = WayOut::Recommend);
    void LeaveToMap(bool success);
    // Any other message that ends the visit, such as the launch of another game.
    void LeaveBy(const std::function<void()>& tellHost);
    bool Left() const { return bool(leftLock); }
    // After leaving: goes on if the host wants the game again from its start, in place of ending it. The app never does.
    engine::Task<> Continued();

    bool Paused() const { return paused; }
    // For what a game has to hold besides; raised after the rest is done.
    engine::Event<bool> pauseChanged;

private:
    void FollowPauses(Pausing what);
    void TakeRecord(const kit::InitializeDto& given);
    void PressBack();
    bool PressesOn() const;

    kit::IntegrationModulesLinker linker;
    std::optional<kit::IntegrationFramework> integration;
    kit::InitializeDto record;
    engine::Ref<engine::Object> backButton;
    engine::Cancellation nextBack;
    Pausing pausing;
    bool paused = false;
    bool tapsOn = false; // whoever pressed last
    float scaleBeforePause = 1;
    common::TouchLock::Token pauseLock, leftLock;
};

}
